import { adjustmentKey } from '#/services/documents/lineKey';
import type { LineSubject } from '#/services/documents/lineOptions';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord, OrderLine } from '#/services/goods/records';
import { product } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';

/** How a line of an adjustment at the branch is changed. */
export const adjustedAt = (branchNum: number, { itemCostMode }: Pick<OrderLine, 'itemCostMode'>): LineSubject => ({
  kind: 'adjustment',
  isLotLine: isLotItem({ itemCostMode, branchNum }),
});

/** The line in another lot, counted and priced as that lot is where the account set keeps rates by lot. */
export function adjustedInLot(
  line: OrderLine,
  { lotNumber, lotRate, lotCostPrice }: LotRecord,
  { enableInventoryLnDetailRate }: Pick<Setting, 'enableInventoryLnDetailRate'>,
): OrderLine {
  const named = { ...line, itemLotNumber: lotNumber };
  const isAssisted = !!line.itemAssistUnit && line.itemUseUnit === line.itemAssistUnit;
  if (!lotRate || isAssisted || !enableInventoryLnDetailRate) return named;
  return {
    ...named,
    itemUseRate: lotRate,
    itemQty: product(lotRate, line.itemUseQty),
    itemPrice: lotCostPrice,
    itemUsePrice: product(lotRate, lotCostPrice),
  };
}

/** A new line for the goods, in its lot where it has one. */
export function newAdjustmentLine(goods: GoodsRecord, lot: LotRecord | undefined, setting: Setting): OrderLine {
  const line = { ...createAdjustmentLine(goods, setting.enableAssistUnit), posImageDTOS: goods.posImageDTOS };
  return lot ? adjustedInLot(line, lot, setting) : line;
}

/** The line that the new one would be stored over: looked up under the key that it is stored under. */
export const storedAdjustmentLine = (lines: readonly OrderLine[], line: OrderLine): OrderLine | undefined =>
  lines.find((each) => adjustmentKey(each) === adjustmentKey(line));
