import dayjs from 'dayjs';
import { type PeriodType, type Shift, shiftOf } from '#/services/dates/periods';
import { sum } from '#/services/numbers/round';
import { isEmpty, type ReportTable, type ReportValue } from '#/trade/report/reportService';

/** A column to take from a table: by name, or its compared period, or one column for each combination of filters. */
export type ColumnChoice = string | { key: string; compare?: boolean; filter?: boolean };
export interface ShapingFilter {
  key: string;
  value: ReportValue | ReportValue[];
}

/** A value, or a pair of the current and the compared period. */
export type ShapedValue = ReportValue | [current: number, previous: number];
export interface ShapedTable {
  header: string[];
  rows: ShapedValue[][];
}

/** The back office sends some figures as texts. */
const numeric = (value: ReportValue): number => sum([value]);

/** One suffix for every combination of filter values: "&k=a&t=1", "&k=b&t=1". */
const combinations = (filters: ShapingFilter[]): string[] =>
  filters.length
    ? filters.reduce(
        (suffixes, { key, value }) =>
          suffixes.flatMap((suffix) => [value].flat().map((each) => `${suffix}&${key}=${each}`)),
        [''],
      )
    : [];

/** Takes columns out of a report; a name that begins with "*" gives pairs of both periods. */
export function query(table: ReportTable, columns: ColumnChoice[], filters: ShapingFilter[] = []): ShapedTable {
  const suffixes = combinations(filters);
  const header = columns.flatMap((column) => {
    if (typeof column === 'string') return column;
    const name = (column.compare ? '*' : '') + column.key;
    return column.filter && suffixes.length ? suffixes.map((suffix) => name + suffix) : name;
  });
  const at = new Map(table.header.map((name, i) => [name, i]));
  const value = (row: ReportValue[], name: string) => row[at.get(name) ?? -1];
  const rows = table.rows.map((row) =>
    header.map(
      (name): ShapedValue =>
        name.startsWith('*') ? [numeric(value(row, name.slice(1))), numeric(value(row, name))] : value(row, name),
    ),
  );
  return { header, rows };
}

interface TableChoice {
  /** Stands in for what a row lacks. */
  defaultValue?: ReportValue;
  /** Keeps columns that the report doesn't have. */
  fillColumn?: boolean;
}

export function queryReport(table: ReportTable, names: string[], { defaultValue, fillColumn }: TableChoice = {}) {
  const at = new Map(table.header.map((name, i) => [name, i]));
  const header = fillColumn ? names : names.filter((name) => at.has(name));
  const total = (name: string) => (table.summary[at.get(name) ?? -1] || 0) as number;
  return {
    header,
    rows: table.rows.map((row) =>
      header.map((name) => {
        const value = row[at.get(name) ?? -1];
        return isEmpty(value) ? defaultValue : value;
      }),
    ),
    summary: header.map(total),
    summaryRow: Object.fromEntries(names.filter((name) => at.has(name)).map((name) => [name, total(name)])),
  };
}

export interface ColumnTotal {
  curr: number;
  prev: number;
}

/** Adds a shaped table up, column by column; texts are counted. */
export function summarise(rows: ShapedValue[][]): ColumnTotal[] {
  const totals: ColumnTotal[] = [];
  for (const row of rows) {
    row.forEach((value, i) => {
      totals[i] ??= { curr: 0, prev: 0 };
      const total = totals[i];
      if (Array.isArray(value)) {
        total.curr = sum([total.curr, value[0]]);
        total.prev = sum([total.prev, value[1]]);
      } else total.curr = sum([total.curr, typeof value === 'number' ? value : 1]);
    });
  }
  return totals;
}

/** The figures of one date: a day written YYYYMMDD, or an hour of the day. */
export type DatedEntry = { date: string | number } & { [figure: string]: string | number | undefined };
/** Figures of a period, with those of the compared one under the same names and "Month". */
export type PeriodSummary = { details: DatedEntry[]; detailMonths: DatedEntry[] } & { [figure: string]: unknown };

/** One figure of two periods, ready for a chart: [label, previous value, current value] in date order. */
interface ComparisonSeries {
  prev: number;
  current: number;
  source: [label: string, previous: number, current: number][];
}

interface DateForm {
  /** The date of the current period on which a compared date falls. */
  aligned: (date: string | number) => string;
  label: (date: string) => string;
}

const hours: DateForm = {
  aligned: (date) => String(date).padStart(2, '0'),
  label: (date) => date,
};

const days = ({ amount, unit }: Shift): DateForm => ({
  aligned: (date) => dayjs(String(date)).add(amount, unit).format('YYYYMMDD'),
  label: (date) => dayjs(date).format('MM-DD'),
});

const dateForm = (type: PeriodType, start: string, end: string, hourly: boolean): DateForm => {
  if (type === '自定义' || type === '月' || type === '周') return days(shiftOf(type, { start, end })!);
  return hourly ? hours : days({ amount: 1, unit: 'day' });
};

/** Lays the compared period under the current one, date by date, one series a figure. */
export function formatComparison(
  figures: string[],
  summary: PeriodSummary,
  start: string,
  end: string,
  type: PeriodType,
  hourly = true,
): ComparisonSeries[] {
  const { aligned, label } = dateForm(type, start, end, hourly);
  const series = figures.map(
    (figure): ComparisonSeries => ({
      prev: summary[`${figure}Month`] as number,
      current: summary[figure] as number,
      source: [],
    }),
  );

  const { details, detailMonths } = summary;
  const own = (entry: DatedEntry) => String(entry.date).padStart(2, '0');
  let lastDate = '';
  const emit = (date: string, current?: DatedEntry, previous?: DatedEntry) => {
    lastDate = date;
    series.forEach(({ source }, i) => {
      const figure = figures[i]!;
      source.push([label(date), Number(previous?.[figure] ?? 0), Number(current?.[figure] ?? 0)]);
    });
  };

  let [c, p] = [0, 0];
  while (c < details.length && p < detailMonths.length) {
    const [current, previous] = [details[c]!, detailMonths[p]!];
    const [date, compared] = [own(current), aligned(previous.date)];
    if (compared < date) emit(compared, undefined, previous);
    else emit(date, current, compared === date ? previous : undefined);
    if (date <= compared) c++;
    if (compared <= date) p++;
  }
  for (; c < details.length; c++) emit(own(details[c]!), details[c]);
  // The ends of a long month fall on one day of a short one: that day is one point.
  for (; p < detailMonths.length; p++) {
    const compared = aligned(detailMonths[p]!.date);
    if (compared !== lastDate) emit(compared, undefined, detailMonths[p]);
  }
  return series;
}
