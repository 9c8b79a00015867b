import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { seeded } from './random';

/** The sales of a shop on a weekday. */
const WEEKDAY: Record<number, number> = { 11: 12_800, 12: 9_600, 21: 7_400 };
/** The share of each hour in the day's sales, from seven in the morning to nine at night. */
const HOURS = [3, 6, 9, 10, 9, 6, 4, 4, 5, 8, 12, 11, 7, 4, 2];
const OPENS = 7;
/** How the sales are paid. The last two are coupons, by their value and by their price. */
export const WAYS = { 微信: 0.4, 支付宝: 0.2, 现金: 0.17, 储值卡: 0.13, 消费券: 0.06, 券售价: 0.04 };

/** The share of the day's sales before an hour. */
const over = (hour: number): number =>
  HOURS.slice(0, Math.max(0, hour - OPENS)).reduce((sum, part) => sum + part, 0) / 100;

/** The share of a day's sales that has been made by now. Those of today go up to the last full hour. */
function madeOn(day: Dayjs): number {
  const now = dayjs();
  if (day.isSame(now, 'day')) return over(now.hour());
  return day.isBefore(now) ? 1 : 0;
}

const noSales = {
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

/** Makes sales with a figure for each name. A plain loop, as reports need a great many. */
function each(of: (name: keyof Sales) => number): Sales {
  const sales = { ...noSales };
  for (const name of names) sales[name] = of(name);
  return sales;
}

/**
 * Returns the part of sales between two marks from 0 to 1, such as an hour or a product. Adjoining parts add up to the
 * whole, exact to the cent.
 */
export const partOf = (sales: Sales, from: number, to: number): Sales =>
  each((name) => {
    const size = counts.has(name) ? 1 : 100;
    const whole = Math.round(sales[name] * size);
    return (Math.round(whole * to) - Math.round(whole * from)) / size;
  });

/** Returns the part of a day's sales in an hour. */
export function inHour(sales: Sales, hour: number, day: Dayjs): Sales {
  const made = madeOn(day);
  const mark = (until: number) => (made ? Math.min(1, over(until) / made) : 0);
  return partOf(sales, mark(hour), mark(hour + 1));
}

/** Returns the sales of a branch on a day until now, or in one hour of it. Every call returns the same. */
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
  const made = partOf(whole, 0, madeOn(day));
  return hour === undefined ? made : inHour(made, hour, day);
}

export const salesTotal = (sales: readonly Sales[]): Sales =>
  each((name) => cents(sales.reduce((sum, { [name]: figure }) => sum + figure, 0)));

const daysBetween = (from: Dayjs, to: Dayjs): Dayjs[] =>
  Array.from({ length: to.diff(from, 'day') + 1 }, (_, i) => from.add(i, 'day'));

/** Returns the days of a period and of the one to compare with, which for a month is the whole month before. */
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
