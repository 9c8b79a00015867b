import dayjs from 'dayjs';
import { picked, rowsWithin } from '#/components/form/formRows';
import { mayActForAll } from '#/components/hooks/useAllBranchRegion';
import { pickPeriod } from '#/components/picker/pickers';
import { serverNow } from '#/services/http/serverClock';
import { getMemberList, memberLabelPage } from '#/services/mall/zorvaneMallService';
import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import {
  type Activity,
  asNamed,
  asOption,
  hasBegun,
  type LabelEntry,
  type LevelEntry,
  labelOf,
  labelOption,
  levelOf,
  levelsSent,
  MINUTE,
  minuteOf,
} from '#/trade/mall/activity/activity';
import { type ActivityField, type Fields, type HeldActivity, rowsOf } from '#/trade/mall/activity/activityFields';
import { payTypeOptions, pickMallPayTypes } from '#/trade/mall/activity/payTypeService';
import { chosenRow, namesOf } from '#/trade/mall/activity/rows';
import { pickMallStores } from '#/trade/mall/pickMallStores';

/** Fields that several kinds have. */

/** Turns a field of `param` into one of the record that holds it. `sent` is the whole `param`. */
export const paramField = <Draft extends { param: object }>(
  { param }: Draft,
  field: ActivityField<Draft['param']>,
  sent: object = param,
): ActivityField<Draft> => ({
  check: field.check,
  rows: rowsWithin<Draft, Draft['param']>(param, rowsOf(field), (held, change) => {
    return { param: { ...held.param, ...change(held.param) } } as Partial<Draft>;
  }),
  sent: () => ({ param: sent }),
});

export const nameField = ({ name }: Activity, maxLength = 20): ActivityField<Activity> => ({
  type: 'text',
  title: $t({ defaultMessage: '活动名称' }),
  placeholder: $t({ defaultMessage: '输入活动名称' }),
  field: 'name',
  required: true,
  maxLength,
  isOpen: true,
  check: () => !name?.trim() && $t({ defaultMessage: '请输入活动名称' }),
});

export const tagField = ({ tag }: Activity, isNeeded = true): ActivityField<Activity> => ({
  type: 'text',
  title: $t({ defaultMessage: '活动标签' }),
  placeholder: $t({ defaultMessage: '输入活动标签' }),
  field: 'tag',
  required: true,
  maxLength: 6,
  isOpen: true,
  check: () => isNeeded && !tag?.trim() && $t({ defaultMessage: '请输入活动标签' }),
});

/** The title, text and picture with which an activity is shared. */
export const shareFields = (): Fields<Activity> => ({
  title: {
    type: 'text',
    title: $t({ defaultMessage: '分享标题' }),
    placeholder: $t({ defaultMessage: '输入分享标题' }),
    field: 'title',
    maxLength: 20,
    isOpen: true,
  },
  image: { isOpen: true, picture: { title: $t({ defaultMessage: '分享图片' }) } },
});

export const productsField = ({ products }: Activity): ActivityField<Activity> => ({
  isOpen: true,
  check: () => !products?.length && $t({ defaultMessage: '请选择商品' }),
});

/** Returns the fault of a period, in minutes: its end must follow its start and lie in the future. */
function periodProblem(
  start: string,
  end: string,
  missing = $t({ defaultMessage: '请选择活动日期' }),
): string | undefined {
  if (!start || !end) return missing;
  if (end <= start) return $t({ defaultMessage: '活动结束时间必须晚于开始时间' });
  return end <= dayjs(serverNow()).format(MINUTE) ? $t({ defaultMessage: '活动结束时间必须晚于当前时间' }) : undefined;
}

interface PeriodLook<Draft> {
  title?: string;
  /** The message when the period is missing. */
  missing?: string;
  /** Returns other dates that move with the period. */
  moved?: (held: Draft, period: { start: string; end: string }) => Partial<Draft>;
}

/** After the start, only the end can be changed. */
export function periodFields<Draft extends Activity = Activity>(
  activity: Activity,
  { title = $t({ defaultMessage: '活动时间' }), missing, moved }: PeriodLook<Draft> = {},
): Fields<Activity> {
  const [start, end] = [minuteOf(activity.start_time), minuteOf(activity.end_time)];
  const hideStart = hasBegun(activity);
  const now = dayjs(serverNow());
  const open = () => {
    // Keeps a stored end that lies further away within the bounds.
    const last = dayjs(Math.max(now.add(10, 'year').valueOf(), dayjs(end || now).valueOf()));
    return picked<Activity, { start: string; end: string }>(
      pickPeriod({
        start: start || now.format(MINUTE),
        end: end || now.add(7, 'day').format(MINUTE),
        mode: 'datetime',
        timeSpan: last.diff(start || now, 'day') + 1,
        startMinDate: now.toDate(),
        startMaxDate: last.toDate(),
        endMinDate: now.toDate(),
        endMaxDate: last.toDate(),
        hideStart,
      }),
      (held, period) => ({
        ...moved?.(held as Draft, period),
        start_time: hideStart ? activity.start_time : `${period.start}:00`,
        end_time: `${period.end}:59`,
      }),
    );
  };
  return {
    start_time: { name: $t({ defaultMessage: '开始时间' }), sent: () => ({ start_time: `${start}:00` }) },
    end_time: {
      type: 'choice',
      title,
      required: true,
      text: start && end && `${start}~${end}`,
      open,
      isOpen: true,
      check: () => periodProblem(start, end, missing),
      sent: () => ({ end_time: `${end}:59` }),
    },
  };
}

/**
 * The shops that take part. Another range keeps the chosen shops. Users who may only act for some shops can only
 * choose "SELECTED": another stored range is shown, but can't be saved. With `isFree` all shops take part, whatever is
 * chosen.
 */
export function shopFields({ branch_range_type: range, branches }: Activity, isFree = false): Fields<Activity> {
  const ranges = {
    ALL: $t({ defaultMessage: '全部门店' }),
    SELECTED: $t({ defaultMessage: '指定门店' }),
    EXCEPT: $t({ defaultMessage: '例外门店' }),
  };
  const held = (branches ?? []).map(asOption);
  return {
    branch_range_type: {
      type: 'options',
      title: $t({ defaultMessage: '活动门店' }),
      field: 'branch_range_type',
      required: true,
      options: optionsOf(ranges).filter(({ value }) => mayActForAll() || value === 'SELECTED' || value === range),
      isOpen: true,
      also: ['branches'],
      check: () => {
        if (isFree) return undefined;
        if (!range) return $t({ defaultMessage: '请选择活动门店' });
        return range !== 'SELECTED' && !mayActForAll() && $t({ defaultMessage: '存在您无权查看或修改的门店信息' });
      },
    },
    branches: {
      type: 'choice',
      title: range === 'EXCEPT' ? ranges.EXCEPT : ranges.SELECTED,
      required: true,
      visible: !!range && range !== 'ALL',
      text: namesOf(held),
      open: () => picked(pickMallStores(held, { enable: true }), (_, chosen) => ({ branches: chosen.map(asNamed) })),
      isOpen: true,
      check: () => !isFree && range !== 'ALL' && !held.length && $t({ defaultMessage: '请选择门店' }),
      sent: () => ({ branch_ids: range === 'ALL' ? null : held.map(({ value }) => value) }),
    },
  };
}

type Holding<Name extends string, Value> = { [Field in Name]?: Value | null };

/**
 * Chooses levels of members. Levels without a known name stay chosen. With `isRequired` an empty choice admits nobody.
 */
const levelsRow = <Name extends string, Draft extends Holding<Name, LevelEntry[]>>(
  { record, names }: HeldActivity<Draft>,
  field: Name,
  isRequired = false,
) => {
  const value = (record[field] ?? []).map((entry) => {
    const level = levelOf(entry);
    const unknown = { value: level, label: $t({ defaultMessage: '等级{level}' }, { level }) };
    return names?.levels?.find((each) => each.value === level) ?? unknown;
  });
  return chosenRow<Draft>(
    {
      title: isRequired ? $t({ defaultMessage: '会员等级' }) : $t({ defaultMessage: '客户范围' }),
      required: isRequired,
      value,
      ...(!isRequired && !value.length && { text: $t({ defaultMessage: '所有客户' }) }),
      asks: $t({ defaultMessage: '选择会员' }),
      fetch: async () => names?.levels ?? getMemberList(),
    },
    (chosen) => ({ [field]: chosen.map((level) => level.value) }) as Partial<Draft>,
  );
};
/** Most kinds send no levels when all members may take part. */
export const levelsField = (held: HeldActivity<Activity>): ActivityField<Activity> => ({
  ...levelsRow(held, 'member_levels'),
  sent: () => ({ member_levels: levelsSent(held.record) }),
});

/** Labels of customers. */
const labelsRow = <Name extends string, Draft extends Holding<Name, LabelEntry[]>>(
  record: Draft,
  field: Name,
  look: { title: string; required?: boolean; placeholder?: string; multiple?: boolean },
) =>
  chosenRow<Draft>(
    {
      ...look,
      value: (record[field] ?? []).map(labelOption),
      asks: $t({ defaultMessage: '用户标签' }),
      fetch: () => memberLabelPage({ page_number: 1, page_size: 1000 }),
    },
    (chosen) =>
      ({ [field]: chosen.map(({ value, label }) => ({ label_id: value, label_name: label })) }) as Partial<Draft>,
  );
/** Labels that participants get. Some kinds allow only one. */
export const marksField = (record: Activity, multiple = true): ActivityField<Activity> => ({
  ...labelsRow(record, 'marked_member_labels', {
    title: $t({ defaultMessage: '参与人标签' }),
    placeholder: $t({ defaultMessage: '请选择用户标签' }),
    multiple,
  }),
  sent: () => ({ marked_member_labels: record.marked_member_labels?.map(labelOf) }),
});

interface Buyers<Draft> {
  title: string;
  required?: boolean;
  /** The field that holds the kind of buyers. */
  field: keyof Draft & string;
  /** Texts for the values of `field`. */
  names: Record<string, string>;
  /** The value of `field` for buyers chosen by level. For labels it is "LABEL". */
  level: 'LEVEL' | 'MEMBER';
  /** The prefix of the fields that hold levels and labels. */
  crowd?: string;
  /** What is sent for levels and labels while buyers aren't chosen by them. */
  none: { levels?: null | []; labels: null | [] };
  missing?: { levels: string; labels: string };
}
/** Who may take part: all buyers, or those with some levels or labels. The values of the other ways are kept. */
export function buyerFields<Draft extends object>(held: HeldActivity<Draft>, look: Buyers<Draft>): Fields<Draft> {
  const { title, required, field, names, level, crowd = '', none, missing } = look;
  const [levels, labels] = [`${crowd}member_levels`, `${crowd}member_labels`];
  const record = held.record as Holding<string, LevelEntry[] & LabelEntry[]>;
  const type = held.record[field] ?? 'ALL';
  const fields: Fields<typeof record> = {
    [field]: {
      type: 'options',
      title,
      required,
      options: optionsOf(names),
      value: type as string,
      follow: (_, chosen) => ({ [field]: chosen as never }),
      also: [levels, labels],
    },
    [levels]: {
      ...levelsRow({ ...held, record, opened: record }, levels, true),
      visible: type === level,
      check: () =>
        type === level && !record[levels]?.length && (missing?.levels ?? $t({ defaultMessage: '请选择会员等级' })),
      sent: () => ({ [levels]: type === level ? record[levels]?.map(levelOf) : none.levels }),
    },
    [labels]: {
      ...labelsRow(record, labels, { title: $t({ defaultMessage: '客户标签' }), required: true }),
      visible: type === 'LABEL',
      check: () =>
        type === 'LABEL' && !record[labels]?.length && (missing?.labels ?? $t({ defaultMessage: '请选择客户标签' })),
      sent: () => ({ [labels]: type === 'LABEL' ? record[labels]?.map(labelOf) : none.labels }),
    },
  };
  return fields as Fields<Draft>;
}

interface Couponed {
  coupon_disable?: boolean;
}
/** Whether coupons can be used, too. The mall stores the opposite. */
export const couponField = ({ coupon_disable }: Couponed): ActivityField<Couponed> => ({
  type: 'switch',
  title: $t({ defaultMessage: '优惠券叠加' }),
  value: !coupon_disable,
  follow: (_, isOn) => ({ coupon_disable: !isOn }),
});

interface Combined {
  overlap_allowances?: string[];
}
/** Other offers that can be combined with this one, by the names that the mall uses. */
export const overlapField = ({ overlap_allowances }: Combined, offers: readonly string[]): ActivityField<Combined> => {
  const value = wordOptions(overlap_allowances ?? []);
  return chosenRow<Combined, string>(
    {
      title: $t({ defaultMessage: '优惠叠加' }),
      value,
      text: namesOf(value) || $t({ defaultMessage: '不叠加' }),
      fetch: async () => wordOptions(offers),
    },
    (chosen) => ({ overlap_allowances: chosen.map((offer) => offer.value) }),
  );
};

export interface Paid {
  pay_types?: string[] | null;
  /** The share of the payment that points may make. */
  point_max_ratio?: number;
}
/** The accepted ways to pay, and the share that points may pay. Some kinds store whole per cents. */
export function payFields({ pay_types, point_max_ratio }: Paid, isWhole = false): Fields<Paid> {
  const [codes, share] = [pay_types ?? [], point_max_ratio ?? 0];
  return {
    pay_types: {
      type: 'choice',
      title: $t({ defaultMessage: '支付方式' }),
      required: true,
      text: namesOf(payTypeOptions(codes)),
      open: () => picked(pickMallPayTypes(codes), (_, chosen) => ({ pay_types: chosen })),
      check: () => !codes.length && $t({ defaultMessage: '请选择允许支付方式' }),
    },
    point_max_ratio: {
      type: 'number',
      title: $t({ defaultMessage: '积分支付上限' }),
      unit: '%',
      precision: isWhole ? 0 : 2,
      value: round(product(share, 100), 2),
      follow: (_, percent) => ({ point_max_ratio: round(percent / 100, 4) }),
      check: () => {
        if (share < 0 || share > 1) return $t({ defaultMessage: '积分支付上限需在0到100之间' });
        return (
          codes.join() === 'POINT' && share < 1 && $t({ defaultMessage: '支付方式仅积分支付，积分支付上限必须为100%' })
        );
      },
      sent: isWhole ? () => ({ point_max_ratio: round(share, 2) }) : undefined,
    },
  };
}

/** The first fields of most activities. The goods follow. */
export const usualFields = ({ record }: HeldActivity<Activity>): Fields<Activity> => ({
  name: nameField(record),
  ...periodFields(record),
});

/** The first fields of activities that need a tag. The goods follow. */
export const taggedFields = ({ record }: HeldActivity<Activity>, period?: PeriodLook<Activity>): Fields<Activity> => ({
  name: nameField(record),
  tag: tagField(record),
  ...periodFields(record, period),
});

/** The shops and members of an activity. */
export const reachFields = (held: HeldActivity<Activity>): Fields<Activity> => ({
  ...shopFields(held.record),
  member_levels: levelsField(held),
  marked_member_labels: marksField(held.record),
});
