import type { OrderLine } from '#/services/goods/records';
import { baseQtyOf, inUnit, rateOf } from '#/services/goods/units';
import { product, quotient } from '#/services/numbers/round';

type Counted = Pick<OrderLine, 'itemUseUnit' | 'itemAssistUnit' | 'itemUseQty' | 'itemQty' | 'itemUseRate'>;

/**
 * Returns the quantities of a line counted in its assist unit, with its own rate unless its quantities result in
 * another.
 */
export function assistQuantity(line: Counted) {
  const { itemUseUnit, itemAssistUnit, itemUseQty, itemQty } = line;
  if (!itemAssistUnit || itemUseUnit !== itemAssistUnit) return {};
  const hasOther = itemUseQty && itemQty && itemQty !== baseQtyOf(line);
  const itemUseRate = hasOther ? quotient(itemQty, itemUseQty) : rateOf(line);
  return { itemAssistQty: itemUseQty, itemUseRate };
}

/** Returns the pieces that were counted beside a weight, after a change of the weight. */
export const piecesFollow = (pieces: number, before: number, now: number): number =>
  pieces && before ? inUnit(product(pieces, now), before) : pieces;
