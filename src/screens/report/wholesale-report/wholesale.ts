import { SAME_DAYS } from '#/services/dates/periods';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { amount, count } from '#/trade/report/measures';
import type { Report, ReportGroup } from '#/trade/report/report';

/** The report about sales to wholesale clients, and the profit from them. */
export function wholesale(groups: readonly ReportGroup[]): Report {
  const right = costRight('商品批发成本');
  return {
    name: 'wholesaleAnalysis',
    columns: [
      amount('money', $t({ defaultMessage: '批发销售额' })),
      count('qty', $t({ defaultMessage: '批发销售量' })),
      amount('profit', $t({ defaultMessage: '批发毛利' }), right),
      {
        key: 'profitRate',
        name: $t({ defaultMessage: '批发毛利率' }),
        unit: 'fraction',
        quotientOf: ['profit', 'money'],
        ...right,
      },
      amount('cost', $t({ defaultMessage: '批发成本' }), right),
      amount('bookDetailMoney', $t({ defaultMessage: '批发订单金额' })),
    ],
    groups,
    // The regions whose clients the user serves.
    params: { regionNums: getSession().user.regions.map(({ regionNum }) => regionNum) },
    comparison: SAME_DAYS,
    addsRows: true,
  };
}
