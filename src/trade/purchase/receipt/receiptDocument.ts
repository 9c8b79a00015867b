import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { may } from '#/services/rights/may';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { purchaseReceiveSlice, type ReceiptState } from '#/trade/purchase/receipt/receipt';

const { setOrder, setOrderItem, removeOrderItem } = purchaseReceiveSlice.actions;

/** A receipt that is being worked on: the unfinished one or a saved one. */
export type Receipt = DocumentStore<ReceiptState>;

/** The receipt that the screen is about. */
export const usePurchaseReceipt = (): Receipt => useDocument(purchaseReceiveSlice);
export const useReceiptOrder = (receipt: Receipt): ReceiveOrder => useDocumentState(receipt, ({ order }) => order);

export const changeReceipt = (receipt: Receipt, changes: Partial<ReceiveOrder>): void =>
  receipt.dispatch(setOrder(changes));
export const saveReceiptLine = (receipt: Receipt, line: ReceiveOrderLine): void => receipt.dispatch(setOrderItem(line));
export const removeReceiptLine = (receipt: Receipt, line: ReceiveOrderLine): void =>
  receipt.dispatch(removeOrderItem(line));

/** Who may see what received goods cost. */
export const RECEIVE_PRICE = '收货单价查看';
export const RECEIPT_AUDIT = '收货单审核';
/** A price as a message may name it. */
export const ifSeen = (price: number): number | string => (may(RECEIVE_PRICE) ? price : '***');
