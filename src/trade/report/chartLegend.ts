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

/** The period that figures are compared with. */
export interface Against {
  /** Whether the compared period is the same one of the year before, instead of the period before. */
  isYoY: boolean;
  /** The first and the last day. Absent if another service chooses the period. */
  days?: Parameters<typeof daysText>[0];
}

/** Returns the compared period. Without `comparison` another service chooses its days. */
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

/** Returns the header row of a chart that compares a period with the one before, or with a base period. */
export function formatChartLegend(type: PeriodType, title: string, baseMode = false): [title: string, ...Labels] {
  if (baseMode) return [title, $t({ defaultMessage: '基期' }), $t({ defaultMessage: '当前期' })];
  return [title, ...(named()[type] ?? labelsOf(type))];
}

/** Returns the compared days. If another service chooses them, only a comparison of single days is certain. */
export function comparedDays(query: DateRange & { type: PeriodType }, { days }: Partial<Against> = {}) {
  const compared = days ?? (query.type === '日' ? comparedRange(query.type, query, PERIOD_ON_PERIOD) : undefined);
  return compared && daysText(compared);
}

/** Returns the names of both periods, with their days if these are known. */
export const periodNames = (query: DateRange & { type: PeriodType }, against?: Against): Labels => [
  comparedDays(query, against) ?? formatChartLegend(query.type, '')[1],
  daysText([query.start, query.end]),
];
