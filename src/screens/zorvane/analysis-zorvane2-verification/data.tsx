import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ChannelDetails } from '#/trade/mall/analysis/ChannelDetails';
import { StoreDashboard } from '#/trade/mall/analysis/StoreDashboard';
import { loadVerification, verificationColumns } from '#/trade/mall/analysis/verificationAnalysis';

/** Shows fetched, received and returned goods. */
const VerificationAnalysis = () => (
  <StoreDashboard columns={verificationColumns()} load={loadVerification}>
    {(amounts) => <ChannelDetails amounts={amounts} />}
  </StoreDashboard>
);

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-verification/data',
  component: VerificationAnalysis,
  options: { title: $t({ defaultMessage: '核销分析' }) },
});
