import { matchingLine } from '#/documents/matchingLine';
import { lineMoney } from '#/services/documents/lineMoney';
import { difference, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { pricedAnew } from '#/trade/wholesale/pricedAnew';
import { isSalePending } from '#/trade/wholesale/sale/sale';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder } from '#/trade/wholesale/wholesaleService';

type Made = Pick<WholesaleSaleOrder, 'wholesaleBookFid'>;

/** Returns the wholesale order that a sale was made from, or undefined if there is none or it can't be read. */
export const readBookingOf = async ({ wholesaleBookFid }: Made) =>
  wholesaleBookFid ? getWholesaleOrder(wholesaleBookFid).catch(() => undefined) : undefined;

/** Returns the rest of the payment for an order, after the part for goods that were already sold. */
export function leftOfPayment({ wholesaleBookPayMoney: paid = 0, details }: WholesaleOrder): number | undefined {
  const used = sum(details.map(({ itemSaleQty: itemQty, itemPrice }) => lineMoney({ itemQty, itemPrice })));
  return Math.max(difference(paid, used), 0) || undefined;
}

type Stated = Pick<WholesaleSaleOrder, 'state'>;

/** Returns the client's payment for the order that a sale was made from, which the sale itself doesn't have. */
export const paidWith = (booking: WholesaleOrder, sale: Stated): number | undefined =>
  isSalePending(sale) ? leftOfPayment(booking) : booking.wholesaleBookPayMoney || undefined;
export async function readBookedPay(sale: Made & Stated): Promise<number | undefined> {
  const booking = await readBookingOf(sale);
  return booking && paidWith(booking, sale);
}

/** Whether the client pays the prices of the order, whatever the goods and their lots cost when they are sold. */
export const keepsPrices = ({ clientGradePriceType }: WholesaleOrder): boolean => clientGradePriceType === 1;

/** Whether the line of a saved sale has the price that was agreed on with its order. */
export const isAgreed = ({ itemNum, itemPrice }: WholesaleLine, booking: WholesaleOrder): boolean =>
  keepsPrices(booking) && booking.details.some((line) => line.itemNum === itemNum && line.itemPrice === itemPrice);

/**
 * Returns the quantities that can still be sold of an order. After an audit without a reply the list is empty, as the
 * sold goods may be those of this sale.
 */
export const leftToSell = (
  { attempt, details }: Pick<WholesaleSaleOrder, 'attempt' | 'details'>,
  ordered: readonly WholesaleLine[],
) =>
  attempt?.state === 'sent'
    ? []
    : ordered.map((line) => {
        const { itemNum, itemQty, itemSaleQty = 0 } = line;
        // `itemSaleQty` in the sale is the quantity sold before this sale was started. Only later sales count as
        // booked.
        const { itemSaleQty: before = itemSaleQty } = matchingLine(details, line) ?? {};
        const booked = difference(itemSaleQty, before);
        return { itemNum, quantity: Math.max(difference(itemQty, itemSaleQty), 0), booked };
      });

/** Returns a warning with the goods whose price differs from that of the order, with both prices. */
export function otherPrices(sold: readonly WholesaleLine[], ordered: readonly WholesaleLine[]): string | undefined {
  const goods = pricedAnew(sold, ordered, (price, before) => price === before);
  return goods && $t({ defaultMessage: '与订单价格不同：{goods}' }, { goods });
}
