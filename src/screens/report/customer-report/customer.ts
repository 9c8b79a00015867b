import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { type Comparison, PERIOD_ON_PERIOD } from '#/services/dates/periods';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byDate } from '#/trade/report/groups';
import { amount, average, count, rate } from '#/trade/report/measures';
import type { Report, ReportColumn } from '#/trade/report/report';
import type { ReportValue } from '#/trade/report/reportService';

/** Returns a share as a short text: 0.125 is "12.5%", 0.5 is "50%". */
const shortShare = (value: ReportValue): string => `${round((Number(value) || 0) * 100, 2)}%`;

const columns = (): ReportColumn[] => [
  amount('receiveMoney', $t({ defaultMessage: '商品销售金额' })),
  count('customerNewNum', $t({ defaultMessage: '客单量' })),
  average('customerPrice', $t({ defaultMessage: '客单价' })),
  {
    key: 'receiveMoneyRate',
    name: $t({ defaultMessage: '商品销售金额占比' }),
    unit: 'fraction',
    format: shortShare,
    hiddenInSummary: true,
  },
  {
    key: 'customerNumRate',
    name: $t({ defaultMessage: '客单量占比' }),
    unit: 'fraction',
    format: shortShare,
    hiddenInSummary: true,
  },
  amount('receiveMoneyVip', $t({ defaultMessage: '会员商品销售金额' })),
  count('customerNewNumVip', $t({ defaultMessage: '会员客单量' })),
  average('customerVipPrice', $t({ defaultMessage: '会员客单价' }), { precision: 0 }),
  amount('profit', $t({ defaultMessage: '营业毛利' }), costRight('营业成本')),
  rate('profitRate', $t({ defaultMessage: '营业毛利率' }), costRight('营业成本')),
];

/** Returns the user's settings for this report. The screens don't change them. */
export const useCustomerPreferences = () =>
  useDefaultPreferFilter('analysisCustomer', {
    ...PERIOD_ON_PERIOD,
    queryOffline: '',
    compareType: 1,
  });

/** The report about purchases per customer, by branch and by day. */
export const customerReport = (comparison: Comparison): Report => ({
  name: 'newApi/customerDetailAnalysisReport',
  pageName: '客单分析',
  columns: columns(),
  groups: [byBranch(), byDate('bizday')],
  params: { vioReport: 'TRUE' },
  comparison,
  timeZone: true,
});
