import type { Booked } from '#/documents/auditQuestion';
import { unusualIn } from '#/documents/unusual';
import { rateOf } from '#/services/goods/units';
import { difference, product } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';
import type { ReceivedOrder } from '#/trade/transfer/in/receivedLine';

/** Returns the received goods of these orders and the quantities to expect, for the question before a save. */
export function receivedGoods(orders: readonly ReceivedOrder[]): Booked {
  const lines = orders.flatMap(({ details }) => details);
  const expected = lines.flatMap(({ itemNum, maxItemQty: quantity, sentUseQty, ...line }) => {
    if (quantity === undefined) return [];
    // No more than the sent quantity can be received, so the rest of it was booked by other receipts.
    const booked = sentUseQty && difference(product(sentUseQty, rateOf(line)), quantity);
    return { itemNum, quantity, booked };
  });
  const seesMoney = orders.every((order) => may(receiptPriceAuthority(order)));
  return { lines, seesMoney, warnings: unusualIn(lines, { expected }) };
}
