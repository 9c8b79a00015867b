import dayjs from 'dayjs';
import { type DateRange, type PeriodType, type Shift, shiftOf } from '#/services/dates/periods';
import { numberOf } from '#/trade/report/figureText';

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
