import { confirm, Stopped } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { inOrder } from '#/documents/attempt';
import { confirmKnowing } from '#/documents/auditQuestion';
import { draftOf } from '#/documents/documentStore';
import { loadDraft, type Show } from '#/documents/loadDraft';
import { storedLine } from '#/documents/matchingLine';
import { centerLock } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { showsOthersWork } from '#/documents/takenUpAgain';
import { mayReplace } from '#/documents/unfinished';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { chargesOnce } from '#/trade/transfer/out/chargesOnce';
import { passesStockCheck } from '#/trade/transfer/out/enoughStock';
import { transferState } from '#/trade/transfer/out/transferDocument';
import { sentGoods } from '#/trade/transfer/out/transferKind';
import { type StorehouseReview, storehouseReviewSlice, type TransferOutOrder } from '#/trade/transfer/out/transferOut';
import {
  getTransferOutOrder,
  saveStorehouseReview,
  saveTransferOutOrder,
} from '#/trade/transfer/out/transferOutService';
import { isReviewed } from '#/trade/transfer/review/counting';

const SCREEN = 'vio/storehouse-review/order';

const question = ({ details }: TransferOutOrder, audit: boolean): string => {
  if (!audit) return $t({ defaultMessage: '确认保存?' });
  return details.every(isReviewed)
    ? $t({ defaultMessage: '确认审核?' })
    : $t({ defaultMessage: '当前存在未复核完成的商品，是否确认审核?' });
};

/** Saves the counts first. The audit of the order is a separate call, after the checks of every audit. */
export const reviewKind: SavedKind<StorehouseReview, { flag?: boolean }> = {
  number: inOrder('orderFid'),
  checks: [
    showsOthersWork(readCounted, ({ order, opened }) => ({ ...order, details: opened })),
    async ({ order }, { audit }) =>
      audit ? confirmKnowing(question(order, audit), await sentGoods({ order })) : confirm(question(order, audit)),
  ],
  send: ({ order: { orderFid, details } }, { audit }) => saveStorehouseReview({ orderFid, details, audit }),
  isAudited: async ({ order }) => (await getTransferOutOrder(order.orderFid)).orderState !== 1,
  async judge({ flag } = {}, { order, opened = order.details }, { audit }) {
    if (!flag || !audit) return true;
    if (!(await chargesOnce({ order }, { audit }))) return false;
    if (!(await passesStockCheck(order))) return $t({ defaultMessage: '调出单审核失败，请前往调出单查看' });
    // The review puts the last counted lines first. The order keeps its own sequence.
    await saveTransferOutOrder({ ...order, details: opened }, true);
    return true;
  },
};

const lockOf = (orderFid: string) => ({
  slice: storehouseReviewSlice,
  lock: centerLock('调出单', orderFid),
  screens: [SCREEN] as const,
});

function needRight(): void {
  if (!may('调出单查看')) throw new Error($t({ defaultMessage: '无调出单查询权限，请联系管理员' }));
}

async function findReviewed(orderFid: string): Promise<TransferOutOrder> {
  needRight();
  const order = await getTransferOutOrder(orderFid);
  if (!order) throw new Error($t({ defaultMessage: '未查询到相关单据' }));
  return order;
}

/** Returns the current order with the counts of this device. */
function withCounts({ order: held, opened = [] }: StorehouseReview, order: TransferOutOrder): StorehouseReview {
  if (order.orderState !== 1) return { order, storage: false };
  const details = order.details.map((line) => {
    const count = storedLine(held.details, line)?.checkUseQty;
    return count === storedLine(opened, line)?.checkUseQty ? line : { ...line, checkUseQty: count };
  });
  return { order: { ...order, attempt: held.attempt, details }, storage: true, opened: order.details };
}

async function readCounted(held: StorehouseReview): Promise<StorehouseReview> {
  return withCounts(held, await findReviewed(held.order.orderFid));
}

/** Continues the review with its unsaved counts. */
export async function resumeStorehouseReview(): Promise<Show> {
  const draft = draftOf(storehouseReviewSlice);
  const review = draft.get();
  await loadDraft({ ...lockOf(review.order.orderFid), read: () => readCounted(review) });
  const { order } = draft.get();
  return () => {
    navigate(SCREEN, {});
    if (order.orderState !== 1) Toast.info(transferState(order).text);
  };
}

/**
 * Locks an order in place of the last one, and reads it. A pending one becomes the review, and the order under review
 * keeps its counts. Others are read-only.
 */
export async function openReview(orderFid: string, read = () => findReviewed(orderFid)): Promise<Show> {
  needRight();
  let params: { order?: TransferOutOrder } = {};
  await loadDraft({
    ...lockOf(orderFid),
    async read() {
      const order = await read();
      if (order.orderState !== 1) {
        params = { order };
        return undefined;
      }
      const held = draftOf(storehouseReviewSlice).get();
      if (held.storage && held.order.orderFid === orderFid) return withCounts(held, order);
      if (!(await mayReplace({ slice: storehouseReviewSlice }))) throw new Stopped();
      return { order, storage: false, opened: order.details };
    },
  });
  return () => navigate(SCREEN, params);
}

/** Opens the order with a scanned number. It is read first, as any code may be scanned. */
export async function openScannedReview(code: string): Promise<Show> {
  const order = await findReviewed(code);
  return openReview(order.orderFid, async () => order);
}
