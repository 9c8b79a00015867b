import { inOrder, mayBeStored, member } from '#/documents/attempt';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening } from '#/documents/openDocument';
import { sendsLines } from '#/documents/passChecks';
import { pricesFit } from '#/documents/pricesFit';
import { quantitiesFit } from '#/documents/quantitiesFit';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { type LeftWork, showsWhatIsLeft, takenUp } from '#/documents/takenUpAgain';
import { NOTHING } from '#/documents/ticks';
import { goodsNamed, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { changeLine } from '#/services/documents/changeLine';
import { getImages, updateImages } from '#/services/documents/images';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  confirmDeliverReceiveOrder,
  confirmReceiveOrder,
  getPurchaseOrder,
  type PurchaseOrderRow,
  savePurchaseOrder,
} from '#/trade/purchase/order/purchaseService';
import { savedIn } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import {
  atPricesOf,
  deliveryLimits,
  lacksProductDate,
  openedLine,
  orderedQty,
  type Start,
  withDeliveryNow,
} from '#/trade/purchase/supplierDelivery/deliveryLines';
import {
  DELIVERY_AUDITED,
  DELIVERY_MAKING,
  DELIVERY_PRICE,
  DELIVERY_RECEIVED,
  roleNameOf,
  roleOf,
} from '#/trade/purchase/supplierDelivery/deliveryRoles';
import {
  type DeliveryLine,
  type DeliveryState,
  DIRECT_DELIVERY,
  deliveryReceiptSlice,
  type SupplierDeliveryOrder,
  supplierDeliverySlice,
} from '#/trade/purchase/supplierDelivery/supplierDelivery';

const PICTURES = 'receive_image';

type DeliveryKind = SavedKind<DeliveryState, { orderFid: string }>;

const shared = {
  number: inOrder<DeliveryState, 'orderFid'>('orderFid'),
  requestId: inOrder<DeliveryState, 'orderUuid'>('orderUuid'),
  apart: member<DeliveryState, 'images'>('images'),
  numberIn: ({ orderFid }: { orderFid: string }) => orderFid,
};

/** Lines that were left at 0 order nothing. */
const isOrdered = ({ itemUseQty, itemPresentUseQty }: DeliveryLine): boolean => !!(itemUseQty || itemPresentUseQty);
const ordered = ({ details, ...order }: SupplierDeliveryOrder): SupplierDeliveryOrder => ({
  ...order,
  details: details.filter(isOrdered),
});

const hasGoods: DocumentCheck<DeliveryState> = ({ order }) =>
  order.details.some(isOrdered) || $t({ defaultMessage: '数量不可以为0' });

/** Lines that the store hasn't ticked have not arrived. */
const arrived = ({ isCounted: _, ...line }: DeliveryLine): DeliveryLine =>
  line.checkFlag ? line : changeLine(line, NOTHING, { kind: 'deliveryReceipt' }).line;

/** Lines that count, at the prices of the user's side. */
function priced(details: readonly DeliveryLine[]) {
  const { priceOf, priceRight } = roleOf(getSession().user);
  return { lines: atPricesOf(details.filter(isOrdered), priceOf), seesMoney: may(priceRight) };
}
const orderedGoods = ({ order }: DeliveryState): Booked => priced(order.details);

/** What has come, against what the centre had ordered where there is an order. */
function deliveredGoods({ order }: DeliveryState): Booked {
  if (!order.orderFid) return orderedGoods({ order });
  const booked = priced(order.details.map(arrived));
  const expected = booked.lines.flatMap((line) => {
    const quantity = orderedQty(line);
    return quantity ? { itemNum: line.itemNum, quantity } : [];
  });
  return { ...booked, warnings: unusualIn(booked.lines, { expected }) };
}

/** A centre orders goods for a store. */
export const deliveryOrder: DeliveryKind = {
  ...shared,
  checks: [
    hasGoods,
    quantitiesFit('delivery', ({ order }) => order.details),
    // A store doesn't set what it pays.
    pricesFit(DELIVERY_PRICE, ({ order }) => order.details.filter(isOrdered)),
    asksFirst(() => $t({ defaultMessage: '供应商直送单' }), orderedGoods),
    sendsLines(isOrdered),
  ],
  send: ({ order }, { audit }) => savePurchaseOrder({ ...order, orderType: DIRECT_DELIVERY }, audit),
  read: ({ order }) => readDelivery(order.orderFid, 'order'),
  isAudited: async ({ order }) => (await getPurchaseOrder(order.orderFid)).orderState !== DELIVERY_MAKING,
};

/** Pictures belong to the receipt that the delivery has led to. */
async function storePictures(orderFid: string, { images = [], order }: DeliveryState): Promise<boolean> {
  if (!images.some(({ local, deleted }) => local || deleted)) return true;
  const [receipt] = (await getPurchaseOrder(orderFid)).receiveOrderFids ?? [];
  const { receiveBranchNum: branchNum, supplierNum } = order;
  return !!receipt && updateImages(PICTURES, receipt, images, { branchNum, supplierNum });
}

const receipt = (checks: readonly DocumentCheck<DeliveryState>[], send: DeliveryKind['send']): DeliveryKind => ({
  ...shared,
  checks: [quantitiesFit('deliveryReceipt', ({ order }) => order.details), ...checks],
  send,
  isAudited: async ({ order }) => (await getPurchaseOrder(order.orderFid)).orderState === DELIVERY_RECEIVED,
  follow: storePictures,
});

const asksToReceive: DocumentCheck<DeliveryState> = (state) =>
  confirmKnowing($t({ defaultMessage: '确认收货吗？' }), deliveredGoods(state));

/** A store takes in goods that nobody had ordered before. */
export const freeDelivery = receipt([hasGoods, asksToReceive], ({ order }) =>
  confirmDeliverReceiveOrder(ordered(order)),
);

const hasDates: DocumentCheck<DeliveryState> = ({ order }) => {
  const line = lacksProductDate(order);
  if (!line) return true;
  const goods = `${line.itemCode}${line.itemName}`;
  return $t({ defaultMessage: '{goods}未录入生产日期，无法确认收货' }, { goods });
};

/** Scans count without looking at what was ordered. */
const keepsToOrder: DocumentCheck<DeliveryState> = ({ order }) => {
  const { setting } = getSession();
  const line = order.details.find(
    (each) => each.checkFlag && each.itemQty > deliveryLimits(order, each, each, setting).quantity,
  );
  if (!line) return true;
  const problem = $t({ defaultMessage: '不可超量收货' });
  return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName: line.itemName, problem });
};

/** The question names the goods that nobody has ticked: they count as not received. */
const asksAboutLines: DocumentCheck<DeliveryState> = (state) => {
  const { details } = state.order;
  const missing = details.filter(({ checkFlag }) => !checkFlag);
  const question = $t(
    { defaultMessage: '品项数{count}，确认品项{ticked}，确认收货吗？' },
    { count: details.length, ticked: details.length - missing.length },
  );
  const { warnings = [], ...booked } = deliveredGoods(state);
  const isMissing =
    missing.length > 0 && $t({ defaultMessage: '未勾选，将按未收到处理：{goods}' }, { goods: goodsNamed(missing) });
  return confirmKnowing(question, { ...booked, warnings: [isMissing, ...warnings] });
};

/** One that was opened by its number is read again as every opened document is. */
const showsOthersReceipt = showsWhatIsLeft(
  async (held: DeliveryState) => (held.begun ? readReceiptNow(held) : { doc: held, closed: [], lost: [] }),
  ({ begun }) => begun,
);

/** A store takes in what its centre has ordered. */
export const orderedDelivery = receipt([showsOthersReceipt, hasDates, keepsToOrder, asksAboutLines], ({ order }) =>
  confirmReceiveOrder({ ...order, details: order.details.map(arrived) }),
);

async function readDelivery(id: string, start: Start): Promise<DeliveryState> {
  const order = await getPurchaseOrder(id, { queryUnReceive: true, queryPosItem: true, queryBarcode: true });
  const [received] = order.receiveOrderFids ?? [];
  const images = received ? await getImages(PICTURES, received) : [];
  const { initialState } = supplierDeliverySlice;
  return {
    order: { ...initialState.order, ...order, details: order.details.map((line) => openedLine(line, start)) },
    images,
  };
}

async function readDeliveryReceipt(
  orderFid: string,
  beginsEmpty = getSession().preferences.enableScanMode,
): Promise<DeliveryState> {
  const state = await readDelivery(orderFid, beginsEmpty ? 'scan' : 'tick');
  return { ...state, begun: state.order, beginsEmpty };
}

/** The receipt as others have left its delivery. */
async function readReceiptNow(held: DeliveryState): Promise<LeftWork<DeliveryState>> {
  const { order } = held;
  const now = await readDeliveryReceipt(order.orderFid);
  if (now.order.orderState !== DELIVERY_AUDITED)
    return { doc: await readDeliveryReceipt(order.orderFid, false), closed: [order.orderFid], lost: [] };
  const { receipt: doc, lost } = withDeliveryNow(held, now);
  return { doc, closed: [], lost };
}

/** While one of these is open, nobody else receives the delivery. */
const RECEIPT_SCREENS = ['vio/supplier-delivery/order-received', 'vio/supplier-delivery/scan-result'] as const;
const receiptLock = (orderFid: string) => centerLock('供应商直送单', orderFid);

/** Makes an audited delivery the one that the store receives. The device keeps what was counted. */
export const beginDeliveryReceipt = (orderFid: string): Promise<void> =>
  loadDraft({
    slice: deliveryReceiptSlice,
    lock: receiptLock(orderFid),
    async read() {
      const state = await readDeliveryReceipt(orderFid);
      if (state.order.orderState === DELIVERY_AUDITED) return state;
      throw new Error($t({ defaultMessage: '单据{numbers}已收货或作废，不能再收货。' }, { numbers: orderFid }));
    },
    screens: RECEIPT_SCREENS,
  });

/**
 * Goes on with the receipt that the device holds. Others may have received or changed the delivery meanwhile. One that may be
 * stored stays as it was sent: what has come of the delivery is its own work then.
 */
export function continueDeliveryReceipt(held: DeliveryState): Promise<void> {
  return loadDraft({
    slice: deliveryReceiptSlice,
    lock: receiptLock(held.order.orderFid),
    read: mayBeStored(held) ? undefined : async () => takenUp(await readReceiptNow(held)),
    screens: RECEIPT_SCREENS,
  });
}

/** How a listed delivery is opened: a centre corrects it until it is audited, everybody else looks at it. */
export function deliveryOpening({
  orderFid,
  orderState,
}: Pick<PurchaseOrderRow, 'orderFid' | 'orderState'>): Opening<DeliveryState> {
  const { user } = getSession();
  const isCentre = roleNameOf(user) === 'centre';
  return {
    slice: savedIn(user),
    key: orderFid,
    read: () => readDelivery(orderFid, isCentre ? 'order' : 'tick'),
    lock: centerLock('供应商直送单', orderFid),
    isEditable: ({ order }) => isCentre && order.orderState === DELIVERY_MAKING,
    wasEditable: isCentre && orderState === DELIVERY_MAKING,
  };
}
