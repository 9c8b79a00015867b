import dayjs, { type Dayjs } from 'dayjs';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Refuses a query that begins before the earliest day the user may see. */
export function checkDataQuery(date: string | Date | Dayjs): void {
  const { dateFrom } = getSession().user;
  const earliest = dateFrom ? dayjs(dateFrom).startOf('day') : undefined;
  if (earliest?.isAfter(date))
    throw new Error($t({ defaultMessage: '系统允许最早查询时间为{date}' }, { date: earliest.format('YYYY-MM-DD') }));
}
