import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { seeded } from './random';

/** The sales of a shop on a weekday. */
const WEEKDAY: Record<number, number> = { 11: 12_800, 12: 9_600, 21: 7_400 };
/** The share of each hour in the day's sales, from seven in the morning to nine at night. */
const HOURS = [3, 6, 9, 10, 9, 6, 4, 4, 5, 8, 12, 11, 7, 4, 2];
const OPENS = 7;
/** What customers pay for a piece, with all goods as popular as they are. */
const AVERAGE_PRICE = 8.4;
/** How the sales are paid. The last two are platforms, which pay for what they have sold. */
export const WAYS = { 微信: 0.42, 支付宝: 0.2, 现金: 0.18, 储值卡: 0.14, 美团外卖: 0.04, 京东到家: 0.02 };
/** The coupons that are used besides, by their value and by their price. */
export const COUPONS = { 消费券: 0.03, 券售价: 0.05 };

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
  /** What is left of it after the fees for payments. */
  receivedMoney: 0,
  saleOrderCount: 0,
  /** How many pieces customers have bought. */
  saleAmount: 0,
  saleProfit: 0,
  newCardCount: 0,
  onlineMoney: 0,
  memberMoney: 0,
  memberOrderCount: 0,
};
export type Sales = typeof noSales;

const names = Object.keys(noSales) as (keyof Sales)[];
const counts = new Set(names.filter((name) => /Count$|Amount$/.test(name)));

/** Makes sales with a figure for each name. A plain loop, as reports need a great many. */
function each(of: (name: keyof Sales) => number): Sales {
  const sales = { ...noSales };
  for (const name of names) sales[name] = of(name);
  return sales;
}

type Marks = readonly [from: number, to: number];
/** A part between two marks from 0 to 1, such as an hour or a product. Some figures can have marks of their own. */
export type Part = readonly [...Marks, own?: Partial<Record<keyof Sales, Marks>>];

/** Returns a part of sales. Adjoining parts add up to the whole, exact to the cent. */
export const partOf = (sales: Sales, ...[from, to, own = {}]: Part): Sales =>
  each((name) => {
    const size = counts.has(name) ? 1 : 100;
    const whole = Math.round(sales[name] * size);
    const [start, end] = own[name] ?? [from, to];
    return (Math.round(whole * end) - Math.round(whole * start)) / size;
  });

/** Returns one of several equal pieces of a part. */
export function pieceOf([from, to, own = {}]: Part, place: number, pieces: number): Part {
  const cut = ([start, end]: Marks): Marks => [
    start + ((end - start) * place) / pieces,
    start + ((end - start) * (place + 1)) / pieces,
  ];
  return [...cut([from, to]), Object.fromEntries(Object.entries(own).map(([name, marks]) => [name, cut(marks)]))];
}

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
    receivedMoney: cents(money * 0.99),
    saleOrderCount: Math.round(money / 43),
    saleAmount: Math.round(money / AVERAGE_PRICE),
    // Less is earned on what is sold online.
    saleProfit: cents(money * (0.24 - online * 0.1)),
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
