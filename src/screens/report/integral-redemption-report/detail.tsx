import { redemptionReport } from '#/screens/report/integral-redemption-report/redemption';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

const RedemptionDetail = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={redemptionReport()} hasFilter={false} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/integral-redemption-report/detail',
  component: RedemptionDetail,
  options: { title: $t({ defaultMessage: '积分兑换分析' }) },
});
