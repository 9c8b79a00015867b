import { changeLine } from '#/services/documents/changeLine';
import { keyWithUnit } from '#/services/documents/lineKey';
import { NOTHING } from '#/trade/receiving/arrivingGoods';
import { arrivingTransfers } from '#/trade/transfer/in/receiptLines';
import { depositOf, type ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { dividedAmong, receivedTogether } from '#/trade/transfer/in/severalOrders';
import type { TransferReceiving } from '#/trade/transfer/in/transferConfirm';

/** Returns the orders with their received goods. Orders without any are left out. */
export const splitReceipt = ({ items, orders }: TransferReceiving): ReceivedOrder[] =>
  Array.from(
    dividedAmong(
      orders.values(),
      items.filter(({ confirmed }) => confirmed),
    ),
    ([orderFid, details]) => ({ ...orders.get(orderFid)!, details }),
  );

/** Returns remarks that the user has changed, such as the reason for missing goods. */
function changedRemarks({ items, orders }: TransferReceiving): Map<string, string | undefined> {
  const begun = receivedTogether(orders.values());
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
      return { ...nothing, otherFee: depositOf(nothing), itemUseStdQty: byHand ? 0 : undefined };
    });
    return { ...order, details };
  });
}

/** Returns whether a line isn't ticked or holds less than the sent quantity. */
export const hasOpenLines = ({ items }: TransferReceiving): boolean =>
  items.some((line) => !line.confirmed || arrivingTransfers.isShort(line));
