import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { storePhotos } from '#/documents/photos';
import { renewsDeadline } from '#/documents/renewsDeadline';
import type { SavedKind } from '#/documents/savedKind';
import { type Known, stockOf, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { endOfToday } from '#/services/dates/duration';
import type { OrderLine } from '#/services/goods/records';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  applicationOpening,
  applicationPrice,
  isAwaitingAudit,
} from '#/trade/transfer/application/applicationDocument';
import { PRESENT_FIELDS, presentLines } from '#/trade/transfer/application/applicationFacts';
import {
  auditTransferApplication,
  getTransferApplication,
  type StoredApplication,
  saveTransferApplication,
} from '#/trade/transfer/application/innerOrderService';
import { asOrderLine, type InternalApplicationState } from '#/trade/transfer/application/internalApply';

/** Returns the goods of an application, or of the reply to it, for the question before a save. */
export function appliedGoods({ order }: Pick<InternalApplicationState, 'order'>, known?: Known<OrderLine>): Booked {
  const lines = presentLines(order).filter(({ useQty }) => useQty);
  const seesMoney = may(applicationPrice(order));
  return {
    lines,
    fields: PRESENT_FIELDS,
    seesMoney,
    warnings: unusualIn(lines.map(asOrderLine), { ...known, isPriced: seesMoney }),
  };
}

/** The goods leave the storehouse of the branch that applies, so the question warns when its stock is too low. */
const offeredGoods = async (state: InternalApplicationState): Promise<Booked> =>
  appliedGoods(state, { stock: await stockOf(state.order, state.order.innerOrderDetails) });

const number = inOrder<InternalApplicationState, 'innerOrderFid'>('innerOrderFid');
const deadline = inOrder<InternalApplicationState, 'innerOrderDeadline'>('innerOrderDeadline');

export const applicationKind: SavedKind<InternalApplicationState, StoredApplication> = {
  number,
  requestId: inOrder('orderUuid'),
  apart: inOrder('images'),
  checks: [
    renewsDeadline({ number, deadline }, endOfToday),
    asksFirst(() => $t({ defaultMessage: '申请单' }), offeredGoods),
  ],
  send: ({ order }) => saveTransferApplication(order),
  numberIn: ({ innerOrderFid }) => innerOrderFid,
  follow: (orderFid, { order: { images = [], branchNum } }) =>
    storePhotos('inner_order_image', orderFid, images, branchNum),
  audit: async (orderFid, _, saved) => auditTransferApplication(saved ?? (await getTransferApplication({ orderFid }))),
  read: ({ order }) => applicationOpening(order).read(),
  isAudited: async ({ order: { innerOrderFid: orderFid } }) =>
    !isAwaitingAudit(await getTransferApplication({ orderFid })),
};
