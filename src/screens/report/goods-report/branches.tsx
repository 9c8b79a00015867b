import { GoodsAnalysisList } from '#/screens/report/goods-report/GoodsAnalysisList';
import {
  type GoodsReportParams,
  goodsReportRight,
  goodsRows,
  gradeColumns,
  groupingFilter,
  isByGrade,
} from '#/screens/report/goods-report/goodsAnalysis';
import { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import { byBranch } from '#/trade/report/groups';
import { withReportRight } from '#/trade/report/ReportRight';

export type Params = GoodsReportParams;

/** A category, department, brand or product by branch. All but a product may be broken down by goods too. */
function Branches(props: ScreenProps<Params>) {
  const { otherParams = {}, hasRelatRate } = props.route.params;
  const isGraded = isByGrade(otherParams);
  const [isOfGoods, isOfBrand] = [!!otherParams.filterItemNum, !!otherParams.filterBrand];
  const analysis = useGoodsAnalysis({
    ...props,
    columns: goodsMeasures({ isGraded, hasRelatRate }),
    filters: isOfGoods ? [] : [groupingFilter()],
    values: { group: 'branch' },
    hasFields: false,
  });
  const byItem = analysis.values.group === 'item';
  const branch = byBranch();
  // Brands are known to the older report.
  const older = isOfBrand ? { vioReport: 'TRUE' } : {};
  const source = hasRelatRate ? { sourceRoute: 'APP商品分析-商品-门店' } : {};
  const open = isOfGoods ? 'report/goods-report/goods-deep' : 'report/goods-report/branches-deep';
  return (
    <GoodsAnalysisList
      analysis={analysis}
      group={byItem ? goodsRows() : branch}
      more={gradeColumns(isGraded && byItem)}
      params={{ ...older, ...source }}
      onPress={byItem || isOfBrand ? undefined : (row) => void analysis.open(open, branch, row)}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/branches',
  component: withReportRight(goodsReportRight, Branches),
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
