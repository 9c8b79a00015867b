import dayjs, { type Dayjs } from 'dayjs';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

const earliestDay = (): Dayjs | undefined => {
  const { dateFrom } = getSession().user;
  return dateFrom ? dayjs(dateFrom).startOf('day') : undefined;
};

/** Whether a day lies before the earliest one that the user may see. */
export const isTooEarly = (date: string | Date | Dayjs): boolean => !!earliestDay()?.isAfter(date);

/** Throws for a query that begins before the earliest day that the user may see. */
export function checkDataQuery(date: string | Date | Dayjs): void {
  if (isTooEarly(date))
    throw new Error(
      $t({ defaultMessage: '系统允许最早查询时间为{date}' }, { date: earliestDay()!.format('YYYY-MM-DD') }),
    );
}
