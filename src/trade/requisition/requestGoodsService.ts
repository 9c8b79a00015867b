import { type CategoryRecord, categoriesAtLevel, categoryTree } from '#/services/goods/categoryTree';
import { fieldsToAsk } from '#/services/goods/goodsFields';
import { goodsLookups } from '#/services/goods/goodsLookups';
import {
  type GoodsQuery,
  getItemsByCategory,
  getItemsByField,
  getItemsByTemplate,
} from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';
import type { TransferPolicyMap, TransferPolicyTier } from '#/trade/requisition/policyPrices';
import { requestLimits } from '#/trade/requisition/requestLimits';
import type { RequestGoods } from '#/trade/requisition/requestLine';

const center = backOffice('/vireon-center/v2', 'content');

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
  'itemBranchSalePrice',
  'itemRequestLowerLimit',
  'itemRequestUpperLimit',
  'dcmRequestMultiple',
  'noStockNoRequest',
  'requestOverCenterInventoryQty',
  'boundGood',
  'itemAreaSize',
  'itemAreaWeight',
  'itemBrand',
  'supplierNum',
  'posItemMatrix',
  'posItemKits',
  'newItem',
  'itemTag',
  'transferPromotions',
  'outMoneyABC',
  'moneyABC',
  'itemLabelList',
  'appItemLabels',
  'itemOnLoadQty',
  ...fieldsToAsk('replenishment'),
].join(',');

const withLimits = (rows: GoodsRecord[]): RequestGoods[] =>
  rows.map((goods) => requestLimits(goods as RequestGoods, getSession().setting));

const department = (asked: GoodsQuery) => ({
  itemDepartment: asked.itemDepartment || getSession().user.appUserDepartment,
});

/** Searches for goods to order. `createParamsByOrder` returns the parameters for an order. */
export const {
  getItems: getRequestGoods,
  searchItems: searchRequestGoods,
  getItemByScan: getScannedRequestGoods,
} = goodsLookups<RequestGoods>({
  defaults: requestGoodsBaseParams,
  extra: requestGoodsExtraFields,
  // Goods that are named by their numbers are found at any time of day.
  scope: ({ itemNumString }) => (itemNumString ? { filterDepartmentRequesTime: undefined } : {}),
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

/** Returns the parameters that limit goods searches to an order. An undefined field removes an earlier filter. */
export function createParamsByOrder(
  order: Pick<Cart, 'branchNum' | 'outBranchNum' | 'orderFid' | 'requestOrderType' | 'requestBatchId'>,
): GoodsQuery {
  const { branchNum, outBranchNum, orderFid, requestOrderType, requestBatchId } = order;
  const offersDormant = hasFeature('sleepItemFilter');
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

/** Returns the goods that may be ordered at this time of day, and those that may not. @public */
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
/** The figures to read. Default: all of them. */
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

type PolicyRow = Partial<TransferPolicyTier> & { itemNum: number };

/** Steps without a quantity begin with the first unit. Rows without a price are left out. */
const tiersByGoods = (rows: PolicyRow[] = []): TransferPolicyMap => {
  const policies: TransferPolicyMap = new Map();
  const pricing = rows
    .filter(({ itemPolicyPrice }) => itemPolicyPrice !== undefined)
    .map((row) => ({ ...row, minQty: row.minQty ?? 0 }))
    .sort((one, other) => one.minQty - other.minQty);
  for (const { itemNum, ...tier } of pricing)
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
  /** True for an add-on order. */
  requestAdd?: boolean;
  filterTypeFilterSleepItem?: boolean;
  loginBranchNum?: number;
  filterItemTypeQuery?: string;
}
/** Allows quantities above the stock of the centre. */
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
/** Reads the categories of goods that weren't ordered for too long. */
export const getOverdueCategories = center.get<{ itemCount: number; itemCategories: CategoryRecord[] }, CategoryQuery>(
  '/basic/requestCategory/findOverdue',
  {
    read: ({ itemCount = 0, itemCategories }: { itemCount?: number; itemCategories?: FlatCategory[] | null } = {}) => ({
      itemCount,
      itemCategories: asRecords(itemCategories ?? []),
    }),
  },
);
/** Reads the categories at the level that the account set uses for filtering. @public */
export const findCategoriesWithMaxLevel = async (query: CategoryQuery) =>
  categoriesAtLevel(
    categoryTree(await getRequisitionCategories(query)),
    getSession().setting.appMaxCategoryLevelSet || 1,
  );

export const getItemDepartment = center.getList<{ itemDepartmentName: string }, CategoryQuery>(
  '/basic/requestDepartment/find',
);
/** Returns the address of a product's analysis. */
export const getItemReport = center.get<string, { item_num: number }>('/basic/item/reportAddress');
/** Returns the number of the component's kit, followed by those of its components. */
export const getFatherItemByDetail = center.getList<number, number>((itemNum) => `/basic/item/findFather/${itemNum}`);
export const getWholesaleFatherItemByDetail = backOffice('/vireon-whs/quorix.whs.app.', 'result').getList<
  number,
  { itemNum: number }
>('item.findfather');
