import { $t } from '#/services/text/intl';
import { byBranch, byGoods } from '#/trade/report/groups';
import { amount } from '#/trade/report/measures';
import type { Report, ReportColumn } from '#/trade/report/report';

const link = 'report/salesperson-commission-report/deep-detail';

const commission = (): ReportColumn[] => [
  amount('saleCommission', $t({ defaultMessage: '销售提成' })),
  amount('saleMoney', $t({ defaultMessage: '销售金额' })),
  { key: 'commissionRate', name: $t({ defaultMessage: '提成率' }), precision: 2, unit: 'fraction' },
];

/** The report about commissions, by branch and by salesperson. Sales without a salesperson are left out. */
export const commissionReport = (): Report => ({
  name: 'findSalerCommissionAnalysis',
  columns: [
    ...commission(),
    amount('actualDueMoneyNoCoupon', $t({ defaultMessage: '实收金额（不含券）' })),
    amount('actualDueMoney', $t({ defaultMessage: '实收金额' })),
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

/** The report about the goods that a branch or a salesperson has sold. */
export const commissionGoodsReport = (): Report => ({
  name: 'findSalerCommissionDetailAnalysis',
  columns: commission(),
  groups: [byGoods()],
  keepsView: false,
});
