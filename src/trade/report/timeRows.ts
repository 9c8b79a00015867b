import dayjs from 'dayjs';
import type { PeriodType } from '#/services/dates/periods';
import type { Report, ReportGroup } from '#/trade/report/report';
import type { ReportValue } from '#/trade/report/reportService';
import { datetimeutc } from '#/trade/report/serverTime';

/** The column that divides a report by time, and the label of its values. */
export interface TimeColumn {
  field: string;
  label: (value: ReportValue) => string;
  /** Whether the hours are converted from another time zone, so that they don't start at midnight. */
  isShifted?: boolean;
}

/** Reports that can't be divided into hours. */
const BY_DAY = ['itemPurchaseDeliveryAnalysis', 'newApi/itemPurchaseDeliveryAnalysis'];
/** The report whose hours are ranges, such as "08:00-09:00". */
const BY_SPAN = 'newApi/saleMemberReport';

const text = (value: ReportValue): string => String(value ?? '');

/** Converts "20240315" to "03-15". */
export const monthAndDay = (value: ReportValue): string => text(value).replace(/^\d{4}(\d{2})(\d{2})$/, '$1-$2');
/** Converts "20240315" to "2024-03-15". */
export const wholeDay = (value: ReportValue): string => text(value).replace(/^(\d{4})(\d{2})(\d{2})$/, '$1-$2-$3');
/** Converts "202403" to "24-03". */
const yearAndMonth = (value: ReportValue): string => text(value).replace(/^\d{2}(\d{2})(\d{2})$/, '$1-$2');

/** Converts 9 to "09:00". */
export const onTheHour = (hour: ReportValue): string => `${text(hour).padStart(2, '0')}:00`;
/** Converts a time of day from server time to the user's time. */
const localTime = (time: string): string => datetimeutc(`${dayjs().format('YYYY-MM-DD')} ${time}:00`).slice(11, 16);
const localSpan = (span: ReportValue): string => text(span).split('-').map(localTime).join('-');

/** Returns the column for hours of a single day, or undefined for longer periods and reports without hours. */
function hoursOf({ name, timeZone }: Pick<Report, 'name' | 'timeZone'>, type: PeriodType): TimeColumn | undefined {
  if (type !== '日' || BY_DAY.includes(name)) return undefined;
  if (name === BY_SPAN) return { field: 'hourSpace', label: localSpan, isShifted: timeZone };
  return {
    field: 'hour',
    label: (hour) => (timeZone ? localTime(onTheHour(hour)) : onTheHour(hour)),
    isShifted: timeZone,
  };
}

/** Returns the time axis of a chart. Years are divided into months. */
export const pointsOf = (
  report: Pick<Report, 'name' | 'timeZone'>,
  type: PeriodType,
  { dateField, enableTime }: { dateField: string; enableTime?: boolean },
): TimeColumn =>
  (enableTime && hoursOf(report, type)) || {
    field: dateField,
    label: type === '今年' || type === '去年' ? yearAndMonth : monthAndDay,
  };

/**
 * Returns a group for this period. Days are shown as "MM-DD" unless the group has its own format. A single day is
 * divided into hours, which have no goals.
 */
export function timedGroup(
  report: Pick<Report, 'name' | 'timeZone'>,
  group: ReportGroup,
  type: PeriodType,
): ReportGroup & { isShifted?: boolean } {
  if (!group.isTimed) return group;
  const hours = hoursOf(report, type);
  if (!hours) return { format: monthAndDay, ...group };
  const { field, label, isShifted } = hours;
  return { ...group, primaryKey: field, labelKey: field, format: label, goal: false, isShifted };
}

/** Sorts hours in the order of the user's day. */
export const byHour = <Row>(rows: readonly Row[], labelOf: (row: Row) => string): Row[] =>
  [...rows].sort((one, other) => Number(labelOf(one).slice(0, 2)) - Number(labelOf(other).slice(0, 2)) || 0);
