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

/** A return that the user works on: the unfinished one or a saved one. */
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

/** Returns the lot for a line. Goods of a receipt keep their purchase price instead of the price of the lot. */
export const lotToReturn = (
  { receiveOrderFid }: Pick<ReturnOrder, 'receiveOrderFid'>,
  { itemPrice }: Pick<ReturnOrderLine, 'itemPrice'>,
  lot: LotRecord,
): LotRecord => (receiveOrderFid ? { ...lot, lotCostPrice: itemPrice } : lot);

/** Returns the line with the data of a stock lot. Goods of a receipt keep their received quantity. */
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

/** Returns the line in the lot that the user chooses. Goods that aren't kept by lot need none. */
export async function inChosenLot(
  { get }: PurchaseReturn,
  line: ReturnOrderLine,
): Promise<ReturnOrderLine | undefined> {
  const { order } = get();
  if (!needsLot(line, order)) return line;
  const lot = await selectLotItems(line, order.storehouseNum);
  return lot && returnedFromLot(order, line, lot);
}

/** Adds a new line. Without a lot that it needs, no line is added. */
export async function addReturnLine(document: PurchaseReturn, line: ReturnOrderLine): Promise<void> {
  const chosen = await inChosenLot(document, line);
  if (chosen) savePurchaseReturnLine(document, chosen);
}

/** The right to see the prices of returned goods. */
export const PURCHASE_RETURN_PRICE = '退货单价查看';
/** The right to change the prices of returned goods. */
export const PURCHASE_RETURN_PRICE_EDIT = '退货单价修改';
/** The right to audit returns. */
export const RETURN_AUDIT = '退货单审核';
