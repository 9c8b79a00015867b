import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, LINE_USES, sentFields } from '#/services/documents/sentFields';
import type { GoodsImage } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { getUserInfo } from '#/services/session/userInfo';
import type { Cart } from '#/trade/requisition/cart';
import { type RequestOrderLine, requestedQty } from '#/trade/requisition/requestLine';

const center = backOffice('/vireon-center/v2', 'content');
const orders = backOffice('/vireon-center/v2/chain/requestOrder', 'content');

const LINE = {
  ...LINE_USES,
  itemNum: 'sent',
  itemUseUnit: 'sent',
  itemUsePrice: 'sent',
  itemUnit: 'sent',
  itemPrice: 'sent',
  itemUseRate: 'sent',
  parentItemNum: 'sent',
  boundGood: 'sent',
  itemSalePrice: 'sent',
  itemStdPrice: 'sent',
  policyNo: 'sent',
  requestOrderDetailStdQty: 'sent',
  count: 'made',
  notes: 'made',
  confirmed: 'shown',
  supplierNum: 'shown',
  dcmRequestMultiple: 'shown',
  requestLowerLimit: 'shown',
  requestUpperLimit: 'shown',
  centerInventoryQty: 'shown',
  noStockNoRequest: 'shown',
  requestOverCenterInventoryQty: 'shown',
  itemPurchaseRate: 'shown',
  itemPurchaseUnit: 'shown',
  itemDepartment: 'shown',
  itemBrand: 'shown',
  itemOutUseQty: 'shown',
  itemOutReceivedUseQty: 'shown',
  presentQty: 'shown',
  presentUnit: 'shown',
} satisfies FieldUses<RequestOrderLine>;

const savedLine = (line: RequestOrderLine) => ({
  ...sentFields(line, LINE),
  itemMemo: line.notes,
  itemUseQty: line.count,
  itemQty: requestedQty(line),
});

const HEAD = {
  ...COMMON_USES,
  orderFid: 'sent',
  orderUuid: 'sent',
  orderMemo: 'sent',
  branchNum: 'sent',
  orderCreator: 'sent',
  outBranchNum: 'sent',
  requestOrderType: 'sent',
  requestOrderPurchaseDate: 'sent',
  orderDepartment: 'sent',
  requestOrderSendType: 'sent',
  requestBatchId: 'sent',
  requestOrderCreateTime: 'shown',
  requestOrderTransferState: 'shown',
  policy: 'shown',
  requestOrderFeeMoney: 'shown',
  requestOrderFeeFeeType: 'shown',
  billingFee: 'shown',
  transferDay: 'shown',
  requestBatchBookingDelivery: 'shown',
  categoryItems: 'shown',
  isCategory: 'shown',
  sendDate: 'shown',
  inDate: 'shown',
  requestOrderSettlementState: 'shown',
  requestShortage: 'shown',
  isUnAuto: 'shown',
  requestBatchName: 'shown',
  copyFid: 'shown',
  copyAttempt: 'shown',
} satisfies FieldUses<Cart>;

function savedOrder(order: Cart, auditFlag: boolean, orderAuditor: string) {
  const { user } = getSession();
  return {
    ...sentFields(order, HEAD),
    auditFlag,
    orderAuditor,
    user: getUserInfo(user),
    loginBranchNum: user.branchNum,
    details: order.details.map(savedLine),
  };
}

export interface RequestSaveResult {
  msgType?: number;
  msg?: string;
  details?: CheckEntry[];
  requestOrderFid?: string;
  money?: number;
  /** The payment order. The user has to pay it first. */
  fundPaymentId?: string;
  /** 3 when the fund system didn't answer in time. */
  requestOrderSettlementState?: number;
}

export type SaveAnswer = 'done' | 'refused' | 'overLimit' | 'lowBalance' | 'otherCentre' | 'repriced';

/** Answers by `msgType`. With a low balance the order is saved, but not audited. */
const ANSWERS: Record<number, SaveAnswer> = {
  0: 'refused',
  1: 'refused',
  2: 'overLimit',
  3: 'refused',
  4: 'refused',
  5: 'lowBalance',
  6: 'refused',
  7: 'otherCentre',
  8: 'repriced',
};
export const answerIn = ({ msgType = -1 }: RequestSaveResult = {}): SaveAnswer => ANSWERS[msgType] ?? 'done';

type SavedOrder = ReturnType<typeof savedOrder>;
const save = orders.post<RequestSaveResult, SavedOrder>('/saveOrUpdateV2', {
  right: toSave('要货单制单', '要货单审核'),
});
export const saveRequisition = (order: Cart, isAudit: boolean) =>
  save(savedOrder(order, isAudit, isAudit ? getSession().user.userName : order.orderAuditor));

const copy = orders.post<RequestSaveResult, Omit<SavedOrder, 'requestOrderSendType' | 'loginBranchNum'>>('/copy');
/** Creates a new order from one whose supplier has changed. */
export function postRegenerateOrder(order: Cart): Promise<RequestSaveResult> {
  const { requestOrderSendType: _, loginBranchNum: __, ...body } = savedOrder(order, false, getSession().user.userName);
  return copy(body);
}

/** An order cycle of a branch. */
export interface RequestBatch {
  id: number;
  name: string;
  /** A label such as "两天后". */
  transferDay?: number | string;
  /** The weekdays of delivery, or the day of the month. */
  transferBatchWeek?: string;
  transferBatchDate?: number | string;
  sendBranchNum?: number;
  sendBranchName?: string;
  /** 2 for direct sale. */
  requestBatchType?: number;
  /** The categories of the cycle, joined by ",", or else its goods. */
  requestBatchItemCategory?: string;
  requestBatchDetails?: { itemCategoryCode: string }[];
  requestBatchBookingDelivery?: unknown;
  /** "按天" for a fixed number of days; otherwise the weekdays apply. */
  requestBatch?: string;
  requestBatchDay?: number;
  requestBatchWeek?: string;
  /** The hours in which the cycle is open. */
  startTime?: string;
  deadTime?: string;
  /** The smallest number of products in an order, and the smallest and largest number of pieces. */
  requestBatchMinCount?: number;
  requestBatchMinUseQty?: number;
  requestBatchMaxUseQty?: number;
  /** The number of pieces that can still be ordered. */
  requestQty?: number;
  /** The roles that may order in the cycle. Default: all roles. */
  requestBatchRoles?: { roleId: number | string }[];
}
const findBatches = center.getList<RequestBatch, { branchNum: number; headOffice: boolean }>(
  '/basic/requestBatch/find',
);
/** Returns the order cycles of a branch. */
export const getPurchasingTemplate = (branchNum: number) =>
  findBatches({ branchNum, headOffice: getSession().user.branchNum === HEAD_OFFICE });
/** Returns the cycle of an order, or nothing when the branch can no longer order in it. */
export const findBatchOf = async ({ branchNum, requestBatchId }: Pick<Cart, 'branchNum' | 'requestBatchId'>) =>
  requestBatchId ? (await getPurchasingTemplate(branchNum)).find(({ id }) => id === requestBatchId) : undefined;

/** A product that the shop was short of, with the missing quantity and the stock of the centre in base units. */
export interface ShortageItem {
  itemNum: number;
  itemQty: number;
  itemCenterQty?: number | null;
}
export const findOutRequestItem = orders.getList<
  ShortageItem,
  { day: number; branchNum: number; requestBatchId?: number | string }
>('/findOutItem');

/** The head of a requisition, as lists and the saved order have it. */
interface RequisitionHead
  extends Pick<
    Cart,
    | 'orderFid'
    | 'orderState'
    | 'branchNum'
    | 'branchName'
    | 'outBranchNum'
    | 'orderCreator'
    | 'orderAuditor'
    | 'orderAuditTime'
    | 'requestOrderCreateTime'
    | 'requestOrderPurchaseDate'
    | 'requestOrderTransferState'
    | 'requestOrderSettlementState'
    | 'requestOrderType'
    | 'requestOrderFeeMoney'
    | 'requestBatchId'
    | 'requestBatchName'
    | 'orderMemo'
  > {
  /** All states so far, joined by "|". */
  orderStateName: string;
  /** The order has remarks. */
  existOrderMemo?: boolean;
  orderTotalMoney?: number;
  requestOrderBillingFee?: number;
  requestOrderFundPayMoney?: number;
  requestOrderFundBalanceDeduct?: number;
  requestOrderUseQty?: number;
  transferOutFids?: string[] | string;
}

/** A requisition in a list. Only lists know its pictures and the times of its delivery. */
export interface ListedRequisition extends RequisitionHead {
  /** The time of dispatch. */
  sendDate?: string;
  /** Set after the first receipt of goods. */
  inDate?: string;
  /** One picture for each line. */
  posImages?: (GoodsImage & { itemNum: number })[];
}
export interface RequestOrderPage {
  requestOrders: ListedRequisition[];
  totalMoney: number;
  totalFeeMoney?: number;
  totalBillingFeeMoney?: number;
  totalUseQty?: number;
}
interface RequestOrderQuery extends Partial<Paging>, Omit<DocumentFilters, 'orderState' | 'dateType'> {
  dateType?: '制单时间' | '采购日' | '审核时间';
  /** States, joined by ",". */
  stateCodes?: number | string;
  requestOrderType?: number;
  transferStateCode?: number;
  settlementState?: number;
  branchNum?: number;
  outBranchNum?: number;
  itemNums?: number[] | string;
}
const find = orders.post<RequestOrderPage, RequestOrderQuery & { branchNums: string }>('/find', {
  headers: ({ branchNums }) => ({ 'x-branch-nums': branchNums }),
  read: (page?: Partial<RequestOrderPage>) => ({ requestOrders: [], totalMoney: 0, ...page }),
});
/** Reads the requisitions of branches. The numbers are joined by ",". */
export const getRequestOrders = (branchNums: string, filters: RequestOrderQuery) => find({ ...filters, branchNums });
/** Finds a shop's requisitions around a time, by default for all centres. */
export async function findRecentRequisitions(
  { branchNum, outBranchNum }: { branchNum: number; outBranchNum?: number },
  at?: number,
): Promise<ListedRequisition[]> {
  const { requestOrders } = await getRequestOrders(String(branchNum), {
    dateType: '制单时间',
    ...paging(1, MOST_A_DAY),
    ...timesAround(at),
    branchNum: getSession().user.branchNum,
    outBranchNum,
  });
  return requestOrders;
}

/** A line as the back office stores it. The goods themselves tell their name and their units. */
export interface SavedRequestLine
  extends Pick<
    RequestOrderLine,
    | 'itemNum'
    | 'itemUseUnit'
    | 'itemUseRate'
    | 'itemPrice'
    | 'itemUsePrice'
    | 'itemSalePrice'
    | 'itemStdPrice'
    | 'policyNo'
    | 'parentItemNum'
    | 'presentQty'
    | 'presentUnit'
    | 'itemOutUseQty'
    | 'itemOutReceivedUseQty'
  > {
  itemUseQty: number;
  itemMemo?: string;
  /** All barcodes of the goods. */
  itemBarcode?: string[];
}
export const getRequisitionLines = orders.getList<SavedRequestLine, string>((orderFid) => `/readDetails/${orderFid}`, {
  defaults: { itemUseQty: 0 },
});
/** A saved requisition. Its lines also say whether the goods were required, and how much room they take. */
export interface SavedRequisition
  extends RequisitionHead,
    Pick<Cart, 'orderUuid' | 'orderDepartment' | 'requestOrderSendType'> {
  requestDetails: (SavedRequestLine & Pick<RequestOrderLine, 'boundGood' | 'itemAreaSize' | 'itemAreaWeight'>)[];
}
const read = orders.get<SavedRequisition | undefined, { orderFid: string; showPosImageDTOS?: boolean }>(
  ({ orderFid }) => `/read/${orderFid}`,
  {
    write: ({ showPosImageDTOS }) => ({ showPosImageDTOS }),
    defaults: { requestDetails: [{ itemUseQty: 0 }] },
  },
);
export const getOrderWithDetails = (orderFid: string, options: { showPosImageDTOS?: boolean } = {}) =>
  read({ orderFid, ...options });
export const deleteRequestOrder = orders.post<void, string>((orderFid) => `/delete/${orderFid}`, {
  right: '要货单删除',
});
/** Returns the number of the fee document that the back office has created, if there is one. */
export const revokeRequestOrder = orders.post<
  { otherInoutRefBillNo?: string } | undefined,
  { operator: string; orderFid: string }
>('/revoke', { right: '要货单作废' });

interface CheckedOrder {
  orderFid?: string;
  branchNum: number;
  centerBranchNum: number;
  itemDepartment?: string;
  /** True for an add-on order. */
  add?: boolean;
  requestOrderCheckItems: {
    itemNum: number;
    /** Absent for lines in the assist unit. */
    itemRate?: number;
    itemQty: number;
    boundGood?: boolean;
    itemUnit?: string;
  }[];
  forceTypeFlag?: boolean;
}
/** A product that a check has found, with the details of the problem. */
export interface CheckEntry {
  itemNum: number;
  itemName?: string;
  /** The hours in which the product can be ordered. */
  requestTimeRange?: string;
  /** The quantity and the date of the last order. */
  itemCenterQty?: number;
  itemLastDate?: string;
  /** The last ordered quantity in base units. In the check of multiples it is the multiple. */
  itemLastQty?: number;
  /** The required quantity. */
  boundUseQty?: number;
  /**
   * Quantities in the unit of the line: the daily limit, the stock of the centre, the ordered and the still allowed
   * quantity.
   */
  upperUseQty?: number;
  centerInventoryUseQty?: number;
  hasRequestUseQty?: number;
  suggestUseQty?: number;
  /** The current price, per use unit and per base unit. */
  requestUsePrice?: number;
  requestCost?: number;
}
export interface RequestCheck {
  /** "校验成功", or the name of the failed check. */
  checkType: string;
  itemNums: CheckEntry[];
}
/** An empty reply means that the order passes. */
const found = {
  read: (answer?: Partial<RequestCheck>): RequestCheck => ({ checkType: '校验成功', itemNums: [], ...answer }),
};
export const checkRequisition = orders.post<
  RequestCheck,
  CheckedOrder & { audit?: boolean; requestBatchId?: number | string }
>('/checkOrder', found);
/** Finds required goods that were ordered before. */
export const checkMustRepeat = orders.post<RequestCheck, CheckedOrder>('/checkMustRepeat', found);
/** Returns the number of the branch's unpaid fee documents. */
export const checkUnSettlement = orders.get<number, number>((branchNum) => `/countUnSettlement/${branchNum}`);
