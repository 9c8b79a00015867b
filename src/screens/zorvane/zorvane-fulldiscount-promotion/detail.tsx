import type { FormRow } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor, type ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import { labelsRow, levelsRow, nameRow, periodRow, shopRows, tagRow } from '#/trade/mall/activity/activityRows';
import { editPart } from '#/trade/mall/activity/editPart';
import {
  type FullDiscountActivity,
  fullDiscount,
  fullDiscountText,
  isSection,
  withRule,
} from '#/trade/mall/activity/fullDiscount';
import { scopeRows } from '#/trade/mall/activity/goodsScope';
import { scopeTab } from '#/trade/mall/activity/goodsTab';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

/** Who gets it. */
const customerRows = (
  { record, hasBegun: locked }: ActivityForm<FullDiscountActivity>,
  levels: readonly MallOption[] | undefined,
): FormRow<FullDiscountActivity>[] => [
  {
    type: 'options',
    title: $t({ defaultMessage: '客户范围' }),
    required: true,
    locked,
    options: [
      { value: 'ALL', label: $t({ defaultMessage: '所有客户' }) },
      { value: 'LEVEL', label: $t({ defaultMessage: '会员等级' }) },
      { value: 'LABEL', label: $t({ defaultMessage: '客户标签' }) },
    ],
    value: record.member_type,
    follow: (_, type) => ({ member_type: type as FullDiscountActivity['member_type'] }),
  },
  { ...levelsRow(record, levels, locked, true), visible: record.member_type === 'LEVEL' },
  { ...labelsRow(record, locked), visible: record.member_type === 'LABEL' },
];

/** What must be reached, and what it brings. */
const offerRows = ({
  record,
  hasBegun: locked,
}: ActivityForm<FullDiscountActivity>): FormRow<FullDiscountActivity>[] => [
  {
    type: 'options',
    title: $t({ defaultMessage: '活动类型' }),
    required: true,
    locked,
    options: [
      { value: 'MONEY', label: $t({ defaultMessage: '满N元减/送' }) },
      { value: 'AMOUNT', label: $t({ defaultMessage: '满N件减/送' }) },
      { value: 'AMOUNT_SECTION', label: $t({ defaultMessage: '第X件X折' }) },
    ],
    value: record.calculate_rule,
    follow: (held, rule) => withRule(held, { calculate_rule: rule as FullDiscountActivity['calculate_rule'] }),
  },
  {
    type: 'switch',
    title: $t({ defaultMessage: '限相同商品' }),
    visible: isSection(record),
    locked,
    field: 'single_threshold',
  },
  {
    type: 'link',
    title: $t({ defaultMessage: '优惠设置' }),
    required: true,
    readable: true,
    text: fullDiscountText(record) || $t({ defaultMessage: '请选择' }),
    open: (isEditable) =>
      editPart('zorvane/zorvane-fulldiscount-promotion/discount-setting', record, { readOnly: !isEditable }),
  },
  {
    type: 'link',
    title: $t({ defaultMessage: '高级设置' }),
    readable: true,
    open: (isEditable) =>
      editPart('zorvane/zorvane-fulldiscount-promotion/extra-setting', record, { readOnly: !isEditable }),
  },
];

function FullDiscountEditor({ navigation, route }: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      navigation={navigation}
      kind={fullDiscount}
      id={route.params?.id}
      tabs={(form) => [
        {
          title: $t({ defaultMessage: '基本信息' }),
          saves: true,
          groups: [
            { rows: [nameRow(form.record), tagRow(form.record), periodRow(form.record)] },
            { rows: offerRows(form) },
            { rows: [...shopRows(form.record, form.range), ...scopeRows(form.record)] },
            { rows: customerRows(form, levels.data) },
          ],
        },
        scopeTab(form),
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/detail',
  component: FullDiscountEditor,
  options: () => ({ title: $t({ defaultMessage: '满减送明细' }) }),
});
