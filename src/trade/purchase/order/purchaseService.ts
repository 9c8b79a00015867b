import { isGone, once } from '#/documents/takeOnce';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { fieldsToAsk } from '#/services/goods/goodsFields';
import { withExactRate } from '#/services/goods/units';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { getUserInfo } from '#/services/session/userInfo';
import type { PurchaseOrder } from '#/trade/purchase/order/purchaseOrder';
import {
  type PurchaseGoods,
  readLine,
  type StoredPurchaseLine,
  savedPurchaseLine,
} from '#/trade/purchase/purchaseLines';
import { purchaseLookups } from '#/trade/purchase/purchaseLookups';
import { DIRECT_DELIVERY, type SupplierDeliveryOrder } from '#/trade/purchase/supplierDelivery/supplierDelivery';

const purchase = backOffice('/vireon-center/v2/purchase', 'content');
const JSON_TYPE = { 'Content-Type': 'application/json' };

// Goods

export const {
  getItems: getGoodsToPurchase,
  searchItems: searchGoodsToPurchase,
  getItemByScan: getScannedGoodsToPurchase,
} = purchaseLookups<PurchaseGoods>({
  defaults: { orderType: '采购订单', queryNew: true, queryCategoryParam: true },
  extra: [
    'itemTransferRate',
    'itemTransferUnit',
    'itemInventoryRate',
    'itemInventoryUnit',
    'itemWholesaleRate',
    'itemWholesaleUnit',
    'itemPurchaseUnit',
    'itemPurchaseRate',
    'newItem',
    'orderBase',
    'minimumOrderQuantity',
    'itemLabelList',
    'enableHighPriceThanSupplierPrice',
    'itemFixAssistCostPrice',
    'itemBranchTransferPrice',
    'itemFixAssistTransferPrice',
    'posItemMatrix',
    'afloatQty',
    'itemLatestInPrice',
    'itemTaxRate',
    'itemTransferPrice',
    ...fieldsToAsk('purchaseOrder'),
  ],
});

// Orders

/** Additional data to read with an order. */
type OrderReads = Partial<
  Record<'queryUnReceive' | 'queryPosItem' | 'queryBarcode' | 'queryFilter' | 'queryParentBarcode', boolean>
>;
type StoredOrder = Omit<PurchaseOrder, 'details'> & { details?: StoredPurchaseLine[] | null };

const read = purchase.get<PurchaseOrder, { orderFid: string; reads: OrderReads }>(
  ({ orderFid }) => `/purchaseOrder/read/orderFid/${orderFid}`,
  {
    write: ({ reads }) => reads,
    read: ({ details, ...order }: StoredOrder) => ({
      ...order,
      details: (details ?? []).map(withExactRate).map(readLine),
    }),
  },
);
export const getPurchaseOrder = (orderFid: string, reads: OrderReads = {}): Promise<PurchaseOrder> =>
  read({ orderFid, reads });

/** Several branches are joined by ",". */
export interface PurchaseOrderQuery extends DocumentFilters {
  branchNums?: number | string;
  /** The branches that receive direct deliveries. */
  receiveBranchNums?: number | string;
  /** 1 not received, 2 partly received; both are "1,2". */
  filterState?: number | string;
  supplierNum?: number;
  /** The name of the salesman. */
  operator?: string;
  receiveState?: '未收货' | '收货完成' | '部分收货' | '中止';
  itemNums?: number[];
  orderType?: typeof DIRECT_DELIVERY;
}

export interface PurchaseOrderRow extends Omit<PurchaseOrder, 'details'> {
  supplier?: { supplierNum: number; supplierName: string };
  /** The receipt state, such as "未收货". */
  orderStatusName?: string;
  /** The total purchase money of all orders found. Only on the first row. */
  purchaseOrderTotalMoney?: number;
  /** The total money of all orders found, at transfer prices. Only on the first row. */
  purchaseTransferTotalMoney?: number;
  /** The branch that receives a direct delivery. */
  receiveBranchCode?: string;
  receiveBranchName?: string;
  /** The money of a direct delivery, at purchase prices and at transfer prices. */
  purchaseOrderMoney?: number;
  purchaseOrderTransferTotalMoney?: number;
}

const find = purchase.postList<PurchaseOrderRow, PurchaseOrderQuery & Paging & { branchNumStr: number }>(
  '/purchaseOrder/find/branchNum',
  {
    headers: ({ orderType, branchNums, receiveBranchNums }): Record<string, string> => {
      const branches = orderType === DIRECT_DELIVERY ? receiveBranchNums : branchNums;
      return branches ? { 'x-branch-nums': String(branches) } : {};
    },
    read: (rows: PurchaseOrderRow[] = []) =>
      rows.map((row) => ({
        ...row,
        supplierNum: row.supplier?.supplierNum ?? row.supplierNum,
        supplierName: row.supplier?.supplierName ?? row.supplierName,
      })),
  },
);
export const getPurchaseOrders = (page: number, limit: number, filters: PurchaseOrderQuery = {}) =>
  find({ ...filters, ...paging(page, limit), branchNumStr: 0 });

type AnyOrder = PurchaseOrder | SupplierDeliveryOrder;

/** Returns the whole order for sending, without the fields that only the device uses. */
function signed({ attempt: _, images: __, details, ...order }: AnyOrder) {
  const { user } = getSession();
  return { ...order, details: details.map(savedPurchaseLine), bookCode: user.bookCode, user: getUserInfo(user) };
}
type SignedOrder = ReturnType<typeof signed>;

type SentOrder = SignedOrder & { auditFlag: boolean };
const ofPurchases = toSave('采购订单制单', '采购订单审核');
const ofDeliveries = toSave('供应商直送单编辑', '供应商直送单审核');
const save = purchase.post<unknown, SentOrder>('/purchaseOrder/saveOrAudit', {
  right: (sent) => (sent.orderType === DIRECT_DELIVERY ? ofDeliveries : ofPurchases)(sent),
});
export function savePurchaseOrder(order: AnyOrder, auditFlag = false) {
  const orderAuditor = auditFlag ? getSession().user.userName : order.orderAuditor;
  return save({ ...signed(order), auditFlag, orderAuditor });
}

interface Cancelled {
  orderFid: string;
  operator: string;
  reason: '作废';
}
const cancel = purchase.post<void, Cancelled>('/purchaseOrder/cancel', { right: '采购订单作废' });
const cancelDelivery = purchase.post<void, Cancelled>('/purchaseOrderNew/cancel', { right: '供应商直送单作废' });
const cancelled = (orderFid: string): Cancelled => ({
  orderFid,
  operator: getSession().user.userName,
  reason: '作废',
});
export const PURCHASE_MAKING = 1;
export const PURCHASE_VOIDED = 7;
const isCancelled = async (orderFid: string) => (await getPurchaseOrder(orderFid)).orderState === PURCHASE_VOIDED;
export const cancelPurchaseOrder = once((orderFid: string) => cancel(cancelled(orderFid)), isCancelled);
/** Cancels an order for a direct delivery. */
export const cancelSupplierOrder = once((orderFid: string) => cancelDelivery(cancelled(orderFid)), isCancelled);

export const deletePurchaseOrder = once(
  purchase.post<void, string>((orderFid) => `/purchaseOrder/delete/${orderFid}`, {
    right: '采购订单删除',
    headers: JSON_TYPE,
  }),
  isGone((orderFid) => getPurchaseOrder(orderFid)),
);

/** Returns the order with the quantities of its lines confirmed as received by the branch. */
const received = (order: AnyOrder) => {
  const { details, ...head } = signed(order);
  return {
    ...head,
    details: details.map((line) => ({
      ...line,
      itemBranchReceivedUseQty: line.itemUseQty,
      itemBranchReceivedQty: line.itemQty,
    })),
  };
};
type ReceivedOrder = ReturnType<typeof received>;

const toReceive = { right: '供应商直送单审核' };
const confirm = purchase.post<unknown, ReceivedOrder>('/purchaseOrder/branchReceived', toReceive);
const saveAndConfirm = purchase.post<unknown, ReceivedOrder & { orderType: string }>(
  '/purchaseOrder/branchSaveAndReceived',
  toReceive,
);
export const confirmReceiveOrder = (order: AnyOrder) => confirm(received(order));
/** Saves and confirms a direct delivery without an earlier order. */
export const confirmDeliverReceiveOrder = (order: AnyOrder) =>
  saveAndConfirm({ ...received(order), orderType: DIRECT_DELIVERY });

const saveReceived = purchase.post<unknown, ReceivedOrder>('/purchaseOrder/branchReceivedSave', toReceive);
/** Saves the received quantities without confirming them. @public */
export const saveReceivedPurchase = (order: AnyOrder) => saveReceived(received(order));

/** Processes several orders at once. @public */
export const processPurchaseOrders = purchase.post<unknown, Record<string, unknown>>('/purchaseOrder/batchHandle');

/** Returns the supplier's deadline for orders as "YYYY-MM-DD HH:mm:ss", or nothing if there is none. */
export const getPurchaseOrderDeadline = purchase.get<string | undefined, { supplierNum: number }>(
  '/purchaseOrderDeadline/find',
);
/** Returns the branch's default day for receiving goods. */
export const getReceiveOrderDate = purchase.get<string | undefined, { branchNum: number }>('/receiveOrderDate/find');

/** Returns the address of a PDF. */
export const sharePurchaseOrderPrint = backOffice('/vireon-center/center/transfer/quorix.vio.', 'data').post<
  string,
  { order_fids: string[]; show_price: boolean; report_id?: string }
>('purchaseorder.multiprint');
