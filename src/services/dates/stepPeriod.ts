import dayjs, { type Dayjs } from 'dayjs';
import { monday } from '#/services/dates/duration';
import { type DateRange, daysIn, type PeriodType } from '#/services/dates/periods';

/** Periods of the calendar. A whole one ends with its last day. */
const CALENDAR: Record<string, { unit: 'week' | 'month' | 'year'; last: (date: Dayjs) => Dayjs }> = {
  周: { unit: 'week', last: (date) => monday(date).add(6, 'day').endOf('day') },
  月: { unit: 'month', last: (date) => date.endOf('month') },
  年: { unit: 'year', last: (date) => date.endOf('year') },
};

/** Returns the period after (1) or before (-1). A custom range moves by its length, any other by a day. */
export function stepPeriod(type: PeriodType, range: DateRange, direction: 1 | -1): [start: Dayjs, end: Dayjs] {
  const calendar = CALENDAR[type];
  const amount = direction * (type === '自定义' ? daysIn(range) : 1);
  const [start, end] = [range.start, range.end].map((date) => dayjs(date).add(amount, calendar?.unit ?? 'day')) as [
    Dayjs,
    Dayjs,
  ];
  return [start, calendar ? calendar.last(end) : end];
}
