import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { pickFrom } from '#/components/picker/pickFrom';
import type { MallOption } from '#/services/mall/mall';
import { getExpressTemplate, getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor, type ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import { minuteOf } from '#/trade/mall/activity/activity';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { couponRow, nameRow, periodRow, shopRows } from '#/trade/mall/activity/activityRows';
import { editPart } from '#/trade/mall/activity/editPart';
import { limitModeRow } from '#/trade/mall/activity/lineRows';
import { payRows } from '#/trade/mall/activity/payRows';
import { movePickUp } from '#/trade/mall/group/groupActivity';
import { type GroupPurchase, groupPurchase, type PurchaseType, purchaseTypes } from '#/trade/mall/group/groupPurchase';
import { templateRow } from '#/trade/mall/group/groupRows';
import { imageGroup } from '#/trade/mall/group/imageGroup';
import { waysText } from '#/trade/mall/group/pickWays';
import { windowText } from '#/trade/mall/group/pickWindow';
import { purchaseGoodsTab } from '#/trade/mall/group/purchaseGoodsTab';

export type Params = ActivityParams;

type Form = ActivityForm<GroupPurchase>;
type Row = FormRow<GroupPurchase>;

const MOST_DAYS = 30;

/** Groups in steps and those with a commission are made elsewhere. */
const typeRows = ({ record, hasBegun: locked }: Form): Row[] => {
  const names = purchaseTypes();
  const offered = (['OFFICIAL', 'SHARED'] as const).map((value) => ({ value, label: names[value] }));
  return [
    {
      type: 'options',
      title: $t({ defaultMessage: '拼团类型' }),
      required: true,
      locked,
      options: offered,
      value: record.type,
      follow: (_, type) => ({ type: type as PurchaseType }),
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '成团时间' }),
      field: 'timeout',
      required: true,
      visible: record.type === 'SHARED',
      locked,
      unit: $t({ defaultMessage: '天' }),
      precision: 0,
      bounds: [1, MOST_DAYS],
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '阶梯限购' }),
      field: 'tiered_purchase_limit',
      visible: record.type !== 'OFFICIAL',
      locked,
    },
  ];
};

const deliveryRows = (form: Form, templates: readonly MallOption[] | undefined): Row[] => {
  const { record, range, hasBegun: locked } = form;
  return [
    {
      type: 'choice',
      title: $t({ defaultMessage: '配送方式' }),
      required: true,
      locked,
      text: waysText(record.pick_type && [record.pick_type]),
      open: () =>
        picked(
          pickFrom<[GroupPurchase]>(
            'zorvane/zorvane-grouppurchase-promotion/pick-type-select',
            { saveData: record },
            'setSaveData',
          ),
          (_, [{ pick_type, pick_types, branch_range_type }]) => ({ pick_type, pick_types, branch_range_type }),
        ),
    },
    ...(record.pick_type === 'EXPRESS' ? [templateRow(record, templates, locked)] : shopRows(record, range)),
    {
      type: 'link',
      title: $t({ defaultMessage: '提货时间' }),
      text: windowText(record),
      readable: true,
      open: (isEditable) =>
        editPart('zorvane/zorvane-grouppurchase-promotion/pick-up-time-setting', record, {
          readOnly: !isEditable,
          more: {
            selectItem: record.pick_mode,
            defaultFetchStartTime: minuteOf(record.start_time),
            defaultFetchEndTime: minuteOf(record.end_time),
          },
        }),
    },
  ];
};

const groupsOf = (
  form: Form,
  templates: readonly MallOption[] | undefined,
  memberList: readonly MallOption[] | undefined,
): FormGroup<GroupPurchase>[] => {
  const { record, hasBegun: locked } = form;
  const { discount_rules: rules = [] } = record;
  const switched = (title: string, field: 'simulated_success' | 'lock_on_paid' | 'push_start_remind_message'): Row => ({
    type: 'switch',
    title,
    field,
    locked,
  });
  return [
    { rows: [nameRow(record, 50), ...typeRows(form), periodRow(record, { moved: movePickUp })] },
    { title: $t({ defaultMessage: '配送' }), rows: deliveryRows(form, templates) },
    { title: $t({ defaultMessage: '支付' }), rows: payRows(record, locked, 0) },
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [
        {
          type: 'link',
          title: $t({ defaultMessage: '会员特权价' }),
          text: rules.length
            ? $t({ defaultMessage: '{count}个等级' }, { count: rules.length })
            : $t({ defaultMessage: '未设置' }),
          readable: true,
          open: (isEditable) =>
            editPart('zorvane/zorvane-grouppurchase-promotion/member', record, {
              readOnly: !isEditable,
              as: 'item',
              more: { memberList },
            }),
        },
        limitModeRow(record.limit_mode, (_, limit_mode) => ({ limit_mode }), locked),
        couponRow(record, locked),
      ],
    },
    {
      title: $t({ defaultMessage: '更多' }),
      rows: [
        {
          type: 'link',
          title: $t({ defaultMessage: '活动人群' }),
          readable: true,
          open: (isEditable) =>
            editPart('zorvane/zorvane-grouppurchase-promotion/crowds', record, { readOnly: !isEditable }),
        },
        switched($t({ defaultMessage: '模拟成团' }), 'simulated_success'),
        switched($t({ defaultMessage: '付款后锁定库存' }), 'lock_on_paid'),
        switched($t({ defaultMessage: '开始提醒' }), 'push_start_remind_message'),
      ],
    },
    imageGroup(form),
  ];
};

function Detail({ navigation, route }: ScreenProps<Params>) {
  const templates = useLoad(getExpressTemplate);
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      {...route.params}
      navigation={navigation}
      kind={groupPurchase}
      tabs={(form) => [
        {
          title: $t({ defaultMessage: '基本信息' }),
          saves: true,
          groups: groupsOf(form, templates.data, levels.data),
        },
        purchaseGoodsTab(form),
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/detail',
  component: Detail,
  options: () => ({ title: $t({ defaultMessage: '拼团活动明细' }) }),
});
