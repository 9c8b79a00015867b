import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { bundlingSale } from '#/trade/mall/activity/bundlingSale';
import { lineFormsTab } from '#/trade/mall/activity/goodsTab';

export type Params = ActivityParams;

const BundlingSaleEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={bundlingSale}
    tabs={(form) => [
      {
        title: $t({ defaultMessage: '基本信息' }),
        groups: form.groups(['name', 'end_time', 'branch_range_type', 'branches'], ['member_levels']),
      },
      lineFormsTab(form, $t({ defaultMessage: '主商品' })),
      lineFormsTab(form, $t({ defaultMessage: '搭配商品' }), 'accessory_products'),
      {
        title: $t({ defaultMessage: '优惠设置' }),
        saves: true,
        groups: form.groups(
          ['pay_types', 'point_max_ratio', 'pick_types'],
          ['sub_variant_lower_limit', 'sub_variant_upper_limit', 'max_amount_per_customer', 'coupon_disable'],
        ),
      },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-bundlingsale-promotion/detail',
  component: BundlingSaleEditor,
  options: { title: $t({ defaultMessage: '商品套餐明细' }) },
});
