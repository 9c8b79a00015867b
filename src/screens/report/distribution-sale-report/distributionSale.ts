import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byGoods } from '#/trade/report/groups';
import { amount, rate } from '#/trade/report/measures';
import type { Report, ReportColumn, ReportGroup } from '#/trade/report/report';
import { useComparison, useDateBasis } from '#/trade/report/reportPreferences';

const columns = (): ReportColumn[] => [
  amount('saleMoney', $t({ defaultMessage: '商品销售金额' })),
  amount('totalAmount', $t({ defaultMessage: '商品销售数量' })),
  amount('transferMoney', $t({ defaultMessage: '商品配送金额' })),
  amount('transferQty', $t({ defaultMessage: '商品配送数量' })),
  amount('profitMoney', $t({ defaultMessage: '配销毛利' }), costRight('商品配销毛利')),
  rate('profitRate', $t({ defaultMessage: '配销毛利率' }), costRight('商品配销毛利')),
];

/** Returns the user's settings for the lists. */
export const useListPreferences = () =>
  useDefaultPreferFilter('analysisTransferSale', { isQueryCF: 'FALSE', deepIndex: 0 });

/** The groups of the report. `category` sets what a press on its rows opens. */
export const distributionSaleGroups = (branch = {}, category = {}, item = {}): ReportGroup[] => [
  byBranch(branch),
  {
    key: 'category',
    title: $t({ defaultMessage: '类别分组' }),
    primaryKey: 'itemCategoryCode',
    labelKey: 'itemCategory',
    format: (name) => String(name || $t({ defaultMessage: '未分类' })),
    ...category,
  },
  byGoods(item),
];

/** Returns the report that compares deliveries to branches with their sales. */
export const useDistributionSale = (groups: readonly ReportGroup[]): Report => ({
  name: 'findCategoryAnalysisReport',
  columns: columns(),
  groups,
  params: useDateBasis(),
  comparison: useComparison('analysisDistributionSale'),
});
