import { adjustmentKey } from '#/services/documents/lineKey';
import type { GoodsRecord, LotRecord, OrderLine } from '#/services/goods/records';
import { product, round } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';

export const withUseQty = (line: OrderLine, itemUseQty: number): OrderLine => ({
  ...line,
  itemUseQty,
  itemQty: round(product(itemUseQty, line.itemUseRate), 4),
});

export const withUnit = (line: OrderLine, itemUseUnit: string, itemUseRate: number): OrderLine => ({
  ...withUseQty({ ...line, itemUseUnit, itemUseRate }, line.itemUseQty),
  itemUsePrice: product(line.itemPrice, itemUseRate),
});

/** A new line for the goods, counted and priced as its lot is where the account set keeps rates by lot. */
export function newAdjustmentLine(
  goods: GoodsRecord,
  lot: LotRecord | undefined,
  { enableAssistUnit, enableInventoryLnDetailRate }: Setting,
): OrderLine {
  const line = { ...createAdjustmentLine(goods, enableAssistUnit, lot?.lotNumber), posImageDTOS: goods.posImageDTOS };
  const isAssisted = !!goods.itemAssistUnit && line.itemUseUnit === goods.itemAssistUnit;
  if (!lot?.lotRate || isAssisted || !enableInventoryLnDetailRate) return line;
  const { lotRate, lotCostPrice } = lot;
  return {
    ...line,
    itemUseRate: lotRate,
    itemPrice: lotCostPrice,
    itemUsePrice: product(lotRate, lotCostPrice),
  };
}

/** The line that the new one would be stored over: looked up under the key that it is stored under. */
export const storedAdjustmentLine = (lines: readonly OrderLine[], line: OrderLine): OrderLine | undefined =>
  lines.find((each) => adjustmentKey(each) === adjustmentKey(line));
