import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { reportRight } from '#/trade/report/ReportRight';
import type { ReportColumn } from '#/trade/report/report';
import type { ReportTable } from '#/trade/report/reportService';

export const WHOLESALE = 'wholesaleAnalysis';

export const wholesaleRight = reportRight('批发分析');

export const wholesaleColumns = (): ReportColumn[] => [
  { key: 'money', name: $t({ defaultMessage: '批发销售额' }), precision: 2 },
  { key: 'qty', name: $t({ defaultMessage: '批发销售量' }), precision: 0 },
  { key: 'profit', name: $t({ defaultMessage: '批发毛利' }), precision: 2, ...costRight('商品批发成本') },
  { key: 'profitRate', name: $t({ defaultMessage: '批发毛利率' }), unit: 'fraction', ...costRight('商品批发成本') },
  { key: 'cost', name: $t({ defaultMessage: '批发成本' }), precision: 2, ...costRight('商品批发成本') },
  { key: 'bookDetailMoney', name: $t({ defaultMessage: '批发订单金额' }), precision: 2 },
];

/** The regions whose clients the user serves. */
export const ownRegionNums = (): number[] => getSession().user.regions.map(({ regionNum }) => regionNum);

/** The sums of a table with the margin of each whole period, in place of its days' margins added up. */
export function withWholeMargin({ header, summary, ...table }: ReportTable): ReportTable {
  const sumOf = (name: string) => Number(summary[header.indexOf(name)]) || 0;
  const margin = (mark: string) => {
    const money = sumOf(`${mark}money`);
    return money ? sumOf(`${mark}profit`) / money : 0;
  };
  return {
    ...table,
    header,
    summary: summary.map((total, i) => {
      const [, mark] = /^(\*?)profitRate$/.exec(header[i] ?? '') ?? [];
      return mark === undefined ? total : margin(mark);
    }),
  };
}
