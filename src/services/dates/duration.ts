import dayjs, { type Dayjs } from 'dayjs';
import quarterOfYear from 'dayjs/plugin/quarterOfYear';

dayjs.extend(quarterOfYear);

/** A date preset: the number of a list filter, or the word of a report. */
export type DatePreset = number | string | undefined;
type Range = [start: Dayjs, end: Dayjs];

/** The Monday of the week, whatever the language counts from. */
export const monday = (now: Dayjs): Dayjs => now.subtract((now.day() + 6) % 7, 'day').startOf('day');
const daysBack =
  (days: number) =>
  (now: Dayjs): Range => [now.subtract(days, 'day').startOf('day'), now];
const wholeDay =
  (away: number) =>
  (now: Dayjs): Range => [now.add(away, 'day').startOf('day'), now.add(away, 'day').endOf('day')];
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
  1: daysBack(3),
  2: daysBack(7),
  3: (now) => [now.subtract(1, 'month').startOf('day'), now],
  4: today,
  日: today,
  天: today,
  5: thisWeek,
  周: thisWeek,
  6: thisMonth,
  月: thisMonth,
  年: (now) => [now.startOf('year'), now],
  7: whole('month', 1),
  8: whole('quarter', 0),
  9: whole('quarter', 1),
  10: wholeDay(1),
  11: wholeDay(2),
  12: wholeDay(-1),
  13: daysBack(15),
};

/** The range that a preset stands for; an unknown one is the last three days. */
export const presetRange = (preset: DatePreset, now = dayjs()): Range => (PRESETS[String(preset)] ?? PRESETS[1]!)(now);

/** A range kept behind the earliest day that the user may query; `clamped` when it reached further back. */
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
