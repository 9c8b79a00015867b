import { $t } from '#/services/text/intl';
import { byBranch, byGoods } from '#/trade/report/groups';
import type { Report, ReportColumn } from '#/trade/report/report';

const link = 'report/salesperson-commission-report/deep-detail';

const commission = (): ReportColumn[] => [
  { key: 'saleCommission', name: $t({ defaultMessage: '销售提成' }), precision: 2 },
  { key: 'saleMoney', name: $t({ defaultMessage: '销售金额' }), precision: 2 },
  { key: 'commissionRate', name: $t({ defaultMessage: '提成率' }), precision: 2, unit: 'fraction' },
];

/** What salespeople have earned, by branch and by person. Sales that nobody is named on are left out. */
export const commissionReport = (): Report => ({
  name: 'findSalerCommissionAnalysis',
  columns: [
    ...commission(),
    { key: 'actualDueMoneyNoCoupon', name: $t({ defaultMessage: '实收金额（不含券）' }), precision: 2 },
    { key: 'actualDueMoney', name: $t({ defaultMessage: '实收金额' }), precision: 2 },
  ],
  groups: [
    byBranch({ title: $t({ defaultMessage: '门店汇总' }), link }),
    {
      key: 'orderSoldBy',
      title: $t({ defaultMessage: '销售员汇总' }),
      primaryKey: 'orderSoldBy',
      labelKey: 'orderSoldBy',
      narrows: 'soldBys',
      link,
    },
  ],
  params: { filterEmptySoldBy: 'TRUE' },
});

/** The goods that a branch or a salesperson has sold. */
export const commissionGoodsReport = (): Report => ({
  name: 'findSalerCommissionDetailAnalysis',
  columns: commission(),
  groups: [byGoods()],
});
