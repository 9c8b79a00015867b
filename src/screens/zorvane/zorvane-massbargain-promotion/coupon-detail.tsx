import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { CouponDetail, type CouponParams } from '#/trade/mall/activity/CouponDetail';

export type Params = CouponParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-massbargain-promotion/coupon-detail',
  component: CouponDetail,
  options: { title: $t({ defaultMessage: '优惠券明细' }) },
});
