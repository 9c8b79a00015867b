import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { round } from '#/services/numbers/round';
import { refreshed, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { atWholesalePolicyPrice, withTypedPrice } from '#/trade/wholesale/wholesalePrices';
import { upTo } from '#/trade/wholesale/wholesaleQuantityRules';

/**
 * Returns how a line of a booking is edited. Unless the price was typed, it follows from the promotion for the
 * quantity. If the goods are given, limits and stock are updated too. All of a weighed stock can be ordered.
 */
export const bookedAs = (goods?: WholesaleGoods): LineSubject<WholesaleLine> => ({
  kind: 'wholesale',
  goods,
  follow(line, change) {
    const current = goods ? refreshed(line, goods) : line;
    // A shorter number isn't rounded: 10 boxes of 15 stay 150 kilos, also where 150.005 are in stock.
    const isRounded = round(change.useQty ?? 0, 2) !== change.useQty;
    const counted = isRounded ? upTo(current.itemInventoryQty)(current, change) : current;
    return atWholesalePolicyPrice(withTypedPrice(counted, change));
  },
});
export const changeBooked = (line: WholesaleLine, change: LineChange): Changed<WholesaleLine> =>
  changeLine(line, change, bookedAs());

/** Returns how lines are edited in a client's cart or with its steppers. */
export const orderedAs = (goods?: WholesaleGoods): LineSubject<WholesaleLine> => ({
  ...bookedAs(goods),
  kind: 'clientOrder',
});

/** Marks a line that exceeds its promotion with the user's agreement. */
export const withTips = (line: WholesaleLine): WholesaleLine => ({
  ...line,
  hasTips: line.itemQty > (line.itemWholesalePolicyLimit || Number.POSITIVE_INFINITY),
});

/** Returns the line with a new quantity. */
export const ordered = (line: WholesaleLine, useQty: number): WholesaleLine =>
  withTips(changeLine(line, { useQty }, orderedAs()).line);
