import { isAllowed } from '#/components/session/isAllowed';
import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import { sendsLines } from '#/documents/passChecks';
import { pricesFit } from '#/documents/pricesFit';
import { quantitiesFit } from '#/documents/quantitiesFit';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { goodsNamed, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, updateImages } from '#/services/documents/images';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { getPurchaseOrder } from '#/trade/purchase/order/purchaseService';
import {
  purchaseReceiveSlice,
  type ReceiptState,
  type ReceiveOrder,
  type ReceiveOrderLine,
} from '#/trade/purchase/receipt/receipt';
import {
  hasConfirmedReceiptLine,
  hasDates,
  hasQuantities,
  hasSalesman,
  isReceiptUsual,
} from '#/trade/purchase/receipt/receiptChecks';
import { isReceiptPending, RECEIPT_AUDIT, RECEIPT_MAKE, RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';
import { isReceiptLineConfirmed, stillExpected, withOpenQuantities } from '#/trade/purchase/receipt/receiptLines';
import { getReceiveOrder, saveReceiveOrder } from '#/trade/purchase/receipt/receiveService';

const PICTURES = 'receive_image';

type ReceiptKind = SavedKind<ReceiptState, string>;

const readPurchase = (orderFid: string) =>
  getPurchaseOrder(orderFid, { queryUnReceive: true, queryPosItem: true, queryBarcode: true });

/**
 * Reads the purchase order again, as others may have received goods of it since. After a save without a reply it
 * returns nothing, as the received goods may be those of this receipt.
 */
async function orderedByNow({ purchaseOrderFid, attempt }: ReceiveOrder) {
  if (!purchaseOrderFid || attempt?.state === 'sent') return [];
  const purchase = await readPurchase(purchaseOrderFid).catch(() => undefined);
  return purchase?.details ?? [];
}

/**
 * Returns the received goods and the open quantities, for the question before a save. A warning names counted goods
 * that aren't ticked, as they aren't sent.
 */
const receivedGoods =
  (counts: (line: ReceiveOrderLine) => boolean) =>
  async ({ order }: ReceiptState): Promise<Booked> => {
    const lines = order.details.filter(counts);
    const seesMoney = may(RECEIVE_PRICE);
    const expected = stillExpected(lines, await orderedByNow(order));
    const left = order.details.filter((line) => line.isCounted && line.itemUseQty && !counts(line));
    const isLeft =
      left.length > 0 && $t({ defaultMessage: '未勾选，将按未收到处理：{goods}' }, { goods: goodsNamed(left) });
    return { lines, seesMoney, warnings: [isLeft, ...unusualIn(lines, { expected, isPriced: seesMoney })] };
  };

/** How a receipt is saved. `checks` run before the question, and only lines accepted by `counts` are sent. */
const receiptKind = (
  checks: readonly DocumentCheck<ReceiptState>[],
  counts: (line: ReceiveOrderLine) => boolean = () => true,
): ReceiptKind => ({
  number: inOrder('orderFid'),
  requestId: inOrder('orderUuid'),
  apart: inOrder('images'),
  checks: [
    (_, { audit }) => isAllowed(audit ? RECEIPT_AUDIT : RECEIPT_MAKE),
    pricesFit(RECEIVE_PRICE, ({ order }) => order.details.filter(counts)),
    ...checks,
    asksFirst(() => $t({ defaultMessage: '收货单' }), receivedGoods(counts)),
    sendsLines(counts),
  ],
  send: ({ order }, { audit }) => saveReceiveOrder(order, audit),
  numberIn: (orderFid) => orderFid,
  read: ({ order }) => readReceipt(order.orderFid),
  isAudited: async ({ order }) => !isReceiptPending(await getReceiveOrder(order.orderFid)),
  follow: (orderFid, { order: { images, branchNum, supplierNum } }) =>
    updateImages(PICTURES, orderFid, images, { branchNum, supplierNum }),
});

const fits = quantitiesFit<ReceiptState>('receipt', ({ order }) => order.details.filter(isReceiptLineConfirmed));

/** A receipt of a purchase order. Unticked lines count as not received. */
export const purchasedReceipt = receiptKind(
  [
    hasConfirmedReceiptLine,
    hasQuantities(isReceiptLineConfirmed),
    fits,
    isReceiptUsual,
    hasSalesman,
    hasDates(isReceiptLineConfirmed),
  ],
  isReceiptLineConfirmed,
);
export const freeReceipt = receiptKind([hasQuantities(), fits, isReceiptUsual, hasDates(), hasSalesman]);
/** Saved lines come back without ticks, and all of them count as received. */
export const savedReceipt = receiptKind([isReceiptUsual, hasDates()]);

/** Adds the open quantities of the purchase order. An audited receipt keeps its own. */
async function withPurchase(order: ReceiveOrder): Promise<ReceiveOrder> {
  if (!order.purchaseOrderFid) return { ...order, fromCenter: false };
  const purchase = await readPurchase(order.purchaseOrderFid);
  return {
    ...order,
    fromCenter: purchase.storehouseBranchNum !== purchase.branchNum,
    details: isReceiptPending(order) ? withOpenQuantities(order.details, purchase.details) : order.details,
  };
}

async function readReceipt(id: string): Promise<ReceiptState> {
  const [order, images] = await Promise.all([getReceiveOrder(id), getImages(PICTURES, id)]);
  return { order: { ...(await withPurchase(order)), images } };
}

/** `listedState` is the state in the list, where the receipt is opened from there. */
export const purchaseReceiptOpening = (id: string, listedState?: number): Opening<ReceiptState> => ({
  slice: purchaseReceiveSlice,
  key: id,
  read: () => readReceipt(id),
  lock: centerLock('收货单', id),
  isEditable: ({ order }) => isReceiptPending(order),
  wasEditable: isReceiptPending({ orderState: listedState }),
});
