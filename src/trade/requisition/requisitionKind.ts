import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import { createDocument } from '#/documents/documentStore';
import { markStored, openedDocument } from '#/documents/openDocument';
import { holdSameGoods } from '#/documents/sameGoods';
import { FollowError, saveDocument } from '#/documents/saveDocument';
import type { SavedKind, Verdict } from '#/documents/savedKind';
import { talk } from '#/documents/useDocumentSubmit';
import { updateImages } from '#/services/documents/images';
import { messageOf } from '#/services/http/reply';
import { uuid } from '#/services/platform/uuid';
import { $t } from '#/services/text/intl';
import { findPaymentOf, tellUnpaid } from '#/trade/payment/openPayment';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { saveRules } from '#/trade/requisition/checkRules';
import { orderedGoods } from '#/trade/requisition/repeatedGoods';
import {
  answerIn,
  findRecentRequisitions,
  getOrderWithDetails,
  getRequisitionLines,
  postRegenerateOrder,
  type RequestSaveResult,
  saveRequisition,
} from '#/trade/requisition/requestOrderService';
import { FORCED } from '#/trade/requisition/requestQuantity';
import { requested, requisitionChecks, settle } from '#/trade/requisition/requisitionChecks';
import { lowBalance, showOutcome } from '#/trade/requisition/requisitionOutcome';
import { requisitionOpening } from '#/trade/requisition/savedRequisition';

const PENDING = 1;
/** The value of `requestOrderSettlementState` after a payment order was created. */
const WAITS_FOR_PAYMENT = 1;

const updatePictures = (orderFid: string, { images, branchNum }: Cart) =>
  updateImages('request_order_image', orderFid, images, { branchNum });

/**
 * Keeps shop and centre for the next order. The action `clear` would keep the lines of required goods, which would be
 * ordered again.
 */
const cleared = (cart: Cart): Cart => ({
  ...cartSlice.reducer(cart, cartSlice.actions.filterItems([])),
  orderFid: '',
  orderMemo: '',
  images: [],
  attempt: undefined,
  copyFid: undefined,
  copyAttempt: undefined,
  isUnAuto: undefined,
});

async function judge(reply: RequestSaveResult = {}, cart: Cart): Promise<Verdict<Cart>> {
  const { msg, details = [], requestOrderFid } = reply;
  const answer = answerIn(reply);
  // A forced allocation is saved with the new prices, so they need no question.
  if (answer === 'repriced' && cart.requestOrderType === FORCED && requestOrderFid) return true;
  const rule = saveRules(msg)[answer];
  if (rule) return settle(rule, details, cart);
  const isSaved = answer === 'done' || answer === 'lowBalance';
  return isSaved || msg || $t({ defaultMessage: '要货单未保存，请稍后重试' });
}

/** How the new order that replaces a requisition is saved. After a lost reply it is found by its goods. */
const copyKind: SavedKind<Cart, RequestSaveResult> = {
  number: member('copyFid'),
  attempt: member('copyAttempt'),
  apart: member('images'),
  checks: [],
  send: postRegenerateOrder,
  judge,
  numberIn: ({ requestOrderFid }) => requestOrderFid,
  async find(cart, at) {
    const found = alike(
      await findRecentRequisitions({ branchNum: cart.branchNum }, at),
      'orderFid',
      async ({ orderFid }) =>
        holdSameGoods(orderedGoods(orderFid, await getRequisitionLines(orderFid)), requested(cart)),
      'orderCreator',
    );
    // The copy keeps the creator of the old order, so that name counts as the user's own.
    return found.map((each) => (each.maker === cart.orderCreator ? { ...each, maker: undefined } : each));
  },
  follow: updatePictures,
  savesOnce: true,
};

/** The centre of the shop has changed, so the order has to be copied into a new one. */
async function offerCopy(cart: Cart): Promise<Verdict<Cart>> {
  const question = $t({ defaultMessage: '发货门店发生变更不允许保存或审核，是否复制新单' });
  if (!(await confirm(question))) return false;
  // Stored pictures belong to the old order.
  const images = cart.images?.filter(({ local }) => local);
  const begun = { ...cart, images, attempt: undefined, orderUuid: cart.orderUuid ?? uuid() };
  const copy = createDocument(cartSlice, `copy/${cart.orderFid}`, begun);
  // Stores the state of the copy with the requisition, so that the next press continues it.
  const goOnLater = (says?: string) => ({ doc: { ...copy.get(), images: cart.images }, next: 'stop' as const, says });
  try {
    const saved = await saveDocument(copyKind, copy, { audit: false }, talk);
    if (!saved) return goOnLater();
    const source = openedDocument(cartSlice, cart.orderFid);
    if (source) markStored(source);
    const reply = { ...saved.reply, requestOrderFid: saved.number };
    showOutcome({ reply, cart, audit: false, goOn: !!cart.orderFid });
    return !cart.orderFid && { doc: cleared(cart), next: 'stop' };
  } catch (error) {
    return goOnLater(
      error instanceof FollowError ? $t({ defaultMessage: '新单已保存，但图片上传失败' }) : messageOf(error),
    );
  }
}

export const requisitionKind: SavedKind<Cart, RequestSaveResult> = {
  number: member('orderFid'),
  requestId: member('orderUuid'),
  apart: member('images'),
  checks: requisitionChecks,
  send: (cart, { audit }) => saveRequisition(cart, audit),
  judge: (reply, cart) => (answerIn(reply) === 'otherCentre' ? offerCopy(cart) : judge(reply, cart)),
  isAuditRefused: (reply) => answerIn(reply) === 'lowBalance',
  read: ({ orderFid }) => requisitionOpening(orderFid).read(),
  isAudited: async ({ orderFid }) => ((await getOrderWithDetails(orderFid))?.orderState ?? PENDING) !== PENDING,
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
