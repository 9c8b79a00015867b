import { useLoad } from '#/components/hooks/useLoad';
import { quantityIn } from '#/services/documents/quantityText';
import { getItemInventories } from '#/services/goods/goodsService';
import { rateOf } from '#/services/goods/units';
import { quotient } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import type { ReturnOrder, ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';

/** Returns the stock of the goods in the storehouse, in the unit of the line. A failure doesn't stop the return. */
export function useReturnStock(line: ReturnOrderLine, { branchNum, storehouseNum }: ReturnOrder): string {
  const { itemNum, itemUseUnit, itemAssistUnit } = line;
  const maySee = useMay('库存查询');
  const countsAssist = useSession(({ setting }) => setting.enableAssistUnit && setting.enableAssistQty);
  const { data } = useLoad(
    async () => (maySee ? getItemInventories({ itemNums: [itemNum], branchNum, storehouseNum }) : undefined),
    [itemNum, branchNum, storehouseNum, maySee],
  );
  if (!maySee) return quantityIn('***', itemUseUnit);
  if (!data) return '--';
  const [there] = data;
  const quantity =
    countsAssist && itemAssistUnit && itemAssistUnit === itemUseUnit
      ? (there?.inventoryAssistAmount ?? 0)
      : quotient(there?.inventoryAmount ?? 0, rateOf(line));
  return quantityIn(quantity, itemUseUnit);
}
