import { GoodsSalesLinesView } from '#/screens/report/goods-report/GoodsSalesLinesView';
import {
  type GoodsReportParams,
  goodsReportRight,
  groupingFilter,
  isByGrade,
} from '#/screens/report/goods-report/goodsAnalysis';
import { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import { withReportRight } from '#/trade/report/ReportRight';

export type Params = GoodsReportParams;

/** The single sales behind a figure. Those of one product can't be grouped by goods. */
function Sales(props: ScreenProps<Params>) {
  const { otherParams } = props.route.params;
  const analysis = useGoodsAnalysis({
    ...props,
    columns: goodsMeasures({ isGraded: isByGrade(otherParams) }),
    filters: otherParams?.filterItemNum ? [] : [groupingFilter()],
    values: { group: 'branch' },
    hasFields: false,
  });
  const group = analysis.values.group === 'item' ? ['itemNum', 'itemName'] : ['branchNum', 'branchName'];
  return (
    <>
      <GoodsSalesLinesView analysis={analysis} group={group} />
      {analysis.panel}
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/goods-deep',
  component: withReportRight(goodsReportRight, Sales),
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
