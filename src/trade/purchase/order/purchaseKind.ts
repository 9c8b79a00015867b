import { isAllowed } from '#/components/session/isAllowed';
import { inOrder, member } from '#/documents/attempt';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import { sendsLines } from '#/documents/passChecks';
import { pricesFit } from '#/documents/pricesFit';
import { quantitiesFit } from '#/documents/quantitiesFit';
import { renewsDeadline } from '#/documents/renewsDeadline';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { savedNumber } from '#/documents/savedNumber';
import { unusualIn } from '#/documents/unusual';
import { actionName, asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, updateImages } from '#/services/documents/images';
import { orderStatistic } from '#/services/documents/statistics';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  PURCHASE_AUDIT,
  PURCHASE_MAKE,
  PURCHASE_PRICE,
  proposeDeadline,
} from '#/trade/purchase/order/purchaseDocument';
import {
  type PurchaseOrder,
  type PurchaseOrderLine,
  type PurchaseState,
  purchaseOrderSlice,
} from '#/trade/purchase/order/purchaseOrder';
import { getPurchaseOrder, PURCHASE_MAKING, savePurchaseOrder } from '#/trade/purchase/order/purchaseService';

const PICTURES = 'purchase_order_image';
const ASKS = 1;

const noun = () => $t({ defaultMessage: '订货单' });

/** Returns whether the order is below the supplier's minimum money, and the supplier's terms want a question then. */
const isBelowMinimumMoney = ({
  supplierMinOrderMoney,
  supplierMinMoneyType,
  details,
}: Pick<PurchaseOrder, 'supplierMinOrderMoney' | 'supplierMinMoneyType' | 'details'>): boolean =>
  !!supplierMinOrderMoney && supplierMinMoneyType === ASKS && orderStatistic(details).money < supplierMinOrderMoney;

/** Returns whether the line orders goods or presents. */
const orders = ({ itemUseQty, itemPresentUseQty }: PurchaseOrderLine): boolean => !!(itemUseQty || itemPresentUseQty);

function orderedGoods({ order }: PurchaseState): Booked {
  const lines = order.details.filter(orders);
  const seesMoney = may(PURCHASE_PRICE);
  // The deadline only matters where late goods can't be received. Most deadlines are defaults of the app.
  const isBinding = getSession().setting.overDeadlinePurchaseOrderNotReceiveOrder;
  const days = isBinding ? ([[$t({ defaultMessage: '截止时间' }), order.purchaseOrderDeadline]] as const) : [];
  return { lines, seesMoney, warnings: unusualIn(lines, { isPriced: seesMoney, days }) };
}

/** An audit below the supplier's minimum money has its own question, which replaces the usual one. */
const asksAboutMoney: DocumentCheck<PurchaseState> = (state, how) => {
  const { order } = state;
  if (!how.audit || !isBelowMinimumMoney(order)) return asksFirst(noun, orderedGoods)(state, how);
  const question = $t(
    { defaultMessage: '采购订单金额小于最小订货金额[{money}]元。是否继续订货？' },
    { money: order.supplierMinOrderMoney! },
  );
  return confirmKnowing(question, orderedGoods(state), { title: actionName(noun(), true) });
};

const number = inOrder<PurchaseState, 'orderFid'>('orderFid');
const deadline = inOrder<PurchaseState, 'purchaseOrderDeadline'>('purchaseOrderDeadline');

export const purchaseKind: SavedKind<PurchaseState, unknown> = {
  number,
  requestId: inOrder('orderUuid'),
  apart: member('images'),
  checks: [
    (_, { audit }) => isAllowed(audit ? PURCHASE_AUDIT : PURCHASE_MAKE),
    quantitiesFit('purchase', ({ order }) => order.details),
    pricesFit(PURCHASE_PRICE, ({ order }) => order.details.filter(orders)),
    renewsDeadline({ number, deadline }, ({ order }) => proposeDeadline(order)),
    asksAboutMoney,
    sendsLines(orders),
  ],
  send: ({ order }, { audit }) => savePurchaseOrder(order, audit),
  numberIn: savedNumber,
  read: ({ order }) => readPurchase(order.orderFid),
  isAudited: async ({ order }) => (await getPurchaseOrder(order.orderFid)).orderState !== PURCHASE_MAKING,
  follow: (orderFid, { images, order: { branchNum, supplierNum } }) =>
    updateImages(PICTURES, orderFid, images, { branchNum, supplierNum }),
};

async function readPurchase(id: string): Promise<PurchaseState> {
  const [order, images] = await Promise.all([
    getPurchaseOrder(id, { queryUnReceive: true, queryPosItem: true, queryBarcode: true }),
    getImages(PICTURES, id),
  ]);
  return { order: { ...order, orderMemo: order.orderMemo ?? '' }, images };
}

/** `listedState` is the state in the list, where the order is opened from there. */
export const purchaseOpening = (id: string, listedState?: number): Opening<PurchaseState> => ({
  slice: purchaseOrderSlice,
  key: id,
  read: () => readPurchase(id),
  lock: centerLock('采购订单', id),
  isEditable: ({ order }) => order.orderState === PURCHASE_MAKING,
  wasEditable: listedState === PURCHASE_MAKING,
});
