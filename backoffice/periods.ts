import dayjs, { type Dayjs } from 'dayjs';

/** Returns the days of a period. */
export function daysBetween(from: string | Dayjs, to: string | Dayjs): Dayjs[] {
  const first = dayjs(from).startOf('day');
  return Array.from({ length: dayjs(to).diff(first, 'day') + 1 }, (_, i) => first.add(i, 'day'));
}

/** Returns the days of a period and of the one to compare with, which for a month is the whole month before. */
export function periodsOf({ dateFrom, dateTo, dateRange }: { dateFrom: string; dateTo: string; dateRange?: string }) {
  const days = daysBetween(dateFrom, dateTo);
  if (dateRange === '月') {
    const before = dayjs(dateFrom).subtract(1, 'month');
    return { days, earlier: daysBetween(before.startOf('month'), before.endOf('month')) };
  }
  const distance = dateRange === '周' ? 7 : days.length;
  return { days, earlier: days.map((day) => day.subtract(distance, 'day')) };
}

/** The fields of queries that compare two periods. */
export const SUMMARY_QUERY = ['branchNums', 'dateFrom', 'dateTo', 'dateType', 'dateRange', 'queryMonth'] as const;
