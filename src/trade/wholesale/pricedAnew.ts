import { goodsNamed } from '#/documents/unusual';
import { unbroken } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { product, round } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { isSameGoods } from '#/trade/wholesale/wholesaleLines';

/** Returns the names of goods whose price doesn't fit any of their earlier prices, with both prices. */
export function pricedAnew(
  lines: readonly OrderLine[],
  linesBefore: readonly OrderLine[],
  fits: (price: number, before: number) => boolean,
): string | undefined {
  const changed = lines.flatMap((line) => {
    const { itemName, itemPrice, itemUseRate, itemUseUnit: unit } = line;
    const before = linesBefore.filter((other) => isSameGoods(other, line)).map((other) => other.itemPrice);
    if (!before.length || before.some((price) => fits(round(itemPrice, 4), round(price, 4)))) return [];
    const [was, is] = [before[0]!, itemPrice].map((price) => unitPriceText(product(price, itemUseRate)));
    return { itemName: itemName + unbroken(`(${perUnit(`¥${was}→¥${is}`, unit)})`) };
  });
  return changed.length ? goodsNamed(changed) : undefined;
}
