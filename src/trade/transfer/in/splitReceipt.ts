import { NOTHING } from '#/documents/ticks';
import { changeLine } from '#/services/documents/changeLine';
import { isSameRecord } from '#/services/documents/changes';
import { keyWithUnit } from '#/services/documents/lineKey';
import { bookedMoney, lineMoney } from '#/services/documents/lineMoney';
import { inUnit } from '#/services/goods/units';
import { product, quotient, round, sum } from '#/services/numbers/round';
import {
  type Contribution,
  linesAsBegun,
  type ReceivedLine,
  type ReceivedOrder,
  shareOut,
} from '#/trade/transfer/in/mergedLines';
import { isShort } from '#/trade/transfer/in/receiptLines';
import type { TransferReceiving } from '#/trade/transfer/in/transferConfirm';

/**
 * Returns the fields of one order's line. A merged line shows those of the first order, and a change of the user
 * applies to all orders.
 */
function ownFields(merged: ReceivedLine, first: ReceivedLine, own: ReceivedLine): Partial<ReceivedLine> {
  const fields = Object.keys({ ...first, ...own }) as (keyof ReceivedLine)[];
  const untouched = fields.filter((field) => isSameRecord(merged[field], first[field]));
  return Object.fromEntries(untouched.map((field) => [field, own[field]]));
}

/** Returns the sent quantities after the user corrected the weight of a box: ten boxes stay ten boxes. */
function reweighed({ itemQty, itemUseRate: now, sentRate }: ReceivedLine, sent: Contribution[]): Contribution[] {
  const before = sentRate ?? sent[0]?.itemUseRate;
  if (!before || now === before) return sent;
  const rated = sent.map((each) => ({ ...each, itemUseRate: quotient(product(each.itemUseRate, now), before) }));
  // Rounded up, so that the documents together can take the whole weight.
  const most = sent.map(({ maxItemQty }) => round(inUnit(product(maxItemQty, now), before), 4, 'up'));
  // Boxes of several weights may need more.
  if (Math.abs(sum(most)) < Math.abs(itemQty)) return rated;
  return rated.map((each, i) => ({ ...each, maxItemQty: most[i]! }));
}

/**
 * Divides the received goods among their documents. Documents without received goods are left out; the others stand in
 * the order of their first received line.
 */
export function splitReceipt({ items, orders, itemOrderMap }: TransferReceiving): ReceivedOrder[] {
  const lineOf = ({ orderFid, orderDetailNum }: Contribution, usual: ReceivedLine): ReceivedLine =>
    orders.get(orderFid)?.details.find((line) => line.orderDetailNum === orderDetailNum) ?? usual;

  const split = new Map<string, ReceivedLine[]>();
  for (const merged of items.filter(({ confirmed }) => confirmed)) {
    const contributions = itemOrderMap.get(keyWithUnit(merged)) ?? [];
    const first = contributions[0] ? lineOf(contributions[0], merged) : merged;
    for (const share of shareOut(merged, reweighed(merged, contributions))) {
      const { orderFid, maxItemQty, maxPresentQty, ...parts } = share;
      const sent = lineOf(share, merged);
      const line = { ...merged, ...ownFields(merged, first, sent), ...parts, confirmed: true };
      const isAsSent = line.itemQty === sent.itemQty && line.itemPrice === sent.itemPrice;
      const priced = {
        ...line,
        itemUsePrice: product(line.itemPrice || 0, line.itemUseRate),
        // The price of a typed amount may have been rounded.
        itemMoney: isAsSent ? bookedMoney(sent) : lineMoney(line),
      };
      split.set(orderFid, [...(split.get(orderFid) ?? []), priced]);
    }
  }
  return [...split].map(([orderFid, details]) => ({ ...orders.get(orderFid)!, details }));
}

/** Returns remarks that the user has changed, such as the reason for missing goods. */
function changedRemarks({ items, orders }: TransferReceiving): Map<string, string | undefined> {
  const begun = linesAsBegun(orders);
  const changed = items.filter((line) => (line.itemMemo || '') !== (begun.get(keyWithUnit(line))?.itemMemo || ''));
  return new Map(changed.map((line) => [keyWithUnit(line), line.itemMemo]));
}

/**
 * Returns all documents of a receipt that is continued later. `itemUseStdQty` holds the quantity received so far. Lines
 * that were scanned or weighed store 0 when no goods have come.
 */
export function stageReceipt(receipt: TransferReceiving, byHand: boolean): ReceivedOrder[] {
  const remarks = changedRemarks(receipt);
  const split = new Map(splitReceipt(receipt).map(({ orderFid, details }) => [orderFid, details]));
  return [...receipt.orders.values()].map((order) => {
    const received = split.get(order.orderFid);
    const details = order.details.map((line) => {
      const found = received?.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
      if (found) return { ...found, itemUseStdQty: found.itemUseQty };
      const itemMemo = remarks.get(keyWithUnit(line)) ?? line.itemMemo;
      const nothing = changeLine({ ...line, itemMemo }, NOTHING, { kind: 'transferReceipt' }).line;
      return received ? { ...nothing, itemUseStdQty: byHand ? 0 : undefined } : nothing;
    });
    return { ...order, details };
  });
}

/** Returns whether a line isn't ticked or holds less than the sent quantity. */
export const hasOpenLines = ({ items }: TransferReceiving): boolean =>
  items.some((line) => !line.confirmed || isShort(line));
