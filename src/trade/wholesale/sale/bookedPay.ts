import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/**
 * What a client has paid with the order that a sale was made from, which the sale itself doesn't tell. Nothing where it
 * can't be read.
 */
export async function readBookedPay({
  wholesaleBookFid,
}: Pick<WholesaleSaleOrder, 'wholesaleBookFid'>): Promise<number | undefined> {
  if (!wholesaleBookFid) return undefined;
  const booking = await getWholesaleOrder(wholesaleBookFid).catch(() => undefined);
  return booking?.wholesaleBookPayMoney || undefined;
}
