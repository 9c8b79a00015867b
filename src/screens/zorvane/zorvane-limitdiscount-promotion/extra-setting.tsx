import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type LimitDiscountPromotion, limitDiscount } from '#/trade/mall/activity/limitDiscount';

export type Params = PartParams<LimitDiscountPromotion>;

/** Edits the discount, the participants and the hours. */
const ExtraSetting = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={limitDiscount}
    fields={[
      {
        title: $t({ defaultMessage: '优惠' }),
        fields: ['discount_type', 'discount_rate', 'limit_mode', 'overlap_allowances'],
      },
      { title: $t({ defaultMessage: '客户' }), fields: ['member_levels', 'marked_member_labels'] },
      { title: $t({ defaultMessage: '时间' }), fields: ['cycle_rule'] },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-limitdiscount-promotion/extra-setting',
  component: ExtraSetting,
  options: { title: $t({ defaultMessage: '高级设置' }) },
});
