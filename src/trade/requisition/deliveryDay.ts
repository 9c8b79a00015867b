import dayjs, { type Dayjs } from 'dayjs';
import type { RequestBatch } from '#/trade/requisition/requestOrderService';

const FORMAT = 'YYYY-MM-DD HH:mm:ss';
const DAYS = ['', '一', '二', '三', '四', '五', '六', '七'];

/** Returns the end of the day for a label such as "两天后", or of today for other labels. */
function getDefaultDate(label: string | number | undefined): string {
  const name = String(label ?? '').replace(/天[后内]$/, '');
  const days = typeof label === 'number' ? label : Math.max(0, DAYS.indexOf(name === '两' ? '二' : name));
  return dayjs().add(days, 'day').endOf('day').format(FORMAT);
}

const WEEK = ['日', '一', '二', '三', '四', '五', '六'];

/** Returns the next delivery day of a batch. Weekdays are numbers from 1 to 7, or names such as "周三". */
function calTransferDay(week: string, today: Dayjs): string {
  const named = [...week].map((sign) => (/[1-7]/.test(sign) ? Number(sign) % 7 : WEEK.indexOf(sign)));
  const days = named.filter((day) => day >= 0).map((day) => (day - today.day() + 7) % 7 || 7);
  return today.add(days.length ? Math.min(...days) : 0, 'day').format(FORMAT);
}

/** Returns the delivery day of a batch. A date after the end of a month falls into the next month. */
export function batchDeliveryDay({ transferBatchWeek, transferBatchDate, transferDay }: RequestBatch): string {
  const today = dayjs();
  if (transferBatchWeek) return calTransferDay(String(transferBatchWeek), today);
  if (!transferBatchDate) return getDefaultDate(transferDay);
  const day = Number(transferBatchDate);
  const month = today.date() < day ? today : today.add(1, 'month');
  return month.date(day).format(FORMAT);
}
