import { changeLine } from '#/services/documents/changeLine';
import { adjustmentKey } from '#/services/documents/lineKey';
import type { LineSubject } from '#/services/documents/lineOptions';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord, OrderLine } from '#/services/goods/records';
import type { Setting } from '#/services/session/setting';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';

/** How a line of an adjustment at the branch is changed. */
export const adjustedAt = (branchNum: number, { itemCostMode }: Pick<OrderLine, 'itemCostMode'>): LineSubject => ({
  kind: 'adjustment',
  isLotLine: isLotItem({ itemCostMode, branchNum }),
});

/** The line in another lot, counted and priced as that lot is where the account set keeps rates by lot. */
export function adjustedInLot(line: OrderLine, lot: LotRecord, setting: Setting): OrderLine {
  const isAssisted = !!line.itemAssistUnit && line.itemUseUnit === line.itemAssistUnit;
  const named = { ...line, itemLotNumber: lot.lotNumber };
  if (!lot.lotRate || isAssisted || !setting.enableInventoryLnDetailRate) return named;
  // The rate of a lot holds for its own unit only.
  const unit = { label: line.itemUseUnit, value: lot.lotUseUnit === line.itemUseUnit ? lot.lotRate : line.itemUseRate };
  return changeLine(named, { unit, price: lot.lotCostPrice }, { kind: 'adjustment' }, setting).line;
}

/** A new line for the goods, in its lot where it has one. */
export function newAdjustmentLine(goods: GoodsRecord, lot: LotRecord | undefined, setting: Setting): OrderLine {
  const line = { ...createAdjustmentLine(goods, setting.enableAssistUnit), posImageDTOS: goods.posImageDTOS };
  return lot ? adjustedInLot(line, lot, setting) : line;
}

/** The line that the new one would be stored over: looked up under the key that it is stored under. */
export const storedAdjustmentLine = (lines: readonly OrderLine[], line: OrderLine): OrderLine | undefined =>
  lines.find((each) => adjustmentKey(each) === adjustmentKey(line));
