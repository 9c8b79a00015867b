import { sum } from '#/services/numbers/round';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** Base quantities by goods. */
type QuantityByGoods = Readonly<Record<string, number>>;

/** What the lines hold by goods. Those in several lines count together. */
export function quantityByGoods(lines: readonly WholesaleLine[]): Record<string, number> {
  const held: Record<string, number> = {};
  for (const { itemNum, itemQty } of lines) held[itemNum] = sum([held[itemNum], itemQty]);
  return held;
}

/** What a line may take of the quantity of its goods: other lines have taken their part. Nothing where there is none. */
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
