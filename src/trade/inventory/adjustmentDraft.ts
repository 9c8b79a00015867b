import { selectLotItems } from '#/components/picker/selectLotItems';
import { isLotItem } from '#/services/goods/isLotItem';
import { adjustmentKey } from '#/services/goods/lineKey';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { dispatch, getSession, stateOf, useStateOf } from '#/services/session/session';
import type { LineImage } from '#/trade/internalApply/internalApply';
import { newAdjustmentLine, storedLine } from '#/trade/inventory/adjustmentLines';
import { type AdjustOrder, inventoryAdjustSlice } from '#/trade/inventory/inventoryAdjust';

const { setBasic, setItem, removeItem, clearItems, clear, setPhoto, removePhoto } = inventoryAdjustSlice.actions;

export const adjustmentDraft = (): AdjustOrder => stateOf(inventoryAdjustSlice).order;
export const useAdjustmentDraft = (): AdjustOrder => useStateOf(inventoryAdjustSlice, ({ order }) => order);

export const keepAdjustment = (order: AdjustOrder): void => void dispatch(setBasic({ order }));
export const beginAdjustment = (order: AdjustOrder): void => void dispatch(setBasic({ order, photos: [] }));
export const clearAdjustment = (): void => void dispatch(clear());
export const clearAdjustmentLines = (): void => void dispatch(clearItems());
export const saveAdjustmentLine = (line: OrderLine): void => void dispatch(setItem(line));
export const removeAdjustmentLine = (line: OrderLine): void => void dispatch(removeItem(adjustmentKey(line)));

export const savePhotos = (itemNum: number, photos: LineImage[]): void =>
  void dispatch(photos.length ? setPhoto(photos) : removePhoto(itemNum));
export const photosOf = (photos: readonly LineImage[], itemNum: number): LineImage[] =>
  photos.filter((photo) => photo.itemNum === itemNum && !photo.deleted);

/** Who may see what goods cost. */
export const STOCK_PRICE = '库存单价查看';

/** The line that a goods is counted on: it asks for a lot where there is one to name, and ends there without. */
export async function lineFor(goods: GoodsRecord): Promise<OrderLine | undefined> {
  const { branchNum, storehouseNum } = adjustmentDraft();
  const needsLot = isLotItem({ itemCostMode: goods.itemCostMode, branchNum });
  const lot = needsLot ? await selectLotItems(goods.itemNum, storehouseNum) : undefined;
  if (needsLot && !lot) return undefined;
  const line = newAdjustmentLine(goods, lot, getSession().setting);
  return storedLine(adjustmentDraft().details, line) ?? line;
}

interface Picked {
  item: GoodsRecord;
  cb: (line: OrderLine, photos: LineImage[]) => void;
}

/** Hands over the line of a picked goods and the goods' photos. */
export async function openItem({ item, cb }: Picked): Promise<void> {
  const line = await lineFor(item);
  if (line) cb(line, photosOf(stateOf(inventoryAdjustSlice).photos, item.itemNum));
}
