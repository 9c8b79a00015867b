import { quantityIn } from '#/services/documents/quantityText';
import { surplusOf } from '#/services/goods/units';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { piecesToCome, type ReceivedLine } from '#/trade/transfer/in/receivedLine';

const DECIMALS = 3;
const size = (quantity: number): number => Math.abs(round(quantity, DECIMALS));

/** Returns why the quantities of a received line are invalid. A line without a maximum accepts any quantity. */
export function receivedProblem(line: ReceivedLine): string | undefined {
  const { itemUseQty, itemUseUnit, itemUnit, maxItemUseQty, maxItemQty } = line;
  if (maxItemUseQty !== undefined) {
    if (maxItemUseQty < 0 && itemUseQty > 0) return $t({ defaultMessage: '配送数量不可以大于0' });
    if (maxItemUseQty > 0 && itemUseQty < 0) return $t({ defaultMessage: '配送数量不可以小于0' });
  }
  const limits = [
    [maxItemUseQty, itemUseUnit, size(itemUseQty) > size(maxItemUseQty ?? 0) && itemUseQty !== piecesToCome(line)],
    [maxItemQty, itemUnit, surplusOf(line, maxItemQty ?? 0) > 0],
  ] as const;
  for (const [most, unit, isExceeded] of limits) {
    if (most === undefined || !isExceeded) continue;
    return $t({ defaultMessage: '不可以超过配送数量{quantity}' }, { quantity: quantityIn(most, unit) });
  }
  return undefined;
}
