import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { PERIOD_ON_PERIOD } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import { byBranch, byDate } from '#/trade/report/groups';
import { amount, average, count, rate } from '#/trade/report/measures';
import type { Report, ReportColumn } from '#/trade/report/report';

const columns = (): ReportColumn[] => [
  amount('actualMoney', $t({ defaultMessage: '营业额' })),
  amount('onlineActualMoney', $t({ defaultMessage: '线上营业额' })),
  amount('offlineActualMoney', $t({ defaultMessage: '线下营业额' })),
  amount('receiptCouponShareMoney', $t({ defaultMessage: '营业额(含券售价)' })),
  amount('receiptMoney', $t({ defaultMessage: '营业额(含消费券)' })),
  amount('otherInoutMoney', $t({ defaultMessage: '其他收支' })),
  count('orderCount', $t({ defaultMessage: '客单数' })),
  rate('orderCountRate', $t({ defaultMessage: '客单数占比' })),
  average('orderPrice', $t({ defaultMessage: '客单价' })),
  average('receiptCouponOrderPrice', $t({ defaultMessage: '客单价(含券售价)' }), { defaultHidden: true }),
  average('receiptMoneyOrderPrice', $t({ defaultMessage: '客单价(含消费券)' }), { defaultHidden: true }),
  amount('memberActualMoney', $t({ defaultMessage: '会员销售额' })),
  count('memberOrderCount', $t({ defaultMessage: '会员客单数' })),
  rate('memberOrderCountRate', $t({ defaultMessage: '会员客单数占比' })),
  average('memberOrderPrice', $t({ defaultMessage: '会员客单价' })),
  rate('memberActualHundredRatio', $t({ defaultMessage: '会员消费占比' })),
  average('relatRate', $t({ defaultMessage: '连带率' }), {
    format: (rate) => Number(rate).toFixed(2),
    defaultHidden: true,
  }),
];

/** Returns the user's settings for this report. The screens don't change them. */
export const usePreferences = () =>
  useDefaultPreferFilter('analysisBusiness', {
    ...PERIOD_ON_PERIOD,
    filterOffline: '',
    compareType: 1,
    interval: 60,
    useCouponTypes: '',
  });

/** The report about sales of the shops, by branch and by day. */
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
