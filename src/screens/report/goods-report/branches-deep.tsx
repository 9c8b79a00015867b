import { GoodsList } from '#/screens/report/goods-report/GoodsList';
import { type GoodsReportParams, goodsRows, isByGrade } from '#/screens/report/goods-report/goodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { goodsMeasures } from '#/trade/report/goodsMeasures';

export type Params = GoodsReportParams;

/** Shows the goods of a category or department, in all branches or in one. */
function GoodsOfRow(props: ScreenProps<Params>) {
  const { otherParams, isOneBranch } = props.route.params;
  const isGraded = isByGrade(otherParams);
  const link = isOneBranch ? 'report/goods-report/goods-deep' : 'report/goods-report/branches';
  return (
    <GoodsList
      {...props}
      report={{ columns: goodsMeasures({ isGraded }) }}
      group={goodsRows(isGraded, { link })}
      hasFilter={false}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/branches-deep',
  component: GoodsOfRow,
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
