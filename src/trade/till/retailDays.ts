import type { Dayjs } from 'dayjs';
import { isUtc, wholeDaysToServer } from '#/trade/report/serverTime';

type Day = Dayjs | string;
const dayOf = (day: Day): string => (typeof day === 'string' ? day : day.format('YYYY-MM-DD'));

/** Days as the lists of the retail service are asked for them. Each calls a span of times by a name of its own. */
export function retailDays(from: Day, to: Day, times: string) {
  const [start, end] = [dayOf(from), dayOf(to)];
  return isUtc() ? { [times]: wholeDaysToServer({ start, end }) } : { date: [start, end] };
}

export const createdBetween = (from: Day, to: Day, times = 'time') => ({
  date_type: 'CREATED',
  ...retailDays(from, to, times),
});
