import { inOrder } from '#/documents/attempt';
import type { DocumentStore } from '#/documents/documentStore';
import { centerLock, type Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, updateImages } from '#/services/documents/images';
import { lineKey } from '#/services/documents/lineKey';
import { rateOf } from '#/services/goods/units';
import { quotient } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  getTransferInOrder,
  getTransferOutDetails,
  saveTransferInOrder,
  type TransferReceiveLine,
} from '#/trade/transfer/in/chainTransferService';
import {
  leftToReceive,
  openFirst,
  packPriceNow,
  piecesToReceive,
  presentsLeftOf,
  sentLines,
} from '#/trade/transfer/in/receiptLines';
import { receivedGoods } from '#/trade/transfer/in/receivedGoods';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';
import { type TransferInState, transferInSlice } from '#/trade/transfer/in/transferIn';
import { showsPackedPieces } from '#/trade/transfer/in/transferInList';

const PICTURES = 'in_order_image';

/** The maximum for goods that have no sent line. */
const NO_TRANSFER_LIMIT = 1_000_000_000;

/** Returns the lines with the largest quantity that can be received of each. */
function limited(
  lines: readonly TransferReceiveLine[],
  shipped: readonly TransferReceiveLine[],
  isPending: boolean,
): ReceivedLine[] {
  const sentWith = sentLines(isPending ? openFirst(shipped) : shipped, lineKey);
  return lines.map((line) => {
    const found = sentWith(line);
    if (!found)
      return { ...line, maxItemQty: NO_TRANSFER_LIMIT, maxItemUseQty: NO_TRANSFER_LIMIT, outOrderDetailInQty: 0 };
    const itemUseRate = rateOf(found.itemUseUnit === line.itemUseUnit ? found : line);
    const sentUseQty = quotient(found.itemQty, itemUseRate);
    const sent = { ...found, itemUseRate, itemUseQty: sentUseQty };
    if (!isPending) {
      const { itemQty: maxItemQty, itemUseQty: maxItemUseQty } = line;
      return { ...line, sentUseQty, maxItemQty, maxItemUseQty, outOrderDetailInQty: sent.outOrderDetailInQty };
    }
    return {
      ...line,
      sentUseQty,
      maxItemQty: leftToReceive(sent),
      maxItemUseQty: piecesToReceive(line, sent),
      maxPresentQty: presentsLeftOf(sent),
      packPrice: packPriceNow(line, sent),
      outOrderDetailInQty: 0,
    };
  });
}

async function readTransferIn(id: string): Promise<TransferInState> {
  const [order, images] = await Promise.all([
    getTransferInOrder(id, showsPackedPieces() ? { queryWarehouseOrder: true } : {}),
    getImages(PICTURES, id),
  ]);
  const sent = order.outOrderFid ? await getTransferOutDetails(order.outOrderFid) : undefined;
  const details = sent ? limited(order.details, sent, order.orderState === 1) : order.details;
  return { order: { ...order, orderMemo: order.orderMemo ?? '', details, images } };
}

/** Lists pass `isWaiting`, so that a pending order is locked before it is read. */
export function transferInOpening(id: string, isWaiting?: boolean): Opening<TransferInState> {
  return {
    slice: transferInSlice,
    key: id,
    read: () => readTransferIn(id),
    lock: centerLock('调入单', id),
    isEditable: ({ order }) => order.orderState === 1,
    wasEditable: isWaiting,
  };
}

export const transferInKind: SavedKind<TransferInState, unknown> = {
  number: inOrder('orderFid'),
  apart: inOrder('images'),
  checks: [
    asksFirst(
      () => $t({ defaultMessage: '调入单' }),
      ({ order }: TransferInState) => receivedGoods([order]),
    ),
  ],
  send: ({ order }, { audit }) => saveTransferInOrder(order, audit),
  isAudited: async ({ order }) => (await getTransferInOrder(order.orderFid)).orderState !== 1,
  follow: (orderFid, { order: { images, branchNum } }) => updateImages(PICTURES, orderFid, images, { branchNum }),
};

export type TransferIn = DocumentStore<TransferInState>;

/** Returns the user's rights for an order: an audited one can be viewed, a pending one changed and audited. */
export function transferInRights({ orderState }: { orderState: number }) {
  const isPending = orderState === 1;
  return {
    isPending,
    mayChange: isPending && may('调入单制单'),
    mayAudit: isPending && may('调入单审核'),
  };
}
