import { findCategoriesAndSubcategories } from '#/services/goods/categoryTree';
import { getAllCategories } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byGoods } from '#/trade/report/groups';
import { amount, average, rate } from '#/trade/report/measures';
import type { Report, ReportColumn, ReportGroup } from '#/trade/report/report';

/** The level that groups goods by their own category; 0 and more include all categories below. */
export const OWN_CATEGORY = -1;

/** Columns that only exist in companies with taxes. */
const TAXED = ['totalNoTaxMoney', 'profitTax', 'profitTaxRate'];

export function grossProfitColumns(): ReportColumn[] {
  const { enableTax } = getSession().setting;
  const right = costRight('商品销售成本');
  const columns = [
    amount('profit', $t({ defaultMessage: '毛利' }), right),
    amount('profitNoCoupon', $t({ defaultMessage: '毛利(不含券)' }), { defaultHidden: true, ...right }),
    rate(enableTax ? 'noTaxProfitRate' : 'profitRate', $t({ defaultMessage: '毛利率' }), right),
    rate('profitRateNoCoupon', $t({ defaultMessage: '毛利率(不含券)' }), { defaultHidden: true, ...right }),
    amount('totalMoney', $t({ defaultMessage: '商品销售金额' })),
    amount('totalMoneyNoCoupon', $t({ defaultMessage: '商品销售金额(不含券)' }), { defaultHidden: true }),
    amount('totalNoTaxMoney', $t({ defaultMessage: '商品销售金额(不含税)' }), { defaultHidden: true }),
    amount('cost', $t({ defaultMessage: '销售成本' }), right),
    amount('totalAmount', $t({ defaultMessage: '商品销售数量' }), { defaultHidden: true }),
    average('saleAvgRate', $t({ defaultMessage: '平均销售额' }), { defaultHidden: true }),
    amount('profitTax', $t({ defaultMessage: '毛利(含税)' }), { defaultHidden: true, ...right }),
    rate('profitTaxRate', $t({ defaultMessage: '毛利率(含税)' }), { defaultHidden: true, ...right }),
  ];
  return columns.filter(({ key }) => enableTax || !TAXED.includes(key));
}

/** The dimensions of the profit. Each is used once while drilling down. */
export type GrossProfitDimension = 'branch' | 'category' | 'item' | 'department';

export const dimensionNames = (): Record<GrossProfitDimension, string> => ({
  branch: $t({ defaultMessage: '门店' }),
  category: $t({ defaultMessage: '类别' }),
  item: $t({ defaultMessage: '商品' }),
  department: $t({ defaultMessage: '部门' }),
});

/** Categories of a level include all below them, so the request does as well. */
const withinCategory = (level: unknown) => async (code: string) => ({
  categoryCodes: level === OWN_CATEGORY ? [code] : findCategoriesAndSubcategories(await getAllCategories(), code),
});

/** Returns the rows of each dimension. `level` is that of the categories. */
export const dimensionGroups = (level?: unknown): Record<GrossProfitDimension, ReportGroup> => ({
  branch: byBranch(),
  category: {
    key: 'category',
    title: $t({ defaultMessage: '类别分组' }),
    primaryKey: 'itemCategoryCode',
    labelKey: 'itemCategoryName',
    narrows: withinCategory(level),
  },
  item: byGoods({ narrows: 'itemNums' }),
  department: {
    key: 'department',
    title: $t({ defaultMessage: '部门分组' }),
    primaryKey: 'department',
    labelKey: 'department',
    narrows: 'departments',
  },
});

/** The report about the profits of goods, for all screens. */
export const grossProfitReport = (groups: readonly ReportGroup[]): Report => ({
  name: 'newApi/profitReport2',
  pageName: '毛利分析',
  columns: grossProfitColumns(),
  groups,
  params: { vioReport: 'TRUE', deepIndex: OWN_CATEGORY },
});
