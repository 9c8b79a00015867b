import { selectLotItems } from '#/components/picker/selectLotItems';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { changeLine } from '#/services/documents/changeLine';
import { isLotItem } from '#/services/goods/isLotItem';
import type { LotRecord } from '#/services/goods/records';
import {
  purchaseBackSlice,
  type ReturnOrder,
  type ReturnOrderLine,
  type ReturnState,
} from '#/trade/purchase/return/purchaseReturn';

const { setOrderItem, removeOrderItem } = purchaseBackSlice.actions;

/** A return that is being worked on: the unfinished one or a saved one. */
export type PurchaseReturn = DocumentStore<ReturnState>;

export const {
  useDocument: usePurchaseReturn,
  useOrder: usePurchaseReturnOrder,
  changeOrder: changePurchaseReturn,
  saveLine: savePurchaseReturnLine,
  removeLine: removePurchaseReturnLine,
} = documentHandle(purchaseBackSlice, { set: setOrderItem, remove: removeOrderItem });

const needsLot = ({ itemCostMode }: ReturnOrderLine, { branchNum }: ReturnOrder): boolean =>
  isLotItem({ itemCostMode, branchNum });

/** A lot as a line takes it. Goods of a receipt go back at the price at which they came, not at that of their lot. */
export const lotToReturn = (
  { receiveOrderFid }: Pick<ReturnOrder, 'receiveOrderFid'>,
  { itemPrice }: Pick<ReturnOrderLine, 'itemPrice'>,
  lot: LotRecord,
): LotRecord => (receiveOrderFid ? { ...lot, lotCostPrice: itemPrice } : lot);

/** The line with what it takes from a lot of the stock. As much of a receipt goes back as had come, whatever the lot. */
export const returnedFromLot = (
  order: Pick<ReturnOrder, 'receiveOrderFid'>,
  line: ReturnOrderLine,
  lot: LotRecord,
): ReturnOrderLine => ({
  ...changeLine(
    line,
    { lot: lotToReturn(order, line, lot) },
    { kind: 'purchaseReturn', isLotLine: true, isSettled: !!order.receiveOrderFid },
  ).line,
  itemProductDate: lot.lotProducingDate,
});

/** Adds a new line. Goods that are kept by lot ask for one first; without a lot nothing is added. */
export async function addReturnLine(document: PurchaseReturn, line: ReturnOrderLine): Promise<void> {
  const { order } = document.get();
  if (!needsLot(line, order)) return savePurchaseReturnLine(document, line);
  const lot = await selectLotItems(line.itemNum, order.storehouseNum);
  if (lot) savePurchaseReturnLine(document, returnedFromLot(order, line, lot));
}

/** The right to see what returned goods cost. */
export const PURCHASE_RETURN_PRICE = '退货单价查看';
/** The right to change what returned goods cost. */
export const PURCHASE_RETURN_PRICE_EDIT = '退货单价修改';
/** The right to audit returns. */
export const RETURN_AUDIT = '退货单审核';
