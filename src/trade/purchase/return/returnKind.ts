import { inOrder } from '#/documents/attempt';
import { centerLock, type Opening } from '#/documents/openDocument';
import { quantitiesFit } from '#/documents/quantitiesFit';
import type { DocumentCheck, SavedKind } from '#/documents/saveDocument';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, storedPicture, updateImages } from '#/services/documents/images';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  purchaseBackSlice,
  type ReturnOrder,
  type ReturnOrderLine,
  type ReturnState,
} from '#/trade/purchase/return/purchaseReturn';
import { hasConfirmedReturnLine, hasLots, isReturnUsual } from '#/trade/purchase/return/returnChecks';
import { isReturnLineConfirmed } from '#/trade/purchase/return/returnLines';
import { getBackOrderDetails, saveBackOrder } from '#/trade/purchase/return/returnService';

const PICTURES = 'return_order_image';
const WAITS = 1;

/** How a return is saved: after these checks, with the lines that count. */
const returnKind = (
  checks: readonly DocumentCheck<ReturnState>[],
  counts: (line: ReturnOrderLine) => boolean = () => true,
): SavedKind<ReturnState, Pick<ReturnOrder, 'orderFid'>> => ({
  number: inOrder('orderFid'),
  requestId: inOrder('orderUuid'),
  apart: inOrder('images'),
  checks: [quantitiesFit('purchaseReturn', ({ order }) => order.details.filter(counts)), ...checks],
  send: ({ order }, { audit }) => saveBackOrder({ ...order, details: order.details.filter(counts) }, audit),
  numberIn: ({ orderFid }) => orderFid,
  isAudited: async ({ order }) => (await getBackOrderDetails(order.orderFid)).orderState !== WAITS,
  follow: (orderFid, { order: { images, branchNum, supplierNum } }) =>
    updateImages(PICTURES, orderFid, images, { branchNum, supplierNum, appUserName: getSession().user.userName }),
});

const asks = asksFirst(() => $t({ defaultMessage: '采购退货单' }));

export const freeReturn = returnKind([hasLots(), isReturnUsual(), asks]);
/** Against a receipt, of which the ticked lines go back. */
export const receivedReturn = returnKind(
  [hasConfirmedReturnLine, hasLots(isReturnLineConfirmed), isReturnUsual(isReturnLineConfirmed), asks],
  isReturnLineConfirmed,
);
export const savedReturn = returnKind([isReturnUsual(), asks]);
/** From an application, whose returns are asked about together. */
export const appliedReturn = returnKind([]);

async function readReturn(id: string): Promise<ReturnState> {
  const [order, images] = await Promise.all([getBackOrderDetails(id), getImages(PICTURES, id)]);
  return { order: { ...order, images: images.map(storedPicture) } };
}

export const isPurchaseReturnPending = ({ orderState }: Pick<ReturnOrder, 'orderState'>): boolean =>
  orderState === WAITS;

/** How a saved return is opened. */
export const purchaseReturnOpening = (id: string): Opening<ReturnState> => ({
  slice: purchaseBackSlice,
  key: id,
  read: () => readReturn(id),
  lock: centerLock('退货单', id),
  isEditable: ({ order }) => isPurchaseReturnPending(order),
});
