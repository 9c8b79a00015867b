import { bookedMoney } from '#/services/documents/lineMoney';
import { formatOrderDetailNum } from '#/services/documents/lineNumber';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, sentFields } from '#/services/documents/sentFields';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { isWholesaleClient } from '#/services/http/byUser';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import { getUserInfo } from '#/services/session/userInfo';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import {
  type ListedWholesaleOrder,
  toListedWholesaleOrder,
  toWholesaleOrder,
  type WholesaleOrder,
} from '#/trade/wholesale/wholesaleOrders';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');
const JSON_TYPE = { 'Content-Type': 'application/json' };
export const ownBranch = () => ({ 'x-branch-nums': String(getSession().user.branchNum) });

// Saving

/** Returns the line as it is sent, with the same money as shown. */
export const savedLine = ({ hasOwnPrice, isUnscanned, orderedQty, ...line }: WholesaleLine) => ({
  ...line,
  itemMoney: bookedMoney(line),
  ...(line.itemAssistUnit && line.itemAssistUnit === line.itemUseUnit && { itemAssistQty: line.itemUseQty }),
  orderDetailNum: formatOrderDetailNum(line.orderDetailNum),
});

const HEAD = {
  ...COMMON_USES,
  deadline: 'sent',
  clientFid: 'sent',
  orderCreator: 'sent',
  orderSeller: 'sent',
  orderMemo: 'sent',
  regionNum: 'sent',
  storehouseNum: 'sent',
  innerNo: 'sent',
  wholesaleBookPostFee: 'sent',
  wholesaleBookPayMoney: 'sent',
  wholesaleBookPayType: 'sent',
  orderFid: 'made',
  branchNum: 'made',
  clientRequestTimeFoodId: 'made',
  orderTotalMoney: 'shown',
  clientName: 'shown',
  state: 'shown',
  employeeNum: 'shown',
  uuid: 'shown',
  orderSaleState: 'shown',
  startTime: 'shown',
  endTime: 'shown',
  clientGradePriceType: 'shown',
  expectDeliverTime: 'shown',
  enableClientRequestTimeFoodId: 'shown',
  wholesaleBookEnablePayConfirm: 'shown',
  wholesaleBookPayer: 'shown',
  wholesaleBookPayTime: 'shown',
  wholesaleBookFeeType: 'shown',
  wholesaleBookSettlementState: 'shown',
  opened: 'shown',
} satisfies FieldUses<WholesaleOrder>;

function savedHead(order: WholesaleOrder, orderAuditor: string | undefined) {
  const { user } = getSession();
  return {
    user: getUserInfo(user),
    systemBookCode: user.bookCode,
    branchNum: order.branchNum || user.branchNum,
    wholesaleBookFid: order.orderFid,
    ...sentFields(order, HEAD),
    orderAuditor,
    clientRequestTimeFoodId: order.clientRequestTimeFoodId || undefined,
    details: order.details.map((line) => ({
      ...savedLine(line),
      ...(order.orderFid && { orderFid: order.orderFid }),
    })),
  };
}

/** Returns the auditor named in the order, or else the user. */
export const auditorOf = ({ orderAuditor }: { orderAuditor: string }): string =>
  orderAuditor || getSession().user.userName;

export interface SavedWholesaleOrder {
  /** The number of the order, named as in the other saves of the service, or as in the order itself. */
  orderFid?: string;
  wholesaleBookFid?: string;
  /** The payment to make, if the client's balance doesn't cover the order. */
  fundPaymentId?: string;
}
export const bookingNumberIn = ({ orderFid, wholesaleBookFid }: SavedWholesaleOrder): string | undefined =>
  orderFid || wholesaleBookFid;

type SavedHead = ReturnType<typeof savedHead>;
interface WholesaleOrderForm extends SavedHead {
  isAudit: boolean;
  fromClient: boolean;
  /** The request id, so that an order that is sent twice is only created once. */
  uuid?: string;
  /** The delivery time that the client wants. */
  wholesaleBookTransferFrom?: string;
  wholesaleBookTransferTo?: string;
}
const save = whs.post<SavedWholesaleOrder, WholesaleOrderForm>('wholesalebook.saveoraudit');

export const saveWholesaleBooking = (order: WholesaleOrder, isAudit = false, fromClient = false) =>
  save({
    ...savedHead(order, isAudit ? auditorOf(order) : undefined),
    isAudit,
    fromClient,
    uuid: order.uuid,
    wholesaleBookTransferFrom: order.startTime,
    wholesaleBookTransferTo: order.endTime,
  });

/** Lines that exceed the centre's stock, with proposed quantities. */
export interface StockCheck {
  requestAuditResultDetails: {
    itemNum: number;
    itemName: string;
    centerInventoryUseQty: number;
    useUnit: string;
    suggestUseQty: number;
  }[];
  /** The total with the proposed quantities. */
  totalMoney: number;
}
const check = whs.post<StockCheck, SavedHead & { fromClient: true }>('wholesalebook.check', {
  // Goods that were never in stock have none.
  defaults: { requestAuditResultDetails: [{ centerInventoryUseQty: 0 }] },
});
export const saveCheck = (order: WholesaleOrder) => check({ ...savedHead(order, auditorOf(order)), fromClient: true });

// Reading

/** Options for reading an order. */
interface OrderOptions {
  queryFilter?: boolean;
}
const readOrder = whs.post<WholesaleOrder, OrderOptions & { wholesaleBookFid: string }>('wholesalebook.findone', {
  read: toWholesaleOrder,
  defaults: { state: UNKNOWN_STATE },
  headers: JSON_TYPE,
});
export const getWholesaleOrder = (wholesaleBookFid: string, asked: OrderOptions = {}) =>
  readOrder({ ...asked, wholesaleBookFid });

/** Returns the branch that staff see documents of. Clients see their documents at all branches. */
export const staffBranch = () => (isWholesaleClient() ? undefined : getSession().user.branchNum);

/** Several clients or regions are joined by ",". */
export interface WholesaleFilters extends Partial<Paging>, Omit<DocumentFilters, 'orderState'> {
  /** The state's name or code. */
  orderState?: number | string;
  clientFid?: string;
  regionNums?: string;
  itemNums?: number[];
  /** The salesman's name. */
  operator?: string;
}
interface WholesaleQuery extends WholesaleFilters {
  branchNum?: number;
  bookOrderState?: string;
  enablePayConfirm?: boolean;
}
export const getWholesaleOrders = whs.postList<ListedWholesaleOrder, WholesaleQuery>('wholesalebook.find', {
  write: (asked) => ({ branchNum: staffBranch(), ...asked }),
  read: (replies: object[]) => replies.map(toListedWholesaleOrder),
  defaults: { state: UNKNOWN_STATE },
  headers: ownBranch,
});

interface OneOrder {
  wholesaleBookFid: string;
}
/** Returns the number of the document that charges the client for voiding, if there is one. */
export const voidWholesaleOrder = whs.post<{ otherInoutRefBillNo?: string } | undefined, OneOrder>(
  'wholesalebook.void',
  { right: '批发订单中止' },
);
export const deleteWholesaleOrder = whs.post<void, OneOrder>('wholesalebook.delete');
/** Marks an order as paid by the client. */
export const confirmWholesalePayment = whs.post<void, OneOrder>('wholesalebook.confirmpay');

// Checks, clients and documents

export interface FailingGoods {
  itemNum: number;
  itemName: string;
  /** The stock of the centre, in base units. Absent if it has none. */
  itemCenterQty?: number;
}
interface WholesaleCheck {
  /** "校验成功", or the kind of fault. */
  checkType: string;
  itemNums: FailingGoods[];
}
interface CheckedOrder {
  fromClient?: true;
  /** Absent for a new order. */
  orderFid?: string;
  branchNum: number;
  storehouseNum: number;
  itemDepartment?: string;
  /** The client's ordering template. */
  clientRequestTimeFoodId?: number;
  requestOrderCheckItems: { itemNum: number; itemRate: number; itemQty: number }[];
}
export const checkWholesaleBooking = whs.post<WholesaleCheck, CheckedOrder>('wholesalebook.checkorder', {
  // An empty reply means that there is no fault.
  read: (answer?: Partial<WholesaleCheck>) => ({ checkType: '校验成功', itemNums: [], ...answer }),
});

interface ClientMoney {
  fixedFreight?: number;
  type?: string;
  clientCreditLimit?: number;
  clientMoney?: number;
}
type ClientAtBranch = { branchNum: number; clientFid: string };
export const getWholesaleClientMoney = whs.get<ClientMoney | undefined, ClientAtBranch>('client.money.read');
/** A client's balance at its branch, and the frozen part of it. */
export interface ClientBalance {
  clientBranchBalance?: number;
  freezeMoney?: number;
}
export const getClientBalance = whs.get<ClientBalance, ClientAtBranch>('client.balance.read');

export interface OrderingTemplate {
  clientRequestTimeFoodId: number;
  requestTimeName?: string;
  storehouseNum?: number;
  storehouseName?: string;
}
export const getClientRequest = whs.getList<OrderingTemplate, { clientId: string }>('clientrequest.find');
export const getPayInfo = whs.getList<{ paymentTypeName: string }>('paymenttype.find');

interface SharedOrder {
  orderFids: [string];
  reportId?: string;
  withPosImage: true;
}
/** Returns the address of the document as a PDF. */
export const shareWholesaleOrder = whs.post<string, SharedOrder>('wholesalebook.print');
export const shareWholesaleOutOrder = whs.post<string, SharedOrder>('wholesaleorder.print');
export const shareWholesaleReturnOrder = whs.post<string, SharedOrder>('wholesalereturn.print');

export const updateClient = whs.post<void, { userId: string | number; userName: string; userPhone: string }>(
  'user.update',
);
export const updateClientPassword = whs.post<
  void,
  { isappUser: false; wholesaleUserId: string | number; newPassWord: string; oldPassWord: string }
>('user.password.update');
