import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { GoodsAnalysisList } from '#/screens/report/goods-report/GoodsAnalysisList';
import {
  departmentRows,
  drillFilter,
  type GoodsReportParams,
  goodsReportRight,
} from '#/screens/report/goods-report/goodsAnalysis';
import { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import { withReportRight } from '#/trade/report/ReportRight';

export type Params = GoodsReportParams;

function Departments(props: ScreenProps<Params>) {
  const { type } = useDefaultPreferFilter('analysisGoods', { type: 'branch' });
  const analysis = useGoodsAnalysis({
    ...props,
    columns: goodsMeasures(),
    filters: [drillFilter()],
    values: { type: type === 'branch' ? 'branch' : 'item' },
  });
  const group = departmentRows();
  const link = analysis.values.type === 'item' ? 'branches-deep' : 'branches';
  return (
    <GoodsAnalysisList
      analysis={analysis}
      group={group}
      search={{ placeholder: $t({ defaultMessage: '请输入部门名称搜索' }), param: 'filterDepartment' }}
      onPress={(row) => void analysis.open(`report/goods-report/${link}`, group, row)}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/departments',
  component: withReportRight(goodsReportRight, Departments),
  options: () => ({ title: departmentRows().title }),
});
