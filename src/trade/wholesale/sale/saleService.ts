import { isGone, once } from '#/documents/takeOnce';
import { COMMON_USES, type FieldUses, type SentFields, sentFields } from '#/services/documents/sentFields';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { backOffice } from '#/services/http/calls';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import { SALE_RIGHTS } from '#/trade/wholesale/sale/sale';
import {
  type ListedSaleOrder,
  toListedSaleOrder,
  toSaleOrder,
  type WholesaleSaleOrder,
} from '#/trade/wholesale/wholesaleOrders';
import {
  auditorOf,
  ownBranch,
  savedLine,
  staffBranch,
  type WholesaleFilters,
} from '#/trade/wholesale/wholesaleService';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

const HEAD = {
  ...COMMON_USES,
  wholesaleBookFid: 'sent',
  clientFid: 'sent',
  regionNum: 'sent',
  orderCreator: 'sent',
  orderSeller: 'sent',
  orderMemo: 'sent',
  storehouseNum: 'sent',
  innerNo: 'sent',
  paymentType: 'sent',
  payMoney: 'sent',
  payDiscount: 'sent',
  uuid: 'sent',
  orderFid: 'made',
  branchNum: 'made',
  bookedPayMoney: 'shown',
  generatedInnerOrder: 'shown',
  clientName: 'shown',
  state: 'shown',
  employeeNum: 'shown',
} satisfies FieldUses<WholesaleSaleOrder>;

interface SaleForm extends SentFields<WholesaleSaleOrder, typeof HEAD> {
  user: UserInfo;
  systemBookCode: string;
  isAudit: boolean;
  wholesaleOrderFid: string;
  branchNum: number;
  orderAuditor?: string;
  details: ReturnType<typeof savedLine>[];
}
const saveSale = whs.post<{ orderFid: string }, SaleForm>('wholesaleorder.saveoraudit', {
  right: toSave(SALE_RIGHTS.make, SALE_RIGHTS.audit),
});
export function saveSaleOrder(order: WholesaleSaleOrder, isAudit = false): Promise<{ orderFid: string }> {
  const { user } = getSession();
  return saveSale({
    user: getUserInfo(user),
    systemBookCode: user.bookCode,
    isAudit,
    wholesaleOrderFid: order.orderFid,
    branchNum: order.branchNum || user.branchNum,
    orderAuditor: isAudit ? auditorOf(order) : undefined,
    ...sentFields(order, HEAD),
    details: order.details.map(savedLine),
  });
}

interface SaleOptions {
  queryNoAllowReturn?: boolean;
}
const readSale = whs.post<WholesaleSaleOrder, SaleOptions & { wholesaleOrderFid: string }>('wholesaleorder.findone', {
  read: toSaleOrder,
  defaults: { state: UNKNOWN_STATE },
});
export const getSaleOrder = (wholesaleOrderFid: string, asked: SaleOptions = {}) =>
  readSale({ ...asked, wholesaleOrderFid });
export const deleteSaleOrder = once(
  whs.post<void, { wholesaleOrderFid: string }>('wholesaleorder.delete'),
  isGone(({ wholesaleOrderFid }) => getSaleOrder(wholesaleOrderFid)),
);
export interface SaleQuery extends WholesaleFilters {
  settlementType?: number;
  filterRedOrder?: boolean;
  creater?: string;
  auditor?: string;
  storehouseNums?: number[];
}
export const getSaleOrders = whs.postList<ListedSaleOrder, SaleQuery>('wholesaleorder.find', {
  write: (asked) => ({ ...asked, branchNum: staffBranch(), sortType: 'desc', sortField: 'wholesaleOrderCreateTime' }),
  read: (replies: Parameters<typeof toListedSaleOrder>[0][]) => replies.map(toListedSaleOrder),
  defaults: { state: UNKNOWN_STATE },
  headers: ownBranch,
});
