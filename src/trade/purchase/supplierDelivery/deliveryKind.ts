import { inOrder, mayBeStored, member } from '#/documents/attempt';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening } from '#/documents/openDocument';
import { sendsLines } from '#/documents/passChecks';
import { pricesFit } from '#/documents/pricesFit';
import { quantitiesFit } from '#/documents/quantitiesFit';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { savedNumber } from '#/documents/savedNumber';
import { type LeftWork, showsWhatIsLeft, takenUp } from '#/documents/takenUpAgain';
import { goodsNamed, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getBranchByNum } from '#/services/branch/branches';
import { changeLine } from '#/services/documents/changeLine';
import { getImages, updateImages } from '#/services/documents/images';
import { surplusOf } from '#/services/goods/units';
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
import { NOTHING } from '#/trade/receiving/arrivingGoods';

const PICTURES = 'receive_image';

type DeliveryKind = SavedKind<DeliveryState, unknown>;

const shared = {
  number: inOrder<DeliveryState, 'orderFid'>('orderFid'),
  requestId: inOrder<DeliveryState, 'orderUuid'>('orderUuid'),
  apart: member<DeliveryState, 'images'>('images'),
  numberIn: savedNumber,
};

/** Returns whether the line orders goods or presents. Lines may be left at 0. */
const isOrdered = ({ itemUseQty, itemQty, itemPresentUseQty }: DeliveryLine): boolean =>
  !!(itemUseQty || itemQty || itemPresentUseQty);
const ordered = ({ details, ...order }: SupplierDeliveryOrder): SupplierDeliveryOrder => ({
  ...order,
  details: details.filter(isOrdered),
});

const hasGoods: DocumentCheck<DeliveryState> = ({ order }) =>
  order.details.some(isOrdered) || $t({ defaultMessage: '数量不可以为0' });

/** Returns the line as received. Lines that the store hasn't ticked get a quantity of 0. */
const arrived = ({ isCounted: _, ...line }: DeliveryLine): DeliveryLine =>
  line.checkFlag ? line : changeLine(line, NOTHING, { kind: 'deliveryReceipt' }).line;

/** Returns the lines with a quantity, at the prices of the user's role. */
function priced(details: readonly DeliveryLine[]) {
  const { priceOf, priceRight } = roleOf(getSession().user);
  return { lines: atPricesOf(details.filter(isOrdered), priceOf), seesMoney: may(priceRight) };
}
const orderedGoods = ({ order }: DeliveryState): Booked => priced(order.details);

/** Returns the received goods, and the ordered quantities if there is an order, for the question before a save. */
function deliveredGoods({ order }: DeliveryState): Booked {
  if (!order.orderFid) return orderedGoods({ order });
  const booked = priced(order.details.map(arrived));
  const expected = booked.lines.flatMap((line) => {
    const quantity = orderedQty(line);
    return quantity ? { itemNum: line.itemNum, quantity } : [];
  });
  return { ...booked, warnings: unusualIn(booked.lines, { expected }) };
}

/** A centre's order of goods for a store. */
export const deliveryOrder: DeliveryKind = {
  ...shared,
  checks: [
    hasGoods,
    quantitiesFit('delivery', ({ order }) => order.details),
    // Only centres set prices, so the receipts of stores have no such check.
    pricesFit(DELIVERY_PRICE, ({ order }) => order.details.filter(isOrdered)),
    asksFirst(() => $t({ defaultMessage: '供应商直送单' }), orderedGoods),
    sendsLines(isOrdered),
  ],
  send: ({ order }, { audit }) => savePurchaseOrder({ ...order, orderType: DIRECT_DELIVERY }, audit),
  read: ({ order }) => readDelivery(order.orderFid, 'order'),
  isAudited: async ({ order }) => (await getPurchaseOrder(order.orderFid)).orderState !== DELIVERY_MAKING,
};

/** Stores the pictures with the receipt that the delivery has created. */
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

/** A store's receipt of goods without an earlier order. */
export const freeDelivery = receipt([hasGoods, asksToReceive], ({ order }) =>
  confirmDeliverReceiveOrder(ordered(order)),
);

const hasDates: DocumentCheck<DeliveryState> = ({ order }) => {
  const line = lacksProductDate(order);
  if (!line) return true;
  const goods = `${line.itemCode}${line.itemName}`;
  return $t({ defaultMessage: '{goods}未录入生产日期，无法确认收货' }, { goods });
};

/** Scans accept any quantity, so the limit is checked before the save. */
const keepsToOrder: DocumentCheck<DeliveryState> = ({ order }) => {
  const { setting } = getSession();
  const line = order.details.find(
    (each) => each.checkFlag && surplusOf(each, deliveryLimits(order, each, each, setting).quantity) > 0,
  );
  if (!line) return true;
  const problem = $t({ defaultMessage: '不可超量收货' });
  return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName: line.itemName, problem });
};

/** The question names goods that aren't ticked, as they count as not received. */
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

/** A delivery without `begun` was opened by its number, and isn't read again here. */
const showsOthersReceipt = showsWhatIsLeft(
  async (held: DeliveryState) => (held.begun ? readReceiptNow(held) : { doc: held, closed: [], lost: [] }),
  ({ begun }) => begun,
);

/** A store's receipt of goods that its centre has ordered. */
export const orderedDelivery = receipt([showsOthersReceipt, hasDates, keepsToOrder, asksAboutLines], ({ order }) =>
  confirmReceiveOrder({ ...order, details: order.details.map(arrived) }),
);

/** Returns the name of a branch. Deliveries are stored with the number of the receiving one only. */
async function branchNameOf(number: number | undefined): Promise<string> {
  const { user } = getSession();
  const own = [user, ...user.branchs].find(({ branchNum }) => branchNum === number);
  // A centre's user also sees deliveries to branches that aren't the user's.
  const found = own ?? (number ? await getBranchByNum(number).catch(() => undefined) : undefined);
  return found?.branchName ?? '';
}

async function readDelivery(id: string, start: Start): Promise<DeliveryState> {
  const order = await getPurchaseOrder(id, { queryUnReceive: true, queryPosItem: true, queryBarcode: true });
  const [received] = order.receiveOrderFids ?? [];
  const images = received ? await getImages(PICTURES, received) : [];
  const { initialState } = supplierDeliverySlice;
  return {
    order: {
      ...initialState.order,
      receiveBranchName: await branchNameOf(order.receiveBranchNum),
      ...order,
      details: order.details.map((line) => openedLine(line, start)),
    },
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

/** Reads the delivery again and returns the updated receipt. */
async function readReceiptNow(held: DeliveryState): Promise<LeftWork<DeliveryState>> {
  const { order } = held;
  const now = await readDeliveryReceipt(order.orderFid);
  if (now.order.orderState !== DELIVERY_AUDITED)
    return { doc: await readDeliveryReceipt(order.orderFid, false), closed: [order.orderFid], lost: [] };
  const { receipt: doc, lost } = withDeliveryNow(held, now);
  return { doc, closed: [], lost };
}

/** The delivery stays locked for other users while one of these screens is open. */
const RECEIPT_SCREENS = ['vio/supplier-delivery/order-received', 'vio/supplier-delivery/scan-result'] as const;
const receiptLock = (orderFid: string) => centerLock('供应商直送单', orderFid);

/** Begins the receipt of an audited delivery. The device stores the counts. */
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
 * Continues the receipt stored on the device, with changes that others made to the delivery. A receipt whose save may
 * have succeeded stays as it was sent, as those changes may be its own.
 */
export function continueDeliveryReceipt(held: DeliveryState): Promise<void> {
  return loadDraft({
    slice: deliveryReceiptSlice,
    lock: receiptLock(held.order.orderFid),
    read: mayBeStored(held) ? undefined : async () => takenUp(await readReceiptNow(held)),
    screens: RECEIPT_SCREENS,
  });
}

/** Centres can change a listed delivery until its audit. For all other users it is read-only. */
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
