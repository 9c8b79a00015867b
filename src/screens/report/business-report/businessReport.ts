import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import type { Comparison } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import { byBranch, byDate } from '#/trade/report/groups';
import type { Report, ReportColumn } from '#/trade/report/report';

const columns = (): ReportColumn[] => [
  { key: 'actualMoney', name: $t({ defaultMessage: '营业额' }), precision: 2 },
  { key: 'onlineActualMoney', name: $t({ defaultMessage: '线上营业额' }), precision: 2 },
  { key: 'offlineActualMoney', name: $t({ defaultMessage: '线下营业额' }), precision: 2 },
  { key: 'receiptCouponShareMoney', name: $t({ defaultMessage: '营业额(含券售价)' }), precision: 2 },
  { key: 'receiptMoney', name: $t({ defaultMessage: '营业额(含消费券)' }), precision: 2 },
  { key: 'otherInoutMoney', name: $t({ defaultMessage: '其他收支' }), precision: 2 },
  { key: 'orderCount', name: $t({ defaultMessage: '客单数' }), precision: 0 },
  { key: 'orderCountRate', name: $t({ defaultMessage: '客单数占比' }), precision: 2, unit: 'percent' },
  { key: 'orderPrice', name: $t({ defaultMessage: '客单价' }), precision: 2, unit: 'average' },
  {
    key: 'receiptCouponOrderPrice',
    name: $t({ defaultMessage: '客单价(含券售价)' }),
    precision: 2,
    unit: 'average',
    defaultHidden: true,
  },
  {
    key: 'receiptMoneyOrderPrice',
    name: $t({ defaultMessage: '客单价(含消费券)' }),
    precision: 2,
    unit: 'average',
    defaultHidden: true,
  },
  { key: 'memberActualMoney', name: $t({ defaultMessage: '会员销售额' }), precision: 2 },
  { key: 'memberOrderCount', name: $t({ defaultMessage: '会员客单数' }), precision: 0 },
  { key: 'memberOrderCountRate', name: $t({ defaultMessage: '会员客单数占比' }), precision: 2, unit: 'percent' },
  { key: 'memberOrderPrice', name: $t({ defaultMessage: '会员客单价' }), precision: 2, unit: 'average' },
  { key: 'memberActualHundredRatio', name: $t({ defaultMessage: '会员消费占比' }), precision: 2, unit: 'percent' },
  {
    key: 'relatRate',
    name: $t({ defaultMessage: '连带率' }),
    precision: 2,
    unit: 'average',
    format: (rate) => Number(rate).toFixed(2),
    defaultHidden: true,
  },
];

/** What the user has set for this report. The screens don't change it. */
export const usePreferences = () =>
  useDefaultPreferFilter('analysisBusiness', {
    filterOffline: '',
    compareType: 1,
    interval: 60,
    useCouponTypes: '',
    YoYAndMoMSettings: 'MoM' as Comparison['YoYAndMoMSettings'],
    dailyYoY: 'standard' as Comparison['dailyYoY'],
  });

/** What the shops have sold, by branch and by day. */
export const businessReport = ({
  interval,
  YoYAndMoMSettings,
  dailyYoY,
}: ReturnType<typeof usePreferences>): Report => ({
  name: 'newApi/saleMemberReport',
  pageName: '经营分析',
  columns: columns(),
  groups: [byBranch({ goal: true }), byDate('bizday', { goal: true })],
  params: { vioReport: 'TRUE', interval },
  comparison: { YoYAndMoMSettings, dailyYoY },
  timeZone: true,
});
