import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { isMarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { type Option, valuesOf } from '#/services/text/sharedEnums';
import type { TableQuestion } from '#/trade/report/DataTable';
import type { ReportColumn } from '#/trade/report/report';
import { type SortForm, sortForm } from '#/trade/report/reportRequest';
import { ownDepartments, type ReportQuery, type ReportValue } from '#/trade/report/reportService';

export const salesInventoryColumns = (): ReportColumn[] => [
  { key: 'saleQty', name: $t({ defaultMessage: '商品销售数量' }) },
  { key: 'saleDays', name: $t({ defaultMessage: '实际销售天数' }) },
  { key: 'inventoryNum', name: $t({ defaultMessage: '库存数量' }) },
  { key: 'onLoadNum', name: $t({ defaultMessage: '在途数量' }) },
  { key: 'avgDaySaleQty', name: $t({ defaultMessage: '日均商品销售数量' }), unit: 'average' },
];

/** The kinds of goods that can be left out, by the names of the report service. */
export const leftOutGoods = () =>
  [
    { value: 'taoFlag', label: $t({ defaultMessage: '淘汰商品' }) },
    { value: 'notZeroBranch', label: $t({ defaultMessage: '零库存且零销售量商品' }) },
    { value: 'stockCreaseFlag', label: $t({ defaultMessage: '停购商品' }) },
    { value: 'noSaleFlag', label: $t({ defaultMessage: '停售商品' }) },
    { value: 'flterDromCreaseFlag', label: $t({ defaultMessage: '休眠商品' }) },
  ] as const;

type LeftOut = ReturnType<typeof leftOutGoods>[number]['value'];

/** The filters of the goods. */
export interface SaleInventoryFilters extends Record<LeftOut, boolean> {
  itemFlagNum?: number;
  departments?: string[];
  itemNums?: number[];
  categoryCodes: string[];
}

/** The values of the filter panel. */
export interface ChosenGoods {
  itemFlagNums?: Option<number>;
  itemNums?: Option<number>[];
  departments?: Option[];
  categoryCodes?: Option[];
  leftOut: LeftOut[];
}

/** Converts the filters for the report service, one line for each filter of the panel. */
export function filtersOf({ itemFlagNums, itemNums, departments, categoryCodes = [], leftOut }: ChosenGoods) {
  const lines: Record<keyof ChosenGoods, Partial<SaleInventoryFilters>> = {
    itemFlagNums: { itemFlagNum: itemFlagNums?.value },
    itemNums: { itemNums: itemNums && valuesOf(itemNums) },
    departments: { departments: departments?.length ? valuesOf(departments) : ownDepartments() },
    categoryCodes: { categoryCodes: valuesOf(categoryCodes) },
    leftOut: Object.fromEntries(leftOutGoods().map(({ value }) => [value, leftOut.includes(value)])),
  };
  return Object.assign({}, ...Object.values(lines)) as SaleInventoryFilters;
}

interface SaleInventoryQuery extends SaleInventoryFilters, Paging, SortForm {
  isMarket: boolean;
  branchNums: number[];
  /** The first and the last second, by the user's clock. */
  dateFrom: string;
  dateTo: string;
  dateType: string;
}

type Stock = {
  [Figure in 'saleQty' | 'saleDays' | 'inventoryNum' | 'onLoadNum' | 'avgDaySaleQty']?: ReportValue;
};
export type StockOfGoods = Stock & { itemNum: number; itemName?: string; itemEnName?: string };
type StockOfBranch = Stock & { branchNum: number; branchName?: string; outBranchName?: string };

const analysis = backOffice('/vireon-report/app/report/quorix.vireon.saleinventoryanalysis', 'data');
/** Reads the sales of each product with its stock. */
export const getSaleInventoryData = analysis.postList<StockOfGoods, SaleInventoryQuery>('');
/** Reads the sales and the stock of one product by branch. */
export const getSaleInventoryDetail = analysis.postList<StockOfBranch, SaleInventoryQuery>('.branch.info');

export const saleInventoryQuery = (
  { start, end, type, branches }: ReportQuery,
  { page, limit, sort }: TableQuestion,
  filters: SaleInventoryFilters,
): SaleInventoryQuery => ({
  ...filters,
  isMarket: isMarket(),
  branchNums: branches.map(({ branchNum }) => branchNum),
  dateFrom: `${start} 00:00:00`,
  dateTo: `${end} 23:59:59`,
  dateType: type,
  ...paging(page, limit),
  ...sortForm(sort),
});
