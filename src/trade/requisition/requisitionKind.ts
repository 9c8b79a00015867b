import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { member } from '#/documents/attempt';
import { markStored, openedDocument } from '#/documents/openDocument';
import type { SavedKind, Verdict } from '#/documents/savedKind';
import { afterLook } from '#/documents/takeOnce';
import { updateImages } from '#/services/documents/images';
import { $t } from '#/services/text/intl';
import { findPaymentOf, tellUnpaid } from '#/trade/payment/openPayment';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { saveRules } from '#/trade/requisition/checkRules';
import {
  answerIn,
  getOrderWithDetails,
  postRegenerateOrder,
  type RequestSaveResult,
  saveRequisition,
} from '#/trade/requisition/requestOrderService';
import { FORCED } from '#/trade/requisition/requestQuantity';
import { requisitionChecks, settle } from '#/trade/requisition/requisitionChecks';
import { lowBalance, showOutcome } from '#/trade/requisition/requisitionOutcome';

const AUDITED = 2;
/** Of `requestOrderSettlementState`: a payment order was made. */
const WAITS_FOR_PAYMENT = 1;

const updatePictures = (orderFid: string, { images, branchNum }: Cart) =>
  updateImages('request_order_image', orderFid, images, { branchNum });

/** Shop and centre stay for the next order. Lines that must be ordered would stay with `clear`, and be ordered again. */
const cleared = (cart: Cart): Cart => ({
  ...cartSlice.reducer(cart, cartSlice.actions.filterItems([])),
  orderFid: '',
  orderMemo: '',
  images: [],
  attempt: undefined,
  isUnAuto: undefined,
});

/** Copies a requisition. A second try might make a second order. */
const copied = afterLook({
  name: 'copiedRequisition',
  about: ({ orderFid }: Cart) => orderFid,
  call: postRegenerateOrder,
});

/** The supplier has changed: the order can only be made anew. */
async function offerCopy(cart: Cart): Promise<Verdict<Cart>> {
  const question = $t({ defaultMessage: '发货门店发生变更不允许保存或审核，是否复制新单' });
  if (!(await confirm(question))) return false;
  const reply = (await copied(cart))!;
  const verdict = await judge(reply, cart);
  if (verdict !== true) return verdict;
  // The changes went into the new order. Pictures that are stored already belong to the old one.
  const images = cart.images?.filter(({ local }) => local);
  const hasImages = await updatePictures(reply.requestOrderFid ?? '', { ...cart, images });
  if (hasImages === false) Modal.error($t({ defaultMessage: '新单已保存，但图片上传失败' }));
  const source = openedDocument(cartSlice, cart.orderFid);
  if (source) markStored(source);
  showOutcome({ reply, cart, audit: false, goOn: !!cart.orderFid });
  return !cart.orderFid && { doc: cleared(cart), next: 'stop' };
}

async function judge(reply: RequestSaveResult = {}, cart: Cart): Promise<Verdict<Cart>> {
  const { msg, details = [], requestOrderFid } = reply;
  const answer = answerIn(reply);
  if (answer === 'otherCentre') return offerCopy(cart);
  // What a centre sends out unasked is saved at the new prices.
  if (answer === 'repriced' && cart.requestOrderType === FORCED && requestOrderFid) return true;
  const rule = saveRules(msg)[answer];
  if (rule) return settle(rule, details, cart);
  return answer !== 'refused' || msg || $t({ defaultMessage: '要货单未保存，请稍后重试' });
}

/** How a requisition is saved. */
export const requisitionKind: SavedKind<Cart, RequestSaveResult> = {
  number: member('orderFid'),
  requestId: member('orderUuid'),
  apart: member('images'),
  checks: requisitionChecks,
  send: (cart, { audit }) => saveRequisition(cart, audit),
  judge,
  isAuditRefused: (reply) => answerIn(reply) === 'lowBalance',
  isAudited: async ({ orderFid }) => (await getOrderWithDetails(orderFid))?.orderState === AUDITED,
  numberIn: ({ requestOrderFid }) => requestOrderFid,
  async recall(orderFid) {
    const order = await getOrderWithDetails(orderFid);
    const waits = order?.requestOrderSettlementState === WAITS_FOR_PAYMENT;
    const fundPaymentId = waits ? await findPaymentOf(orderFid) : undefined;
    return fundPaymentId ? { requestOrderFid: orderFid, fundPaymentId } : undefined;
  },
  follow: updatePictures,
  onLeft({ reply = {}, doc, how }) {
    if (reply.fundPaymentId) void tellUnpaid(() => showOutcome({ reply, cart: doc, audit: how.audit }));
    else if (answerIn(reply) === 'lowBalance') Modal.error(lowBalance());
    else return false;
    return true;
  },
  cleared,
};
