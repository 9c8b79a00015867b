import type { DocumentFilters } from '#/services/documents/orderFields';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { type GoodsQuery, getItemByBarCode, getItemsByCategory, getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import type { CheckOrder } from '#/trade/stock/count/checkOrder';
import type { StockTakingOrder } from '#/trade/stock/count/stockTaking';

const inventory = backOffice('/vireon-center/v2/inventory', 'content');
const headers = { 'Content-Type': 'application/json' };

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
type CountingTaskQuery = Paging & DocumentFilters & { branchNum: number; orderType?: 'V2' };
/** A task in a list. Only the read record tells its goods, and the kinds of goods that it leaves out. */
export type ListedTask = Omit<CountingTask, 'itemNums' | 'checkOrderExtendParam'>;
export const getMissions = inventory.getList<ListedTask, CountingTaskQuery>('/checkOrderMiss/find', {
  headers,
  defaults: { state: UNKNOWN_STATE },
});
export const getMission = inventory.get<CountingTask, { orderFid: string }>('/checkOrderMiss/read', {
  headers,
  defaults: { state: UNKNOWN_STATE },
});

/** Returns the goods that a task limits its orders to; empty where any goods can be counted. */
export const goodsOfTask = ({ checkOrderScope, itemNums }: CountingTask): number[] =>
  checkOrderScope === '自定义盘点' ? [] : (itemNums ?? []);

/** A new task. Lists that don't belong to its scope stay empty. */
export interface NewCountingTask
  extends Pick<CountingTask, 'branchNum' | 'storehouseNum' | 'checkOrderScope' | 'checkOrderUnit'> {
  checkOrderCreator?: string;
  itemCategorys?: string[];
  itemDepartments?: string[];
  supplierNums?: number[];
  /** The kinds of goods that are left out. */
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
export const getCheckOrders = inventory.getList<CheckOrder, ShelfCountQuery>('/checkOrderMissPre/read', {
  headers,
  defaults: { preCheckOrderDetails: [] },
});
/** Returns the quantities of the first count. */
export const getCheckOrderPreQty = inventory.getList<
  { itemNum: number; itemGradeNum?: number; firstUseQty: number },
  { orderFid: string; itemNums: number | number[] }
>('/checkOrderMissPre/findqty', { headers });
export const saveCheckOrder = inventory.post<void, Partial<CheckOrder>>('/checkOrderMissPre/save', {
  right: ({ checkOrderType }) => (checkOrderType === '复盘单' ? '复盘单编辑' : '预盘单编辑'),
});
export const returnCheckOrder = inventory.post<void, string>((number) => `/checkOrderMissPre/returnFinish/${number}`, {
  headers,
});

interface ShelfQuery extends GoodsQuery {
  /** The task whose goods are searched. */
  checkOrderMissionFid?: string;
  categoryCode?: string;
  barcode?: string;
  keywords?: string;
}

/** Returns goods for the count of a shelf, which needs a network. */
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
