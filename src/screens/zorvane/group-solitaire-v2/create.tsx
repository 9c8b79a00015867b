import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { getExpressTemplate } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { partRow } from '#/trade/mall/activity/editPart';
import { goodsTab } from '#/trade/mall/activity/goodsTab';
import { type GroupChain, groupChain } from '#/trade/mall/group/groupChain';
import { discountLinks } from '#/trade/mall/group/groupParts';
import { isExpress } from '#/trade/mall/group/pickWays';
import { windowText } from '#/trade/mall/group/pickWindow';

export type Params = ActivityParams;

const groupsOf = (form: ActivityForm<GroupChain>): FormGroup<GroupChain>[] => {
  const { record, rows } = form;
  return [
    ...form.groups(['name', 'end_time']),
    {
      title: $t({ defaultMessage: '配送' }),
      rows: [
        ...rows('pick_types'),
        ...(isExpress(record) ? rows('express_template_id') : rows('branch_range_type', 'branches')),
        partRow(form, $t({ defaultMessage: '提货时间' }), 'zorvane/group-solitaire-v2/pick-date-setting', {
          required: true,
          text: windowText(record),
          placeholder: $t({ defaultMessage: '请选择' }),
        }),
        ...rows('auto_call', 'enable_basic_inventory'),
      ],
    },
    ...form.groups({ title: $t({ defaultMessage: '支付' }), fields: ['pay_types', 'point_max_ratio', 'start_money'] }),
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [...discountLinks(form, 'zorvane/group-solitaire-v2'), ...rows('coupon_disable')],
    },
    {
      title: $t({ defaultMessage: '展示' }),
      rows: [
        ...rows('introduction'),
        partRow(form, $t({ defaultMessage: '活动内容' }), 'zorvane/group-solitaire-v2/poster-setting'),
        partRow(form, $t({ defaultMessage: '拼团设置' }), 'zorvane/group-solitaire-v2/group-count'),
        partRow(form, $t({ defaultMessage: '高级设置' }), 'zorvane/group-solitaire-v2/settings'),
      ],
    },
    ...form.groups(['image']),
  ];
};

function GroupChainEditor(screen: ScreenProps<Params>) {
  const templates = useLoad(getExpressTemplate).data;
  return (
    <ActivityEditor
      {...screen}
      kind={groupChain}
      templates={templates}
      tabs={(form) => [
        { title: $t({ defaultMessage: '基本信息' }), saves: true, groups: groupsOf(form) },
        goodsTab(form, {
          settings: 'zorvane/group-solitaire-v2/good-setting',
          priceName: $t({ defaultMessage: '活动价' }),
        }),
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/create',
  component: GroupChainEditor,
  options: { title: $t({ defaultMessage: 'Brisko明细' }) },
});
