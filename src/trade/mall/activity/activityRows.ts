import dayjs from 'dayjs';
import { type Follow, type FormRow, picked } from '#/components/form/formRows';
import type { useAllBranchRegion } from '#/components/hooks/useAllBranchRegion';
import { pickOptions, pickPeriod } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList, memberLabelPage } from '#/services/mall/zorvaneMallService';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import {
  type Activity,
  hasBegun,
  type LabelEntry,
  labelOf,
  levelOf,
  minuteOf,
  type Named,
} from '#/trade/mall/activity/activity';
import { pickMallStores } from '#/trade/mall/pickMallStores';

/** Rows that several kinds have. All of them can be changed while the activity runs, unless they take `locked`. */

type Rows<Draft> = FormRow<Draft>[];
/** Kinds name more fields than these; a change of these is one of theirs. */
const changes = <Draft extends Activity>(change: Partial<Activity>): Partial<Draft> => change as Partial<Draft>;

export const asOption = ({ id, name }: Named): MallOption => ({ value: id, label: name });
export const asNamed = ({ value, label }: MallOption): Named => ({ id: value, name: label });
const names = (options: readonly MallOption[]): string => options.map(({ label }) => label).join(',');

export const nameRow = <Draft extends Activity>({ name }: Draft, maxLength = 20): FormRow<Draft> => ({
  type: 'text',
  title: $t({ defaultMessage: '活动名称' }),
  placeholder: $t({ defaultMessage: '输入活动名称' }),
  required: true,
  maxLength,
  value: name,
  follow: (_, value) => changes({ name: value }),
});

export const tagRow = <Draft extends Activity>({ tag }: Draft): FormRow<Draft> => ({
  type: 'text',
  title: $t({ defaultMessage: '活动标签' }),
  placeholder: $t({ defaultMessage: '输入活动标签' }),
  required: true,
  maxLength: 6,
  value: tag,
  follow: (_, value) => changes({ tag: value }),
});

interface PeriodLook<Draft> {
  title?: string;
  /** Moves other dates along. */
  moved?: Follow<Draft, { start: string; end: string }>;
}

/** Only the end can be chosen once it has begun. */
export function periodRow<Draft extends Activity>(
  activity: Draft,
  { title = $t({ defaultMessage: '活动时间' }), moved }: PeriodLook<Draft> = {},
): FormRow<Draft> {
  const { start_time, end_time } = activity;
  const hideStart = hasBegun(activity);
  return {
    type: 'choice',
    title,
    required: true,
    text: start_time && end_time && `${minuteOf(start_time)}~${minuteOf(end_time)}`,
    open: () => {
      const now = dayjs();
      const last = now.add(10, 'year');
      return picked(
        pickPeriod({
          start: minuteOf(start_time) || now.format('YYYY-MM-DD HH:mm'),
          end: minuteOf(end_time) || now.format('YYYY-MM-DD HH:mm'),
          mode: 'datetime',
          timeSpan: last.diff(now, 'day'),
          startMinDate: now.toDate(),
          startMaxDate: last.toDate(),
          endMinDate: now.toDate(),
          endMaxDate: last.toDate(),
          hideStart,
        }),
        (held, { start, end }) => ({
          ...moved?.(held, { start, end }),
          ...changes<Draft>({ start_time: hideStart ? start_time : `${start}:00`, end_time: `${end}:59` }),
        }),
      );
    },
  };
}

/** Which shops take part. Another range keeps the chosen shops. */
export function shopRows<Draft extends Activity>(
  { branch_range_type, branches }: Draft,
  { branchRangeTypeOptions, allBranchRegion }: ReturnType<typeof useAllBranchRegion>,
): Rows<Draft> {
  const held = (branches ?? []).map(asOption);
  const isExcept = branch_range_type === 'EXCEPT';
  const all = { value: 'ALL', label: $t({ defaultMessage: '全部门店' }) } as const;
  const except = { value: 'EXCEPT', label: $t({ defaultMessage: '例外门店' }) } as const;
  // Whoever may act for some shops only sees the range that others have chosen.
  const foreign = allBranchRegion ? [] : [all, except].filter(({ value }) => value === branch_range_type);
  return [
    {
      type: 'options',
      title: $t({ defaultMessage: '活动门店' }),
      required: true,
      options: [...branchRangeTypeOptions, ...foreign],
      value: branch_range_type,
      follow: (_, range) => changes({ branch_range_type: range as Activity['branch_range_type'] }),
    },
    {
      type: 'choice',
      title: isExcept ? except.label : $t({ defaultMessage: '指定门店' }),
      required: true,
      visible: !!branch_range_type && branch_range_type !== 'ALL',
      text: names(held),
      open: () =>
        picked(pickMallStores(held, { enable: true }), (_, chosen) => changes({ branches: chosen.map(asNamed) })),
    },
  ];
}

/**
 * Who may take part, by level. `levels` has the names once they are read; without them the levels count all the same. With
 * `isRequired` nobody may take part until some are chosen.
 */
export function levelsRow<Draft extends Activity>(
  { member_levels }: Draft,
  levels: readonly MallOption[] = [],
  locked = false,
  isRequired = false,
): FormRow<Draft> {
  const held = (member_levels ?? []).map((entry) => {
    const value = levelOf(entry);
    const label = $t({ defaultMessage: '等级{level}' }, { level: value });
    return levels.find((level) => level.value === value) ?? { value, label };
  });
  return {
    type: 'choice',
    title: isRequired ? $t({ defaultMessage: '会员等级' }) : $t({ defaultMessage: '客户范围' }),
    required: isRequired,
    locked,
    text: names(held) || (isRequired ? undefined : $t({ defaultMessage: '所有客户' })),
    open: () =>
      picked(
        pickOptions<number>({ title: $t({ defaultMessage: '选择会员' }), value: held, fetch: getMemberList }),
        (_, chosen) => changes({ member_levels: chosen.map(({ value }) => value) }),
      ),
  };
}

const labelOption = (entry: LabelEntry): MallOption => ({
  value: labelOf(entry),
  label: typeof entry === 'number' ? String(entry) : entry.label_name,
});

/** Labels of customers, chosen from those of the mall. */
const pickLabels = async (
  value: readonly LabelEntry[] | null | undefined,
  multiple = true,
): Promise<LabelEntry[] | undefined> =>
  (
    await pickOptions<number>({
      title: $t({ defaultMessage: '用户标签' }),
      multiple,
      value: (value ?? []).map(labelOption),
      fetch: () => memberLabelPage({ page_number: 1, page_size: 1000 }),
    })
  )?.map((option) => ({ label_id: option.value, label_name: option.label }));

export const labelNames = (value: readonly LabelEntry[] | null | undefined): string =>
  names((value ?? []).map(labelOption));

/** The labels that those get who take part; some kinds give one at most. */
export const marksRow = <Draft extends Activity>(
  { marked_member_labels: held }: Draft,
  locked = false,
  multiple = true,
): FormRow<Draft> => ({
  type: 'choice',
  title: $t({ defaultMessage: '参与人标签' }),
  placeholder: $t({ defaultMessage: '请选择用户标签' }),
  locked,
  text: labelNames(held),
  open: () => picked(pickLabels(held, multiple), (_, marked_member_labels) => changes({ marked_member_labels })),
});

/** The labels of those who may take part. */
export const labelsRow = <Draft extends { member_labels?: LabelEntry[] | null }>(
  { member_labels: held }: Draft,
  locked = false,
): FormRow<Draft> => ({
  type: 'choice',
  title: $t({ defaultMessage: '客户标签' }),
  required: true,
  locked,
  text: labelNames(held),
  open: () => picked(pickLabels(held), (_, member_labels) => ({ member_labels }) as Partial<Draft>),
});

/** Whether coupons count on top. The mall keeps the opposite. */
export const couponRow = <Draft extends { coupon_disable?: boolean }>(
  { coupon_disable }: Draft,
  locked = false,
): FormRow<Draft> => ({
  type: 'switch',
  title: $t({ defaultMessage: '优惠券叠加' }),
  locked,
  value: !coupon_disable,
  follow: (_, isOn) => ({ coupon_disable: !isOn }) as Partial<Draft>,
});

export const orderLimitRow = <Draft extends { order_limit_per_customer?: number | null }>(
  { order_limit_per_customer: value }: Draft,
  locked = false,
): FormRow<Draft> => ({
  type: 'number',
  title: $t({ defaultMessage: '每人限购单数' }),
  placeholder: $t({ defaultMessage: '不填代表不限购' }),
  precision: 0,
  emptyAs: null,
  locked,
  value: value ?? undefined,
  follow: (_, limit) => ({ order_limit_per_customer: limit }) as Partial<Draft>,
});

/** Other offers that may count on top of this one. They travel by these names. */
export const overlapRow = <Draft extends { overlap_allowances?: string[] | null }>(
  { overlap_allowances }: Draft,
  offers: readonly string[],
  locked = false,
): FormRow<Draft> => {
  const held = wordOptions(overlap_allowances ?? []);
  return {
    type: 'choice',
    title: $t({ defaultMessage: '优惠叠加' }),
    locked,
    text: held.map(({ label }) => label).join(',') || $t({ defaultMessage: '不叠加' }),
    open: () =>
      picked(
        pickOptions<string>({
          title: $t({ defaultMessage: '优惠叠加' }),
          value: held,
          fetch: async () => wordOptions(offers),
        }),
        (_, chosen) => ({ overlap_allowances: chosen.map(({ value }) => value) }) as Partial<Draft>,
      ),
  };
};
