import dayjs, { type Dayjs } from 'dayjs';
import { serverNow } from '#/services/http/serverClock';

/** More documents of one kind than somebody makes in these days. */
export const MOST_A_DAY = 1000;

/**
 * The days in which a list shows what was sent at a time: around midnight the back office may be a day ahead or behind.
 * Somebody may look for it much later.
 */
export const daysAround = (at = serverNow()): [before: Dayjs, after: Dayjs] => [
  dayjs(at).subtract(1, 'day'),
  dayjs(at).add(1, 'day'),
];

/** The days around a time, as the first and the last second by which most lists are asked. */
export function timesAround(at?: number): { dateFrom: string; dateTo: string } {
  const [before, after] = daysAround(at);
  return { dateFrom: before.format('YYYY-MM-DD 00:00:00'), dateTo: after.format('YYYY-MM-DD 23:59:59') };
}
