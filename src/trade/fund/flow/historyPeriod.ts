import dayjs from 'dayjs';
import type { DateQueryValue } from '#/components/filter/Queries';
import { presetRange } from '#/services/dates/duration';
import type { PeriodType } from '#/services/dates/periods';

/** The history ends yesterday. So a day means yesterday, and on Mondays a week means the last one. */
export function historyPeriod(type: PeriodType, today = dayjs()): DateQueryValue {
  const daysAgo = (days: number) => today.subtract(days, 'day').format('YYYY-MM-DD');
  if (type === '日') return { type, start: daysAgo(1), end: daysAgo(1) };
  if (type === '周' && today.day() === 1) return { type, start: daysAgo(7), end: daysAgo(1) };
  const [start, end] = presetRange(type, today);
  return { type, start: start.format('YYYY-MM-DD'), end: end.format('YYYY-MM-DD') };
}
