import {
  type Comparison,
  comparedRange,
  type DateRange,
  daysText,
  isYearOnYear,
  PERIOD_ON_PERIOD,
  type PeriodType,
} from '#/services/dates/periods';
import { $t } from '#/services/text/intl';

type Labels = [previous: string, current: string];

/** What figures are set against. */
export interface Against {
  /** Whether figures are set against the same period of the year before, not against the period before. */
  isYoY: boolean;
  /** The first and the last day, unless another service has chosen them. */
  days?: Parameters<typeof daysText>[0];
}

/** What a period is set against; without a comparison the days are those of another service. */
export const againstOf = (query: DateRange & { type: PeriodType }, comparison: Comparison | undefined): Against => ({
  isYoY: isYearOnYear(comparison),
  days: comparison && comparedRange(query.type, query, comparison),
});

const calendarYear = (): Labels => [$t({ defaultMessage: '往年' }), $t({ defaultMessage: '当年' })];

const named = (): Record<string, Labels> => ({
  自定义: [$t({ defaultMessage: '上周期' }), $t({ defaultMessage: '本周期' })],
  日: [$t({ defaultMessage: '昨日' }), $t({ defaultMessage: '本日' })],
  今年: calendarYear(),
  去年: calendarYear(),
});

const units = (): Record<string, string> => ({
  周: $t({ defaultMessage: '周' }),
  月: $t({ defaultMessage: '月' }),
  季: $t({ defaultMessage: '季' }),
  年: $t({ defaultMessage: '年' }),
});

function labelsOf(type: PeriodType): Labels {
  const unit = units()[type] ?? type;
  return [$t({ defaultMessage: '上 {unit}' }, { unit }), $t({ defaultMessage: '本 {unit}' }, { unit })];
}

/** The header row of a chart that sets a period against the one before, or against a base period. */
export function formatChartLegend(type: PeriodType, title: string, baseMode = false): [title: string, ...Labels] {
  if (baseMode) return [title, $t({ defaultMessage: '基期' }), $t({ defaultMessage: '当前期' })];
  return [title, ...(named()[type] ?? labelsOf(type))];
}

/** The compared days. Of a period that another service has chosen only a single day is known for sure. */
export function comparedDays(query: DateRange & { type: PeriodType }, { days }: Partial<Against> = {}) {
  const compared = days ?? (query.type === '日' ? comparedRange(query.type, query, PERIOD_ON_PERIOD) : undefined);
  return compared && daysText(compared);
}

/** Names both periods by their days, as far as they are known. */
export const periodNames = (query: DateRange & { type: PeriodType }, against?: Against): Labels => [
  comparedDays(query, against) ?? formatChartLegend(query.type, '')[1],
  daysText([query.start, query.end]),
];
