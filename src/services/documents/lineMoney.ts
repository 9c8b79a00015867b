import type { OrderLine } from '#/services/goods/records';
import { exactUseQty } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';

type Figures<Field extends keyof OrderLine> = { [Each in Field]?: number | null };

/** What a line costs, as it is saved. The base quantity is exact, while a use quantity worked out from it is rounded. */
export const lineMoney = ({ itemPrice, itemQty }: Figures<'itemPrice' | 'itemQty'>): number =>
  round(product(itemPrice || 0, itemQty || 0), 2);

/** What a line costs by the price of its use unit, for lines whose base price doesn't follow that. */
export const lineUseMoney = (line: Figures<'itemUsePrice' | 'itemUseQty' | 'itemQty' | 'itemUseRate'>): number =>
  round(product(line.itemUsePrice || 0, exactUseQty(line)), 2);

/**
 * What a line is booked with, for whoever shows it or adds it up. `changeLine` keeps the amount, which may have been typed;
 * lines without one cost what their figures come to.
 */
export function bookedMoney(
  line: Figures<'itemUsePrice' | 'itemUseQty' | 'itemUseRate' | 'itemPrice' | 'itemQty' | 'itemMoney'>,
): number {
  if (line.itemMoney) return round(line.itemMoney, 2);
  return line.itemPrice && line.itemQty ? lineMoney(line) : lineUseMoney(line);
}
