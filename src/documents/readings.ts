import {
  byKey,
  isSameRecord,
  joinedLine,
  layOver,
  type Moments,
  type Parts,
  withoutLive,
} from '#/services/documents/changes';
import { lineKey } from '#/services/documents/lineKey';
import { pick } from '#/services/http/pick';

/** Two readings of a document may differ in these although nobody has changed it. */
const APART = [
  // What only the device notes: how the last save went, the id of the next one, and of lines whether the last one had them,
  // whether somebody has counted them, and what they lack.
  ...['attempt', 'orderUuid', 'uuid', 'confirmed', 'isCounted', 'noDate', 'awaitsPrice'],
  // The number, which lines repeat once they were saved, and the time of that.
  ...['orderFid', 'checkOrderLastEditTime'],
  // Pictures are stored one by one, some of them before the document is saved: no save overwrites those of others.
  ...['images', 'photos', 'posImageDTOS'],
  // What the goods cost by themselves, and the record that a promotion was read from, which says that, too.
  ...['itemRegularPrice', 'itemSalePrice', 'itemTransferPrice', 'itemCostPrice', 'read'],
  // What other documents have left to receive or to pay.
  ...[
    'orderDetailPurchaseQty',
    'recievedAmount',
    'outOrderDetailInQty',
    'maxItemQty',
    'maxItemUseQty',
    'maxPresentQty',
    'bookedPayMoney',
  ],
];
export const isSameReading = (one: unknown, other: unknown): boolean =>
  isSameRecord(withoutLive(one, APART), withoutLive(other, APART));

/** Fields with the same meaning, under the names that the kinds have for them. */
export const NAMES = {
  lines: ['details', 'innerOrderDetails', 'whsInnerOrderDetails', 'supplierAdjustmentDetails'],
  quantity: ['count', 'itemUseQty', 'innerOrderDetailUseQty'],
  unit: ['itemUseUnit', 'innerOrderDetailUseUnit'],
  price: ['itemUsePrice', 'innerOrderDetailUsePrice', 'adjustmentDetailCostPrice'],
  lineMemo: ['notes', 'itemMemo', 'innerOrderDetailMemo'],
  orderMemo: ['orderMemo', 'innerOrderMemo', 'memo'],
} as const;

type Line = Parameters<typeof lineKey>[0] & { itemUseUnit?: string; processingOrderFid?: string };

/** The goods of a line. They may come from two orders. */
const goodsOf = (line: Line): string => `${lineKey(line)},${line.processingOrderFid ?? ''}`;
function repeatedIn(keys: readonly string[]): string[] {
  const seen = new Set<string>();
  return keys.filter((key) => seen.has(key) || !seen.add(key));
}

/** Where documents have their lines, and how changes are laid over one of them. */
function partsWith(lay: (moments: Moments<Line>) => Line): Parts<Record<string, object>> {
  const lines = (moments: Moments<readonly Line[]>) => {
    // One product may stand in two units. Where it doesn't, a line stays the same one in another unit.
    const repeated = new Set(Object.values(moments).flatMap((each) => repeatedIn(each.map(goodsOf))));
    const keyOf = (line: Line) => goodsOf(line) + (repeated.has(goodsOf(line)) ? line.itemUseUnit : '');
    return byKey(keyOf, lay)(moments);
  };
  const lists = Object.fromEntries(NAMES.lines.map((name) => [name, lines]));
  const order = (moments: Moments<object>) => layOver(moments, lists);
  return { ...lists, order, orders: byKey(() => 'order', order), record: layOver } as Parts<Record<string, object>>;
}
const usualParts = partsWith(joinedLine);
const fieldByField = partsWith(layOver);

type Readings = Moments<unknown>;
type OwnParts = object | undefined;

/** The document as it is now, with what was changed here. `parts` are those of its kind. */
export const withChanges = (readings: Readings, parts: OwnParts): object =>
  layOver(readings as Moments<object>, { ...usualParts, ...parts });

/** Services work out money by themselves, and how much comes free in base units says what its unit holds. */
const WORKED_OUT = ['itemMoney', 'itemPresentUseRate'];

/**
 * What a document says: services cut the blanks around a text, and leave out what is empty. The day on which goods were made
 * is sent with the time of the call.
 */
const saidIn = (state: unknown): unknown =>
  JSON.parse(
    JSON.stringify(withoutLive(state, [...APART, ...WORKED_OUT]), (name, value) => {
      const said = name === 'orderDate' ? value?.slice(0, 10) : value;
      return typeof said === 'string' ? said.trim() || undefined : (said ?? undefined);
    }),
  );

/** What colleagues correct in a document: goods, quantities, prices and remarks. The back office fills in many others. */
const CORRECTED = [
  ...['order', 'itemNum', 'itemPresentUseQty', ...Object.values(NAMES).flat()],
  ...['record', 'preSettlementPaid', 'preSettlementMemo', 'accountMoveMoney', 'accountMoveMemo'],
];
/** These parts alone: the device can keep them of a document with thousands of lines. */
export const correctedParts = (state: unknown, more: readonly string[] = []): object =>
  JSON.parse(JSON.stringify(state, [...CORRECTED, ...more]));

/** Whether something was changed here, and all of it is in the document as it is now. */
export function holdsChanges(readings: Readings, parts: OwnParts): boolean {
  const { opened, now } = readings as Moments<object>;
  // What is chosen beside the document, such as where approved goods go, is in no reading.
  const told = Object.keys({ ...opened, ...now });
  const changed = pick(layOver(readings as Moments<object>, { ...fieldByField, ...parts }), told as never[]);
  return !isSameReading(readings.opened, readings.held) && isSameRecord(saidIn(readings.now), saidIn(changed));
}
