import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { may } from '#/services/rights/may';
import { purchaseReceiveSlice, type ReceiptState } from '#/trade/purchase/receipt/receipt';

const { setOrderItem, removeOrderItem } = purchaseReceiveSlice.actions;

/** A receipt that is being worked on: the unfinished one or a saved one. */
export type Receipt = DocumentStore<ReceiptState>;

export const {
  useDocument: usePurchaseReceipt,
  useOrder: useReceiptOrder,
  changeOrder: changeReceipt,
  saveLine: saveReceiptLine,
  removeLine: removeReceiptLine,
} = documentHandle(purchaseReceiveSlice, { set: setOrderItem, remove: removeOrderItem });

/** Who may see what received goods cost. */
export const RECEIVE_PRICE = '收货单价查看';
export const RECEIPT_AUDIT = '收货单审核';
/** A price as a message may name it. */
export const ifSeen = (price: number): number | string => (may(RECEIVE_PRICE) ? price : '***');
