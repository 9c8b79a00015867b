import type { Booked } from '#/documents/auditQuestion';
import { unusualIn } from '#/documents/unusual';
import { may } from '#/services/rights/may';
import type { ReceivedOrder } from '#/trade/transfer/in/mergedLines';
import { receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';

/** What a branch takes in of these orders, against what was sent. */
export function receivedGoods(orders: readonly ReceivedOrder[]): Booked {
  const lines = orders.flatMap(({ details }) => details);
  const expected = lines.flatMap(({ itemNum, maxItemQty: quantity }) =>
    quantity === undefined ? [] : { itemNum, quantity },
  );
  const seesMoney = orders.every((order) => may(receiptPriceAuthority(order)));
  return { lines, seesMoney, warnings: unusualIn(lines, { expected }) };
}
