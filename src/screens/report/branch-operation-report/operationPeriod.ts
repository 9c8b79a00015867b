import dayjs, { type Dayjs } from 'dayjs';
import { monday } from '#/services/dates/duration';
import { back, type DateRange, type Shift } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

/** The periods of the operation reports, as screens pass them on. */
export type PeriodGroup = 1 | 2 | 3 | 4 | 5 | 6;

export const dateGroups = (): Option<PeriodGroup>[] => [
  { value: 1, label: $t({ defaultMessage: '本日' }) },
  { value: 2, label: $t({ defaultMessage: '昨日' }) },
  { value: 3, label: $t({ defaultMessage: '本周' }) },
  { value: 4, label: $t({ defaultMessage: '上周' }) },
  { value: 5, label: $t({ defaultMessage: '本月' }) },
  { value: 6, label: $t({ defaultMessage: '上月' }) },
];

export interface OperationPeriod {
  group: PeriodGroup;
  now: DateRange;
  /** The compared period. */
  before: DateRange;
}

const day: Shift = { amount: 1, unit: 'day' };
const week: Shift = { amount: 1, unit: 'week' };
const month: Shift = { amount: 1, unit: 'month' };

/** The days of each period, and the distance of the compared ones. */
const PERIODS: Record<PeriodGroup, (today: Dayjs) => [start: Dayjs, end: Dayjs, shift: Shift]> = {
  1: (today) => [today, today, day],
  2: (today) => [back(today, day), back(today, day), day],
  3: (today) => [monday(today), today, week],
  4: (today) => [back(monday(today), week), back(monday(today), day), week],
  5: (today) => [today.startOf('month'), today, month],
  6: (today) => [back(today, month).startOf('month'), back(today, month).endOf('month'), month],
};

const range = (start: Dayjs, end: Dayjs): DateRange => ({
  start: start.format('YYYY-MM-DD'),
  end: end.format('YYYY-MM-DD'),
});

export function operationPeriod(group: PeriodGroup, today = dayjs()): OperationPeriod {
  const [start, end, shift] = PERIODS[group](today);
  return { group, now: range(start, end), before: range(back(start, shift), back(end, shift)) };
}
