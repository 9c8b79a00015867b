import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byDate, byGoods } from '#/trade/report/groups';
import { amount, average, rate } from '#/trade/report/measures';
import type { Report, ReportColumn } from '#/trade/report/report';
import { useComparison, useDateBasis } from '#/trade/report/reportPreferences';

/** Quantities of different goods don't add up. */
const ofGoods = { hiddenInSummary: true, onlyInGroup: 'item' };

const columns = (): ReportColumn[] => [
  amount('transferMoney', $t({ defaultMessage: '配送金额' })),
  amount('transferProfit', $t({ defaultMessage: '配送毛利' }), costRight('商品配送成本')),
  average('transferProfitRate', $t({ defaultMessage: '配送毛利率' }), costRight('商品配送成本')),
  amount('outOrderMoney', $t({ defaultMessage: '调出金额' })),
  amount('inOrderMoney', $t({ defaultMessage: '调入金额' })),
  amount('requestOrderDetailSubtotal', $t({ defaultMessage: '要货金额' })),
  amount('inOrderAmount', $t({ defaultMessage: '调入数量' }), ofGoods),
  amount('outOrderAmount', $t({ defaultMessage: '调出数量' }), ofGoods),
  amount('requestOrderDetailQty', $t({ defaultMessage: '要货数量' }), ofGoods),
  rate('arriveRate', $t({ defaultMessage: '到货率' }), ofGoods),
];

/** The report calculates quantities from these columns. */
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

/** Returns the report about goods that branches have ordered and received from the distribution centre. */
export const useDistributionReport = (): Report => ({
  name: 'itemTransferSaleAnalysis2',
  columns: columns(),
  groups: [
    byBranch(),
    byDate('date', { isTimed: false }),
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
