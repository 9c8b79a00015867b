import dayjs from 'dayjs';

/** When a document of today was made, as its list is asked: around midnight the back office may be a day ahead or behind. */
export function aroundToday(): { dateFrom: string; dateTo: string } {
  const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');
  return { dateFrom: `${day(-1)} 00:00:00`, dateTo: `${day(1)} 23:59:59` };
}
