import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch } from '#/trade/report/groups';
import { amount, average, count, rate } from '#/trade/report/measures';
import type { Report, ReportColumn } from '#/trade/report/report';

const columns = (): ReportColumn[] => [
  amount('actualMoney', $t({ defaultMessage: '营业额' })),
  amount('cost', $t({ defaultMessage: '营业成本' }), costRight('营业成本')),
  amount('profit', $t({ defaultMessage: '营业毛利' }), costRight('营业成本')),
  amount('orderNoTaxMoney', $t({ defaultMessage: '不含税营业额' })),
  amount('orderCount', $t({ defaultMessage: '客单量' })),
  rate('orderCountRate', $t({ defaultMessage: '客单数占比' })),
  average('orderPrice', $t({ defaultMessage: '客单价' })),
  amount('memberActualMoney', $t({ defaultMessage: '会员销售额' })),
  count('memberOrderCount', $t({ defaultMessage: '会员客单数' })),
  rate('memberOrderCountRate', $t({ defaultMessage: '会员客单数占比' })),
  average('memberOrderPrice', $t({ defaultMessage: '会员客单价' })),
  rate('memberActualHundredRatio', $t({ defaultMessage: '会员消费占比' })),
];

/** The report about the takings of whole years and months, by branch and by time. */
export const historyReport = (): Report => ({
  name: 'historyBusiness',
  pageName: '历史营业分析',
  columns: columns(),
  groups: [
    byBranch(),
    {
      key: 'date',
      title: $t({ defaultMessage: '日期明细' }),
      primaryKey: 'shiftTableBizday',
      labelKey: 'shiftTableBizday',
      keepsOrder: true,
    },
  ],
});
