import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { bale } from '#/trade/mall/activity/bale';
import { scopeTab } from '#/trade/mall/activity/goodsTab';

export type Params = ActivityParams;

const BaleEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={bale}
    tabs={(form) => [
      {
        title: $t({ defaultMessage: '基本信息' }),
        groups: form.groups(['name', 'tag', 'end_time'], ['branch_range_type', 'branches', 'scope']),
      },
      scopeTab(form),
      {
        title: $t({ defaultMessage: '优惠设置' }),
        saves: true,
        groups: form.groups(
          ['full_money', 'max_amount', 'order_limit_per_customer'],
          ['member_levels', 'marked_member_labels', 'overlap_allowances'],
        ),
      },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-bale-promotion/detail',
  component: BaleEditor,
  options: { title: $t({ defaultMessage: '打包一口价活动明细' }) },
});
