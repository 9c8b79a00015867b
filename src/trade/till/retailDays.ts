import type { Dayjs } from 'dayjs';
import { isUtc, wholeDaysToServer } from '#/trade/report/serverTime';

type Day = Dayjs | string;
const dayOf = (day: Day): string => (typeof day === 'string' ? day : day.format('YYYY-MM-DD'));

/** Returns a period for lists of the retail service: as days, or in server time under the name `times`. */
export function retailDays(from: Day, to: Day, times: string) {
  const [start, end] = [dayOf(from), dayOf(to)];
  return isUtc() ? { [times]: wholeDaysToServer({ start, end }) } : { date: [start, end] };
}

export const createdBetween = (from: Day, to: Day, times = 'time') => ({
  date_type: 'CREATED',
  ...retailDays(from, to, times),
});
