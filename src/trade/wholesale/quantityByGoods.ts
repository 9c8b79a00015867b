import { sum } from '#/services/numbers/round';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** Quantities in base units by product number. */
type QuantityByGoods = Readonly<Record<string, number>>;

/** Returns the quantity of each product, summed over its lines. */
export function quantityByGoods(lines: readonly WholesaleLine[]): Record<string, number> {
  const held: Record<string, number> = {};
  for (const { itemNum, itemQty } of lines) held[itemNum] = sum([held[itemNum], itemQty]);
  return held;
}

/**
 * Returns the part of a product's quantity that other lines leave to this one, or undefined if there is no quantity.
 */
export function leftFor(
  line: WholesaleLine,
  lines: readonly WholesaleLine[],
  quantities: QuantityByGoods,
): number | undefined {
  const quantity = quantities[line.itemNum];
  if (!quantity) return undefined;
  const others = lines.filter(
    ({ itemNum, orderDetailNum }) => itemNum === line.itemNum && orderDetailNum !== line.orderDetailNum,
  );
  return Math.max(0, sum([quantity, ...others.map(({ itemQty }) => -itemQty)]));
}
