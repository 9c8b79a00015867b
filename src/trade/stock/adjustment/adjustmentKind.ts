import { alike } from '#/documents/alike';
import { inOrder, member } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import { readPhotos, storePhotos } from '#/documents/photos';
import { quantitiesFit } from '#/documents/quantitiesFit';
import { holdSameGoods } from '#/documents/sameGoods';
import type { SavedKind } from '#/documents/savedKind';
import { savedNumber } from '#/documents/savedNumber';
import { stockOf, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { timesSince } from '#/services/dates/daysAround';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type AdjustOrder, type AdjustState, inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import {
  findAdjustOrdersLike,
  getAdjustOrderDetails,
  getAdjustOrders,
  type ListedAdjustment,
  saveAdjustOrder,
} from '#/trade/stock/adjustment/inventoryAdjustService';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

const PHOTOS = 'adjustment_order_image';

/** Reads the head of an adjustment from the list, as no other request returns its state. */
async function headOf({
  orderFid,
  branchNum,
  orderCreateTime,
}: Pick<AdjustOrder, 'orderFid' | 'branchNum' | 'orderCreateTime'>) {
  const asked = { ...timesSince(orderCreateTime), branchNums: String(branchNum), orderFid };
  const found = await getAdjustOrders(1, 1, asked);
  return found.find((order) => order.orderFid === orderFid);
}

const isAudited = async ({ order }: AdjustState): Promise<boolean> => {
  const head = await headOf(order);
  if (!head) throw new Error($t({ defaultMessage: '单据不存在' }));
  return head.orderState !== 1;
};

const OUT = '出库';

/**
 * Returns the lines to confirm, with warnings. Incoming goods without a cost would lower the average cost. A line below
 * 0 is booked in the other direction.
 */
async function adjustedGoods({ order }: AdjustState): Promise<Booked> {
  const { details: lines, adjustmentOrderDirection } = order;
  const goesOut = adjustmentOrderDirection === OUT;
  const seesMoney = may(STOCK_PRICE);
  const leaving = goesOut ? lines : lines.map((line) => ({ ...line, itemQty: -line.itemQty }));
  const stock = await stockOf(
    order,
    leaving.filter(({ itemQty }) => itemQty > 0),
  );
  return { lines, seesMoney, warnings: unusualIn(leaving, { stock, isPriced: !goesOut && seesMoney }) };
}

/**
 * How an adjustment is saved. It has no request id, so after a lost reply it is found by storehouse, reason and goods.
 */
export const adjustmentKind: SavedKind<AdjustState, unknown> = {
  number: inOrder('orderFid'),
  apart: member('photos'),
  checks: [
    quantitiesFit('adjustment', ({ order }) => order.details),
    asksFirst(() => $t({ defaultMessage: '调整单' }), adjustedGoods),
  ],
  send: ({ order }, { audit }) => saveAdjustOrder(order, getSession().user, audit),
  numberIn: savedNumber,
  find: async ({ order }, at) =>
    alike(
      await findAdjustOrdersLike(order, at),
      'orderFid',
      async ({ orderFid }) => holdSameGoods(await getAdjustOrderDetails(orderFid), order.details),
      'orderCreator',
    ),
  read: ({ order }) => readAdjustment(order),
  isAudited,
  follow: (orderFid, { order, photos }) => storePhotos(PHOTOS, orderFid, photos, order.branchNum),
};

async function readAdjustment(listed: ListedAdjustment): Promise<AdjustState> {
  const { orderFid } = listed;
  const [head = listed, details, photos] = await Promise.all([
    headOf(listed),
    getAdjustOrderDetails(orderFid),
    readPhotos(PHOTOS, orderFid),
  ]);
  return { order: { ...head, orderMemo: head.orderMemo ?? '', details }, photos };
}

/** How a listed adjustment is opened, with its lines and the photos of their goods. */
export const adjustmentOpening = (row: ListedAdjustment): Opening<AdjustState> => ({
  slice: inventoryAdjustSlice,
  key: row.orderFid,
  read: () => readAdjustment(row),
  lock: centerLock('调整单', row.orderFid),
  isEditable: ({ order }) => order.orderState === 1,
  wasEditable: row.orderState === 1,
});
