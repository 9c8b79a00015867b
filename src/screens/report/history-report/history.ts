import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch } from '#/trade/report/groups';
import type { Report, ReportColumn } from '#/trade/report/report';

const columns = (): ReportColumn[] => [
  { key: 'actualMoney', name: $t({ defaultMessage: '营业额' }), precision: 2 },
  { key: 'cost', name: $t({ defaultMessage: '营业成本' }), precision: 2, ...costRight('营业成本') },
  { key: 'profit', name: $t({ defaultMessage: '营业毛利' }), precision: 2, ...costRight('营业成本') },
  { key: 'orderNoTaxMoney', name: $t({ defaultMessage: '不含税营业额' }), precision: 2 },
  { key: 'orderCount', name: $t({ defaultMessage: '客单量' }), precision: 2 },
  { key: 'orderCountRate', name: $t({ defaultMessage: '客单数占比' }), unit: 'percent' },
  { key: 'orderPrice', name: $t({ defaultMessage: '客单价' }), precision: 2, unit: 'average' },
  { key: 'memberActualMoney', name: $t({ defaultMessage: '会员销售额' }), precision: 2 },
  { key: 'memberOrderCount', name: $t({ defaultMessage: '会员客单数' }), precision: 0 },
  { key: 'memberOrderCountRate', name: $t({ defaultMessage: '会员客单数占比' }), unit: 'percent' },
  { key: 'memberOrderPrice', name: $t({ defaultMessage: '会员客单价' }), precision: 2, unit: 'average' },
  { key: 'memberActualHundredRatio', name: $t({ defaultMessage: '会员消费占比' }), unit: 'percent' },
];

/** What the shops took in whole years and months, by branch and by time. */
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
