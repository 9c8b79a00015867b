import { isAllowed } from '#/components/session/isAllowed';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { may } from '#/services/rights/may';
import { purchaseReceiveSlice, type ReceiptState, type ReceiveOrder } from '#/trade/purchase/receipt/receipt';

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
/** Who may make receipts, and change them until they are audited. */
export const RECEIPT_MAKE = '收货单制单';
/** Refuses before anything is counted: who may neither save nor audit a receipt would count in vain. */
export const mayReceive = (): boolean => isAllowed([RECEIPT_MAKE, RECEIPT_AUDIT]);
export const isReceiptPending = ({ orderState }: Pick<ReceiveOrder, 'orderState'>): boolean => orderState === 1;
export const isReceiptEditable = (order: Pick<ReceiveOrder, 'orderState'>): boolean =>
  isReceiptPending(order) && may(RECEIPT_MAKE);
/** A price as a message may name it. */
export const ifSeen = (price: number): number | string => (may(RECEIVE_PRICE) ? price : '***');
