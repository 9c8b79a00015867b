import type { OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { quotient } from '#/services/numbers/round';

type Presents = Required<
  Pick<OrderLine, 'itemPresentQty' | 'itemPresentUseQty' | 'itemPresentUnit' | 'itemPresentUseRate'>
>;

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
  const itemPresentUseRate = itemPresentQty ? quotient(itemPresentQty, itemPresentUseQty) : itemUseRate;
  return { itemPresentQty, itemPresentUseQty, itemPresentUnit, itemPresentUseRate };
}
