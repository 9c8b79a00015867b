import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { ReceivedLine } from '#/trade/transfer/in/mergedLines';

const DECIMALS = 3;
const size = (quantity: number): number => Math.abs(round(quantity, DECIMALS));

/** Returns why the quantities of a received line are invalid. A line without a maximum accepts any quantity. */
export function receivedProblem(line: ReceivedLine): string | undefined {
  const { itemUseQty, itemQty, itemUseUnit, itemUnit, maxItemUseQty, maxItemQty } = line;
  if (maxItemUseQty !== undefined) {
    if (maxItemUseQty < 0 && itemUseQty > 0) return $t({ defaultMessage: '配送数量不可以大于0' });
    if (maxItemUseQty > 0 && itemUseQty < 0) return $t({ defaultMessage: '配送数量不可以小于0' });
  }
  const limits = [
    [itemUseQty, maxItemUseQty, itemUseUnit],
    [itemQty, maxItemQty, itemUnit],
  ] as const;
  for (const [quantity, most, unit] of limits) {
    if (most === undefined || size(quantity) <= size(most)) continue;
    return $t({ defaultMessage: '不可以超过配送数量{quantity}' }, { quantity: `${round(most, DECIMALS)}${unit}` });
  }
  return undefined;
}
