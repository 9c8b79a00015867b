import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type NewcomerPurchasePromotion, newcomerPurchase } from '#/trade/mall/activity/newcomerPurchase';

export type Params = PartParams<NewcomerPurchasePromotion>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-newcomerpurchase-promotion/extra-setting',
  component: (screen: ScreenProps<Params>) => (
    <ActivityPart {...screen} kind={newcomerPurchase} fields={[['max_amount_per_order', 'coupon_disable']]} />
  ),
  options: { title: $t({ defaultMessage: '高级设置' }) },
});
