import type { Progress } from '#/documents/savedKind';
import { isGone, once } from '#/documents/takeOnce';
import { processError, sentryLog } from '#/services/diagnostics/crashReport';
import { countedKey } from '#/services/documents/lineKey';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { type GoodsQuery, getItemByBarCode, getItemsByCategory, getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import { getUserInfo, type UserInfo } from '#/services/platform/runtime';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { CatalogueGoods } from '#/trade/stock/count/catalogueTables';
import type { CheckOrder } from '#/trade/stock/count/checkOrder';
import type { StockTakingLine, StockTakingOrder } from '#/trade/stock/count/stockTaking';

const inventory = backOffice('/vireon-center/v2/inventory', 'content');
const headers = { 'Content-Type': 'application/json' };

// The catalogue as the back office has it

const catalogueQuery: GoodsQuery = {
  ignoreItemTypes: '4,8',
  queryFindItemGrade: true,
  queryFatherItem: true,
  sortType: 'asc',
  filterType: '库存',
  findWeedOut: true,
};
const catalogueFields =
  'itemBars,itemNumFather,posItemGrades,itemCategoryCode,count,itemDelTag,itemEliminativeFlag,itemStatus,itemStockCeaseFlag,itemSaleCeaseFlag,itemDepartment,itemMethod';

const getGoodsItems = (query: GoodsQuery): Promise<CatalogueGoods[]> =>
  getItemsByCategory(' ', { ...catalogueQuery, ...query }, catalogueFields) as Promise<CatalogueGoods[]>;

const ownBranch = () => {
  const { branchNum, centerBranchNum, appUserDepartment } = getSession().user;
  return { branchNum, centerBranchNum, itemDepartment: appUserDepartment };
};

/** One page of the catalogue, or of what changed in it since a time. */
export const getCataloguePage = (offset: number, limit: number, lastEditTime: string, extra: GoodsQuery = {}) =>
  getGoodsItems({ offset, limit, lastEditTime, ...ownBranch(), sortField: 'itemNum', ...extra });
export async function getItemsCount(extra: GoodsQuery = {}): Promise<number> {
  const [first] = await getGoodsItems({ offset: 0, limit: 1, ...ownBranch(), ...extra });
  return first?.count ?? 0;
}

interface ShelfQuery extends GoodsQuery {
  /** The task whose goods are asked for. */
  checkOrderMissionFid?: string;
  categoryCode?: string;
  barcode?: string;
  keywords?: string;
}

/** Goods for a shelf's count, which is made with a network. */
export function getShelfGoods(
  { checkOrderExtendParam: filter = {} }: Pick<CheckOrder, 'checkOrderExtendParam'>,
  { categoryCode, barcode, keywords, ...query }: ShelfQuery,
): Promise<GoodsRecord[]> {
  const asked = {
    ...query,
    filterStockCease: filter.filterStockCease || undefined,
    filterSleep: filter.filterSleep || undefined,
    filterSaleFlag: filter.filterSaleCease || undefined,
    itemEliminativeFlag: filter.filterEliminative ? false : undefined,
    findWeedOut: true,
    queryItemImage: true,
  };
  if (categoryCode) return getItemsByCategory(categoryCode, asked, 'posImageDTOS,posItemKits,itemSaleCeaseFlag');
  const withGrades = 'posImageDTOS,posItemKits,posItemGrades,itemSaleCeaseFlag';
  return barcode ? getItemByBarCode(barcode, asked, withGrades) : getItemsByField(keywords || ' ', asked, withGrades);
}

// Saving: an order travels in pages

const PAGE = 200;

/** What every page says about its order. */
type SavedHead = Partial<Omit<StockTakingOrder, 'details' | 'itemNums' | 'attempt' | 'savedMemo'>> & {
  checkOrderCategories?: string;
};
type SavedLine = Partial<StockTakingLine> & { orderFid: string; itemAssistQty?: number };

interface SavedPage extends SavedHead {
  user: UserInfo;
  /** How many pages there are, and which one this is, from 1 on. */
  zpc: number;
  pc: number;
  /** The last page. */
  finish: boolean;
  splitGoods: true;
  details: SavedLine[];
  isAudit?: true;
  orderAuditor?: string;
}
/** An audit settles the differences of stock, so it needs a right of its own. */
const sendPage = inventory.postList<{ orderFid?: string }, SavedPage>('/checkOrder/saveList', {
  right: toSave(undefined, '库存差异处理'),
});

const fromTheFirst: Progress = { arrived: 0, report: () => {} };

/** Sends the lines page by page, after those that have arrived; the last page finishes the order. Answers its number. */
async function savePages(
  head: SavedHead,
  details: SavedLine[],
  audit: boolean,
  { arrived, report }: Progress,
): Promise<string | undefined> {
  const { user } = getSession();
  const zpc = Math.ceil(details.length / PAGE);
  let answer: { orderFid?: string }[] = [];
  for (let pc = Math.min(arrived + 1, zpc); pc > 0 && pc <= zpc; pc++) {
    answer = await sendPage({
      ...head,
      user: getUserInfo(user),
      zpc,
      pc,
      finish: pc === zpc,
      splitGoods: true,
      details: details.slice((pc - 1) * PAGE, pc * PAGE),
      ...(audit && { isAudit: true, orderAuditor: user.userName }),
    });
    report(pc);
  }
  return answer[0]?.orderFid;
}

const assistQty = ({ itemUseUnit, itemAssistUnit, itemUseQty }: StockTakingLine) =>
  itemAssistUnit && itemUseUnit === itemAssistUnit ? { itemAssistQty: itemUseQty } : {};

/** Saves the order being counted, and answers its number. */
export function saveStockCount(
  order: StockTakingOrder,
  audit = false,
  progress = fromTheFirst,
): Promise<string | undefined> {
  sentryLog(`保存盘点单明细: ${order.orderFid}|${order.details.length}`);
  const keys = order.details.map(countedKey);
  if (new Set(keys).size < keys.length) processError(new Error('商品重复'), '库存盘点', { keys });

  const details = order.details.map((line) => ({
    orderFid: order.orderFid || '',
    ...pick(line, [
      'itemName',
      'itemNum',
      'itemCode',
      'itemGradeNum',
      'itemUseQty',
      'itemQty',
      'itemUseRate',
      'itemUseUnit',
      'itemAssistUnit',
      'itemMemo',
      // Those that were read for the order value what is found too much.
      'itemPrice',
      'itemUsePrice',
    ]),
    itemLotNumber: line.itemLotNumber || '',
    itemProductDate: line.itemProductDate || '',
    orderDetailNum: line.orderDetailNum ?? 0,
    ...assistQty(line),
  }));
  const { details: _lines, itemNums: _goods, attempt: _note, savedMemo: _memo, ...said } = order;
  const head = {
    ...said,
    orderCreator: order.orderCreator || getSession().user.userName,
    checkOrderCategories:
      order.checkOrderScope === '类别盘点'
        ? order.category?.map(({ categoryCode }) => categoryCode).join(',')
        : undefined,
  };
  return savePages(head, details, audit, progress);
}

/** Saves an order that was read from the back office and changed here, and answers its number. */
export function saveStockTakingOrder(
  order: StockTakingOrder,
  audit = false,
  progress = fromTheFirst,
): Promise<string | undefined> {
  const { user } = getSession();
  const details = order.details.map((line) => ({ ...line, orderFid: order.orderFid, ...assistQty(line) }));
  const head = {
    ...pick(order, ['orderUuid', 'orderFid', 'checkOrderScope', 'checkOrderUnit', 'storehouseNum', 'orderMemo']),
    branchNum: order.branchNum || user.branchNum,
    orderCreator: order.orderCreator || user.userName,
  };
  return savePages(head, details, audit, progress);
}

// Orders

export type ListedStockTaking = Pick<
  StockTakingOrder,
  | 'orderFid'
  | 'branchNum'
  | 'storehouseNum'
  | 'storehouseName'
  | 'checkOrderScope'
  | 'checkOrderUnit'
  | 'orderMemo'
  | 'checkOrderLastEditTime'
  | 'checkOrderMissionFid'
  | 'checkOrderExtendParam'
  | 'branchName'
  | 'orderAuditor'
  | 'orderAuditTime'
  | 'snapshot'
> & {
  orderCreateTime: string;
  orderCreator: string;
  /** 1 is not audited. */
  orderState: number;
};

interface StockTakingFilters extends DocumentFilters {
  /** Who has changed it last. */
  orderUser?: string;
}

const find = inventory.postList<ListedStockTaking, StockTakingFilters & Paging & { branchNumStr: string }>(
  '/checkOrder/find/branchNum',
  { headers: ({ branchNumStr }) => ({ 'x-branch-nums': branchNumStr }) },
);
export const getStockTakingOrders = (
  page: number,
  limit: number,
  { branchNums, ...query }: StockTakingFilters & { branchNums: string },
) => find({ ...query, branchNumStr: branchNums, ...paging(page, limit) });

/** Only the list knows the head of a saved order, and with it the state. */
export async function getStockTakingHead({
  orderFid,
  branchNum,
}: Pick<ListedStockTaking, 'orderFid' | 'branchNum'>): Promise<ListedStockTaking | undefined> {
  const found = await getStockTakingOrders(1, 1, { branchNums: String(branchNum), orderFid });
  return found.find((order) => order.orderFid === orderFid);
}

const readDetails = inventory.getList<StockTakingLine, { orderFid: string; storehouseNum: number }>(
  ({ orderFid }) => `/checkOrder/findDetails/orderFid/${orderFid}`,
  {
    write: ({ storehouseNum }) => ({
      ...pick(getSession().user, ['branchNum', 'userName', 'userId', 'userCode']),
      storehouseNum,
    }),
    headers,
  },
);
export const getOrderDetails = (orderFid: string, storehouseNum: number) => readDetails({ orderFid, storehouseNum });

const byNumber = (path: string, right?: string) =>
  inventory.post<void, string>((number) => `${path}/${number}`, { headers, right });
export const deleteStockTakingOrder = once(
  inventory.post<void, { orderFid: string; storehouseNum: number }>(
    ({ orderFid }) => `/checkOrder/delete/${orderFid}`,
    { headers, right: '盘点单删除' },
  ),
  isGone(readDetails),
);
export const snapshotOrder = byNumber('/checkOrder/snapshot', '新增快照');
export const mergeStockCounts = once(inventory.post<void, { orderFids: string[] }>('/checkOrder/merge'));

/** What goods cost when they were last bought. */
export const getCostPrices = inventory.postList<
  { itemNum: number; lastPrice: number },
  { branchNum: number; storehouseNum: number; itemNums: number[] }
>('/checkOrder/getCostPrices');

// Counting tasks, and the shelves counted for them

export interface CountingTask
  extends Pick<StockTakingOrder, 'checkOrderScope' | 'checkOrderUnit' | 'checkOrderExtendParam'> {
  checkOrderMissionFid: string;
  branchNum: number;
  branchName: string;
  storehouseNum: number;
  storehouseName: string;
  itemNums: number[];
  checkOrderStatus: CheckOrder['checkOrderStatus'];
  /** 1 is not audited. */
  state: { stateCode: number };
  checkOrderCreator: string;
  checkOrderCreateTime: string;
  checkOrderAuditor?: string;
  checkOrderAuditTime?: string;
  checkOrderMemo?: string;
}
type CountingTaskQuery = Partial<Paging> & DocumentFilters & { branchNum: number; orderType?: 'V2' };
export const getMissions = inventory.getList<CountingTask, CountingTaskQuery>('/checkOrderMiss/find', {
  headers,
  defaults: { state: UNKNOWN_STATE },
});
export const getMission = inventory.get<CountingTask, { orderFid: string }>('/checkOrderMiss/read', {
  headers,
  defaults: { state: UNKNOWN_STATE },
});

/** A task to be created. The lists that its scope doesn't name stay empty. */
export interface NewCountingTask
  extends Pick<CountingTask, 'branchNum' | 'storehouseNum' | 'checkOrderScope' | 'checkOrderUnit'> {
  checkOrderCreator?: string;
  itemCategorys?: string[];
  itemDepartments?: string[];
  supplierNums?: number[];
  /** Which goods are left out. */
  checkOrderExtendParam?: CountingTask['checkOrderExtendParam'];
}
export const addInventoryTask = inventory.post<void, NewCountingTask>('/checkOrderMiss/save', {
  right: '盘点任务编辑',
});

interface ShelfCountQuery extends Partial<Paging> {
  /** The task's number. */
  orderFid: string;
  orderType?: CheckOrder['checkOrderType'];
  orderState?: number;
  /** Part of the shelf's number. */
  keywords?: string;
}
export const getCheckOrders = inventory.getList<CheckOrder, ShelfCountQuery>('/checkOrderMissPre/read', { headers });
/** What was counted the first time. */
export const getCheckOrderPreQty = inventory.getList<
  { itemNum: number; itemGradeNum?: number; firstUseQty: number },
  { orderFid: string; itemNums: number | number[] }
>('/checkOrderMissPre/findqty', { headers });
export const saveCheckOrder = inventory.post<void, Partial<CheckOrder>>('/checkOrderMissPre/save', {
  right: ({ checkOrderType }) => (checkOrderType === '复盘单' ? '复盘单编辑' : '预盘单编辑'),
});
export const returnCheckOrder = byNumber('/checkOrderMissPre/returnFinish');
