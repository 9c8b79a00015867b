import { matchingLine } from '#/documents/matchingLine';
import { difference, product, round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { pricedAnew } from '#/trade/wholesale/pricedAnew';
import { isSalePending } from '#/trade/wholesale/sale/sale';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder } from '#/trade/wholesale/wholesaleService';

type Made = Pick<WholesaleSaleOrder, 'wholesaleBookFid'>;

/** The wholesale order that a sale was made from. Nothing where there is none, or where it can't be read. */
export const readBookingOf = async ({ wholesaleBookFid }: Made) =>
  wholesaleBookFid ? getWholesaleOrder(wholesaleBookFid).catch(() => undefined) : undefined;

/** What is left of the money that was paid with an order: whatever was sold of it has used up its part. */
export function leftOfPayment({ wholesaleBookPayMoney: paid = 0, details }: WholesaleOrder): number | undefined {
  const used = sum(details.map(({ itemSaleQty = 0, itemPrice = 0 }) => product(itemSaleQty, itemPrice)));
  return Math.max(round(difference(paid, used), 2), 0) || undefined;
}

/** What a client has paid with the order that a sale was made from, which the sale itself doesn't tell. */
export async function readBookedPay(sale: Made & Pick<WholesaleSaleOrder, 'state'>): Promise<number | undefined> {
  const booking = await readBookingOf(sale);
  if (!booking) return undefined;
  return isSalePending(sale) ? leftOfPayment(booking) : booking.wholesaleBookPayMoney || undefined;
}

/**
 * What an order still leaves to a sale, which takes its part once it is audited. After an audit without a reply, what was sold
 * may be this very sale.
 */
export const leftToSell = (
  { attempt, details }: Pick<WholesaleSaleOrder, 'attempt' | 'details'>,
  ordered: readonly WholesaleLine[],
) =>
  attempt?.state === 'sent'
    ? []
    : ordered.map((line) => {
        const { itemNum, itemQty, itemSaleQty = 0 } = line;
        // An ordered line keeps what had been sold when the sale was begun. What is sold besides the order is no repetition.
        const { itemSaleQty: before = itemSaleQty } = matchingLine(details, line) ?? {};
        const booked = difference(itemSaleQty, before);
        return { itemNum, quantity: Math.max(difference(itemQty, itemSaleQty), 0), booked };
      });

/** Says which goods are sold at another price than their client had ordered them at, and both prices. */
export function otherPrices(sold: readonly WholesaleLine[], ordered: readonly WholesaleLine[]): string | undefined {
  const goods = pricedAnew(sold, ordered, (price, before) => price === before);
  return goods && $t({ defaultMessage: '与订单价格不同：{goods}' }, { goods });
}
