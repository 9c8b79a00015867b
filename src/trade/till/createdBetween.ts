import type { Dayjs } from 'dayjs';
import { formatTimeToServer, isUtc } from '#/trade/report/serverTime';

/** Days of creation, as lists of the retail service are asked for them. Each calls a span of times by a name of its own. */
export function createdBetween(from: Dayjs | string, to: Dayjs | string, times = 'time') {
  const dayOf = (day: Dayjs | string) => (typeof day === 'string' ? day : day.format('YYYY-MM-DD'));
  const [start, end] = [dayOf(from), dayOf(to)];
  const span = isUtc()
    ? { [times]: formatTimeToServer([`${start} 00:00:00`, `${end} 23:59:59`]) }
    : { date: [start, end] };
  return { date_type: 'CREATED', ...span };
}
