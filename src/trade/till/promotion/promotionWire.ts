import { branchNumbers, getBranchesRange } from '#/services/branch/branchRange';
import { toSnakeKey } from '#/services/http/convertCase';
import { isRecord } from '#/services/http/outbound';
import { $t } from '#/services/text/intl';
import { levelName } from '#/trade/till/memberLevel';
import { variantNum } from '#/trade/till/posVariant';
import type { PromotedGoods, Promotion, PromotionLine, WireRecord } from '#/trade/till/promotion/promotion';

/** How a kind writes its names: with the prefix "policy_promotion", `dateFrom` is "policy_promotion_date_from". */
export interface Wire {
  prefix: string;
  /** Names that don't follow the rule, ours to those on the wire. */
  names?: Record<string, string>;
}

/** Names without a prefix, in every kind. */
const PLAIN: Record<string, string> = {
  state: 'state',
  branchNum: 'branch_num',
  exceptBranch: 'except_branch',
  schedules: 'policy_schedules',
  suppliers: 'supplier_policy_promotions',
};

// Each undoes the other, so that names which the app doesn't know come back as they were.
const camel = (name: string) => name.replace(/_([a-z])/g, (_, letter: string) => letter.toUpperCase());

/** In the names of the wire, with all that the app doesn't know. */
export const onWire = (value: unknown): unknown => renamed(value, toSnakeKey);

const renamed = (value: unknown, nameOf: (name: string) => string): unknown => {
  if (Array.isArray(value)) return value.map((each) => renamed(each, nameOf));
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, inner]) => [nameOf(name), renamed(inner, nameOf)]));
};

export const wireName = ({ prefix, names }: Wire, field: string): string =>
  names?.[field] ?? PLAIN[field] ?? `${prefix}_${toSnakeKey(field)}`;

/** The empty value of a field that is missing in the record. */
const nothingLike = (usual: unknown): unknown => {
  if (Array.isArray(usual)) return [];
  if (typeof usual === 'string') return '';
  return typeof usual === 'boolean' ? false : undefined;
};

/** Goods that were deleted since have lost their name. */
const named = (goods: PromotedGoods): PromotedGoods => ({
  ...goods,
  itemName: goods.itemName || $t({ defaultMessage: '已删除的商品' }),
});

/** What a line is sent with. What was read of its goods goes back as it came. */
export const goodsOnWire = ({ read, posVariant }: PromotionLine): WireRecord =>
  posVariant.itemNum > 0
    ? { pos_variant: read ? read.pos_variant : onWire(posVariant), pos_variant_num: variantNum(posVariant) }
    : {};

function readLine({ prefix }: Wire, record: WireRecord, place: number): PromotionLine {
  const start = `${prefix}_detail_`;
  const own = Object.entries(record).flatMap(([name, value]) =>
    name.startsWith(start) ? [[camel(name.slice(start.length)), value]] : [],
  );
  const goods = renamed({ ...(record.pos_variant_num as object), ...(record.pos_variant as object) }, camel);
  return {
    ...Object.fromEntries(own),
    // Without a number, too, their place tells deleted ones apart.
    posVariant: named({ itemNum: -1 - place, itemName: '', ...(goods as Partial<PromotedGoods>) }),
    read: record,
  };
}

type Level = { id: number; rank?: number | null };
type Schedule = { policyScheduleId: number; policyScheduleName: string };

/** `usual` is a new promotion of the kind, and names the fields that the app works with. */
export function readPromotion<Order extends Promotion>(wire: Wire, usual: Order, record: WireRecord): Order {
  const given = (field: string): unknown => {
    const value = record[wireName(wire, field)];
    return value === null || value === '' ? undefined : value;
  };
  const fields = Object.entries(usual).map(([field, value]) => [
    field,
    renamed(given(field), camel) ?? nothingLike(value),
  ]);
  const order = Object.fromEntries(fields) as Order;
  const signature = (field: string) => given(field) as string | undefined;
  return {
    ...order,
    dateFrom: order.dateFrom?.slice(0, 10),
    dateTo: order.dateTo?.slice(0, 10),
    timeFrom: order.timeFrom?.slice(0, 5),
    timeTo: order.timeTo?.slice(0, 5),
    levels: (order.levels as unknown as Level[]).map(({ id, rank }) => ({ value: id, label: levelName(rank) })),
    schedules: (order.schedules as unknown as Schedule[]).map(({ policyScheduleId, policyScheduleName }) => ({
      value: policyScheduleId,
      label: policyScheduleName,
    })),
    exceptItem: order.exceptItem.map(named),
    details: ((given('details') ?? []) as WireRecord[]).map((line, place) => readLine(wire, line, place)),
    creator: signature('creator'),
    createTime: signature('createTime'),
    auditor: signature('auditor'),
    auditTime: signature('auditTime'),
    read: record,
  };
}

/** A line with all its fields. */
export const writeLine = ({ prefix }: Wire, { read, posVariant, ...own }: PromotionLine): WireRecord => ({
  ...read,
  ...Object.fromEntries(Object.entries(own).map(([field, value]) => [`${prefix}_detail_${toSnakeKey(field)}`, value])),
  ...goodsOnWire({ read, posVariant }),
});

/**
 * The branches of a promotion. An empty choice stands for all branches that the user may plan for. A choice that wasn't
 * changed is sent as it was read, and so are exceptions, where an empty list means none.
 */
function appliedNumbers(wire: Wire, { appliedBranch, exceptBranch, read }: Promotion): unknown {
  const numbers = branchNumbers(appliedBranch);
  const before = read?.[wireName(wire, 'appliedBranch')] as { branch_num: number }[] | null | undefined;
  const isUntouched = !!read && String((before ?? []).map(({ branch_num }) => branch_num)) === String(numbers);
  if (isUntouched) return before && numbers;
  return exceptBranch ? numbers : getBranchesRange(appliedBranch);
}

/**
 * The body of a save: the record as it was read, with what the app knows laid over it. Lists that were missing in that
 * record aren't sent, since an empty list would mean "none". Each kind adds fields of its own.
 */
export function writePromotion(wire: Wire, order: Promotion): WireRecord {
  const { read, attempt: _, levels, schedules, suppliers, ...held } = order;
  const name = (field: string) => wireName(wire, field);
  const known = Object.entries(held).map(([field, value]) => [name(field), onWire(value)]);
  /** Where each list is read, where it is sent, and what of it. */
  const lists: [read: string, sent: string, entries: readonly unknown[]][] = [
    [name('cardType'), name('cardType'), order.cardType.map(({ typeCode }) => typeCode)],
    [name('itemCategory'), name('itemCategory'), order.itemCategory.map(({ posItemTypeCode }) => posItemTypeCode)],
    [name('exceptItem'), name('exceptItem'), order.exceptItem.map(variantNum)],
    [name('details'), name('details'), order.details.map((line) => writeLine(wire, line))],
    [name('levels'), name('levelIds'), levels.map(({ value }) => value)],
    [name('schedules'), 'policy_schedule_ids', schedules.map(({ value }) => value)],
    [name('suppliers'), 'supplier_nums', suppliers.map(({ supplierNum }) => supplierNum)],
  ];
  const written = lists.map(([from, to, entries]) => {
    const wasRead = !read || Array.isArray(read[from]);
    return [to, wasRead || entries.length ? entries : read[to]];
  });
  return {
    ...read,
    ...Object.fromEntries(known),
    [name('no')]: order.no || undefined,
    [name('timeFrom')]: `${order.timeFrom}:00`,
    [name('timeTo')]: `${order.timeTo}:59`,
    [name('appliedBranch')]: appliedNumbers(wire, order),
    ...Object.fromEntries(written),
    // They travel as their numbers; as they were read they would say something else.
    [name('levels')]: undefined,
    [name('schedules')]: undefined,
    [name('suppliers')]: suppliers.length ? suppliers.map(onWire) : undefined,
  };
}
