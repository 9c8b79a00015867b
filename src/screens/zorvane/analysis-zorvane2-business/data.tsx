import { useState } from 'react';
import { Toast } from '#/components/overlay/Toast';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { businessColumns, loadBusiness } from '#/trade/mall/analysis/businessAnalysis';
import { storeChoice } from '#/trade/mall/analysis/MallAnalysisQueries';
import { MallDashboard } from '#/trade/mall/analysis/MallDashboard';
import { mallToday } from '#/trade/mall/analysis/mallQuery';
import { tickedColumns } from '#/trade/report/columns';
import { useAnswer } from '#/trade/report/useAnswer';
import { useReportFilter } from '#/trade/report/useReportFilter';

function mayShow(ticked: readonly unknown[]): boolean {
  if (!ticked.length) Toast.info($t({ defaultMessage: '至少选择一个显示字段' }));
  return ticked.length > 0;
}

/** Shows the figures of the online mall for all or some stores. */
function BusinessAnalysis({ navigation }: ScreenProps) {
  const [query, setQuery] = useState(mallToday);
  const columns = businessColumns();
  const { flags, panel } = useReportFilter({ navigation, columns, mayShow });
  const figures = useAnswer({ query }, (asked) => loadBusiness(asked.query));
  return (
    <MallDashboard
      query={query}
      onChange={setQuery}
      choice={storeChoice(true)}
      from={figures}
      cards={tickedColumns(columns, flags)}
      panel={panel}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-business/data',
  component: BusinessAnalysis,
  options: { title: $t({ defaultMessage: '营业分析' }) },
});
