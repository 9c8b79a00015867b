import { brandRows, type GoodsReportParams, goodsReportRight } from '#/screens/report/goods-report/goodsAnalysis';
import { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import { RankedList } from '#/trade/report/RankedList';
import { withReportRight } from '#/trade/report/ReportRight';

export type Params = GoodsReportParams;

const COLUMNS = ['totalMoney', 'totalParentAmount', 'discountMoney', 'avgSalePrice', 'avgParentSalePrice'];

function Brands(props: ScreenProps<Params>) {
  const columns = goodsMeasures().filter(({ key }) => COLUMNS.includes(key));
  const group = brandRows();
  const analysis = useGoodsAnalysis({ ...props, columns, hasFields: false });
  return (
    <RankedList
      report="itemReport"
      query={analysis.query}
      onQuery={analysis.setQuery}
      columns={columns}
      groups={[group]}
      hideGroups
      params={{ ...analysis.otherParams, vioReport: 'TRUE' }}
      useRatio
      search={{ placeholder: $t({ defaultMessage: '输入品牌名称搜索' }) }}
      onPress={(row) => void analysis.open('report/goods-report/branches', group, row)}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/brands',
  component: withReportRight(goodsReportRight, Brands),
  options: () => ({ title: brandRows().title }),
});
