import { GoodsList } from '#/screens/report/goods-report/GoodsList';
import { brandRows, type GoodsReportParams, isByGrade } from '#/screens/report/goods-report/goodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { goodsMeasures, isQuantity } from '#/trade/report/goodsMeasures';

export type Params = GoodsReportParams;

const COLUMNS = ['totalMoney', 'discountMoney', 'avgSalePrice', 'avgParentSalePrice'];

const columns = (isGraded: boolean) =>
  goodsMeasures({ isGraded }).filter((column) => COLUMNS.includes(column.key) || isQuantity(column));

const Brands = (props: ScreenProps<Params>) => (
  <GoodsList
    {...props}
    report={{ pageName: undefined, columns: columns(isByGrade(props.route.params.otherParams)), namesOrder: true }}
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

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/brands',
  component: Brands,
  options: () => ({ title: brandRows().title }),
});
