import { GoodsList } from '#/screens/report/goods-report/GoodsList';
import { brandRows, type GoodsReportParams, isByGrade } from '#/screens/report/goods-report/goodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { goodsMeasures, isQuantity } from '#/trade/report/goodsMeasures';

export type Params = GoodsReportParams;

const COLUMNS = ['totalMoney', 'discountMoney', 'avgSalePrice', 'avgParentSalePrice'];

const columns = (isGraded: boolean) =>
  goodsMeasures({ isGraded }).filter((column) => COLUMNS.includes(column.key) || isQuantity(column));

function Brands({ route, ...props }: ScreenProps<Params>) {
  // There is no panel here that could bring back the columns that were hidden on the first screen.
  const { fields: _, ...params } = route.params;
  return (
    <GoodsList
      {...props}
      route={{ ...route, params }}
      report={{ pageName: undefined, columns: columns(isByGrade(params.otherParams)), namesOrder: true }}
      group={brandRows({
        // The older report has no parameter for the wanted figures.
        params: { vioReport: 'TRUE', filterHeaders: undefined },
        compares: false,
        search: { placeholder: $t({ defaultMessage: '输入品牌名称搜索' }) },
        link: 'report/goods-report/branches',
      })}
      hasFilter={false}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/brands',
  component: Brands,
  options: () => ({ title: brandRows().title }),
});
