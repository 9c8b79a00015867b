import { Text } from '#/components/text/Text';
import { rateOf } from '#/services/goods/units';
import { difference, quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

/** The sent goods that are missing in a partly received line. */
export function MissingGoods({ line }: { line: TransferOutLine }) {
  const { itemQty, itemUseUnit, outOrderDetailInQty } = line;
  const missing = round(quotient(difference(itemQty, outOrderDetailInQty || 0), rateOf(line)), 3);
  if (!outOrderDetailInQty || !missing) return null;
  const arrived = round(quotient(outOrderDetailInQty, rateOf(line)), 3);
  return (
    <Text size="md" color="error">
      {$t({ defaultMessage: '已调入{arrived}{unit}，未调入{missing}{unit}' }, { arrived, missing, unit: itemUseUnit })}
    </Text>
  );
}
