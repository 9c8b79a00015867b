import { isAllowed } from '#/components/session/isAllowed';
import { auditTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { purchaseReceiveSlice, type ReceiptState, type ReceiveOrder } from '#/trade/purchase/receipt/receipt';

const { setOrderItem, removeOrderItem } = purchaseReceiveSlice.actions;

/** A receipt that the user works on: the unfinished one or a saved one. */
export type Receipt = DocumentStore<ReceiptState>;

export const {
  useDocument: usePurchaseReceipt,
  useOrder: useReceiptOrder,
  changeOrder: changeReceipt,
  saveLine: saveReceiptLine,
  removeLine: removeReceiptLine,
} = documentHandle(purchaseReceiveSlice, { set: setOrderItem, remove: removeOrderItem });

/** The right to see the prices of received goods. */
export const RECEIVE_PRICE = '收货单价查看';
export const RECEIPT_AUDIT = '收货单审核';
/** The right to create receipts, and to change them until their audit. */
export const RECEIPT_MAKE = '收货单制单';
/** Refuses users who may neither save nor audit receipts, before they begin to count. */
export const mayReceive = (): boolean => isAllowed([RECEIPT_MAKE, RECEIPT_AUDIT]);
export const isReceiptPending = ({ orderState }: Pick<ReceiveOrder, 'orderState'>): boolean => orderState === 1;
export const isReceiptEditable = (order: Pick<ReceiveOrder, 'orderState'>): boolean =>
  isReceiptPending(order) && may(RECEIPT_MAKE);
/** Returns the state of a saved receipt. Voided ones are only known by the name of their state. */
export const receiptState = (order: Pick<ReceiveOrder, 'orderState' | 'orderStateName'>): StateTag =>
  order.orderStateName === '作废'
    ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) }
    : auditTag(isReceiptPending(order));
/** Returns the price for a message, or asterisks without the right to see it. */
export const ifSeen = (price: number): number | string => (may(RECEIVE_PRICE) ? price : '***');
