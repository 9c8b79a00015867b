import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type FlashSale, flashSale } from '#/trade/mall/activity/flashSale';

export type Params = PartParams<FlashSale>;

/** Edits the sharing, the participants and further conditions. */
const FlashsaleSettings = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={flashSale}
    fields={[
      ['title', 'image'],
      ['member_levels', 'limit_mode', 'marked_member_labels', 'mode', 'reset_limit', 'coupon_disable'],
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-flashsale-promotion/settings',
  component: FlashsaleSettings,
  options: { title: $t({ defaultMessage: '高级设置' }) },
});
