import { keyWithUnit } from '#/services/documents/lineKey';
import { quantityIn } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface WithLines {
  order?: { details?: readonly OrderLine[] };
}

/** The quantities that were typed here, beside those of the document as the back office has it now. */
export function ownQuantities(held: unknown, latest: unknown): string[] {
  const linesOf = (state: unknown) => (state as WithLines).order?.details ?? [];
  const now = new Map(linesOf(latest).map((line) => [keyWithUnit(line), line.itemUseQty]));
  return linesOf(held).flatMap((line) => {
    const { itemName: name, itemUseQty, itemUseUnit } = line;
    const saved = now.get(keyWithUnit(line));
    if (saved === undefined || saved === itemUseQty) return [];
    return $t(
      { defaultMessage: '{name}：现为{saved}，您改为{own}' },
      { name, saved: quantityIn(saved, itemUseUnit), own: quantityIn(itemUseQty, itemUseUnit) },
    );
  });
}
