import type { FormRow } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { hasBegun } from '#/trade/mall/activity/activity';
import type { PartParams } from '#/trade/mall/activity/editPart';
import type { NewcomerPurchasePromotion } from '#/trade/mall/activity/newcomerPurchase';

export type Params = PartParams<NewcomerPurchasePromotion>;

const rowsOf = (activity: NewcomerPurchasePromotion): FormRow<NewcomerPurchasePromotion>[] => [
  {
    type: 'number',
    title: $t({ defaultMessage: '商品购买数量' }),
    placeholder: $t({ defaultMessage: '请输入商品购买数量' }),
    field: 'max_amount_per_order',
    locked: hasBegun(activity),
    precision: 0,
    emptyAs: null,
    bounds: [1],
  },
  {
    type: 'switch',
    title: $t({ defaultMessage: '优惠券叠加' }),
    locked: hasBegun(activity),
    value: !activity.param.coupon_disable,
    follow: ({ param }, isOn) => ({ param: { ...param, coupon_disable: !isOn } }),
  },
];

/** How much newcomers may buy, and whether coupons count as well. */
const ExtraSetting = (screen: ScreenProps<Params>) => (
  <ActivityPart {...screen} groups={(activity) => [{ rows: rowsOf(activity) }]} />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-newcomerpurchase-promotion/extra-setting',
  component: ExtraSetting,
  options: () => ({ title: $t({ defaultMessage: '高级设置' }) }),
});
