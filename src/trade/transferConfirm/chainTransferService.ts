import type { OrderHead } from '#/services/goods/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import { product, round, sum } from '#/services/numbers/round';
import { getUserInfo } from '#/services/platform/runtime';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';

/** A line of goods on their way between two branches, as both sides of the transfer have it. */
export interface TransferReceiveLine extends OrderLine {
  orderFid?: string;
  /** The present unit as it was read; later changes leave it alone. */
  itemOldPresentUnit?: string;
  /** What is sent on receipt, and what is read on lines that came in; several dates are joined by ",". */
  itemProductDate?: string;
  itemProducingDate?: string;
  itemTare?: number;
  otherFee?: number;
  /** Received on the line so far, in base units: goods and presents. */
  outOrderDetailInQty?: number;
  itemInPresentQty?: number;
  /** Counted on receipt, in the use unit. */
  itemUseStdQty?: number;
  /** Reviewed so far, in the use unit. */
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

/** Goods that a branch receives from another one. */
export interface TransferInOrder extends OrderHead {
  branchNum: number;
  branchName: string;
  outBranchNum: number;
  outBranchName: string;
  /** Of the branch that receives. */
  storehouseNum: number;
  storehouseName: string;
  /** The transfer-out order that the goods left with. */
  outOrderFid?: string;
  /** "直销" for direct sales, "WMS" for what the warehouse has counted. */
  orderSource?: string;
  orderTotalMoney?: number;
  inOrderDepartment?: string;
  repealFlag?: boolean;
  antiFlag?: boolean;
  /** On every row of a list: the money of the whole query. */
  totalMoney?: number;
  /** Pieces that the warehouse has packed. */
  wholeQty?: number;
  boxQty?: number;
  totalItemQty?: number;
  inOrderCheckState?: '未复核' | '部分复核' | '已复核';
  checkOrderFids?: string[];
  orderCheckMoney?: number;
  details: TransferReceiveLine[];
}

/** Numbers and texts that lists are asked by; several branches or goods are joined by ",". */
export interface TransferInOrderQuery {
  branchNums?: string;
  branchNum?: number;
  outBranchNums?: string;
  orderFid?: string;
  refOrderFid?: string;
  outBranchName?: string;
  dateFrom?: string;
  dateTo?: string;
  /** 0 all, 1 pending, 2 audited. */
  orderState?: number;
  filterRedOrder?: boolean;
  itemNums?: string;
  queryWarehouseOrder?: boolean;
  checkState?: string;
  findCheckOrder?: boolean;
  queryCheckMoney?: boolean;
}

const chain = backOffice('/vireon-center/v2/chain', 'content');
const JSON_TYPE = { 'Content-Type': 'application/json' };

const find = chain.postList<TransferInOrder, object>('/transferInOrder/findV2');
/** The newest first. */
export const getTransferInOrders = (page: number, limit: number, filter: TransferInOrderQuery = {}) =>
  find({ ...paging(page, limit), sortField: 'orderCreateTime', sortType: 'desc', ...filter });

/** What is read along with one order. */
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
  { write: ({ options }) => ({ queryBarcode: true, queryItem: true, ...options }), headers: JSON_TYPE },
);
export const getTransferInOrder = (orderFid: string, options: ReadOptions = {}) => read({ orderFid, options });

const asRead = (lines: TransferReceiveLine[]): TransferReceiveLine[] =>
  lines.map((line) => ({ itemBarcodes: '', ...line, itemOldPresentUnit: line.itemPresentUnit }));

const readDetails = (kind: 'transferInOrder' | 'transferOutOrder', usual: object) =>
  chain.getList<TransferReceiveLine, { orderFids: string; extra: object }>(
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
    },
  );
const readIn = readDetails('transferInOrder', { queryBoxCode: true, queryPalletNumber: true });
const readOut = readDetails('transferOutOrder', {});
export const getTransferInDetails = (orderFids: string) => readIn({ orderFids, extra: {} });
export const getTransferOutDetails = (orderFids: string, extra: object = {}) => readOut({ orderFids, extra });

/** Not rounded: screens round what they show. */
const totalOf = (lines: TransferReceiveLine[]): number =>
  sum(lines.map(({ itemUsePrice, itemUseQty }) => product(itemUsePrice || 0, itemUseQty || 0)));

const save = chain.post<unknown, object>('/transferInOrder/saveOrUpdate');
export function saveTransferInOrder(order: TransferInOrder, isAudit = false) {
  const { user } = getSession();
  return save({
    isAudit,
    orderAuditor: isAudit ? user.userName : '',
    ...pick(order, [
      'orderFid',
      'branchNum',
      'orderCreator',
      'outBranchNum',
      'outOrderFid',
      'orderMemo',
      'storehouseNum',
    ]),
    orderTotalMoney: totalOf(order.details),
    details: order.details,
    user: getUserInfo(user),
  });
}

const exactQty = ({ itemUseQty }: TransferReceiveLine): number => round(itemUseQty, 4, 'halfUp');

const saveInOrders = chain.post<unknown, object>('/transferInOrder/saveOrUpdateList');
/** Several orders at once; what is given beside them holds for each. */
export const batchSaveInOrders = (orders: TransferInOrder[], extra: object, user: User) =>
  saveInOrders({
    user: getUserInfo(user),
    transferInOrderList: orders.map((order) => ({
      ...order,
      details: order.details.map((line) => ({ ...line, itemUseQty: exactQty(line) })),
      ...extra,
    })),
  });

const RECEIVED_FIELDS = [
  'orderDetailNum',
  'itemNum',
  'itemGradeNum',
  'itemName',
  'itemMoney',
  'itemUsePrice',
  'itemPrice',
  'itemLotNumber',
  'itemTare',
  'itemUseRate',
  'itemUseUnit',
  'itemQty',
  'otherFee',
  'itemPresentUseQty',
  'itemPresentUseRate',
  'itemPresentUnit',
  'itemPresentQty',
  'itemAssistUnit',
  'itemOldPresentUnit',
  'itemProductDate',
] as const;

interface SentOrder {
  orderFid: string;
  details: TransferReceiveLine[];
}

const receive = chain.post<unknown, object>('/transferOutOrder/receive', { payload: 'envelope' });
/** Receives the goods of several transfer-out orders, whose lines travel as one list. */
export const batchSaveOutOrders = (orders: SentOrder[], extra: object, user: User) =>
  receive({
    ...extra,
    details: orders.flatMap(({ orderFid, details }) =>
      details.map((line) => ({
        ...pick(line, RECEIVED_FIELDS),
        orderFid,
        itemStdTare: 0,
        itemUseQty: exactQty(line),
      })),
    ),
    user: getUserInfo(user),
  });

const done = { payload: 'envelope' } as const;
export const deleteTransferInOrder = chain.post<unknown, object>('/transferInOrder/delete', done);
/** Keeps what the review has counted. */
export const saveOrUpdateCheckQty = chain.post<unknown, object>('/transferInOrder/saveOrUpdateCheckQty', done);

/** A document that belongs to the same goods. */
export interface AssociatedOrder {
  orderFid: string;
  orderType: '要货单' | '调出单' | '调入单';
  orderAuditor?: string;
  orderAuditTime?: string;
  money?: number;
}
const findAssociated = chain.getList<AssociatedOrder, { outOrderFid: string; params: object }>(
  ({ outOrderFid }) => `/findByOutOrder/${outOrderFid}`,
  { write: ({ params }) => params },
);
export const getAssociatedOrders = (outOrderFid: string, params: { offset: number; limit: number }) =>
  findAssociated({ outOrderFid, params });

interface LabelQuery {
  /** The scanned label of the warehouse. */
  wmsLabel: string;
  branchNum: number;
}
export const getWMSOrder = chain.getList<TransferReceiveLine, LabelQuery>('/findWMSLabel');
/** Receives the goods of the label. */
export const confirmWMSOrder = chain.get<unknown, LabelQuery>('/confWMSLabel', done);

export const getTransportInfo = chain.get<object, string>((shipOrderFid) => `/shipOrder/read/${shipOrderFid}`, {
  headers: JSON_TYPE,
});

/** Goods and lot alone; the key of order lines elsewhere knows the grade as well. */
export const goodsLotKey = ({ itemNum, itemLotNumber }: Pick<OrderLine, 'itemNum' | 'itemLotNumber'>): string =>
  `${itemNum}${itemLotNumber ?? ''}`;
