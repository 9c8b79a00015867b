import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { storePhotos } from '#/documents/photos';
import type { SavedKind } from '#/documents/savedKind';
import { stockOf, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { applicationPrice, isAwaitingAudit, presentUseQty } from '#/trade/transfer/application/applicationDocument';
import {
  auditTransferApplication,
  getTransferApplication,
  saveTransferApplication,
} from '#/trade/transfer/application/innerOrderService';
import {
  asOrderLine,
  type InnerOrder,
  type InternalApplicationState,
} from '#/trade/transfer/application/internalApply';

/** What an application, or the answer to it, is about. */
export const appliedGoods = ({ order }: Pick<InternalApplicationState, 'order'>): Booked => ({
  lines: order.innerOrderDetails.map((line) => ({ ...line, useQty: presentUseQty(line) })),
  fields: { price: 'innerOrderDetailUsePrice', quantity: 'useQty', unit: 'innerOrderDetailUseUnit' },
  seesMoney: may(applicationPrice(order)),
});

/** The goods lie in the storehouse of the branch that applies, as far as there are as many. */
async function offeredGoods(state: InternalApplicationState): Promise<Booked> {
  const lines = state.order.innerOrderDetails.map(asOrderLine);
  return { ...appliedGoods(state), warnings: unusualIn(lines, { stock: await stockOf(state.order, lines) }) };
}

/** How an application of a branch is saved. */
export const applicationKind: SavedKind<InternalApplicationState, InnerOrder> = {
  number: inOrder('innerOrderFid'),
  requestId: inOrder('orderUuid'),
  apart: inOrder('images'),
  checks: [asksFirst(() => $t({ defaultMessage: '申请单' }), offeredGoods)],
  send: ({ order }) => saveTransferApplication(order),
  numberIn: ({ innerOrderFid }) => innerOrderFid,
  follow: (orderFid, { order: { images } }) => storePhotos('inner_order_image', orderFid, images ?? []),
  audit: async (orderFid) => auditTransferApplication(await getTransferApplication({ orderFid })),
  isAudited: async ({ order: { innerOrderFid: orderFid } }) =>
    !isAwaitingAudit(await getTransferApplication({ orderFid })),
};
