import { useState } from 'react';
import { HistoryQueries } from '#/screens/report/history-report/HistoryQueries';
import { historyReport } from '#/screens/report/history-report/history';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import { getDefaultReportParamsByYear } from '#/trade/report/reportService';

function History({ navigation }: ScreenProps) {
  const [{ start, end, type }] = useState(getDefaultReportParamsByYear);
  return (
    <DataScreen
      navigation={navigation}
      report={historyReport()}
      query={{ start, end, type }}
      bar={HistoryQueries}
      dateField="shiftTableBizday"
      more="report/history-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/history-report/data',
  component: History,
  options: { title: $t({ defaultMessage: '历史营业分析' }) },
});
