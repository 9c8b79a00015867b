import dayjs, { type Dayjs } from 'dayjs';
import quarterOfYear from 'dayjs/plugin/quarterOfYear';
import { PRESET } from '#/services/dates/presets';

dayjs.extend(quarterOfYear);

/** A date preset: the number of a list filter, or the word of a report. */
export type DatePreset = number | string | undefined;
type Range = [start: Dayjs, end: Dayjs];

/** Returns the last second of today, "YYYY-MM-DD HH:mm:ss". */
export const endOfToday = (): string => dayjs().format('YYYY-MM-DD 23:59:59');

/** Returns the Monday of the week in any language. */
export const monday = (now: Dayjs): Dayjs => now.subtract((now.day() + 6) % 7, 'day').startOf('day');
const daysBack =
  (days: number) =>
  (now: Dayjs): Range => [now.subtract(days, 'day').startOf('day'), now];
const wholeDay =
  (away: number) =>
  (now: Dayjs): Range => [now.add(away, 'day').startOf('day'), now.add(away, 'day').endOf('day')];
const threeDays = daysBack(3);
const today = daysBack(0);
const thisWeek = (now: Dayjs): Range => [monday(now), now];
const thisMonth = (now: Dayjs): Range => [now.startOf('month'), now];
const whole =
  (unit: 'month' | 'quarter', back: number) =>
  (now: Dayjs): Range => {
    const within = now.subtract(unit === 'quarter' ? back * 3 : back, 'month');
    return [within.startOf(unit), within.endOf(unit)];
  };

const PRESETS: Record<string, (now: Dayjs) => Range> = {
  [PRESET.threeDays]: threeDays,
  [PRESET.week]: daysBack(7),
  [PRESET.month]: (now) => [now.subtract(1, 'month').startOf('day'), now],
  [PRESET.today]: today,
  日: today,
  天: today,
  [PRESET.thisWeek]: thisWeek,
  周: thisWeek,
  [PRESET.thisMonth]: thisMonth,
  月: thisMonth,
  年: (now) => [now.startOf('year'), now],
  [PRESET.lastMonth]: whole('month', 1),
  [PRESET.thisQuarter]: whole('quarter', 0),
  [PRESET.lastQuarter]: whole('quarter', 1),
  [PRESET.tomorrow]: wholeDay(1),
  [PRESET.dayAfterTomorrow]: wholeDay(2),
  [PRESET.yesterday]: wholeDay(-1),
  [PRESET.fifteenDays]: daysBack(15),
};

/** Returns the range of a preset. An unknown preset is the last three days. */
export const presetRange = (preset: DatePreset, now = dayjs()): Range => (PRESETS[String(preset)] ?? threeDays)(now);

/**
 * Returns a range that begins at the earliest day that the user may query, or later. `clamped` tells that it was cut.
 */
export function notBefore(
  [start, end]: Range,
  dateFrom: string | undefined,
  now = dayjs(),
): { range: Range; clamped: boolean } {
  const earliest = dateFrom ? dayjs(dateFrom).startOf('day') : undefined;
  if (!earliest?.isAfter(start)) return { range: [start, end], clamped: false };
  return { range: [earliest, earliest.isAfter(end) ? now.startOf('day') : end], clamped: true };
}

/** Gregorian months of average length. */
const MONTH_DAYS = 30.436875;

/** Many branches may be asked about for three months, fifty or fewer for a year. */
export const tooLong = ({ start, end }: { start: string; end: string }, branches: number): boolean =>
  dayjs(end).diff(dayjs(start), 'day') / MONTH_DAYS > (branches > 50 ? 3 : 12);
