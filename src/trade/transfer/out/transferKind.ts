import { inOrder } from '#/documents/attempt';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import { pricesFit } from '#/documents/pricesFit';
import { quantitiesFit } from '#/documents/quantitiesFit';
import type { DocumentCheck, Press, SavedKind } from '#/documents/savedKind';
import { stockOf, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, updateImages } from '#/services/documents/images';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { enoughStock } from '#/trade/transfer/out/enoughStock';
import { priceAuthority, transferNeedsLot } from '#/trade/transfer/out/transferDocument';
import { type TransferOutState, transferOutSlice } from '#/trade/transfer/out/transferOut';
import { getTransferOutOrder, saveTransferOutOrder } from '#/trade/transfer/out/transferOutService';

const PICTURES = 'out_order_image';

interface TransferPress extends Press {
  /** The goods are sold from the delivery van. */
  isCarSale?: boolean;
}

const hasDates: DocumentCheck<TransferOutState> = ({ order }, { audit }) => {
  if (!audit || !getSession().setting.outOrderAuditCheckProductDate) return true;
  const line = order.details.find(({ itemProductDate }) => !itemProductDate);
  return !line || $t({ defaultMessage: '商品[{itemName}]未填写生产日期，不允许审核' }, { itemName: line.itemName });
};

const hasLots: DocumentCheck<TransferOutState> = ({ order }) => {
  const line = order.details.find((each) => !each.itemLotNumber && transferNeedsLot(each, order));
  return !line || $t({ defaultMessage: '商品{itemName}未选择批次，请选择后再提交' }, { itemName: line.itemName });
};

/** Returns the sent goods for the question before a save, with a warning when the stock is too low. */
export async function sentGoods({ order }: TransferOutState): Promise<Booked> {
  const { details: lines, outBranchNum: branchNum } = order;
  const seesMoney = may(priceAuthority(order));
  const stock = await stockOf({ ...order, branchNum }, lines);
  return { lines, seesMoney, warnings: unusualIn(lines, { stock, isPriced: seesMoney }) };
}

/** The question before a save. Before an audit it names goods with a price of 0. */
const asks: DocumentCheck<TransferOutState> = async (transfer, press) => {
  const free = transfer.order.details.filter(({ itemUsePrice }) => itemUsePrice === 0);
  if (!press.audit || press.isAsked || !free.length) {
    return asksFirst(() => $t({ defaultMessage: '调出单' }), sentGoods)(transfer, press);
  }
  const names = free.map(({ itemCode, itemName }) => `${itemCode}|${itemName}`);
  const question = $t({ defaultMessage: '下列商品配送单价=0，是否继续审核' });
  return confirmKnowing(question, { ...(await sentGoods(transfer)), facts: names });
};

/** How a transfer out is saved. The checks in `before` run before the question. */
export const transferKind = (
  ...before: DocumentCheck<TransferOutState>[]
): SavedKind<TransferOutState, string, TransferPress> => ({
  number: inOrder('orderFid'),
  requestId: inOrder('orderUuid'),
  apart: inOrder('images'),
  checks: [
    quantitiesFit('transfer', ({ order }) => order.details),
    pricesFit(
      ({ order }) => priceAuthority(order),
      ({ order }) => order.details,
    ),
    hasDates,
    hasLots,
    ...before,
    asks,
    // For a sale from the van, the stock is checked as for a save without an audit.
    (state, { audit, isCarSale }) => enoughStock(state, { audit: audit && !isCarSale }),
  ],
  send: ({ order }, { audit, isCarSale }) => saveTransferOutOrder(order, audit, isCarSale),
  numberIn: (orderFid) => orderFid,
  read: ({ order }) => readTransfer(order.orderFid),
  isAudited: async ({ order }) => (await getTransferOutOrder(order.orderFid)).orderState !== 1,
  follow: (orderFid, { order: { images, branchNum } }) => updateImages(PICTURES, orderFid, images, { branchNum }),
});

async function readTransfer(id: string): Promise<TransferOutState> {
  const [order, images] = await Promise.all([getTransferOutOrder(id), getImages(PICTURES, id)]);
  return { order: { ...order, orderMemo: order.orderMemo ?? '', images } };
}

/** Lists pass `isWaiting`, so that a pending order is locked before it is read. */
export function transferOpening(id: string, isWaiting?: boolean): Opening<TransferOutState> {
  return {
    slice: transferOutSlice,
    key: id,
    read: () => readTransfer(id),
    lock: centerLock('调出单', id),
    isEditable: ({ order }) => order.orderState === 1,
    wasEditable: isWaiting,
  };
}
