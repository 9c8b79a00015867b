import { findCategoriesAndSubcategories } from '#/services/goods/categoryTree';
import { getAllCategories } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byGoods } from '#/trade/report/groups';
import type { Report, ReportColumn, ReportGroup } from '#/trade/report/report';

/** The level of the categories that goods belong to themselves; 0 and more add up all that lies below. */
export const OWN_CATEGORY = -1;

export function grossProfitColumns(): ReportColumn[] {
  const { enableTax } = getSession().setting;
  const right = costRight('商品销售成本');
  const columns: (ReportColumn & { taxed?: boolean })[] = [
    { key: 'profit', name: $t({ defaultMessage: '毛利' }), precision: 2, ...right },
    {
      key: 'profitNoCoupon',
      name: $t({ defaultMessage: '毛利(不含券)' }),
      precision: 2,
      defaultHidden: true,
      ...right,
    },
    {
      key: enableTax ? 'noTaxProfitRate' : 'profitRate',
      name: $t({ defaultMessage: '毛利率' }),
      unit: 'percent',
      ...right,
    },
    {
      key: 'profitRateNoCoupon',
      name: $t({ defaultMessage: '毛利率(不含券)' }),
      unit: 'percent',
      defaultHidden: true,
      ...right,
    },
    { key: 'totalMoney', name: $t({ defaultMessage: '商品销售金额' }), precision: 2 },
    {
      key: 'totalMoneyNoCoupon',
      name: $t({ defaultMessage: '商品销售金额(不含券)' }),
      precision: 2,
      defaultHidden: true,
    },
    {
      key: 'totalNoTaxMoney',
      name: $t({ defaultMessage: '商品销售金额(不含税)' }),
      precision: 2,
      defaultHidden: true,
      taxed: true,
    },
    { key: 'cost', name: $t({ defaultMessage: '销售成本' }), precision: 2, ...right },
    { key: 'totalAmount', name: $t({ defaultMessage: '商品销售数量' }), precision: 2, defaultHidden: true },
    {
      key: 'saleAvgRate',
      name: $t({ defaultMessage: '平均销售额' }),
      precision: 2,
      unit: 'average',
      defaultHidden: true,
    },
    {
      key: 'profitTax',
      name: $t({ defaultMessage: '毛利(含税)' }),
      precision: 2,
      defaultHidden: true,
      taxed: true,
      ...right,
    },
    {
      key: 'profitTaxRate',
      name: $t({ defaultMessage: '毛利率(含税)' }),
      unit: 'percent',
      defaultHidden: true,
      taxed: true,
      ...right,
    },
  ];
  return columns.filter(({ taxed }) => enableTax || !taxed);
}

/** The ways to divide the profit. Each is used once on the way down. */
export type GrossProfitDimension = 'branch' | 'category' | 'item' | 'department';

export const dimensionNames = (): Record<GrossProfitDimension, string> => ({
  branch: $t({ defaultMessage: '门店' }),
  category: $t({ defaultMessage: '类别' }),
  item: $t({ defaultMessage: '商品' }),
  department: $t({ defaultMessage: '部门' }),
});

/** Categories of a level were added up with all below them, and are asked for in the same way. */
const withinCategory = (level: unknown) => async (code: string) => ({
  categoryCodes: level === OWN_CATEGORY ? [code] : findCategoriesAndSubcategories(await getAllCategories(), code),
});

/** The rows of a dimension. `level` is that of the categories. */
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

/** What goods have earned, as all screens of the report show it. */
export const grossProfitReport = (groups: readonly ReportGroup[]): Report => ({
  name: 'newApi/profitReport2',
  pageName: '毛利分析',
  columns: grossProfitColumns(),
  groups,
  params: { vioReport: 'TRUE', deepIndex: OWN_CATEGORY },
});
