import { useState } from 'react';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ChannelDetails } from '#/trade/mall/analysis/ChannelDetails';
import { type IncomeRange, incomeColumns, loadIncome } from '#/trade/mall/analysis/incomeAnalysis';
import { storeChoice } from '#/trade/mall/analysis/MallAnalysisQueries';
import { MallDashboard } from '#/trade/mall/analysis/MallDashboard';
import { ownToday } from '#/trade/mall/analysis/mallQuery';
import type { ReportFilter } from '#/trade/report/report';
import { useAnswer } from '#/trade/report/useAnswer';
import { useReportFilter } from '#/trade/report/useReportFilter';

const rangeFilter = (): ReportFilter => ({
  key: 'range',
  type: 'radio',
  label: $t({ defaultMessage: '金额统计方式' }),
  group: [
    { value: 'ALL', label: $t({ defaultMessage: '全部' }) },
    { value: 'INCOME', label: $t({ defaultMessage: '收入' }) },
    { value: 'REFUND', label: $t({ defaultMessage: '退款' }) },
  ],
});

/** What buyers have paid in the mall, by the kinds of orders and the ways of payment. */
function IncomeAnalysis({ navigation }: ScreenProps) {
  const [query, setQuery] = useState(ownToday);
  const { values, panel } = useReportFilter({ navigation, filters: [rangeFilter()], values: { range: 'ALL' } });
  const range = values.range as IncomeRange;
  const income = useAnswer({ query, range }, (asked) => loadIncome(asked.query, asked.range));
  const columns = incomeColumns(range);
  return (
    <MallDashboard
      query={query}
      onChange={setQuery}
      choice={storeChoice(false)}
      from={income}
      figuresOf={({ figures }) => figures}
      cards={columns}
      panel={panel}
    >
      {(active, answer) => <ChannelDetails amounts={answer?.details[columns[active]!.key]} />}
    </MallDashboard>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-collection/data',
  component: IncomeAnalysis,
  options: { title: $t({ defaultMessage: '收入分析' }) },
});
