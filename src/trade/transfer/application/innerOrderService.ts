import { once } from '#/documents/takeOnce';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { type FieldUses, type SentFields, sentFields } from '#/services/documents/sentFields';
import { fieldsToAsk } from '#/services/goods/goodsFields';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { type GoodsQuery, getItemsByField } from '#/services/goods/goodsService';
import { showsExtension } from '#/services/goods/layoutQuery';
import { pricedLot } from '#/services/goods/pricedLot';
import type { LotRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import {
  approvedUseQty,
  basePriceOf,
  type InnerOrder,
  type InnerOrderLine,
  isApplicationVoid,
} from '#/trade/transfer/application/internalApply';

const innerOrder = backOffice('/vireon-center/v2/chain/innerOrder/', 'content');
const report = backOffice('/vireon-report/cloud/v2/report', 'content');
const JSON_TYPE = { 'Content-Type': 'application/json' };

const orderTypeOf = ({ innerOrderType }: InnerOrder): string =>
  innerOrderType === '退货申请' ? '内部申请单退货' : '内部申请单';

const defaults: GoodsQuery = {
  queryBranchSalePrice: true,
  queryTransferPrice: true,
  queryItemImage: true,
  filterType: '连锁',
};
const extra = [
  'posImageDTOS',
  'itemBranchSalePrice',
  'cannotReturn',
  'posItemKits',
  'itemCenterInventoryQty',
  'posItemMatrix',
  ...fieldsToAsk('innerOrder'),
].join(',');

/** Returns the searches for an application's goods. */
export function applicationGoods(order: InnerOrder) {
  const scope = {
    branchNum: order.outBranchNum,
    centerBranchNum: order.branchNum,
    storehouseNum: order.storehouseNum,
    itemDepartment: getSession().user.appUserDepartment,
    requestBatchId: order.requestBatchId,
    orderType: orderTypeOf(order),
    queryInventory: true,
    queryItemHasMatrix: showsExtension('innerOrder') || undefined,
    filterDirectItemType: order.innerOrderDirectFlag ? 2 : 1,
  };
  return goodsLookups({ defaults, extra, scope, scanScope: { ...scope, queryKit: true, ignoreItemTypes: '4' } });
}

/** Reads those goods of an application, or of some of its lines, that are still offered. */
export const searchGoodsByOrder = (
  order: InnerOrder,
  lines: readonly InnerOrderLine[] = order.innerOrderDetails,
  query?: GoodsQuery,
) =>
  getItemsByField(
    ' ',
    {
      ...defaults,
      branchNum: order.outBranchNum,
      centerBranchNum: order.branchNum,
      storehouseNum: order.storehouseNum,
      offset: 0,
      limit: 100_000_000,
      itemNumString: lines.map(({ itemNum }) => itemNum).join(','),
      orderType: orderTypeOf(order),
      ...query,
    },
    extra,
  );

/** Returns the lot with its transfer price. */
export const getApplicationLotPrice = (
  lot: LotRecord,
  { branchNum, outBranchNum }: Pick<InnerOrder, 'branchNum' | 'outBranchNum'>,
  storehouseNum: number,
) => pricedLot(lot, { storehouseNum, branchNum, centerBranchNum: outBranchNum });

// The life of an application

const LINE = {
  itemNum: 'sent',
  innerOrderDetailMemo: 'sent',
  innerOrderDetailMoney: 'sent',
  innerOrderDetailName: 'sent',
  innerOrderDetailUsePrice: 'sent',
  innerOrderDetailUseQty: 'sent',
  innerOrderDetailUseUnit: 'sent',
  innerOrderDetailUseRate: 'sent',
  innerOrderDetailLotNumber: 'sent',
  innerOrderDetailCode: 'sent',
  innerOrderDetailQty: 'sent',
  innerOrderDetailProducingDate: 'sent',
  innerOrderDetailPrice: 'made',
  innerOrderDetailAssistQty: 'made',
  innerOrderDetailAuditQty: 'made',
  itemPinyin: 'shown',
  itemBarcode: 'shown',
  itemCostMode: 'shown',
  itemInventoryQty: 'shown',
  innerOrderDetailNum: 'shown',
  innerOrderFid: 'shown',
  posItemCostMode: 'shown',
  innerOrderDetailSpec: 'shown',
  innerOrderDetailUnit: 'shown',
  innerOrderDetailAssistUnit: 'shown',
  innerOrderDetailAssistRate: 'shown',
  innerOrderDetailApproveMemo: 'shown',
  innerOrderDetailStockNum: 'shown',
  innerOrderDetailStockName: 'shown',
  innerOrderDetailMatrixNum: 'shown',
} satisfies FieldUses<InnerOrderLine>;

const savedLine = (line: InnerOrderLine) => ({
  ...sentFields(line, LINE),
  innerOrderDetailAuditQty: line.innerOrderDetailAuditQty ?? 0,
  innerOrderDetailPrice: basePriceOf(line),
  innerOrderDetailAssistQty:
    line.innerOrderDetailUseUnit === line.innerOrderDetailAssistUnit
      ? line.innerOrderDetailUseQty
      : line.innerOrderDetailAssistQty,
});

const HEAD = {
  orderUuid: 'sent',
  branchNum: 'sent',
  storehouseNum: 'sent',
  outBranchNum: 'sent',
  innerOrderMemo: 'sent',
  innerOrderType: 'sent',
  innerOrderReason: 'sent',
  innerOrderDeadline: 'sent',
  innerOrderFid: 'sent',
  innerOrderConditionType: 'sent',
  innerOrderPickUseQty: 'sent',
  requestBatchId: 'sent',
  innerOrderDetails: 'made',
  branchName: 'shown',
  storehouseName: 'shown',
  images: 'shown',
  attempt: 'shown',
  orderSource: 'shown',
  outBranchName: 'shown',
  innerOrderCreateTime: 'shown',
  innerOrderStateCode: 'shown',
  innerOrderStateName: 'shown',
  innerOrderApproveMemo: 'shown',
  innerOrderReasonName: 'shown',
  innerOrderDirectFlag: 'shown',
} satisfies FieldUses<InnerOrder>;

interface Signed {
  systemBookCode: string;
  user: UserInfo;
}
interface SavedApplication extends Signed, SentFields<InnerOrder, typeof HEAD> {
  outSystemBookCode: string;
  innerOrderDetails: ReturnType<typeof savedLine>[];
}
/** An application as the back office stores it, without its pictures. */
export type StoredApplication = Omit<InnerOrder, 'images' | 'attempt'>;
const save = innerOrder.post<StoredApplication, SavedApplication>('saveOrUpdate');
const audit = innerOrder.post<StoredApplication, StoredApplication & Signed & { innerOrderAuditor: string }>('audit');

export function auditTransferApplication(order: StoredApplication): Promise<StoredApplication> {
  const { user } = getSession();
  return audit({
    ...order,
    innerOrderAuditor: user.userName,
    systemBookCode: user.bookCode,
    user: getUserInfo(user),
  });
}

/** Saves an application. The audit is a separate call. */
export function saveTransferApplication(order: InnerOrder): Promise<StoredApplication> {
  const { user } = getSession();
  return save({
    systemBookCode: user.bookCode,
    outSystemBookCode: user.bookCode,
    user: getUserInfo(user),
    ...sentFields(order, HEAD),
    innerOrderDetails: order.innerOrderDetails.map(savedLine),
  });
}

export const getTransferApplication = innerOrder.get<StoredApplication, { orderFid: string }>('read', {
  headers: JSON_TYPE,
});

/** Several branches are joined by ",". */
interface InnerOrderQuery extends Pick<DocumentFilters, 'dateFrom' | 'dateTo' | 'dateType'> {
  /** Part of the number or of the branch's name. */
  field?: string;
  /** States, joined by ",". */
  stateCode?: string;
  branchNums?: string;
  outBranchNums?: string;
  toBranchNums?: string;
  innerType?: string;
  innerOrderReason?: string;
  itemNums?: number[];
  itemDepartments?: string[];
  sortField?: string;
  sortType?: 'asc' | 'desc';
}
export type ListedApplication = Pick<
  InnerOrder,
  | 'innerOrderFid'
  | 'innerOrderType'
  | 'innerOrderStateCode'
  | 'innerOrderStateName'
  | 'branchNum'
  | 'branchName'
  | 'outBranchNum'
  | 'outBranchName'
  | 'innerOrderCreateTime'
  | 'innerOrderMemo'
  | 'innerOrderApproveMemo'
>;
const find = innerOrder.postList<ListedApplication, InnerOrderQuery & Paging>('find');
export function getTransferApplications(
  page: number,
  limit: number,
  filters: InnerOrderQuery = {},
): Promise<ListedApplication[]> {
  const { appUserDepartment } = getSession().user;
  return find({
    itemDepartments: appUserDepartment ? appUserDepartment.split(',') : undefined,
    ...paging(page, limit),
    sortField: 'innerOrderCreateTime',
    sortType: 'desc',
    ...filters,
  });
}

const approval = (order: StoredApplication) => ({
  details: order.innerOrderDetails.map((line) => ({
    approveUseQty: approvedUseQty(line) ?? 0,
    approveUsePrice: line.innerOrderDetailUsePrice,
    memo: line.innerOrderDetailApproveMemo,
    orderDetailNum: line.innerOrderDetailNum,
    lotNumber: line.innerOrderDetailLotNumber,
    storehouseNum: line.innerOrderDetailStockNum,
    storehouseName: line.innerOrderDetailStockName,
  })),
  approveMemo: order.innerOrderApproveMemo,
  innerOrderApprovor: getSession().user.userName,
  orderFid: order.innerOrderFid,
});

type Approval = ReturnType<typeof approval>;
interface Dealt {
  orderFid: string;
  innerOrderDealor: string;
}
/** Returns a check for `once`: whether the application has reached one of these states. */
const ledTo =
  (...states: number[]) =>
  async ({ orderFid }: { orderFid: string }): Promise<boolean> => {
    const order = await getTransferApplication({ orderFid });
    return states.includes(order.innerOrderStateCode) && !isApplicationVoid(order);
  };
const approve = once(innerOrder.post<void, Approval>('approve'), ledTo(7, 15));
const replyAndExecute = once(
  innerOrder.post<void, Approval & { storehouseNum: number }>('replyAndExecute'),
  ledTo(7, 15),
);
const execute = once(
  innerOrder.post<void, Dealt & { details: { orderDetailNum: number; storehouseNum: number }[] }>('execute'),
  ledTo(15),
);
const reject = once(
  innerOrder.post<void, Dealt & { approveMemo?: string; details: { orderDetailNum: number }[] }>('reject'),
  ledTo(19, 23),
);

export const approveTransferApplication = (order: StoredApplication) => approve(approval(order));
/** `storehouseNum` receives the goods. */
export const approveAndProcess = (order: StoredApplication, storehouseNum: number) =>
  replyAndExecute({ ...approval(order), storehouseNum });
export const processTransferApplication = (order: StoredApplication, storehouseNum: number) =>
  execute({
    orderFid: order.innerOrderFid,
    innerOrderDealor: getSession().user.userName,
    details: order.innerOrderDetails.map(({ innerOrderDetailNum, innerOrderDetailStockNum }) => ({
      orderDetailNum: innerOrderDetailNum,
      storehouseNum: innerOrderDetailStockNum ?? storehouseNum,
    })),
  });
export const rejectTransferApplication = (order: StoredApplication) =>
  reject({
    approveMemo: order.innerOrderApproveMemo,
    orderFid: order.innerOrderFid,
    innerOrderDealor: getSession().user.userName,
    details: order.innerOrderDetails.map(({ innerOrderDetailNum }) => ({ orderDetailNum: innerOrderDetailNum })),
  });
export const backOrder = once(innerOrder.post<void, { orderFid: string; approveMemo: string }>('return'), ledTo(1));

const write = (orderFid: string) => ({ orderFid });
export const cancelTransferApplication = once(
  innerOrder.post<void, string>('inspect', { write, right: '内部申请单作废' }),
  async (orderFid) => isApplicationVoid(await getTransferApplication({ orderFid })),
);
/** Deletes an application that has no reply yet. @public */
export const deleteTransferApplication = innerOrder.post<void, string>('delete', { write });
/** Tells the back office that an application was split. @public */
export const innerOrderSplit = innerOrder.post<void, { orderFid: string }>('doAfterSplit');

// Choices that the screens offer

interface InnerReason {
  reasonName: string;
  reasonCode: string;
}
const getInnerReasons = backOffice('/vireon-center/v2/chain/innerReasons', 'content').getList<InnerReason>('/find', {
  headers: JSON_TYPE,
});
export const getInnerReasonsLabelValue = async () =>
  (await getInnerReasons()).map(({ reasonName, reasonCode }) => ({ label: reasonName, value: reasonCode }));

interface DeliveryQuery {
  /** "YYYY-MM-DD" */
  dateFrom: string;
  dateTo: string;
  dateType: '审核时间';
  unitType: '常用单位';
  itemNums: number | string;
  branchNum: number;
  inBranchNum: number;
  outBranchNum?: number;
}
/** An earlier transfer of a product. */
export interface DeliveryRecord {
  id: number;
  posOrderType: string;
  saleTime: string;
  baseAmount: number;
  basePrice: number;
  outMoney?: number;
  inMoney?: number;
  lotNumber?: string;
  productDate?: string;
}
/** Reads the transfers of a product that were sent, and those that were received. */
export const getDeliveryRecord = report.getList<DeliveryRecord, DeliveryQuery>('/getTransferQty');
export const getDeliveryInRecord = report.getList<DeliveryRecord, DeliveryQuery>('/getTransferInQty');
