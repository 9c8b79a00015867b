import { keyWithUnit } from '#/services/documents/lineKey';
import { quantityIn } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { $t } from '#/services/text/intl';

interface WithLines {
  order?: { details?: readonly OrderLine[] };
}

const byGoods = (state: unknown) => groupBy((state as WithLines).order?.details ?? [], keyWithUnit);
const quantityOf = (lines: readonly OrderLine[]) => sum(lines.map(({ itemUseQty }) => itemUseQty));

/** The quantities that were typed here, beside those of the document as the back office has it now. */
export function ownQuantities(held: unknown, latest: unknown): string[] {
  const now = byGoods(latest);
  return [...byGoods(held)].flatMap(([key, lines]) => {
    const { itemName: name, itemUseUnit } = lines[0]!;
    const [saved, own] = [quantityOf(now.get(key) ?? []), quantityOf(lines)];
    if (!now.has(key) || saved === own) return [];
    return $t(
      { defaultMessage: '{name}：现为{saved}，您改为{own}' },
      { name, saved: quantityIn(saved, itemUseUnit), own: quantityIn(own, itemUseUnit) },
    );
  });
}
