import dayjs from 'dayjs';

/** More documents of one kind than somebody makes in these days. */
export const MOST_A_DAY = 1000;

/** When a document of today was made, as its list is asked: around midnight the back office may be a day ahead or behind. */
export function aroundToday(): { dateFrom: string; dateTo: string } {
  const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');
  return { dateFrom: `${day(-1)} 00:00:00`, dateTo: `${day(1)} 23:59:59` };
}
