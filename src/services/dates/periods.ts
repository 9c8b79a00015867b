import dayjs, { type Dayjs, type ManipulateType } from 'dayjs';

/** The kind of range that a report looks at. */
export type PeriodType = '日' | '周' | '月' | '季' | '年' | '自定义' | '今年' | '去年' | (string & {});

/** The period to compare with: the previous one, or the same one a year earlier. */
export interface Comparison {
  YoYAndMoMSettings: 'MoM' | 'YoY';
  /** A day a year earlier, or the same weekday a week earlier. */
  dailyYoY: 'standard' | 'lastWeek';
  /** Compares a part of a month with the whole month before, not with the same days of it. */
  wholeMonths?: boolean;
}

/** Whether a period is compared with the year before, not with the period before. */
export const isYearOnYear = (comparison: Comparison | undefined): boolean => comparison?.YoYAndMoMSettings === 'YoY';

export const PERIOD_ON_PERIOD: Comparison = { YoYAndMoMSettings: 'MoM', dailyYoY: 'standard' };

/** Compares with the period before. A month, also a whole one, is compared with the same days of the month before. */
export const SAME_DAYS: Comparison = { ...PERIOD_ON_PERIOD, wholeMonths: false };

/** How far back the compared period lies. */
export interface Shift {
  amount: number;
  unit: ManipulateType;
}

export interface DateRange {
  start: string;
  end: string;
}

const SHIFTS: Record<string, Shift> = {
  日: { amount: 1, unit: 'day' },
  周: { amount: 1, unit: 'week' },
  月: { amount: 1, unit: 'month' },
  今年: { amount: 1, unit: 'year' },
  去年: { amount: 1, unit: 'year' },
};

export const daysIn = ({ start, end }: DateRange): number => dayjs(end).diff(dayjs(start), 'day') + 1;

/** The step to the period before; a custom range steps by its own length. */
export const shiftOf = (type: PeriodType, range: DateRange): Shift | undefined =>
  type === '自定义' ? { amount: daysIn(range), unit: 'day' } : SHIFTS[type];

/** The step that the user's own setting asks for. */
export function comparedShift(type: PeriodType, range: DateRange, setting: Comparison): Shift | undefined {
  if (!isYearOnYear(setting)) return shiftOf(type, range);
  return setting.dailyYoY === 'lastWeek' && type === '日' ? SHIFTS.周 : SHIFTS.今年;
}

export const back = (date: string | Dayjs, { amount, unit }: Shift): Dayjs => dayjs(date).subtract(amount, unit);

const isFullMonth = ({ start, end }: DateRange): boolean =>
  dayjs(start).date() === 1 && dayjs(end).isSame(dayjs(start).endOf('month'), 'day');

/** Returns the compared period. A whole month is compared with a whole month of the year before. */
export function comparedRange(type: PeriodType, range: DateRange, setting: Comparison): [Dayjs, Dayjs] | undefined {
  const shift = comparedShift(type, range, setting);
  if (!shift) return undefined;
  const [start, end] = [back(range.start, shift), back(range.end, shift)];
  const isWhole = type === '月' && (isYearOnYear(setting) ? isFullMonth(range) : setting.wholeMonths);
  return isWhole ? [start.startOf('month'), end.endOf('month')] : [start, end];
}

/** Returns a range of days as a short text: "12-24", "11-01~11-30", with the year where it isn't the current one. */
export function daysText([start, end]: readonly [string | Dayjs, string | Dayjs]): string {
  const [first, last] = [dayjs(start), dayjs(end)];
  const text = first.format(first.isSame(dayjs(), 'year') ? 'MM-DD' : 'YYYY-MM-DD');
  return first.isSame(last, 'day') ? text : `${text}~${last.format('MM-DD')}`;
}
