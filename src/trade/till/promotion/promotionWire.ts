import { branchNumbers, getBranchesRange } from '#/services/branch/branchRange';
import { toSnakeKey } from '#/services/http/convertCase';
import { isRecord } from '#/services/http/outbound';
import { $t } from '#/services/text/intl';
import { levelName } from '#/trade/till/memberLevel';
import { variantNum } from '#/trade/till/posVariant';
import type { PromotedGoods, Promotion, PromotionLine, WireRecord } from '#/trade/till/promotion/promotion';

/**
 * The rule for field names on the wire: with the prefix "policy_promotion", `dateFrom` is "policy_promotion_date_from".
 */
export interface Wire {
  prefix: string;
  /** Exceptions from the rule: the app's names with those on the wire. */
  names?: Record<string, string>;
}

/** Fields that have no prefix in any kind. */
const PLAIN: Record<string, string> = {
  state: 'state',
  branchNum: 'branch_num',
  exceptBranch: 'except_branch',
  schedules: 'policy_schedules',
  suppliers: 'supplier_policy_promotions',
};

// These functions are inverse, so that unknown field names stay unchanged.
const camel = (name: string) => name.replace(/_([a-z])/g, (_, letter: string) => letter.toUpperCase());

/** Renames all fields for the wire, including those that the app doesn't use. */
export const onWire = (value: unknown): unknown => renamed(value, toSnakeKey);

const renamed = (value: unknown, nameOf: (name: string) => string): unknown => {
  if (Array.isArray(value)) return value.map((each) => renamed(each, nameOf));
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, inner]) => [nameOf(name), renamed(inner, nameOf)]));
};

export const wireName = ({ prefix, names }: Wire, field: string): string =>
  names?.[field] ?? PLAIN[field] ?? `${prefix}_${toSnakeKey(field)}`;

/** Returns the empty value for a field that is missing in the record. */
const nothingLike = (usual: unknown): unknown => {
  if (Array.isArray(usual)) return [];
  if (typeof usual === 'string') return '';
  return typeof usual === 'boolean' ? false : undefined;
};

/** Adds a name to deleted goods, which have none. */
const named = (goods: PromotedGoods): PromotedGoods => ({
  ...goods,
  itemName: goods.itemName || $t({ defaultMessage: '已删除的商品' }),
});

/** Returns the goods of a line for sending. Goods that were read are sent unchanged. */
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
    // Deleted goods may have no number, so their position identifies them.
    posVariant: named({ itemNum: -1 - place, itemName: '', ...(goods as Partial<PromotedGoods>) }),
    read: record,
  };
}

type Level = { id: number; rank?: number | null };
type Schedule = { policyScheduleId: number; policyScheduleName: string };

/** Converts a record of the back office. `usual` is a new promotion of the kind, and defines the fields. */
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

/** Returns a line for sending, with all its fields. */
export const writeLine = ({ prefix }: Wire, { read, posVariant, ...own }: PromotionLine): WireRecord => ({
  ...read,
  ...Object.fromEntries(Object.entries(own).map(([field, value]) => [`${prefix}_detail_${toSnakeKey(field)}`, value])),
  ...goodsOnWire({ read, posVariant }),
});

/**
 * Returns the numbers of the branches for sending. An empty choice stands for all branches that the user manages. An
 * unchanged choice is sent as it was read. For exclusions an empty list means none.
 */
function appliedNumbers(wire: Wire, { appliedBranch, exceptBranch, read }: Promotion): unknown {
  const numbers = branchNumbers(appliedBranch);
  const before = read?.[wireName(wire, 'appliedBranch')] as { branch_num: number }[] | null | undefined;
  const isUntouched = !!read && String((before ?? []).map(({ branch_num }) => branch_num)) === String(numbers);
  if (isUntouched) return before && numbers;
  return exceptBranch ? numbers : getBranchesRange(appliedBranch);
}

/**
 * Returns the body of a save: the record as it was read, with the fields that the app uses on top. Lists that were
 * missing in the record aren't sent, as an empty list would mean "none". Each kind adds its own fields.
 */
export function writePromotion(wire: Wire, order: Promotion): WireRecord {
  const { read, attempt: _, levels, schedules, suppliers, ...held } = order;
  const name = (field: string) => wireName(wire, field);
  const known = Object.entries(held).map(([field, value]) => [name(field), onWire(value)]);
  /** For each list the name in the record, the name in the save, and the entries. */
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
    // These lists are sent as numbers under other names, so the fields of the record are removed.
    [name('levels')]: undefined,
    [name('schedules')]: undefined,
    [name('suppliers')]: suppliers.length ? suppliers.map(onWire) : undefined,
  };
}
