import dayjs from 'dayjs';
import { error_color } from '#/components/theme/themeTokens';
import type { RequestCalendarEntry } from '#/trade/requisition/requestCalendarService';

export interface CalendarDay {
  /** "YYYY-MM-DD" */
  day: string;
  entries: RequestCalendarEntry[];
}

/** The entries by the day on which they are ordered or arrive, in the order in which the days first occur. */
export function calendarDays(entries: readonly RequestCalendarEntry[], isArrival: boolean): CalendarDay[] {
  const days = new Map<string, RequestCalendarEntry[]>();
  for (const entry of entries) {
    const day = dayjs(isArrival ? entry.requestOrderPurchaseDate : entry.requestDate).format('YYYY-MM-DD');
    days.set(day, [...(days.get(day) ?? []), entry]);
  }
  return Array.from(days, ([day, found]) => ({ day, entries: found }));
}

/** How far an order has come, in colours. */
export const LOOKS = {
  open: { background: '#E6E6E6', color: '#888' },
  urgent: { background: '#E6E6E6', color: error_color },
  submitted: { background: '#FDDCBB', color: '#FA8B1E' },
  received: { background: '#DBEAE3', color: '#4C9673' },
};

/** The colours of an entry. Its text turns red one hour before the deadline and stays so. */
export function tileLook({ inDate, orderFid, deadTime }: Partial<RequestCalendarEntry>, now: number) {
  const look = inDate ? LOOKS.received : orderFid ? LOOKS.submitted : LOOKS.open;
  const isUrgent = !!deadTime && dayjs(deadTime).isBefore(dayjs(now).add(1, 'hour'));
  return isUrgent ? { ...look, color: error_color } : look;
}
