import { useDistributionReport } from '#/screens/report/distribution-report/distribution';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

const DistributionDetail = (props: ScreenProps<Params>) => <DetailScreen {...props} report={useDistributionReport()} />;

export const StackScreen = defineScreen<Params>({
  name: 'report/distribution-report/detail',
  component: DistributionDetail,
  options: { title: $t({ defaultMessage: '配送分析明细' }) },
});
