import dayjs from 'dayjs';
import { type DateRange, type PeriodType, type Shift, shiftOf } from '#/services/dates/periods';
import { sum } from '#/services/numbers/round';
import { numberOf } from '#/trade/report/figureText';
import type { ReportTable, ReportValue } from '#/trade/report/reportService';

/** A column by its name. `compare` takes both periods, `filter` one column for each combination of the filters. */
type ColumnChoice = string | { key: string; compare?: boolean; filter?: boolean };
interface ColumnFilter {
  key: string;
  value: ReportValue | ReportValue[];
}
interface ShapedTable {
  header: string[];
  /** A pair holds the figures of the current and of the compared period. */
  rows: (ReportValue | [current: number, previous: number])[][];
}

/** Takes columns from a report. A name that begins with "*" gives pairs. @public */
export function query(table: ReportTable, columns: ColumnChoice[], filters: ColumnFilter[] = []): ShapedTable {
  const suffixes = filters.reduce(
    (found, { key, value }) => found.flatMap((suffix) => [value].flat().map((each) => `${suffix}&${key}=${each}`)),
    [''],
  );
  const header = columns.flatMap((column) => {
    if (typeof column === 'string') return column;
    const name = (column.compare ? '*' : '') + column.key;
    return column.filter && suffixes.length ? suffixes.map((suffix) => name + suffix) : name;
  });
  const rows = table.rows.map((row) => {
    const cell = (name: string) => row[table.header.indexOf(name)];
    return header.map((name): ShapedTable['rows'][number][number] =>
      name.startsWith('*') ? [numberOf(cell(name.slice(1))), numberOf(cell(name))] : cell(name),
    );
  });
  return { header, rows };
}

/** Adds up each column of a table from `query`. Texts are counted. @public */
export const summarise = (rows: ShapedTable['rows']): { curr: number; prev: number }[] =>
  (rows[0] ?? []).map((_, i) => {
    const pairs = rows.map(({ [i]: cell }) => (Array.isArray(cell) ? cell : [typeof cell === 'number' ? cell : 1, 0]));
    return { curr: sum(pairs.map(([now]) => now)), prev: sum(pairs.map(([, before]) => before)) };
  });

/** The figures of a day, written as YYYYMMDD, or of an hour. */
export type DatedEntry = { date: string | number } & { [figure: string]: string | number | undefined };
/** The figures of a period. Those of the compared period have the same names followed by "Month". */
export type PeriodSummary = { details: DatedEntry[]; detailMonths: DatedEntry[] } & { [figure: string]: unknown };

/** One figure of two periods, ready for a chart: [label, previous value, current value] in date order. */
interface ComparisonSeries {
  prev: number;
  current: number;
  source: [label: string, previous: number, current: number][];
}

interface DateForm {
  /** Returns the date in the current period that a compared date corresponds to. */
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

/** Returns a series for each figure, with the compared period aligned to the current one by date. */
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
      prev: numberOf(summary[`${figure}Month`]),
      current: numberOf(summary[figure]),
      source: [],
    }),
  );

  const { details, detailMonths } = summary;
  const own = (entry: DatedEntry) => String(entry.date).padStart(2, '0');
  let lastDate = '';
  const emit = (date: string, current?: DatedEntry, previous?: DatedEntry) => {
    if (date > lastDate) lastDate = date;
    series.forEach(({ source }, i) => {
      const figure = figures[i]!;
      source.push([label(date), numberOf(previous?.[figure]), numberOf(current?.[figure])]);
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
  for (; p < detailMonths.length; p++) {
    const previous = detailMonths[p]!;
    const compared = aligned(previous.date);
    // The last days of a long month don't exist in a short one, so they keep their own dates.
    emit(compared === lastDate ? own(previous) : compared, undefined, previous);
  }
  return series;
}

/**
 * Removes the figures of days that this period doesn't have, or doesn't have yet, as 0 would be wrong. A compared
 * period may be longer.
 */
export function openAfterEnd(
  source: ComparisonSeries['source'],
  { start, end }: DateRange,
): ComparisonSeries['source'] {
  const year = Number(start.slice(0, 4));
  const isBeyond = (label: string) => {
    const day = `${year}-${label}`;
    return (day < start ? `${year + 1}-${label}` : day) > end;
  };
  return source.map(([label, previous, current]) => [
    label,
    previous,
    // Hours have no "-" in their labels.
    label.includes('-') && isBeyond(label) ? Number.NaN : current,
  ]);
}

/** Removes the zeros of hours that are still to come today, as they would look like hours without sales. */
export function openFromNow(source: ComparisonSeries['source'], { end }: Pick<DateRange, 'end'>) {
  const now = dayjs();
  const isToCome = (label: string) => /^\d\d?(:|$)/.test(label) && Number.parseInt(label, 10) > now.hour();
  if (!now.isSame(end, 'day')) return source;
  return source.map(([label, previous, current]): (typeof source)[number] => [
    label,
    previous,
    current === 0 && isToCome(label) ? Number.NaN : current,
  ]);
}
