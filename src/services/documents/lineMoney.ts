import type { OrderLine } from '#/services/goods/records';
import { exactUseQty } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';

type Figures<Field extends keyof OrderLine> = { [Each in Field]?: number | null };

/**
 * Returns what a quantity costs. A price may have endless decimals: 18 of 36 pieces for 85.35 cost 42.675, and not
 * 42.674999999999994, which would be a cent less.
 */
const costOf = (price?: number | null, quantity?: number | null): number =>
  round(round(product(price || 0, quantity || 0), 8), 2);

/** Returns the money of a line as it is saved, from the exact base quantity: the use quantity may be rounded. */
export const lineMoney = ({ itemPrice, itemQty }: Figures<'itemPrice' | 'itemQty'>): number =>
  costOf(itemPrice, itemQty);

/** Returns the money of a line in its editor. A typed amount stands until a quantity or a price changes. */
export const moneyInEditor = (line: Figures<'itemPrice' | 'itemQty' | 'itemMoney'>): number =>
  line.itemMoney || lineMoney(line);

/** Returns the money of a line by the price of its use unit, for lines whose base price doesn't follow that. */
export const lineUseMoney = (line: Figures<'itemUsePrice' | 'itemUseQty' | 'itemQty' | 'itemUseRate'>): number =>
  costOf(line.itemUsePrice, exactUseQty(line));

/**
 * Returns the money with which a line is booked, to show it or add it up. `changeLine` keeps the amount, which may have
 * been typed; lines without one cost quantity times price.
 */
export function bookedMoney(
  line: Figures<'itemUsePrice' | 'itemUseQty' | 'itemUseRate' | 'itemPrice' | 'itemQty' | 'itemMoney'>,
): number {
  if (line.itemMoney) return round(line.itemMoney, 2);
  return line.itemPrice && line.itemQty ? lineMoney(line) : lineUseMoney(line);
}
