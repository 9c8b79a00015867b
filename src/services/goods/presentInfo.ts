import type { OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { quotient, round } from '#/services/numbers/round';

type Presents = Required<
  Pick<OrderLine, 'itemPresentQty' | 'itemPresentUseQty' | 'itemPresentUnit' | 'itemPresentUseRate'>
>;

/** Returns the rate of a quantity that may be rounded: 10 bottles are shown as 0.417 boxes of 24, not of 23.98. */
function rateIn(quantity: number, useQty: number, known = 0): number {
  const exact = quotient(quantity, useQty);
  return [known, round(exact, 0)].find((rate) => rate && round(quotient(quantity, rate), 3) === useQty) ?? exact;
}

/**
 * Returns the free goods of a line in normal form. Without any it returns 0 in their own unit, or in that of the line.
 */
export function getItemPresentInfo(
  line: Omit<Partial<OrderLine>, 'itemUseUnit' | 'itemUseRate'> & Pick<OrderLine, 'itemUseUnit' | 'itemUseRate'>,
): Presents {
  const { itemPresentUnit, itemPresentUseRate: knownRate, itemPresentUseQty, itemUseUnit } = line;
  const itemPresentQty = line.itemPresentQty ?? 0;
  const itemUseRate = rateOf(line);
  if (!itemPresentUnit || !itemPresentUseQty) {
    const unit =
      itemPresentUnit && knownRate
        ? { itemPresentUnit, itemPresentUseRate: knownRate }
        : { itemPresentUnit: itemUseUnit, itemPresentUseRate: itemUseRate };
    return { itemPresentQty: 0, itemPresentUseQty: 0, ...unit };
  }
  const itemPresentUseRate = itemPresentQty ? rateIn(itemPresentQty, itemPresentUseQty, knownRate) : itemUseRate;
  return { itemPresentQty, itemPresentUseQty, itemPresentUnit, itemPresentUseRate };
}
