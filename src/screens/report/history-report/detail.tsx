import { HistoryQueries } from '#/screens/report/history-report/HistoryQueries';
import { historyReport } from '#/screens/report/history-report/history';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

const HistoryDetail = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={historyReport()} bar={HistoryQueries} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/history-report/detail',
  component: HistoryDetail,
  options: { title: $t({ defaultMessage: '历史营业分析' }) },
});
