import dayjs, { type Dayjs } from 'dayjs';
import { seeded } from './random';

/** What a shop takes on a weekday. */
const WEEKDAY: Record<number, number> = { 11: 12_800, 12: 9_600, 21: 7_400 };
/** The day's share of each hour from seven in the morning to nine at night. */
const HOURS = [3, 6, 9, 10, 9, 6, 4, 4, 5, 8, 12, 11, 7, 4, 2];
const OPENS = 7;

export type Sales = { saleMoney: number; saleOrderCount: number; saleProfit: number; newCardCount: number };
const none: Sales = { saleMoney: 0, saleOrderCount: 0, saleProfit: 0, newCardCount: 0 };

/** What a branch sold on a day, or in one hour of it; the same whenever it is asked. */
export function salesOf(branchNum: number, day: Dayjs, hour?: number): Sales {
  const usual = WEEKDAY[branchNum];
  if (!usual) return none;
  const random = seeded(branchNum * 100_000 + day.diff('2020-01-01', 'day'));
  random.next();
  const weekend = [0, 6].includes(day.day()) ? 1.35 : 1;
  const part = hour === undefined ? 1 : (HOURS[hour - OPENS] ?? 0) / 100;
  const money = usual * weekend * (0.85 + random.next() * 0.3) * part;
  return {
    saleMoney: Math.round(money * 100) / 100,
    saleOrderCount: Math.round(money / 43),
    saleProfit: Math.round(money * 22) / 100,
    newCardCount: Math.round(money / 1500),
  };
}

const add = (one: Sales, other: Sales): Sales => ({
  saleMoney: Math.round((one.saleMoney + other.saleMoney) * 100) / 100,
  saleOrderCount: one.saleOrderCount + other.saleOrderCount,
  saleProfit: Math.round((one.saleProfit + other.saleProfit) * 100) / 100,
  newCardCount: one.newCardCount + other.newCardCount,
});

export const sumOf = (sales: Sales[]): Sales => sales.reduce(add, none);

/** Every day of a period, and every day of the one that it is compared with. */
export function periodsOf({ dateFrom, dateTo, dateRange }: { dateFrom: string; dateTo: string; dateRange?: string }) {
  const [from, to] = [dayjs(dateFrom), dayjs(dateTo)];
  const length = to.diff(from, 'day') + 1;
  const days = Array.from({ length }, (_, i) => from.add(i, 'day'));
  const earlier = days.map((day) => (dateRange === '月' ? day.subtract(1, 'month') : day.subtract(length, 'day')));
  return { days, earlier };
}
