import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { updateImages } from '#/services/documents/images';
import { $t } from '#/services/text/intl';
import { findPaymentOf } from '#/trade/payment/openPayment';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { getOrderWithDetails, type RequestSaveResult, saveRequisition } from '#/trade/requisition/requestOrderService';

/** Replies of these types mean that nothing was saved. */
const REFUSED = [0, 1, 2, 3, 4, 6, 7, 8];

const AUDITED = 2;
/** Of `requestOrderSettlementState`: a payment order was made. */
const WAITS_FOR_PAYMENT = 1;

/** How a requisition is saved. */
export const requisitionKind: SavedKind<Cart, RequestSaveResult> = {
  number: member('orderFid'),
  requestId: member('orderUuid'),
  apart: member('images'),
  checks: [],
  send: (cart, { audit }) => saveRequisition(cart, audit),
  judge: ({ msgType, msg }) =>
    msgType === undefined || !REFUSED.includes(msgType) || msg || $t({ defaultMessage: '要货单未保存，请稍后重试' }),
  isAudited: async ({ orderFid }) => (await getOrderWithDetails(orderFid))?.orderState === AUDITED,
  numberIn: ({ requestOrderFid }) => requestOrderFid,
  async recall(orderFid) {
    const order = await getOrderWithDetails(orderFid);
    const waits = order?.requestOrderSettlementState === WAITS_FOR_PAYMENT;
    const fundPaymentId = waits ? await findPaymentOf(orderFid) : undefined;
    return fundPaymentId ? { requestOrderFid: orderFid, fundPaymentId } : undefined;
  },
  follow: (orderFid, { images, branchNum }) => updateImages('request_order_image', orderFid, images, { branchNum }),
  // Shop and centre stay for the next order. Lines that must be ordered would stay with `clear`, and be ordered again.
  cleared: (cart) => ({
    ...cartSlice.reducer(cart, cartSlice.actions.filterItems([])),
    orderFid: '',
    orderMemo: '',
    images: [],
    attempt: undefined,
    isUnAuto: undefined,
  }),
};
