import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type FullDiscountActivity, fullDiscount } from '#/trade/mall/activity/fullDiscount';

export type Params = PartParams<FullDiscountActivity>;

/** Edits the sharing, the hours and further conditions. */
const ExtraSetting = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={fullDiscount}
    fields={[
      ['title', 'image'],
      { title: $t({ defaultMessage: '优惠' }), fields: ['overlap_allowances', 'order_limit_per_customer'] },
      { title: $t({ defaultMessage: '客户' }), fields: ['member_labels', 'marked_member_labels'] },
      { title: $t({ defaultMessage: '时间' }), fields: ['cycle_rule'] },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/extra-setting',
  component: ExtraSetting,
  options: { title: $t({ defaultMessage: '高级设置' }) },
});
