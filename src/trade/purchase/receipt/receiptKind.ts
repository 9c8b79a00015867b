import { inOrder } from '#/documents/attempt';
import { centerLock, type Opening } from '#/documents/openDocument';
import { quantitiesFit } from '#/documents/quantitiesFit';
import type { DocumentCheck, SavedKind } from '#/documents/saveDocument';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, storedPicture, updateImages } from '#/services/documents/images';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getPurchaseOrder } from '#/trade/purchase/order/purchaseService';
import {
  purchaseReceiveSlice,
  type ReceiptState,
  type ReceiveOrder,
  type ReceiveOrderLine,
} from '#/trade/purchase/receipt/receipt';
import {
  asksAboutCounted,
  hasConfirmedReceiptLine,
  hasDates,
  hasQuantities,
  hasSalesman,
  isReceiptUsual,
} from '#/trade/purchase/receipt/receiptChecks';
import { isReceiptLineConfirmed, withOpenQuantities } from '#/trade/purchase/receipt/receiptLines';
import { getReceiveOrder, saveReceiveOrder } from '#/trade/purchase/receipt/receiveService';

const PICTURES = 'receive_image';

type ReceiptKind = SavedKind<ReceiptState, string>;

/** How a receipt is saved: after these checks, with the lines that count. */
const receiptKind = (
  checks: readonly DocumentCheck<ReceiptState>[],
  counts: (line: ReceiveOrderLine) => boolean = () => true,
): ReceiptKind => ({
  number: inOrder('orderFid'),
  requestId: inOrder('orderUuid'),
  apart: inOrder('images'),
  checks: [...checks, asksFirst(() => $t({ defaultMessage: '收货单' }))],
  send: ({ order }, { audit }) => saveReceiveOrder({ ...order, details: order.details.filter(counts) }, audit),
  numberIn: (orderFid) => orderFid,
  isAudited: async ({ order }) => (await getReceiveOrder(order.orderFid)).orderState !== 1,
  follow: (orderFid, { order: { images, branchNum, supplierNum } }) =>
    updateImages(PICTURES, orderFid, images, { branchNum, supplierNum, appUserName: getSession().user.userName }),
});

const fits = quantitiesFit<ReceiptState>('receipt', ({ order }) => order.details.filter(isReceiptLineConfirmed));

/** Against a purchase order, whose unconfirmed lines have not arrived. */
export const purchasedReceipt = receiptKind(
  [
    hasConfirmedReceiptLine,
    hasQuantities,
    fits,
    asksAboutCounted,
    isReceiptUsual,
    hasSalesman,
    hasDates(isReceiptLineConfirmed),
  ],
  isReceiptLineConfirmed,
);
export const freeReceipt = receiptKind([fits, isReceiptUsual, hasDates(), hasSalesman]);
/** Lines come back from the back office without a mark; all of them have arrived. */
export const savedReceipt = receiptKind([isReceiptUsual, hasDates()]);

const WAITS = 1;

/** An audited receipt keeps the quantities that it was read with. */
async function withPurchase(order: ReceiveOrder): Promise<ReceiveOrder> {
  if (!order.purchaseOrderFid) return { ...order, fromCenter: false };
  const reads = { queryUnReceive: true, queryPosItem: true, queryBarcode: true };
  const purchase = await getPurchaseOrder(order.purchaseOrderFid, reads);
  return {
    ...order,
    fromCenter: purchase.storehouseBranchNum !== purchase.branchNum,
    details: order.orderState === WAITS ? withOpenQuantities(order.details, purchase.details) : order.details,
  };
}

async function readReceipt(id: string): Promise<ReceiptState> {
  const [order, images] = await Promise.all([getReceiveOrder(id), getImages(PICTURES, id)]);
  return { order: { ...(await withPurchase(order)), images: images.map(storedPicture) } };
}

/** How a saved receipt is opened. */
export const purchaseReceiptOpening = (id: string): Opening<ReceiptState> => ({
  slice: purchaseReceiveSlice,
  key: id,
  read: () => readReceipt(id),
  lock: centerLock('收货单', id),
  isEditable: ({ order }) => order.orderState === WAITS,
});
