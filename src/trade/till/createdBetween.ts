import type { Dayjs } from 'dayjs';
import { formatTimeToServer, isUtc } from '#/trade/report/serverTime';

/** Days of creation, as lists of the retail service are asked for them. */
export function createdBetween(from: Dayjs | string, to: Dayjs | string) {
  const [start, end] = [from, to].map((day) => (typeof day === 'string' ? day : day.format('YYYY-MM-DD')));
  const span = isUtc()
    ? { time: formatTimeToServer([`${start} 00:00:00`, `${end} 23:59:59`]) }
    : { date: [start, end] };
  return { date_type: 'CREATED', ...span };
}
