import { GoodsAnalysisList } from '#/screens/report/goods-report/GoodsAnalysisList';
import {
  type GoodsReportParams,
  goodsOfRow,
  goodsReportRight,
  goodsRows,
  gradeColumns,
  isByGrade,
} from '#/screens/report/goods-report/goodsAnalysis';
import { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import { withReportRight } from '#/trade/report/ReportRight';
import type { GroupRow } from '#/trade/report/report';

export type Params = GoodsReportParams;

/** The goods of a category or department, in all branches or in one. */
function GoodsOfRow(props: ScreenProps<Params>) {
  const { otherParams, isOneBranch } = props.route.params;
  const isGraded = isByGrade(otherParams);
  const analysis = useGoodsAnalysis({ ...props, columns: goodsMeasures({ isGraded }), hasFields: false });
  const open = (pressed: GroupRow) => {
    const { group, row } = goodsOfRow(pressed);
    const link = isOneBranch ? 'report/goods-report/goods-deep' : 'report/goods-report/branches';
    void analysis.open(link, group, row);
  };
  return <GoodsAnalysisList analysis={analysis} group={goodsRows()} more={gradeColumns(isGraded)} onPress={open} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/branches-deep',
  component: withReportRight(goodsReportRight, GoodsOfRow),
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
