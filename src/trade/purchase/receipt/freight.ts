import { product, round, sum } from '#/services/numbers/round';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';

/** The basis for dividing the freight: the money, the quantity or the base quantity of the lines. */
export type FreightBasis = 'money' | 'useQty' | 'qty';

const WEIGHTS: Record<FreightBasis, (line: ReceiveOrderLine) => number> = {
  money: ({ itemQty, itemPrice }) => round(product(itemQty || 0, itemPrice || 0), 4, 'halfUp'),
  useQty: ({ itemUseQty }) => itemUseQty || 0,
  qty: ({ itemQty }) => itemQty || 0,
};

/**
 * Returns the lines with their shares of the freight, or nothing when no line has a price. Each share is rounded, so
 * the sum may differ from the amount by some cents.
 */
export function shareFreight(
  lines: readonly ReceiveOrderLine[],
  amount: number,
  basis: FreightBasis,
): ReceiveOrderLine[] | undefined {
  if (!lines.some(({ itemPrice }) => itemPrice > 0)) return undefined;
  const weights = lines.map(WEIGHTS[basis]);
  const total = sum(weights);
  return lines.map((line, i) => ({
    ...line,
    freightMoney: total ? round((weights[i]! / total) * amount, 2, 'halfUp') : 0,
  }));
}
