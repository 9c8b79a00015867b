import dayjs from 'dayjs';
import type { DateQueryValue } from '#/components/filter/Queries';
import { comparedRange, type DateRange, daysIn, SAME_DAYS } from '#/services/dates/periods';
import { round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { type Option, valuesOf } from '#/services/text/sharedEnums';
import { numberOf } from '#/trade/report/figureText';
import { figureOf, pairIn } from '#/trade/report/loadReport';
import type { Figure, ReportColumn } from '#/trade/report/report';
import { type ReportRecord, type ReportTable, recordsOf } from '#/trade/report/reportService';

/** The period and the stores of a dashboard. */
export interface MallAnalysisQuery extends DateQueryValue {
  /** An empty list means all stores of the mall. */
  stores: readonly Option<number>[];
}

const DAY = 'YYYY-MM-DD';

/** Today in all stores. */
export function mallToday(): MallAnalysisQuery {
  const today = dayjs().format(DAY);
  return { start: today, end: today, type: '日', stores: [] };
}
/** Today in the store that the user works for. A store that the mall doesn't know has no figures. */
export function ownToday(): MallAnalysisQuery {
  const { branchName, branchUserCenterId = 0 } = getSession().user;
  return { ...mallToday(), stores: [{ label: branchName, value: branchUserCenterId }] };
}

/** Periods as the mall calls them. */
const dateTypeMap: Record<string, string> = { 日: 'DAY', 周: 'WEEK', 月: 'MONTH', 自定义: 'CUSTOM' };

// Figures that the mall compares itself

type Basis = 'Paid' | 'Created';
/** From and to, by the time of payment or by that of the order. */
type PeriodFields = { [Field in `filter${Basis}At${'Start' | 'End'}`]?: string };

export interface ComparedRequest extends PeriodFields {
  filterDateRange: string;
  filterBranchIds: number[];
  filterCycleCompare: boolean;
  filterDataFill: boolean;
  /** "HIDDEN" leaves the column out: figures are summed over hours, or over days. */
  groupByHour?: 'HIDDEN';
  groupByYearMonthDay?: 'HIDDEN';
}

const isDay = ({ type }: MallAnalysisQuery): boolean => type === '日';

/** Divides a day into hours, and longer periods into days. The answer holds both periods. */
export const comparedRequest = (query: MallAnalysisQuery, basis: Basis): ComparedRequest => ({
  [`filter${basis}AtStart`]: `${query.start} 00:00:00`,
  [`filter${basis}AtEnd`]: `${query.end} 23:59:59`,
  filterDateRange: dateTypeMap[query.type] ?? 'CUSTOM',
  filterBranchIds: valuesOf(query.stores),
  filterCycleCompare: true,
  filterDataFill: true,
  [isDay(query) ? 'groupByYearMonthDay' : 'groupByHour']: 'HIDDEN',
});
export const timeColumnOf = (query: MallAnalysisQuery): string =>
  isDay(query) ? 'groupByHour' : 'groupByYearMonthDay';

/** Reads a figure of both periods from such an answer. The mall leaves out figures of 0. */
export function figureIn({ header, rows, summary }: ReportTable, time: string, column: ReportColumn): Figure {
  const [whole = {}] = recordsOf({ header, rows: summary ? [summary] : [] });
  const pair = (record: ReportRecord) => pairIn(record, column).map(numberOf) as [number, number];
  const points = recordsOf({ header, rows }).map((row) => [String(row[time] ?? ''), ...pair(row)] as const);
  return figureOf(column, pair(whole), points);
}

// Figures that are compared here

/** The period before, which the mall also compares its own figures with. */
export function rangeBefore({ type, start, end }: DateQueryValue): DateRange {
  const [from, to] = comparedRange(type, { start, end }, SAME_DAYS)!;
  return { start: from.format(DAY), end: to.format(DAY) };
}

/** Pairs each day of the period with the day that it is compared with. */
export function pairedDays(query: DateQueryValue): [day: string, before: string][] {
  const from = rangeBefore(query).start;
  return Array.from({ length: daysIn(query) }, (_, place) => [
    dayjs(query.start).add(place, 'day').format(DAY),
    dayjs(from).add(place, 'day').format(DAY),
  ]);
}

/** The figures of one day, by the keys of their columns. */
type DayFigures = (day: string) => Readonly<Record<string, number>>;

/** Compares the days of a period with those before. A day without records counts as 0. */
export function comparedByDay(
  query: DateQueryValue,
  columns: readonly ReportColumn[],
  [now, before]: readonly [DayFigures, DayFigures],
): Figure[] {
  const days = pairedDays(query).map(
    ([day, earlier]) => [day.slice('YYYY-'.length), before(earlier), now(day)] as const,
  );
  return columns.map((column) => {
    const points = days.map(([label, ...both]) => [label, ...both.map((figures) => figures[column.key] ?? 0)] as const);
    const total = (period: 1 | 2) => round(sum(points.map((point) => point[period])), 2);
    return figureOf(column, [total(1), total(2)], points as [string, unknown, unknown][]);
  });
}
