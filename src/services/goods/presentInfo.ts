import type { OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { quotient } from '#/services/numbers/round';

type Presents = Required<
  Pick<OrderLine, 'itemPresentQty' | 'itemPresentUseQty' | 'itemPresentUnit' | 'itemPresentUseRate'>
>;

/** The goods given free with a line, in normal form: none are zero of the unit that the line is counted in. */
export function getItemPresentInfo(
  line: Omit<Partial<OrderLine>, 'itemUseUnit' | 'itemUseRate'> & Pick<OrderLine, 'itemUseUnit' | 'itemUseRate'>,
): Presents {
  const { itemPresentUnit, itemPresentUseQty, itemUseUnit } = line;
  const itemPresentQty = line.itemPresentQty ?? 0;
  const itemUseRate = rateOf(line);
  if (!itemPresentUnit || !itemPresentUseQty) {
    return { itemPresentQty: 0, itemPresentUseQty: 0, itemPresentUnit: itemUseUnit, itemPresentUseRate: itemUseRate };
  }
  const itemPresentUseRate = itemPresentQty ? quotient(itemPresentQty, itemPresentUseQty) : itemUseRate;
  return { itemPresentQty, itemPresentUseQty, itemPresentUnit, itemPresentUseRate };
}
