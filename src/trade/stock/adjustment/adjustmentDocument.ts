import { selectLotItems } from '#/components/picker/selectLotItems';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { GalleryImage } from '#/services/documents/images';
import { adjustmentKey } from '#/services/documents/lineKey';
import type { LineChange } from '#/services/documents/lineRules';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord, OrderLine } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { adjustedAt, newAdjustmentLine, storedAdjustmentLine } from '#/trade/stock/adjustment/adjustmentLines';
import { type AdjustState, inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';

const { setItem, removeItem, setPhotos } = inventoryAdjustSlice.actions;

/** An adjustment that is being edited: the unfinished one or a saved one. */
export type Adjustment = DocumentStore<AdjustState>;

export const {
  useDocument: useAdjustment,
  useOrder: useAdjustOrder,
  changeOrder: changeAdjustment,
  saveLine: saveAdjustmentLine,
  removeLine: removeAdjustmentLine,
} = documentHandle(inventoryAdjustSlice, {
  set: setItem,
  remove: (line: OrderLine) => removeItem(adjustmentKey(line)),
});

/** Returns the changes that follow from a new quantity or unit of a line. */
export const changeAdjustmentLine = ({ get }: Adjustment, line: OrderLine, change: LineChange): Changed<OrderLine> =>
  changeLine(line, change, adjustedAt(get().order.branchNum, line));

export const savePhotos = (adjustment: Adjustment, itemNum: number, photos: GalleryImage[]): void =>
  adjustment.dispatch(setPhotos({ itemNum, photos }));

/**
 * Returns the adjustment's line for a product, or a new one. Goods kept by lot need the choice of a lot first, which is
 * returned as well.
 */
export async function lineFor(
  { get }: Adjustment,
  goods: GoodsRecord,
): Promise<{ line: OrderLine; lot?: LotRecord } | undefined> {
  const { branchNum, storehouseNum } = get().order;
  const needsLot = isLotItem({ itemCostMode: goods.itemCostMode, branchNum });
  const lot = needsLot ? await selectLotItems(goods, storehouseNum) : undefined;
  if (needsLot && !lot) return undefined;
  const line = newAdjustmentLine(goods, lot, getSession().setting);
  const { details } = get().order;
  // A new line begins in the unit of the goods, while the lot may have been counted in its own before.
  const inLotUnit = lot && storedAdjustmentLine(details, { ...line, itemUseUnit: lot.lotUseUnit });
  return { line: inLotUnit ?? storedAdjustmentLine(details, line) ?? line, lot };
}
