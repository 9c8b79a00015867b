import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { pickFrom } from '#/components/picker/pickFrom';
import { getExpressTemplate, getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor, type ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { couponRow, nameRow, periodRow, shopRows } from '#/trade/mall/activity/activityRows';
import { editPart } from '#/trade/mall/activity/editPart';
import { goodsTab } from '#/trade/mall/activity/goodsTab';
import { payRows } from '#/trade/mall/activity/payRows';
import { movePickUp } from '#/trade/mall/group/groupActivity';
import { type GroupChain, groupChain } from '#/trade/mall/group/groupChain';
import { discountRows, pickUpRow, templateRow } from '#/trade/mall/group/groupRows';
import { imageGroup } from '#/trade/mall/group/imageGroup';
import { isExpress, waysText } from '#/trade/mall/group/pickWays';

export type Params = ActivityParams;

const deliveryRow = ({ record, hasBegun }: ActivityForm<GroupChain>): FormRow<GroupChain> => ({
  type: 'choice',
  title: $t({ defaultMessage: '配送方式' }),
  required: true,
  locked: hasBegun,
  text: waysText(record.pick_types),
  open: () =>
    picked(
      pickFrom<[GroupChain]>(
        'zorvane/zorvane-grouppurchase-promotion/pick-type-select',
        { saveData: record, multiple: true, showDelivry: true },
        'setSaveData',
      ),
      (_, [{ pick_types, branch_range_type }]) => ({ pick_types, branch_range_type, auto_call: false }),
    ),
});

const groupsOf = (
  form: ActivityForm<GroupChain>,
  templates: Parameters<typeof templateRow>[1],
  memberList: Parameters<typeof discountRows>[2],
): FormGroup<GroupChain>[] => {
  const { record, range, hasBegun: locked } = form;
  const sends = isExpress(record);
  return [
    { rows: [nameRow(record, 50), periodRow(record, { moved: movePickUp })] },
    {
      title: $t({ defaultMessage: '配送' }),
      rows: [
        deliveryRow(form),
        ...(sends ? [templateRow(record, templates, locked)] : shopRows(record, range)),
        pickUpRow(record, 'zorvane/group-solitaire-v2/pick-date-setting'),
        { type: 'switch', title: $t({ defaultMessage: '自动呼叫配送' }), field: 'auto_call', locked },
        { type: 'switch', title: $t({ defaultMessage: '门店库存模式' }), field: 'enable_basic_inventory', locked },
      ],
    },
    {
      title: $t({ defaultMessage: '支付' }),
      rows: [
        ...payRows(record, locked),
        { type: 'number', title: $t({ defaultMessage: '起售金额' }), field: 'start_money', precision: 2, locked },
      ],
    },
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [
        ...discountRows(
          record,
          {
            first: 'zorvane/group-solitaire-v2/first-discount',
            full: 'zorvane/group-solitaire-v2/full-discount',
            member: 'zorvane/group-solitaire-v2/member',
            friends: 'zorvane/group-solitaire-v2/wecom-discount',
          },
          memberList,
        ),
        couponRow(record, locked),
      ],
    },
    {
      title: $t({ defaultMessage: '展示' }),
      rows: [
        {
          type: 'text',
          title: $t({ defaultMessage: '活动简介' }),
          placeholder: $t({ defaultMessage: '输入活动简介' }),
          field: 'introduction',
        },
        {
          type: 'link',
          title: $t({ defaultMessage: '活动内容' }),
          readable: true,
          open: (canEdit) => editPart('zorvane/group-solitaire-v2/poster-setting', record, { readOnly: !canEdit }),
        },
        {
          type: 'link',
          title: $t({ defaultMessage: '拼团设置' }),
          readable: true,
          open: (canEdit) =>
            editPart('zorvane/group-solitaire-v2/group-count', record, { readOnly: !canEdit, as: 'item' }),
        },
        {
          type: 'link',
          title: $t({ defaultMessage: '高级设置' }),
          readable: true,
          open: (canEdit) => editPart('zorvane/group-solitaire-v2/settings', record, { readOnly: !canEdit }),
        },
      ],
    },
    imageGroup(form),
  ];
};

function GroupChainEditor({ navigation, route }: ScreenProps<Params>) {
  const templates = useLoad(getExpressTemplate);
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      {...route.params}
      navigation={navigation}
      kind={groupChain}
      tabs={(form) => [
        {
          title: $t({ defaultMessage: '基本信息' }),
          saves: true,
          groups: groupsOf(form, templates.data, levels.data),
        },
        goodsTab(form, {
          line: 'zorvane/group-solitaire-v2/good-setting',
          priceName: $t({ defaultMessage: '活动价' }),
          fresh: (line) => ({ ...line, multiple: 1 }),
        }),
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/create',
  component: GroupChainEditor,
  options: () => ({ title: $t({ defaultMessage: 'Brisko明细' }) }),
});
