import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byDate, byGoods } from '#/trade/report/groups';
import type { Report, ReportColumn } from '#/trade/report/report';
import { useComparison, useDateBasis } from '#/trade/report/reportPreferences';

/** Quantities of different goods don't add up. */
const ofGoods = { hiddenInSummary: true, visibleInGroups: 'item' };

const columns = (): ReportColumn[] => [
  { key: 'transferMoney', name: $t({ defaultMessage: '配送金额' }), precision: 2 },
  { key: 'transferProfit', name: $t({ defaultMessage: '配送毛利' }), precision: 2, ...costRight('商品配送成本') },
  {
    key: 'transferProfitRate',
    name: $t({ defaultMessage: '配送毛利率' }),
    precision: 2,
    unit: 'average',
    ...costRight('商品配送成本'),
  },
  { key: 'outOrderMoney', name: $t({ defaultMessage: '调出金额' }), precision: 2 },
  { key: 'inOrderMoney', name: $t({ defaultMessage: '调入金额' }), precision: 2 },
  { key: 'requestOrderDetailSubtotal', name: $t({ defaultMessage: '要货金额' }), precision: 2 },
  { key: 'inOrderAmount', name: $t({ defaultMessage: '调入数量' }), precision: 2, ...ofGoods },
  { key: 'outOrderAmount', name: $t({ defaultMessage: '调出数量' }), precision: 2, ...ofGoods },
  { key: 'requestOrderDetailQty', name: $t({ defaultMessage: '要货数量' }), precision: 2, ...ofGoods },
  { key: 'arriveRate', name: $t({ defaultMessage: '到货率' }), unit: 'percent', ...ofGoods },
];

/** The report works out quantities from these. */
const MEASURED = [
  'itemUnit',
  'requestOrderDetailUseQty',
  'requestOrderDetailOutReceivedUseQty',
  'requestOrderDetailPurchaseReceivedUseQty',
  'outOrderDetailUseQty',
  'outOrderDetailUseUnit',
  'outOrderDetailUseRate',
  'inOrderDetailUseRate',
  'inOrderDetailUseQty',
  'inOrderDetailUseUnit',
  'itemEnName',
];

/** What the branches have ordered from the distribution centre, and what they have got of it. */
export const useDistributionReport = (): Report => ({
  name: 'itemTransferSaleAnalysis2',
  columns: columns(),
  groups: [
    byBranch(),
    byDate('date', { transform: undefined }),
    byGoods({ params: Object.fromEntries(MEASURED.map((name) => [name, 'VISIBLE'])) }),
    {
      key: 'category',
      title: $t({ defaultMessage: '类别分组' }),
      primaryKey: 'itemCategoryCode',
      labelKey: 'itemCategoryName',
      params: { deepIndex: 0 },
    },
  ],
  params: useDateBasis(),
  comparison: useComparison('analysisDistribution'),
});
