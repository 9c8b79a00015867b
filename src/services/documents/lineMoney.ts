import type { OrderLine } from '#/services/goods/records';
import { exactUseQty } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';

type Figures<Field extends keyof OrderLine> = { [Each in Field]?: number | null };

/** Returns the money of a line as it is saved, from the exact base quantity: the use quantity may be rounded. */
export const lineMoney = ({ itemPrice, itemQty }: Figures<'itemPrice' | 'itemQty'>): number =>
  round(product(itemPrice || 0, itemQty || 0), 2);

/** Returns the money of a line in its editor. A typed amount stands until a quantity or a price changes. */
export const shownMoney = (line: Figures<'itemPrice' | 'itemQty' | 'itemMoney'>): number =>
  line.itemMoney || lineMoney(line);

/** Returns the money of a line by the price of its use unit, for lines whose base price doesn't follow that. */
export const lineUseMoney = (line: Figures<'itemUsePrice' | 'itemUseQty' | 'itemQty' | 'itemUseRate'>): number =>
  round(product(line.itemUsePrice || 0, exactUseQty(line)), 2);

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
