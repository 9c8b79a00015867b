import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import { sendsLines } from '#/documents/passChecks';
import { pricesFit } from '#/documents/pricesFit';
import { quantitiesFit } from '#/documents/quantitiesFit';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { amountsOf, stockOf, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, updateImages } from '#/services/documents/images';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { getReceiveOrder } from '#/trade/purchase/receipt/receiveService';
import {
  purchaseBackSlice,
  type ReturnOrder,
  type ReturnOrderLine,
  type ReturnState,
} from '#/trade/purchase/return/purchaseReturn';
import { hasConfirmedReturnLine, hasLots, isReturnUsual } from '#/trade/purchase/return/returnChecks';
import { PURCHASE_RETURN_PRICE } from '#/trade/purchase/return/returnDocument';
import { isReturnLineConfirmed, returnTotals } from '#/trade/purchase/return/returnLines';
import { getBackOrderDetails, saveBackOrder } from '#/trade/purchase/return/returnService';

const PICTURES = 'return_order_image';
const WAITS = 1;

/** How a return is saved. `checks` run after the usual ones, and only lines accepted by `counts` are sent. */
const returnKind = (
  checks: readonly DocumentCheck<ReturnState>[],
  counts: (line: ReturnOrderLine) => boolean = () => true,
): SavedKind<ReturnState, Pick<ReturnOrder, 'orderFid'>> => ({
  number: inOrder('orderFid'),
  requestId: inOrder('orderUuid'),
  apart: inOrder('images'),
  checks: [
    quantitiesFit('purchaseReturn', ({ order }) => order.details.filter(counts)),
    pricesFit(PURCHASE_RETURN_PRICE, ({ order }) => order.details.filter(counts)),
    ...checks,
    sendsLines(counts),
  ],
  send: ({ order }, { audit }) => saveBackOrder(order, audit),
  numberIn: ({ orderFid }) => orderFid,
  read: ({ order }) => readReturn(order.orderFid),
  isAudited: async ({ order }) => (await getBackOrderDetails(order.orderFid)).orderState !== WAITS,
  follow: (orderFid, { order: { images, branchNum, supplierNum } }) =>
    updateImages(PICTURES, orderFid, images, { branchNum, supplierNum }),
});

/** Returns the goods of the return with the stock and the received quantities, for the question before a save. */
const returnedGoods =
  (counts: (line: ReturnOrderLine) => boolean = () => true) =>
  async ({ order }: ReturnState): Promise<Booked> => {
    const lines = order.details.filter(counts);
    const { receiveOrderFid } = order;
    const [stock, receipt] = await Promise.all([
      stockOf(order, lines),
      // The receipt is only needed for a warning, so a failed request is ignored.
      receiveOrderFid ? getReceiveOrder(receiveOrderFid).catch(() => undefined) : undefined,
    ]);
    const seesMoney = may(PURCHASE_RETURN_PRICE);
    const known = { stock, expected: receipt && amountsOf(receipt.details), isPriced: seesMoney };
    return { lines, seesMoney, money: returnTotals(lines).money, warnings: unusualIn(lines, known) };
  };
const asks = (counts?: (line: ReturnOrderLine) => boolean) =>
  asksFirst(() => $t({ defaultMessage: '采购退货单' }), returnedGoods(counts));

export const freeReturn = returnKind([hasLots(), isReturnUsual(), asks()]);
/** The return of a receipt, with its ticked lines. */
export const receivedReturn = returnKind(
  [
    hasConfirmedReturnLine,
    hasLots(isReturnLineConfirmed),
    isReturnUsual(isReturnLineConfirmed),
    asks(isReturnLineConfirmed),
  ],
  isReturnLineConfirmed,
);
export const savedReturn = returnKind([isReturnUsual(), asks()]);
/** Returns of an application. One question covers all of them, so none is asked here. */
export const appliedReturn = returnKind([]);

async function readReturn(id: string): Promise<ReturnState> {
  const [order, images] = await Promise.all([getBackOrderDetails(id), getImages(PICTURES, id)]);
  return { order: { ...order, images } };
}

export const isPurchaseReturnPending = ({ orderState }: Pick<ReturnOrder, 'orderState'>): boolean =>
  orderState === WAITS;

/** `listedState` is the state in the list, where the return is opened from there. */
export const purchaseReturnOpening = (id: string, listedState?: number): Opening<ReturnState> => ({
  slice: purchaseBackSlice,
  key: id,
  read: () => readReturn(id),
  lock: centerLock('退货单', id),
  isEditable: ({ order }) => isPurchaseReturnPending(order),
  wasEditable: listedState === WAITS,
});
