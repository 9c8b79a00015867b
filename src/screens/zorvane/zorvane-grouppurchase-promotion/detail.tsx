import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { getExpressTemplate } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { partRow } from '#/trade/mall/activity/editPart';
import { type GroupPurchase, groupPurchase } from '#/trade/mall/group/groupPurchase';
import { isExpress } from '#/trade/mall/group/pickWays';
import { windowText } from '#/trade/mall/group/pickWindow';
import { purchaseGoodsTab } from '#/trade/mall/group/purchaseGoodsTab';

export type Params = ActivityParams;

const groupsOf = (form: ActivityForm<GroupPurchase>): FormGroup<GroupPurchase>[] => {
  const { record, rows, groups } = form;
  const { discount_rules: rules = [], pick_mode } = record;
  return [
    ...groups(['name', 'type', 'timeout', 'tiered_purchase_limit', 'end_time']),
    {
      title: $t({ defaultMessage: '配送' }),
      rows: [
        ...rows('pick_type'),
        ...(isExpress(record) ? rows('express_template_id') : rows('branch_range_type', 'branches')),
        partRow(
          form,
          $t({ defaultMessage: '提货时间' }),
          'zorvane/zorvane-grouppurchase-promotion/pick-up-time-setting',
          { text: windowText(record), more: { selectItem: pick_mode } },
        ),
      ],
    },
    { rows: [partRow(form, $t({ defaultMessage: '活动人群' }), 'zorvane/zorvane-grouppurchase-promotion/crowds')] },
    ...groups({ title: $t({ defaultMessage: '支付' }), fields: ['pay_types', 'point_max_ratio'] }),
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [
        partRow(form, $t({ defaultMessage: '会员特权价' }), 'zorvane/zorvane-grouppurchase-promotion/member', {
          text: rules.length
            ? $t({ defaultMessage: '{count}个等级' }, { count: rules.length })
            : $t({ defaultMessage: '未设置' }),
        }),
        ...rows('limit_mode', 'coupon_disable'),
      ],
    },
    ...groups(
      {
        title: $t({ defaultMessage: '更多' }),
        fields: ['simulated_success', 'lock_on_paid', 'push_start_remind_message'],
      },
      ['image'],
    ),
  ];
};

function Detail(screen: ScreenProps<Params>) {
  const templates = useLoad(getExpressTemplate).data;
  return (
    <ActivityEditor
      {...screen}
      kind={groupPurchase}
      templates={templates}
      tabs={(form) => [
        { title: $t({ defaultMessage: '基本信息' }), saves: true, groups: groupsOf(form) },
        purchaseGoodsTab(form),
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/detail',
  component: Detail,
  options: { title: $t({ defaultMessage: '拼团活动明细' }) },
});
