import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { lineFormsTab } from '#/trade/mall/activity/goodsTab';
import { massBargain } from '#/trade/mall/activity/massBargain';

export type Params = ActivityParams;

const MassBargainEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={massBargain}
    tabs={(form) => [
      {
        title: $t({ defaultMessage: '基本信息' }),
        groups: form.groups(
          ['name', 'end_time', 'branch_range_type', 'branches'],
          ['member_levels', 'marked_member_labels'],
        ),
      },
      lineFormsTab(form),
      {
        title: $t({ defaultMessage: '优惠设置' }),
        saves: true,
        groups: form.groups(
          ['max_mass_bargain_time', 'max_waiting_order_created_time'],
          ['max_bargain_count_per_creator', 'max_bargain_count_per_helper', 'coupon_disable'],
          ['coupon_settings_enable', 'max_assist_reward_amount', 'coupon_settings'],
          ['title', 'image', 'top_image'],
        ),
      },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-massbargain-promotion/detail',
  component: MassBargainEditor,
  options: { title: $t({ defaultMessage: '砍价明细' }) },
});
