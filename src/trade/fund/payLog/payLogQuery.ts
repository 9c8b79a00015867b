import dayjs from 'dayjs';
import { presetRange } from '#/services/dates/duration';
import type { DateRange } from '#/services/dates/periods';
import type { PayLogQuery } from '#/services/fund/trelixPayLogService';
import type { Option } from '#/services/text/sharedEnums';

/** The filter of a list of payments. */
export interface PayLogFilter {
  /** An empty list means all merchants on offer. */
  merchants?: Option<number | string>[];
  payTypes?: Option[];
  /** Codes; -2 means any. */
  pay: number;
  reverse: number;
  refunded: number;
  /** 1 settled, 2 not yet, 0 both. */
  settlement: number;
}

export const ANY = -2;
export const usualPayLogFilter: PayLogFilter = { pay: ANY, reverse: ANY, refunded: ANY, settlement: 0 };

/** "YYYY-MM-DD HH:mm", as the page for periods writes it. */
const MINUTES = 'YYYY-MM-DD HH:mm';

/** From the beginning of the day, the week or the month to the end of today. */
export const quickPeriod = (type: '日' | '周' | '月', now = dayjs()): DateRange => ({
  start: presetRange(type, now)[0].startOf('day').format(MINUTES),
  end: now.endOf('day').format(MINUTES),
});

/** Whether a period includes yesterday or today, whose payments the service reads live. */
const isRealtime = ({ start, end }: DateRange, now: dayjs.Dayjs): boolean =>
  !dayjs(start).isAfter(now.endOf('day')) && !dayjs(end).isBefore(now.subtract(1, 'day').startOf('day'));

const LONGEST_DAYS = 10;

/** Live periods are limited to ten days, one of which may have 25 hours. */
export const isTooLong = (period: DateRange, now = dayjs()): boolean =>
  isRealtime(period, now) && dayjs(period.end).diff(period.start, 'day', true) > LONGEST_DAYS;

const only = (code: number): number[] | undefined => (code === ANY ? undefined : [code]);

/** Returns the query. An empty list of merchants must not be sent, as the service would answer for all shops. */
export function payLogQuery(
  period: DateRange,
  offered: readonly (number | string)[],
  { merchants = [], payTypes = [], pay, reverse, refunded, settlement }: PayLogFilter,
  now = dayjs(),
): PayLogQuery & { sub_app_ids: (number | string)[]; date_from: string; date_to: string } {
  return {
    date_from: `${period.start}:00`,
    // Includes the whole last minute.
    date_to: `${period.end}:59`,
    sub_app_ids: merchants.length ? merchants.map(({ value }) => value) : [...offered],
    pay_types: payTypes.length ? payTypes.map(({ value }) => value) : undefined,
    pay_states: only(pay),
    reverse_states: only(reverse),
    refunded_states: only(refunded),
    realtime: isRealtime(period, now),
    settlement_flag: settlement ? settlement === 1 : undefined,
  };
}
