import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ChannelDetails } from '#/trade/mall/analysis/ChannelDetails';
import { type IncomeFilters, incomeColumns, loadIncome } from '#/trade/mall/analysis/incomeAnalysis';
import { StoreDashboard } from '#/trade/mall/analysis/StoreDashboard';
import type { ReportFilter } from '#/trade/report/report';
import { useReportFilter } from '#/trade/report/useReportFilter';

const rangeFilter = (): ReportFilter<IncomeFilters> => ({
  key: 'range',
  type: 'radio',
  label: $t({ defaultMessage: '金额统计方式' }),
  group: [
    { value: 'ALL', label: $t({ defaultMessage: '全部' }) },
    { value: 'INCOME', label: $t({ defaultMessage: '收入' }) },
    { value: 'REFUND', label: $t({ defaultMessage: '退款' }) },
  ],
});

/** Shows the buyers' payments by kind of order and way to pay. */
function IncomeAnalysis({ navigation }: ScreenProps) {
  const { values, panel } = useReportFilter<IncomeFilters>({
    navigation,
    filters: [rangeFilter()],
    values: { range: 'ALL' },
  });
  return (
    <StoreDashboard
      columns={incomeColumns(values.range)}
      load={(query) => loadIncome(query, values)}
      filter={values}
      panel={panel}
    >
      {(amounts) => <ChannelDetails amounts={amounts} />}
    </StoreDashboard>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-collection/data',
  component: IncomeAnalysis,
  options: { title: $t({ defaultMessage: '收入分析' }) },
});
