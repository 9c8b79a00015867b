import { SAME_DAYS } from '#/services/dates/periods';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import type { Report, ReportGroup } from '#/trade/report/report';

/** What was sold to wholesale clients, and what was earned with it. */
export function wholesale(groups: readonly ReportGroup[]): Report {
  const right = costRight('商品批发成本');
  return {
    name: 'wholesaleAnalysis',
    columns: [
      { key: 'money', name: $t({ defaultMessage: '批发销售额' }), precision: 2 },
      { key: 'qty', name: $t({ defaultMessage: '批发销售量' }), precision: 0 },
      { key: 'profit', name: $t({ defaultMessage: '批发毛利' }), precision: 2, ...right },
      {
        key: 'profitRate',
        name: $t({ defaultMessage: '批发毛利率' }),
        unit: 'fraction',
        quotientOf: ['profit', 'money'],
        ...right,
      },
      { key: 'cost', name: $t({ defaultMessage: '批发成本' }), precision: 2, ...right },
      { key: 'bookDetailMoney', name: $t({ defaultMessage: '批发订单金额' }), precision: 2 },
    ],
    groups,
    // The regions whose clients the user serves.
    params: { regionNums: getSession().user.regions.map(({ regionNum }) => regionNum) },
    comparison: SAME_DAYS,
    addsRows: true,
  };
}
