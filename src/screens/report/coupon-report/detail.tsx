import { couponTypeReport } from '#/screens/report/coupon-report/coupons';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

const CouponTypes = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={couponTypeReport()} rows={{ medals: true }} hideGroups keepsView={false} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/coupon-report/detail',
  component: CouponTypes,
  options: { title: $t({ defaultMessage: '营销分析明细' }) },
});
