import { holdsSent } from '#/documents/alike';
import { markOf } from '#/documents/attempt';
import { byKey, isSameRecord, joinedLine, layOver, type Moments, type Parts } from '#/services/documents/changes';
import { lineKey } from '#/services/documents/lineKey';
import { LINE_USES } from '#/services/documents/sentFields';
import { pick } from '#/services/http/pick';

/** Fields that change without an edit: stock, the balance of an account, how it is paid, numbers of new lines. */
export const LIVE = [
  'itemInventoryQty',
  'itemInventoryUseQty',
  'itemPhaseQty',
  'itemCenterInventoryQty',
  'centerInventoryQty',
  'outAccountBankBalance',
  'wholesaleBookSettlementState',
  'requestOrderSettlementState',
  'orderDetailNum',
];

/**
 * A reading without `LIVE` and the fields named by `apart`. Two such readings differ only where somebody has changed
 * the record.
 */
export function withoutLive(record: unknown, apart: readonly string[] = []): unknown {
  const names = new Set([...LIVE, ...apart]);
  return JSON.parse(JSON.stringify(record, (name, value) => (names.has(name) ? undefined : value)));
}

/** Fields that may differ between two readings of a document that nobody has changed. */
const APART = [
  // Notes of the device: how the last save went, the id of the next one, and of lines whether the last save had them,
  // whether they were counted, and what they lack.
  ...['attempt', 'orderUuid', 'uuid', 'confirmed', 'isCounted', 'noDate', 'awaitsPrice'],
  // The number, which lines repeat once they were saved, and the time of that.
  ...['orderFid', 'checkOrderLastEditTime'],
  // Pictures are stored one by one, some of them before the document is saved: no save overwrites those of others.
  ...['images', 'photos', 'posImageDTOS'],
  // The usual prices of the goods, and the record that a promotion was read from, which repeats them.
  ...['itemRegularPrice', 'itemSalePrice', 'itemTransferPrice', 'itemCostPrice', 'read'],
  ...['itemWholesalePrice', 'itemStdUnDiscountPrice'],
  // The number of a salesman, who is sent by name.
  'employeeNum',
  // Open quantities and money, which other documents change.
  ...[
    'orderDetailPurchaseQty',
    'purchaseAmount',
    'recievedAmount',
    'outOrderDetailInQty',
    'maxItemQty',
    'maxItemUseQty',
    'maxPresentQty',
    'bookedPayMoney',
    'orderedQty',
  ],
];
export const isSameReading = (one: unknown, other: unknown): boolean =>
  isSameRecord(withoutLive(one, APART), withoutLive(other, APART));

/** The usual names of fields, with the names that some kinds give them. */
const OWN_NAMES: Readonly<Record<string, readonly string[]>> = {
  details: ['innerOrderDetails', 'whsInnerOrderDetails', 'supplierAdjustmentDetails'],
  orderMemo: ['innerOrderMemo', 'memo'],
  itemName: ['innerOrderDetailName'],
  itemUseQty: ['count', 'innerOrderDetailUseQty'],
  itemUseUnit: ['innerOrderDetailUseUnit'],
  itemUsePrice: ['innerOrderDetailUsePrice', 'adjustmentDetailCostPrice'],
  itemLotNumber: ['innerOrderDetailLotNumber'],
  itemProductDate: ['innerOrderDetailProducingDate'],
  itemMemo: ['notes', 'innerOrderDetailMemo', 'adjustmentDetailMemo'],
};

const namesOf = (usual: string): string[] => [usual, ...(OWN_NAMES[usual] ?? [])];

/** A document or a line under the usual names. */
export function usuallyNamed<Usual extends object>(record: object): Usual {
  const named = { ...record } as Record<string, unknown>;
  for (const [usual, own] of Object.entries(OWN_NAMES))
    for (const name of own) if (named[name] !== undefined) named[usual] = named[name];
  return named as Usual;
}

type Line = Parameters<typeof lineKey>[0] & { itemUseUnit?: string; processingOrderFid?: string };

/** Identifies the goods of a line, which may come from two orders. */
const goodsOf = (line: Line): string => `${lineKey(line)},${line.processingOrderFid ?? ''}`;
function repeatedIn(keys: readonly string[]): string[] {
  const seen = new Set<string>();
  return keys.filter((key) => seen.has(key) || !seen.add(key));
}

/** Finds the lines of a document, wherever its kind keeps them, and merges the changes of each with `lay`. */
function partsWith(lay: (moments: Moments<Line>) => Line): Parts<Record<string, object>> {
  const lines = (moments: Moments<readonly Line[]>) => {
    // The unit tells lines apart only where one product stands in several. Otherwise it may change.
    const repeated = new Set(Object.values(moments).flatMap((each) => repeatedIn(each.map(goodsOf))));
    const keyOf = (line: Line) => goodsOf(line) + (repeated.has(goodsOf(line)) ? line.itemUseUnit : '');
    return byKey(keyOf, lay)(moments);
  };
  const lists = Object.fromEntries(namesOf('details').map((name) => [name, lines]));
  const order = (moments: Moments<object>) => layOver(moments, lists);
  return { ...lists, order, orders: byKey(() => 'order', order), record: layOver } as Parts<Record<string, object>>;
}
const usualParts = partsWith(joinedLine);

type Readings = Moments<unknown>;
type OwnParts = object | undefined;

/** Returns the document as it is now, with the changes made here. `parts` are those of its kind. */
export const withChanges = (readings: Readings, parts: OwnParts): object =>
  layOver(readings as Moments<object>, { ...usualParts, ...parts });

const lineFields = (wanted: 'typed' | 'made'): string[] =>
  Object.entries(LINE_USES).flatMap(([name, use]) => (use === wanted ? name : []));

/**
 * The contents of a document, to compare it. Services trim texts, leave out empty fields and work out money by
 * themselves. The production day is sent with the time of the call.
 */
const saidIn = (state: unknown): unknown =>
  JSON.parse(
    JSON.stringify(withoutLive(state, [...APART, ...lineFields('made')]), (name, value) => {
      const said = name === 'orderDate' ? value?.slice(0, 10) : value;
      return typeof said === 'string' ? said.trim() || undefined : (said ?? undefined);
    }),
  );

/** The fields that users type. The back office fills in many others. */
const TYPED = [
  ...['order', 'orders', 'details', 'orderMemo', ...lineFields('typed')],
  ...['record', 'preSettlementPaid', 'preSettlementMemo', 'accountMoveMoney', 'accountMoveMemo'],
].flatMap(namesOf);
/** Services leave out a remark that is empty. */
const typedIn = (state: unknown): unknown =>
  JSON.parse(JSON.stringify(state, TYPED), (_, value) =>
    value?.itemNum ? { itemMemo: '', ...usuallyNamed(value) } : value,
  );

/** Returns a mark of the typed fields of a document. */
export const markOfTyped = (state: unknown): string => markOf(typedIn(state));
/** Whether the typed fields of a record are as a draft has sent them. */
export const holdsTyped = (record: unknown, sent: unknown): boolean => holdsSent(typedIn(record), typedIn(sent));

/** An added line carries data of its product that the back office stores otherwise: only typed fields count. */
const fieldByField = partsWith((line) =>
  line.opened.itemNum === undefined && holdsTyped(line.now, line.held) ? line.now : layOver(line),
);

/** Collects the names of all fields that have a value, also those of lines. */
function namesIn(value: unknown, names = new Set<string>()): Set<string> {
  if (typeof value !== 'object' || value === null) return names;
  for (const [name, each] of Object.entries(value)) {
    if (!Array.isArray(value) && each !== undefined) names.add(name);
    namesIn(each, names);
  }
  return names;
}

/** Returns the document with only these fields in its lines. A field that was emptied here stays, as undefined. */
function onlyNamed(value: unknown, names: ReadonlySet<string>, isInLine = false): unknown {
  if (Array.isArray(value)) return value.map((each) => onlyNamed(each, names, true));
  if (typeof value !== 'object' || value === null) return value;
  const known = Object.entries(value).filter(([name]) => !isInLine || names.has(name));
  return Object.fromEntries(known.map(([name, each]) => [name, onlyNamed(each, names, isInLine)]));
}

/**
 * Whether something was changed here, and all of it is in the document as it is now. A changed line also holds data of
 * its goods that no reading returns, such as limits. Only typed fields count without a reading that has them.
 */
export function holdsChanges(readings: Readings, parts: OwnParts): boolean {
  const { opened, now } = readings as Moments<object>;
  const held = onlyNamed(readings.held, new Set([...namesIn([opened, now]), ...TYPED])) as object;
  // Choices beside the document, such as where approved goods go, are in no reading.
  const told = Object.keys({ ...opened, ...now });
  const changed = pick(layOver({ opened, held, now }, { ...fieldByField, ...parts }), told as never[]);
  return !isSameReading(opened, held) && isSameRecord(saidIn(now), saidIn(changed));
}
