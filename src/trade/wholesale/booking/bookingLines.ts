import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { refreshed, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { atWholesalePolicyPrice, withTypedPrice } from '#/trade/wholesale/wholesalePrices';

/**
 * How the lines of bookings are changed. A price that nobody has typed is what the promotion gives for the quantity.
 * With the goods at hand limits and stock follow as well.
 */
export const bookedAs = (goods?: WholesaleGoods): LineSubject<WholesaleLine> => ({
  kind: 'wholesale',
  goods,
  follow(line, change) {
    const typed = withTypedPrice(line, change);
    return atWholesalePolicyPrice(goods ? refreshed(typed, goods) : typed);
  },
});
export const changeBooked = (line: WholesaleLine, change: LineChange): Changed<WholesaleLine> =>
  changeLine(line, change, bookedAs());

/** How lines change that are ordered in a client's cart or with its steppers. */
export const orderedAs = (goods?: WholesaleGoods): LineSubject<WholesaleLine> => ({
  ...bookedAs(goods),
  kind: 'clientOrder',
});

/** Marks a line that exceeds its promotion, to which the user has agreed. */
export const withTips = (line: WholesaleLine): WholesaleLine => ({
  ...line,
  hasTips: line.itemQty > (line.itemWholesalePolicyLimit || Number.POSITIVE_INFINITY),
});

/** The line with what is ordered now. */
export const ordered = (line: WholesaleLine, useQty: number): WholesaleLine =>
  withTips(changeLine(line, { useQty }, orderedAs()).line);
