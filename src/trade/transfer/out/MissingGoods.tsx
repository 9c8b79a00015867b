import { Text } from '#/components/text/Text';
import { rateOf, surplusOf } from '#/services/goods/units';
import { difference, quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

/** The sent goods that are missing in a partly received line. More may have arrived than was sent. */
export function MissingGoods({ line }: { line: TransferOutLine }) {
  const { itemQty, itemUseUnit: unit, outOrderDetailInQty: received } = line;
  if (!received || surplusOf(line, received) <= 0) return null;
  const inUse = (qty: number): number => round(quotient(qty, rateOf(line)), 3);
  const [arrived, missing] = [inUse(received), inUse(difference(itemQty, received))];
  return (
    <Text size="md" color="error">
      {$t({ defaultMessage: '已调入{arrived}{unit}，未调入{missing}{unit}' }, { arrived, missing, unit })}
    </Text>
  );
}
