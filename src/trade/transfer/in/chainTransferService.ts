import { isGone, once } from '#/documents/takeOnce';
import type { DocumentFilters, OrderHead } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, LINE_USES, type SentFields, sentFields } from '#/services/documents/sentFields';
import type { OrderLine } from '#/services/goods/records';
import { exactUseQty, withExactRate } from '#/services/goods/units';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { product, round, sum } from '#/services/numbers/round';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';

/** A line of goods in transit between two branches, used by the transfer-out and the transfer-in order. */
export interface TransferReceiveLine extends OrderLine {
  orderFid?: string;
  /** The present unit as it was read. Later changes don't touch this field. */
  itemOldPresentUnit?: string;
  /** The first date is sent on receipt, the second one is read on received lines. Several dates are joined by ",". */
  itemProductDate?: string;
  itemProducingDate?: string;
  itemTare?: number;
  otherFee?: number;
  /** Received quantities of the line so far, in base units: goods and presents. */
  outOrderDetailInQty?: number;
  itemInPresentQty?: number;
  /** The quantity counted on receipt, in the use unit. */
  itemUseStdQty?: number;
  /** The quantity reviewed so far, in the use unit. */
  checkUseQty?: number;
  itemOrderNumber?: number;
  itemNoteInfo?: string;
  container?: string;
  containerQty?: number;
  containerPrice?: number;
  containerMoney?: number;
  boxCodes?: string;
  palletNumbers?: string;
  parentItemBarcodes?: string;
  wmsBarcode?: string;
  itemPurchaseRate?: number;
  itemTransferRate?: number;
}

/** Numbers of transfer-in orders begin with "MI", those of transfer-out orders with "MO". */
export const isTransferIn = (orderFid = ''): boolean => /^MI/i.test(orderFid);

/** Goods that a branch receives from another one. */
export interface TransferInOrder extends OrderHead {
  outBranchNum: number;
  outBranchName: string;
  /** The storehouse of the receiving branch. */
  storehouseNum: number;
  storehouseName: string;
  /** The transfer-out order of the goods. */
  outOrderFid?: string;
  /** "直销" for direct sales, "WMS" for orders counted by the warehouse. */
  orderSource?: string;
  orderTotalMoney?: number;
  inOrderDepartment?: string;
  repealFlag?: boolean;
  antiFlag?: boolean;
  /** The total money of the whole query, repeated on every row of a list. */
  totalMoney?: number;
  /** Numbers of full cases and boxes packed by the warehouse. */
  wholeQty?: number;
  boxQty?: number;
  totalItemQty?: number;
  inOrderCheckState?: '未复核' | '部分复核' | '已复核';
  checkOrderFids?: string[];
  orderCheckMoney?: number;
  details: TransferReceiveLine[];
}

/** Returns whether the back office created the order from its transfer-out order, without a count. */
export const isGenerated = ({ orderMemo }: Pick<TransferInOrder, 'orderMemo'>): boolean =>
  orderMemo === '自动根据调出单生成';

/** Filters of the lists. Several branches or goods are joined by ",". */
export interface TransferInOrderQuery extends DocumentFilters {
  branchNums?: string;
  branchNum?: number;
  outBranchNums?: string;
  refOrderFid?: string;
  outBranchName?: string;
  filterRedOrder?: boolean;
  itemNums?: string;
  queryWarehouseOrder?: boolean;
  checkState?: string;
  findCheckOrder?: boolean;
  queryCheckMoney?: boolean;
}

const chain = backOffice('/vireon-center/v2/chain', 'content');
const JSON_TYPE = { 'Content-Type': 'application/json' };

type Newest = Paging & { sortField: 'orderCreateTime'; sortType: 'desc' };
const find = chain.postList<TransferInOrder, TransferInOrderQuery & Newest>('/transferInOrder/findV2');
/** Returns the newest orders first. */
export const getTransferInOrders = (page: number, limit: number, filter: TransferInOrderQuery = {}) =>
  find({ ...paging(page, limit), sortField: 'orderCreateTime', sortType: 'desc', ...filter });

/** Additional data to read with one order. */
export interface ReadOptions {
  queryBoxCode?: boolean;
  queryParentItemBarcode?: boolean;
  /** Several people review the order. */
  multiCheck?: boolean;
  checkOrderFid?: string;
  findCheckOrder?: boolean;
  queryWarehouseOrder?: boolean;
}
const read = chain.get<TransferInOrder, { orderFid: string; options: ReadOptions }>(
  ({ orderFid }) => `/transferInOrder/read/${orderFid}`,
  {
    defaults: { details: [] },
    read: ({ details, ...order }: TransferInOrder) => ({ ...order, details: (details ?? []).map(withExactRate) }),
    write: ({ options }) => ({ queryBarcode: true, queryItem: true, ...options }),
    headers: JSON_TYPE,
  },
);
export const getTransferInOrder = (orderFid: string, options: ReadOptions = {}) => read({ orderFid, options });

const asRead = (lines: TransferReceiveLine[]): TransferReceiveLine[] =>
  lines.map((line) => ({ itemBarcodes: '', ...withExactRate(line), itemOldPresentUnit: line.itemPresentUnit }));

/** Additional data to read with the lines of several orders. */
interface DetailOptions {
  queryBoxCode?: boolean;
  queryPalletNumber?: boolean;
  queryValidQty?: boolean;
  filterInPresentQty?: boolean;
}
const readDetails = (kind: 'transferInOrder' | 'transferOutOrder', usual: DetailOptions) =>
  chain.getList<TransferReceiveLine, { orderFids: string; extra: DetailOptions }>(
    ({ orderFids }) => `/${kind}/findDetails/orderFids/${orderFids}`,
    {
      write: ({ extra }) => ({
        queryBarcode: true,
        queryItem: true,
        ...usual,
        branchNum: getSession().user.branchNum,
        ...extra,
      }),
      headers: JSON_TYPE,
      read: asRead,
      defaults: { itemUseQty: 0, itemQty: 0 },
    },
  );
const readIn = readDetails('transferInOrder', { queryBoxCode: true, queryPalletNumber: true });
const readOut = readDetails('transferOutOrder', {});
export const getTransferInDetails = (orderFids: string) => readIn({ orderFids, extra: {} });
export const getTransferOutDetails = (orderFids: string, extra: DetailOptions = {}) => readOut({ orderFids, extra });

/** Not rounded: screens round what they show. */
const totalOf = (lines: TransferReceiveLine[]): number =>
  sum(lines.map((line) => product(line.itemUsePrice || 0, exactUseQty(line))));

const HEAD = {
  ...COMMON_USES,
  orderFid: 'sent',
  branchNum: 'sent',
  orderCreator: 'sent',
  outBranchNum: 'sent',
  outOrderFid: 'sent',
  orderMemo: 'sent',
  storehouseNum: 'sent',
  orderTotalMoney: 'made',
  orderUuid: 'shown',
  orderSource: 'shown',
  outBranchName: 'shown',
  repealFlag: 'shown',
  antiFlag: 'shown',
  inOrderDepartment: 'shown',
  totalMoney: 'shown',
  wholeQty: 'shown',
  boxQty: 'shown',
  totalItemQty: 'shown',
  inOrderCheckState: 'shown',
  checkOrderFids: 'shown',
  orderCheckMoney: 'shown',
} satisfies FieldUses<TransferInOrder>;

interface SavedTransfer extends SentFields<TransferInOrder, typeof HEAD> {
  isAudit: boolean;
  orderAuditor: string;
  orderTotalMoney: number;
  details: TransferReceiveLine[];
  user: UserInfo;
}
const save = chain.post<unknown, SavedTransfer>('/transferInOrder/saveOrUpdate', {
  right: toSave('调入单制单', '调入单审核'),
});
export function saveTransferInOrder(order: TransferInOrder, isAudit = false) {
  const { user } = getSession();
  return save({
    isAudit,
    orderAuditor: isAudit ? user.userName : '',
    ...sentFields(order, HEAD),
    orderTotalMoney: totalOf(order.details),
    details: order.details,
    user: getUserInfo(user),
  });
}

const exactQty = ({ itemUseQty }: TransferReceiveLine): number => round(itemUseQty, 4, 'halfUp');

/** Fields that apply to every order of a receipt. */
interface SharedReceiptFields {
  isAudit?: boolean;
  orderAuditor?: string;
  storehouseNum?: number;
  orderMemo?: string;
}
const saveInOrders = chain.post<
  unknown,
  { user: UserInfo; transferInOrderList: (Omit<TransferInOrder, keyof SharedReceiptFields> & SharedReceiptFields)[] }
>('/transferInOrder/saveOrUpdateList', {
  right: ({ transferInOrderList: [first] }) => (first?.isAudit ? '调入单审核' : undefined),
});
export const batchSaveInOrders = (orders: TransferInOrder[], extra: SharedReceiptFields, user: User) =>
  saveInOrders({
    user: getUserInfo(user),
    transferInOrderList: orders.map((order) => ({
      ...order,
      orderTotalMoney: totalOf(order.details),
      details: order.details.map((line) => ({ ...line, itemUseQty: exactQty(line) })),
      ...extra,
    })),
  });

const RECEIVED_LINE = {
  ...LINE_USES,
  orderDetailNum: 'sent',
  itemNum: 'sent',
  itemGradeNum: 'sent',
  itemName: 'sent',
  itemMoney: 'sent',
  itemUsePrice: 'sent',
  itemPrice: 'sent',
  itemLotNumber: 'sent',
  itemTare: 'sent',
  itemUseRate: 'sent',
  itemUseUnit: 'sent',
  itemQty: 'sent',
  otherFee: 'sent',
  itemPresentUseQty: 'sent',
  itemPresentUseRate: 'sent',
  itemPresentUnit: 'sent',
  itemPresentQty: 'sent',
  itemAssistUnit: 'sent',
  itemOldPresentUnit: 'sent',
  itemProductDate: 'sent',
  itemMemo: 'made',
  itemStdTare: 'made',
  itemUseQty: 'made',
  orderFid: 'shown',
  itemProducingDate: 'shown',
  outOrderDetailInQty: 'shown',
  itemInPresentQty: 'shown',
  itemUseStdQty: 'shown',
  checkUseQty: 'shown',
  itemOrderNumber: 'shown',
  itemNoteInfo: 'shown',
  container: 'shown',
  containerQty: 'shown',
  containerPrice: 'shown',
  containerMoney: 'shown',
  boxCodes: 'shown',
  palletNumbers: 'shown',
  parentItemBarcodes: 'shown',
  wmsBarcode: 'shown',
  itemPurchaseRate: 'shown',
  itemTransferRate: 'shown',
} satisfies FieldUses<TransferReceiveLine>;

interface SentOrder {
  orderFid: string;
  details: TransferReceiveLine[];
}

type ReceivedLine = SentFields<TransferReceiveLine, typeof RECEIVED_LINE> & {
  itemMemo?: string;
  orderFid: string;
  itemStdTare: 0;
  itemUseQty: number;
};
const receive = chain.post<unknown, SharedReceiptFields & { details: ReceivedLine[]; user: UserInfo }>(
  '/transferOutOrder/receive',
  { payload: 'envelope', right: toSave(undefined, '调入单审核') },
);
/** Receives the goods of several transfer-out orders. Their lines are sent as one list. */
export const batchSaveOutOrders = (orders: SentOrder[], extra: SharedReceiptFields, user: User) =>
  receive({
    ...extra,
    details: orders.flatMap(({ orderFid, details }) =>
      details.map((line) => ({
        ...sentFields(line, RECEIVED_LINE),
        ...(line.itemMemo && { itemMemo: line.itemMemo }),
        orderFid,
        itemStdTare: 0 as const,
        itemUseQty: exactQty(line),
      })),
    ),
    user: getUserInfo(user),
  });

const done = { payload: 'envelope' } as const;
export const deleteTransferInOrder = once(
  chain.post<unknown, { orderFid: string }>('/transferInOrder/delete', done),
  isGone(({ orderFid }) => getTransferInOrder(orderFid)),
);
/** Stores the counts of a review, in the `checkUseQty` of the lines. */
export const saveTransferInReview = chain.post<
  unknown,
  { transferInOrderList: { orderFid: string; details: TransferReceiveLine[] }[] }
>('/transferInOrder/saveOrUpdateCheckQty', done);

/** Another document about the same goods. */
export interface AssociatedOrder {
  orderFid: string;
  orderType: '要货单' | '调出单' | '调入单';
  orderAuditor?: string;
  orderAuditTime?: string;
  money?: number;
}
const findAssociated = chain.getList<AssociatedOrder, { outOrderFid: string; params: Paging }>(
  ({ outOrderFid }) => `/findByOutOrder/${outOrderFid}`,
  { write: ({ params }) => params },
);
export const getTransferResults = (outOrderFid: string, params: Paging) => findAssociated({ outOrderFid, params });

interface LabelQuery {
  /** The scanned label of the warehouse. */
  wmsLabel: string;
  branchNum: number;
}
export const getWMSOrder = chain.getList<TransferReceiveLine, LabelQuery>('/findWMSLabel');
/** Receives the goods of the label. */
export const confirmWMSOrder = once(chain.get<unknown, LabelQuery>('/confWMSLabel', done), isGone(getWMSOrder));

/** The delivery trip of the goods. */
interface ShippingOrder {
  shipOrderFid: string;
}
/** Reads the delivery trip of the goods. @public */
export const getTransportInfo = chain.get<ShippingOrder, string>((shipOrderFid) => `/shipOrder/read/${shipOrderFid}`, {
  headers: JSON_TYPE,
});
