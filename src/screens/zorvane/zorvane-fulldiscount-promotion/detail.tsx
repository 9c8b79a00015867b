import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { partRow } from '#/trade/mall/activity/editPart';
import { fullDiscount } from '#/trade/mall/activity/fullDiscount';
import { scopeTab } from '#/trade/mall/activity/goodsTab';

export type Params = ActivityParams;

const FullDiscountEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={fullDiscount}
    tabs={(form) => [
      {
        title: $t({ defaultMessage: '基本信息' }),
        saves: true,
        groups: [
          ...form.groups(['name', 'tag', 'end_time']),
          {
            rows: [
              ...form.rows('calculate_rule', 'single_threshold', 'detail_params'),
              partRow(form, $t({ defaultMessage: '高级设置' }), 'zorvane/zorvane-fulldiscount-promotion/extra-setting'),
            ],
          },
          ...form.groups(['branch_range_type', 'branches', 'scope'], ['member_type', 'member_levels', 'member_labels']),
        ],
      },
      scopeTab(form),
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/detail',
  component: FullDiscountEditor,
  options: { title: $t({ defaultMessage: '满减送明细' }) },
});
