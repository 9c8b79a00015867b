import type { DocumentFilters } from '#/services/documents/orderFields';
import { type CategoryRecord, categoriesAtLevel, categoryTree } from '#/services/goods/categoryTree';
import { goodsLookups } from '#/services/goods/goodsLookups';
import {
  type GoodsQuery,
  getItemsByCategory,
  getItemsByField,
  getItemsByTemplate,
} from '#/services/goods/goodsService';
import type { GoodsImage, GoodsRecord, OrderLine } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import { product } from '#/services/numbers/round';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { sleepItemFilterBookCodes } from '#/services/platform/bookLists';
import { getUserInfo } from '#/services/platform/runtime';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';
import type { TransferPolicyMap, TransferPolicyTier } from '#/trade/requisition/policyPrices';
import { requestLimits } from '#/trade/requisition/requestLimits';
import type { RequestGoods, RequestOrderLine } from '#/trade/requisition/requestLine';

const center = backOffice('/vireon-center/v2', 'content');
const orders = backOffice('/vireon-center/v2/chain/requestOrder', 'content');

// Goods

const requestGoodsBaseParams: GoodsQuery = {
  filterType: '连锁',
  orderType: '要货单',
  filterItemTypeQuery: '5,11',
  queryItemImage: true,
  queryTransferPrice: true,
  queryBranchSalePrice: true,
  queryCenterInventory: true,
  queryInventory: true,
  queryRequestLimit: true,
  filterDepartmentRequesTime: true,
};
const requestGoodsExtraFields = [
  'posImageDTOS',
  'itemBranchTransferPrice',
  'itemBranchSalePrice',
  'itemInventoryQty',
  'itemCenterInventoryQty',
  'itemRequestLowerLimit',
  'itemRequestUpperLimit',
  'dcmRequestMultiple',
  'noStockNoRequest',
  'requestOverCenterInventoryQty',
  'boundGood',
  'itemAreaSize',
  'itemAreaWeight',
  'itemDepartment',
  'itemBrand',
  'supplierNum',
  'posItemMatrix',
  'posItemKits',
  'newItem',
  'itemTag',
].join(',');

const withLimits = (rows: GoodsRecord[]): RequestGoods[] =>
  rows.map((goods) => requestLimits(goods as RequestGoods, getSession().setting));

const department = (asked: GoodsQuery) => ({
  itemDepartment: asked.itemDepartment || getSession().user.appUserDepartment,
});

/** The caller says for which order the goods are: see `createParamsByOrder`. */
export const {
  getItems: getRequestGoods,
  searchItems: searchRequestGoods,
  getItemByScan: getScannedRequestGoods,
} = goodsLookups<RequestGoods>({
  defaults: requestGoodsBaseParams,
  extra: requestGoodsExtraFields,
  fixed: (asked) => ({ loginBranchNum: getSession().user.branchNum, ...department(asked) }),
  scanScope: { queryKit: true },
  prepare: withLimits,
});

const RECOMMENDED = 2;
export async function getPromotedItems(page: number, limit: number, asked: GoodsQuery = {}): Promise<RequestGoods[]> {
  const own = { queryRecommend: false, queryRecommendPage: true, ...paging(page, limit) };
  const query = { ...requestGoodsBaseParams, ...own, ...asked, ...department(asked) };
  const rows = await getItemsByCategory(' ', query, requestGoodsExtraFields);
  return withLimits(rows).map((goods) => ({ ...goods, itemTag: RECOMMENDED }));
}

export async function getItemsByReplenishTemplate(
  template: number | string,
  page: number,
  limit: number,
  asked: GoodsQuery = {},
): Promise<RequestGoods[]> {
  const own = { queryBoundGood: getSession().setting.enableBoundGoods ? false : undefined, ...paging(page, limit) };
  const query = { ...requestGoodsBaseParams, ...own, ...asked };
  return withLimits(await getItemsByTemplate(template, query, requestGoodsExtraFields));
}

/** What an order says about the goods that it may hold. A field set to nothing takes an earlier filter away. */
export function createParamsByOrder(
  order: Pick<Cart, 'branchNum' | 'outBranchNum' | 'orderFid' | 'requestOrderType' | 'requestBatchId'>,
): GoodsQuery {
  const { branchNum, outBranchNum, orderFid, requestOrderType, requestBatchId } = order;
  const offersDormant = sleepItemFilterBookCodes.includes(getSession().user.bookCode);
  const byType: Record<number, GoodsQuery> = {
    1: {
      queryRequestAdd: orderFid ? undefined : true,
      queryRequestLimit: undefined,
      filterDepartmentRequesTime: undefined,
      queryBoundGood: undefined,
      filterTypeFilterSleepItem: offersDormant ? false : undefined,
    },
    3: { filterDepartmentRequesTime: undefined, requestOrderType: 3 },
    5: { filterDirectItemType: 2 },
  };
  return {
    branchNum,
    centerBranchNum: outBranchNum,
    filterDirectItemType: 1,
    ...byType[requestOrderType ?? 0],
    ...(requestBatchId && { requestBatchId }),
  };
}

/** Which goods may be ordered at this time of day, and which may not. @public */
export async function filterItemsByTime(itemNums: number[], asked: GoodsQuery = {}): Promise<[number[], number[]]> {
  const query = {
    ...requestGoodsBaseParams,
    filterDepartmentRequesTime: undefined,
    ...asked,
    itemNumString: itemNums.join(','),
  };
  const numbers = async (more: GoodsQuery) =>
    (await getItemsByField('', { ...query, ...more }, requestGoodsExtraFields)).map(({ itemNum }) => itemNum);
  const [all, inTime] = await Promise.all([numbers({}), numbers({ filterDepartmentRequesTime: true })]);
  return [inTime, all.filter((itemNum) => !inTime.includes(itemNum))];
}

/** Recent sales and stock of a product at a branch. */
interface SaleInfo {
  posYesSaleQty?: number;
  posThreeSaleQty?: number;
  itemTransferRate?: number;
}
/** Which figures are read; without a word, all of them. */
type SaleQuery = Partial<
  Record<`isQuery${'Today' | 'ThreeQty' | 'Yesday' | 'SaleQty' | 'Inventory' | 'LastWeekQty'}`, boolean>
>;
const readSaleInfo = center.get<SaleInfo, { itemNum: number; branchNum: number; asked: SaleQuery }>(
  ({ itemNum, branchNum }) => `/basic/itemData/get/itemNum/${itemNum}/branchNum/${branchNum}`,
  {
    write: ({ asked }) => ({
      isQueryToday: true,
      isQueryThreeQty: true,
      isQueryYesday: true,
      isQuerySaleQty: true,
      isQueryInventory: true,
      isQueryLastWeekQty: true,
      ...asked,
    }),
    headers: ({ branchNum }) => ({ 'x-branch-nums': String(branchNum) }),
    timeout: 10_000,
  },
);
export const getSaleInfo = (itemNum: number, branchNum: number, asked: SaleQuery = {}) =>
  readSaleInfo({ itemNum, branchNum, asked });

// Policies

type PolicyRow = TransferPolicyTier & { itemNum: number };

const tiersByGoods = (rows: PolicyRow[] = []): TransferPolicyMap => {
  const policies: TransferPolicyMap = new Map();
  for (const { itemNum, ...tier } of [...rows].sort((one, other) => one.minQty - other.minQty))
    policies.set(itemNum, [
      ...(policies.get(itemNum) ?? []),
      pick(tier, ['limitQty', 'minQty', 'policyNo', 'itemPolicyPrice', 'policyType', 'saleQty']) as TransferPolicyTier,
    ]);
  return policies;
};

export const getTransferPolicy = center.get<TransferPolicyMap, { outBranchNum: number; branchNum: number }>(
  ({ outBranchNum, branchNum }) => `/basic/findPolicyPromotionQuantity/${outBranchNum}/${branchNum}`,
  { read: tiersByGoods },
);

// Categories

interface CategoryQuery {
  branchNum?: number;
  itemDepartment?: string;
  requestBatchId?: number | string;
  /** For an add-on order. */
  requestAdd?: boolean;
  filterTypeFilterSleepItem?: boolean;
  loginBranchNum?: number;
  filterItemTypeQuery?: string;
}
/** Whether goods may be ordered above the stock of the centre. */
interface ExceedsStock {
  requestOverCenterInventoryQty?: boolean;
}
interface FlatCategory extends ExceedsStock {
  categoryCode: string;
  categoryName: string;
  categoryParentCode?: string;
}
const asRecords = (categories: FlatCategory[]): (CategoryRecord & ExceedsStock)[] =>
  categories.map(({ categoryParentCode, ...category }) => ({ ...category, parentCategoryCode: categoryParentCode }));

export const getRequisitionCategories = center.getList<CategoryRecord & ExceedsStock, CategoryQuery>(
  '/basic/requestCategory/find',
  {
    read: asRecords,
  },
);
/** Categories of goods that were not ordered for too long. */
export const getOverdueCategories = center.get<{ itemCount: number; itemCategories: CategoryRecord[] }, CategoryQuery>(
  '/basic/requestCategory/findOverdue',
  {
    read: ({ itemCount = 0, itemCategories }: { itemCount?: number; itemCategories?: FlatCategory[] | null } = {}) => ({
      itemCount,
      itemCategories: asRecords(itemCategories ?? []),
    }),
  },
);
/** Reads the categories at the level by which goods are asked for. @public */
export const findCategoriesWithMaxLevel = async (query: CategoryQuery) =>
  categoriesAtLevel(
    categoryTree(await getRequisitionCategories(query)),
    getSession().setting.appMaxCategoryLevelSet || 1,
  );

// Orders

const savedLine = (line: RequestOrderLine) => ({
  ...pick(line, [
    'itemNum',
    'itemUseUnit',
    'itemUsePrice',
    'itemUnit',
    'itemPrice',
    'itemUseRate',
    'parentItemNum',
    'boundGood',
    'itemSalePrice',
    'itemStdPrice',
    'policyNo',
    'requestOrderDetailStdQty',
  ]),
  itemMemo: line.notes,
  itemUseQty: line.count,
  itemQty: product(line.count, line.itemUseRate),
});

function savedOrder(order: Cart, auditFlag: boolean, orderAuditor: string) {
  const { user } = getSession();
  return {
    ...pick(order, [
      'orderFid',
      'orderUuid',
      'orderMemo',
      'branchNum',
      'orderCreator',
      'outBranchNum',
      'requestOrderType',
      'requestOrderPurchaseDate',
      'orderDepartment',
      'requestOrderSendType',
      'requestBatchId',
    ]),
    auditFlag,
    orderAuditor,
    user: getUserInfo(user),
    loginBranchNum: user.branchNum,
    details: order.details.map(savedLine),
  };
}

export interface RequestSaveResult {
  /** 0, 1, 3, 4 and 6 are failures; 2 and 8 questions; 5 saved without an audit; 7 another supplier. */
  msgType?: number;
  msg?: string;
  details?: CheckEntry[];
  requestOrderFid?: string;
  money?: number;
  /** A payment is asked for first. */
  fundPaymentId?: string;
  /** 3 when the fund system has not answered in time. */
  requestOrderSettlementState?: number;
}

type SavedOrder = ReturnType<typeof savedOrder>;
const save = orders.post<RequestSaveResult, SavedOrder>('/saveOrUpdateV2', {
  right: toSave('要货单制单', '要货单审核'),
});
export const saveRequisition = (order: Cart, isAudit: boolean) =>
  save(savedOrder(order, isAudit, isAudit ? getSession().user.userName : order.orderAuditor));

const copy = orders.post<RequestSaveResult, Omit<SavedOrder, 'requestOrderSendType' | 'loginBranchNum'>>('/copy');
/** Makes a new order of one whose supplier has changed. */
export function postRegenerateOrder(order: Cart): Promise<RequestSaveResult> {
  const { requestOrderSendType: _, loginBranchNum: __, ...body } = savedOrder(order, false, getSession().user.userName);
  return copy(body);
}

export const getItemDepartment = center.getList<{ itemDepartmentName: string }, CategoryQuery>(
  '/basic/requestDepartment/find',
);
/** The address of a product's analysis. */
export const getItemReport = center.get<string, { item_num: number }>('/basic/item/reportAddress');
/** The kit that a component belongs to, and after it the kit's components. */
export const getFatherItemByDetail = center.getList<number, number>((itemNum) => `/basic/item/findFather/${itemNum}`);
export const getWholesaleFatherItemByDetail = backOffice('/vireon-whs/quorix.whs.app.', 'result').getList<
  number,
  { itemNum: number }
>('item.findfather');

/** A cycle in which a branch orders. */
export interface RequestBatch {
  id: number;
  name: string;
  /** A label such as "两天后". */
  transferDay?: number | string;
  /** The weekdays of the delivery, or its day of the month. */
  transferBatchWeek?: string;
  transferBatchDate?: number | string;
  sendBranchNum?: number;
  sendBranchName?: string;
  /** 2 for goods of direct sale. */
  requestBatchType?: number;
  /** The categories that it covers, joined by ",", or else its goods. */
  requestBatchItemCategory?: string;
  requestBatchDetails?: { itemCategoryCode: string }[];
  requestBatchBookingDelivery?: unknown;
  /** "按天" for every so many days; otherwise the weekdays count. */
  requestBatch?: string;
  requestBatchDay?: number;
  requestBatchWeek?: string;
  /** When it can be ordered in. */
  startTime?: string;
  deadTime?: string;
  /** How many kinds of goods an order needs, and how many pieces it may have. */
  requestBatchMinCount?: number;
  requestBatchMinUseQty?: number;
  requestBatchMaxUseQty?: number;
  /** The pieces that may still be ordered. */
  requestQty?: number;
  /** Who may order in it; everybody where nobody is named. */
  requestBatchRoles?: { roleId: number | string }[];
}
const findBatches = center.getList<RequestBatch, { branchNum: number; headOffice: boolean }>(
  '/basic/requestBatch/find',
);
/** The cycles in which a branch orders. */
export const getPurchasingTemplate = (branchNum: number) =>
  findBatches({ branchNum, headOffice: getSession().user.branchNum === HEAD_OFFICE });
/** The cycle of an order, as long as the branch may order in it. */
export const findBatchOf = async ({ branchNum, requestBatchId }: Pick<Cart, 'branchNum' | 'requestBatchId'>) =>
  requestBatchId ? (await getPurchasingTemplate(branchNum)).find(({ id }) => id === requestBatchId) : undefined;

/** A product that the shop was short of, and what the centre has of it; both in base units. */
export interface ShortageItem {
  itemNum: number;
  itemQty: number;
  itemCenterQty?: number | null;
}
export const findOutRequestItem = orders.getList<
  ShortageItem,
  { day: number; branchNum: number; requestBatchId?: number | string }
>('/findOutItem');

/** A requisition as its list has it. */
export interface ListedRequisition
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
    | 'orderMemo'
  > {
  /** All states so far, joined by "|". */
  orderStateName: string;
  requestBatchName?: string;
  /** Remarks were exchanged about it. */
  existOrderMemo?: boolean;
  orderTotalMoney?: number;
  requestOrderBillingFee?: number;
  requestOrderFundPayMoney?: number;
  requestOrderFundBalanceDeduct?: number;
  requestOrderUseQty?: number;
  transferOutFids?: string[] | string;
  /** Set once goods were received. */
  inDate?: string;
  /** One for each line. */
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
/** The requisitions of branches, whose numbers are joined by ",". */
export const getRequestOrders = (branchNums: string, filters: RequestOrderQuery) => find({ ...filters, branchNums });

/** A line as it was saved. */
export interface SavedRequestLine
  extends Omit<OrderLine, 'itemBarcode' | 'itemPrice' | 'itemUsePrice'>,
    Pick<RequestOrderLine, 'itemPrice' | 'itemUsePrice'> {
  /** All barcodes of the goods. */
  itemBarcode?: string[];
  boundGood?: boolean;
  parentItemNum?: number;
  presentQty?: number;
  presentUnit?: string;
  itemSalePrice?: number;
  itemOutUseQty?: number;
  itemOutReceivedUseQty?: number;
}
export const getRequisitionLines = orders.getList<SavedRequestLine, string>((orderFid) => `/readDetails/${orderFid}`, {
  defaults: { itemUseQty: 0, itemQty: 0 },
});
const read = orders.get<
  (Cart & { requestDetails: SavedRequestLine[]; requestOrderBillingFee?: number }) | undefined,
  { orderFid: string; showPosImageDTOS?: boolean }
>(({ orderFid }) => `/read/${orderFid}`, {
  write: ({ showPosImageDTOS }) => ({ showPosImageDTOS }),
  defaults: { requestDetails: [{ itemUseQty: 0, itemQty: 0 }] },
});
export const getOrderWithDetails = (orderFid: string, options: { showPosImageDTOS?: boolean } = {}) =>
  read({ orderFid, ...options });
export const deleteRequestOrder = orders.post<void, string>((orderFid) => `/delete/${orderFid}`, {
  right: '要货单删除',
});
/** The number of the fee document that the back office has made of it, if any. */
export const revokeRequestOrder = orders.post<
  { otherInoutRefBillNo?: string } | undefined,
  { operator: string; orderFid: string }
>('/revoke', { right: '要货单作废' });

interface CheckedOrder {
  orderFid?: string;
  branchNum: number;
  centerBranchNum: number;
  itemDepartment?: string;
  /** An add-on order. */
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
/** A product that a check has found, and what there is to say about it. */
export interface CheckEntry {
  itemNum: number;
  itemName?: string;
  /** When it can be ordered. */
  requestTimeRange?: string;
  /** How much was ordered last, and when. */
  itemCenterQty?: number;
  itemLastDate?: string;
  /** How much was ordered last, in base units; for the check of multiples the multiple. */
  itemLastQty?: number;
  /** What has to be ordered of it. */
  boundUseQty?: number;
  /** In the unit of the line: the limit of a day, the stock of the centre, what was ordered, and what may still be. */
  upperUseQty?: number;
  centerInventoryUseQty?: number;
  hasRequestUseQty?: number;
  suggestUseQty?: number;
  /** What it costs by now, for one use unit and one base unit. */
  requestUsePrice?: number;
  requestCost?: number;
}
export interface RequestCheck {
  /** "校验成功", or the name of the check that failed. */
  checkType: string;
  itemNums: CheckEntry[];
}
/** An empty reply finds nothing wanting. */
const found = {
  read: (answer?: Partial<RequestCheck>): RequestCheck => ({ checkType: '校验成功', itemNums: [], ...answer }),
};
export const checkRequisition = orders.post<
  RequestCheck,
  CheckedOrder & { audit?: boolean; requestBatchId?: number | string }
>('/checkOrder', found);
/** Goods that must be ordered, and were already. */
export const checkMustRepeat = orders.post<RequestCheck, CheckedOrder>('/checkMustRepeat', found);
/** How many fee documents the branch has not paid. */
export const checkUnSettlement = orders.get<number, number>((branchNum) => `/countUnSettlement/${branchNum}`);
