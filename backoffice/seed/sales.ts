import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { seeded } from './random';

/** What a shop takes on a weekday. */
const WEEKDAY: Record<number, number> = { 11: 12_800, 12: 9_600, 21: 7_400 };
/** The day's share of each hour from seven in the morning to nine at night. */
const HOURS = [3, 6, 9, 10, 9, 6, 4, 4, 5, 8, 12, 11, 7, 4, 2];
const OPENS = 7;
/** How much of the day is over when an hour begins. */
const over = (hour: number): number =>
  HOURS.slice(0, Math.max(0, hour - OPENS)).reduce((sum, part) => sum + part, 0) / 100;

export const noSales = {
  saleMoney: 0,
  saleOrderCount: 0,
  saleProfit: 0,
  newCardCount: 0,
  onlineMoney: 0,
  memberMoney: 0,
  memberOrderCount: 0,
};
export type Sales = typeof noSales;

const names = Object.keys(noSales) as (keyof Sales)[];
const counts = new Set(names.filter((name) => name.endsWith('Count')));

/** Reports are made of a great many of these. */
function each(of: (name: keyof Sales) => number): Sales {
  const sales = { ...noSales };
  for (const name of names) sales[name] = of(name);
  return sales;
}

/**
 * The part of what was sold that lies between two marks from 0 to 1, such as an hour or a product. Parts that lie side by
 * side add up to the whole, to the cent.
 */
export const partOf = (sales: Sales, from: number, to: number): Sales =>
  each((name) => {
    const size = counts.has(name) ? 1 : 100;
    const whole = Math.round(sales[name] * size);
    return (Math.round(whole * to) - Math.round(whole * from)) / size;
  });

/** The part of a day's sales that falls into an hour. */
export const inHour = (sales: Sales, hour: number): Sales => partOf(sales, over(hour), over(hour + 1));

/** What a branch sold on a day, or in one hour of it; the same whenever it is asked. */
export function salesOf(branchNum: number, day: Dayjs, hour?: number): Sales {
  const usualMoney = WEEKDAY[branchNum];
  if (!usualMoney) return noSales;
  const random = seeded(branchNum * 100_000 + day.diff('2020-01-01', 'day'));
  random.next();
  const weekend = [0, 6].includes(day.day()) ? 1.35 : 1;
  const money = usualMoney * weekend * (0.85 + random.next() * 0.3);
  const [online, members] = [0.1 + random.next() * 0.2, 0.35 + random.next() * 0.2];
  const whole = {
    saleMoney: cents(money),
    saleOrderCount: Math.round(money / 43),
    saleProfit: cents(money * 0.22),
    newCardCount: Math.round(money / 1500),
    onlineMoney: cents(money * online),
    memberMoney: cents(money * members),
    memberOrderCount: Math.round((money / 43) * members * 0.9),
  };
  return hour === undefined ? whole : inHour(whole, hour);
}

export const salesTotal = (sales: readonly Sales[]): Sales =>
  each((name) => cents(sales.reduce((sum, { [name]: figure }) => sum + figure, 0)));

const daysBetween = (from: Dayjs, to: Dayjs): Dayjs[] =>
  Array.from({ length: to.diff(from, 'day') + 1 }, (_, i) => from.add(i, 'day'));

/** Every day of a period, and every day of the one that it is compared with: a month is set against the whole one before. */
export function periodsOf({ dateFrom, dateTo, dateRange }: { dateFrom: string; dateTo: string; dateRange?: string }) {
  const [from, to] = [dayjs(dateFrom), dayjs(dateTo)];
  const days = daysBetween(from, to);
  if (dateRange === '月') {
    const before = from.subtract(1, 'month');
    return { days, earlier: daysBetween(before.startOf('month'), before.endOf('month')) };
  }
  const earlier = (day: Dayjs) => day.subtract(dateRange === '周' ? 7 : days.length, 'day');
  return { days, earlier: daysBetween(earlier(from), earlier(to)) };
}
