import { selectLotItems } from '#/components/picker/selectLotItems';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { GalleryImage } from '#/services/documents/images';
import { adjustmentKey } from '#/services/documents/lineKey';
import type { LineChange } from '#/services/documents/lineRules';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { adjustedAt, newAdjustmentLine, storedAdjustmentLine } from '#/trade/stock/adjustment/adjustmentLines';
import { type AdjustOrder, type AdjustState, inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';

const { setBasic, setItem, removeItem, setPhotos } = inventoryAdjustSlice.actions;

/** An adjustment that is being worked on: the unfinished one or a saved one. */
export type Adjustment = DocumentStore<AdjustState>;

/** The adjustment that the screen is about. */
export const useAdjustment = (): Adjustment => useDocument(inventoryAdjustSlice);
export const useAdjustOrder = (adjustment: Adjustment): AdjustOrder =>
  useDocumentState(adjustment, ({ order }) => order);

export const changeAdjustment = (adjustment: Adjustment, changes: Partial<AdjustOrder>): void =>
  adjustment.dispatch(setBasic({ order: { ...adjustment.get().order, ...changes } }));
export const saveAdjustmentLine = (adjustment: Adjustment, line: OrderLine): void => adjustment.dispatch(setItem(line));
export const removeAdjustmentLine = (adjustment: Adjustment, line: OrderLine): void =>
  adjustment.dispatch(removeItem(adjustmentKey(line)));

/** What follows from a new quantity or unit of a line. */
export const changeAdjustmentLine = ({ get }: Adjustment, line: OrderLine, change: LineChange): Changed<OrderLine> =>
  changeLine(line, change, adjustedAt(get().order.branchNum, line));

export const savePhotos = (adjustment: Adjustment, itemNum: number, photos: GalleryImage[]): void =>
  adjustment.dispatch(setPhotos({ itemNum, photos }));

/** The line that a product is counted on. Goods kept by lot ask for one first; without a lot there is no line. */
export async function lineFor({ get }: Adjustment, goods: GoodsRecord): Promise<OrderLine | undefined> {
  const { branchNum, storehouseNum } = get().order;
  const needsLot = isLotItem({ itemCostMode: goods.itemCostMode, branchNum });
  const lot = needsLot ? await selectLotItems(goods.itemNum, storehouseNum) : undefined;
  if (needsLot && !lot) return undefined;
  const line = newAdjustmentLine(goods, lot, getSession().setting);
  return storedAdjustmentLine(get().order.details, line) ?? line;
}
