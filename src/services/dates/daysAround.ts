import dayjs, { type Dayjs } from 'dayjs';
import { serverNow } from '#/services/http/serverClock';

/** A page size that holds all documents of one kind that a user makes in these days. */
export const MOST_A_DAY = 1000;

/**
 * Returns the days in which a list shows what was sent at a time. It includes the days around it, as the back office's
 * clock may be on the other side of midnight. The search may come much later.
 */
export const daysAround = (at = serverNow()): [before: Dayjs, after: Dayjs] => [
  dayjs(at).subtract(1, 'day'),
  dayjs(at).add(1, 'day'),
];

/** The first and the last second by which most lists are asked. */
export interface ListedTimes {
  dateFrom: string;
  dateTo: string;
}

/** Returns the days around a time. */
export function timesAround(at?: number): ListedTimes {
  const [before, after] = daysAround(at);
  return { dateFrom: before.format('YYYY-MM-DD 00:00:00'), dateTo: after.format('YYYY-MM-DD 23:59:59') };
}

/**
 * Returns the days in which a list shows a document with a known number, as lists are always read for some days. One
 * that was saved on this device may not have its time yet, and may have waited here for weeks.
 */
export function timesSince(createTime?: string): ListedTimes {
  const made = createTime ? dayjs(createTime) : dayjs(serverNow()).subtract(1, 'month');
  return { dateFrom: timesAround(made.valueOf()).dateFrom, dateTo: timesAround().dateTo };
}
