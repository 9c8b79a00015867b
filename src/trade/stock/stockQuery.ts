import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { paging } from '#/services/http/paging';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { product, quotient, round } from '#/services/numbers/round';
import type { User } from '#/services/session/user';
import type { Option } from '#/services/text/sharedEnums';

/** The right to see the cost of goods in stock. */
export const STOCK_PRICE = '库存单价查看';

export const STOCK_UNITS = ['库存单位', '配送单位', '采购单位', '批发单位', '基本单位'] as const;
export type StockUnit = (typeof STOCK_UNITS)[number];

/** The filters of the stock query. */
export interface StockFilter {
  notShowZero: boolean;
  branches: Option<number>[];
  storehouses: Option<number>[];
  categories: Option[];
  deps: Option[];
  itemMethod: string;
  /** States of goods that are left out: 1 "停售", 2 "停购", 3 "淘汰", 4 "休眠". */
  status: Option<number>[];
  itemUnit: StockUnit;
  /** 0 all, 1 positive stock, 2 negative stock. */
  filterNegativeItems: number;
  tags: Option<number>[];
  onlyManagementItem: boolean;
  suppliers: Option<number>[];
  supplierType: string;
  brand: Option[];
  showDirectItem: boolean;
  /** 1 while exactly one storehouse is chosen. The valid quantity is only known then. */
  inventoryType: number;
}

/** The column that rows are sorted by, and the direction. */
export type StockSort = [key: StockColumn, direction: 'DESC' | 'ASC'];
export type StockColumn =
  'inventoryUseAmount' | 'inventoryMoney' | 'inventoryPrice' | 'inventorySaleMoney' | 'inventoryValidAmount';

const values = <Value>(options: readonly Option<Value>[]): Value[] | undefined =>
  options.length ? options.map(({ value }) => value) : undefined;

/** The first press on a column sorts downwards, the second one upwards, the third one ends the sorting. */
export function nextStockSort(sort: StockSort | undefined, key: StockColumn): StockSort | undefined {
  if (sort?.[0] !== key) return [key, 'DESC'];
  return sort[1] === 'DESC' ? [key, 'ASC'] : undefined;
}

interface StockQuestion {
  page: number;
  limit: number;
  keywords: string;
  filter: StockFilter;
  sort?: StockSort;
  /** The goods found by a scan. */
  itemNums?: number[];
}

/** Returns the request for a page of the stock query. Brands are sent by name, labels as one text. */
export function stockRequest(
  { page, limit, keywords, filter, sort, itemNums }: StockQuestion,
  user: Pick<User, 'branchs' | 'appUserDepartment'>,
) {
  const hides = (state: number) => filter.status.some(({ value }) => value === state);
  return {
    branchNums: values(filter.branches) ?? user.branchs.map(({ branchNum }) => branchNum),
    storehouseNums: values(filter.storehouses),
    itemCategorys: values(filter.categories),
    itemDepartments: values(filter.deps) ?? (user.appUserDepartment ? user.appUserDepartment.split(',') : undefined),
    itemMethod: filter.showDirectItem ? '' : filter.itemMethod,
    filterDirectItemType: filter.showDirectItem ? 2 : 1,
    showSaleCeaseItem: hides(1) ? false : undefined,
    showStockCeaseItem: hides(2) ? false : undefined,
    itemEliminative: hides(3) || undefined,
    filterSleepItems: hides(4) || undefined,
    filterNegativeItems: filter.filterNegativeItems ? filter.filterNegativeItems === 1 : undefined,
    itemUnit: filter.itemUnit,
    notShowZero: filter.notShowZero || undefined,
    onlyManagementItem: filter.onlyManagementItem || undefined,
    supplierNums: values(filter.suppliers),
    supplierType: filter.supplierType || undefined,
    itemLabelNums: values(filter.tags)?.join(','),
    itemBrands: filter.brand.length ? filter.brand.map(({ label }) => label) : undefined,
    queryValidAmount: filter.inventoryType > 0,
    queryItemImage: true,
    var: keywords,
    itemNums,
    sortField: sort?.[0],
    sortType: sort?.[1],
    ...paging(page, limit),
  };
}
type StockRequest = ReturnType<typeof stockRequest>;

/** The stock of a product. */
export interface StockRow extends GoodsRecord {
  /** In the unit of the query, and in base units. */
  inventoryUseAmount: number;
  inventoryAmount: number;
  inventoryMoney: number;
  /** Per base unit. */
  inventoryPrice: number;
  /** Base units in one unit of the query. */
  itemRate: number;
  inventorySaleMoney?: number;
  inventoryValidAmount?: number;
  /** Totals of the whole query, on every row. */
  inventoryAllMoney?: number;
  inventoryAllQty?: number;
  /** `itemAssist` marks goods with an assist unit, `itemLn` goods that are kept by lot. */
  itemAssist?: boolean;
  itemLn?: boolean;
}

/** Returns a page of the stock query. Every row has the totals. */
export const findStock = backOffice('/vireon-center/v2/inventory', 'content').postList<StockRow, StockRequest>(
  '/findInventory',
);

const HIDDEN = '***';
const fixed = (value: number | undefined, digits: number): string =>
  formatNumberWithCommas(round(value ?? 0, digits, 'halfUp'), digits);

/** Returns the figures of a row as texts. */
export function stockFigures(row: StockRow, itemUnit: StockUnit, mayPrice: boolean): Record<StockColumn, string> {
  const { inventoryUseAmount, inventoryAmount, inventoryMoney, inventoryPrice, inventoryValidAmount } = row;
  const rate = row.itemRate || 1;
  const inBaseUnits = (row.itemAssist || row.itemLn) && itemUnit === '基本单位';
  const quantity = inBaseUnits ? inventoryAmount : inventoryUseAmount;
  const cost = quantity ? quotient(inventoryMoney ?? 0, quantity) : product(inventoryPrice ?? 0, rate);
  return {
    inventoryUseAmount: fixed(quantity, 3),
    inventoryMoney: mayPrice ? fixed(inventoryMoney, 2) : HIDDEN,
    inventoryPrice: mayPrice ? String(round(cost, 2, 'halfUp')) : HIDDEN,
    inventorySaleMoney: fixed(row.inventorySaleMoney, 2),
    inventoryValidAmount: inventoryValidAmount ? fixed(quotient(inventoryValidAmount, rate), 3) : '',
  };
}
