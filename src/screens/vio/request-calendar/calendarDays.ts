import dayjs from 'dayjs';
import { error_color } from '#/components/theme/themeTokens';
import type { RequestCalendarEntry } from '#/trade/requisition/requestCalendarService';

export interface CalendarDay {
  /** "YYYY-MM-DD" */
  day: string;
  entries: RequestCalendarEntry[];
}

/** Returns the entries by the day of the order or of the arrival, in the order in which the days first occur. */
export function calendarDays(entries: readonly RequestCalendarEntry[], isArrival: boolean): CalendarDay[] {
  const days = new Map<string, RequestCalendarEntry[]>();
  for (const entry of entries) {
    const day = dayjs(isArrival ? entry.requestOrderPurchaseDate : entry.requestDate).format('YYYY-MM-DD');
    days.set(day, [...(days.get(day) ?? []), entry]);
  }
  return Array.from(days, ([day, found]) => ({ day, entries: found }));
}

/** The colours for the state of an order. */
export const LOOKS = {
  open: { background: '#E6E6E6', color: '#888' },
  urgent: { background: '#E6E6E6', color: error_color },
  submitted: { background: '#FDDCBB', color: '#FA8B1E' },
  received: { background: '#DBEAE3', color: '#4C9673' },
};

/** Returns the colours of an entry. Its text is red from one hour before the deadline on. */
export function tileLook({ inDate, orderFid, deadTime }: Partial<RequestCalendarEntry>, now: number) {
  const look = inDate ? LOOKS.received : orderFid ? LOOKS.submitted : LOOKS.open;
  const isUrgent = !!deadTime && dayjs(deadTime).isBefore(dayjs(now).add(1, 'hour'));
  return isUrgent ? { ...look, color: error_color } : look;
}
