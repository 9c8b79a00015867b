import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { seeded } from './random';

/** The sales of a shop on a weekday. */
const WEEKDAY: Record<number, number> = { 11: 12_800, 12: 9_600, 21: 7_400 };
/**
 * How many hundredths of a day's sales are made in each hour. Every shop has a bill in each of them. They last whole
 * minutes, so only divisors of 60 stand here.
 */
const HOURS = [2, 1, 1, 1, 1, 1, 1, 2, 3, 5, 10, 10, 6, 5, 5, 6, 6, 10, 10, 5, 4, 2, 2, 1];
/** The minute of the day in which each hundredth is complete. The first one is at once, so that no day begins empty. */
const TIMES = HOURS.flatMap((parts, hour) =>
  Array.from({ length: parts }, (_, i) => 60 * hour + (60 / parts) * (i + 1)),
);
TIMES[0] = 1;
/** The minutes of a day. */
export const DAY = 24 * 60;
/** How many hundredths are complete after each minute. */
const MADE = Array.from({ length: DAY + 1 }, (_, minute) => TIMES.filter((time) => time <= minute).length);

/** What customers pay for a piece, with all goods as popular as they are. */
const AVERAGE_PRICE = 8.4;
/** How the sales are paid. The last two are platforms, which pay for what they have sold. */
export const WAYS = { 微信: 0.42, 支付宝: 0.2, 现金: 0.18, 储值卡: 0.14, 美团外卖: 0.04, 京东到家: 0.02 };
/** The coupons that are used besides, by their value and by their price. */
export const COUPONS = { 消费券: 0.03, 券售价: 0.05 };

/** Returns the minutes of a day until a moment, with the present one. */
export const minutesAt = (moment: Dayjs): number => moment.hour() * 60 + moment.minute() + 1;

/** How many hundredths of a day's sales have been made by now. */
function madeOn(day: Dayjs): number {
  const now = dayjs();
  if (day.isSame(now, 'day')) return MADE[minutesAt(now)]!;
  return day.isBefore(now) ? 100 : 0;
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

/** Rounds up, so that a day begins with a customer and a new member. */
const roundedUp = (count: number): number => Math.ceil(count - 1e-6);

/** Returns a part of sales. Adjoining parts add up to the whole, exact to the cent. */
export const partOf = (sales: Sales, ...[from, to, own = {}]: Part): Sales =>
  each((name) => {
    const isCount = counts.has(name);
    const size = isCount ? 1 : 100;
    const rounded = isCount ? roundedUp : Math.round;
    const whole = Math.round(sales[name] * size);
    const [start, end] = own[name] ?? [from, to];
    return (rounded(whole * end) - rounded(whole * start)) / size;
  });

/** Returns one of several equal pieces of a part. */
export function pieceOf([from, to, own = {}]: Part, place: number, pieces: number): Part {
  const cut = ([start, end]: Marks): Marks => [
    start + ((end - start) * place) / pieces,
    start + ((end - start) * (place + 1)) / pieces,
  ];
  return [...cut([from, to]), Object.fromEntries(Object.entries(own).map(([name, marks]) => [name, cut(marks)]))];
}

/** Returns the part of a day's sales between two minutes of the day. */
export function between(sales: Sales, from: number, until: number, day: Dayjs): Sales {
  const made = madeOn(day);
  const mark = (minute: number) => (made ? Math.min(1, MADE[minute]! / made) : 0);
  return partOf(sales, mark(from), mark(until));
}

/** Returns the part of a day's sales in an hour. */
export const inHour = (sales: Sales, hour: number, day: Dayjs): Sales =>
  between(sales, 60 * hour, 60 * (hour + 1), day);

/** Returns the sales of a branch on a whole day. */
function wholeDay(branchNum: number, day: Dayjs): Sales {
  const usualMoney = WEEKDAY[branchNum];
  if (!usualMoney) return noSales;
  const random = seeded(branchNum * 100_000 + day.diff('2020-01-01', 'day'));
  random.next();
  const weekend = [0, 6].includes(day.day()) ? 1.35 : 1;
  const money = usualMoney * weekend * (0.85 + random.next() * 0.3);
  const [online, members] = [0.1 + random.next() * 0.2, 0.35 + random.next() * 0.2];
  return {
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
}

/** Returns the sales of a branch on a day until now, or in one hour of it. Every call returns the same. */
export function salesOf(branchNum: number, day: Dayjs, hour?: number): Sales {
  const made = partOf(wholeDay(branchNum, day), 0, madeOn(day) / 100);
  return hour === undefined ? made : inHour(made, hour, day);
}

/** Returns the same sales in hundredths of a day, each with its minutes of the day. Later sales don't change them. */
export function hundredthsOf(branchNum: number, day: Dayjs): { from: number; until: number; sales: Sales }[] {
  const whole = wholeDay(branchNum, day);
  return TIMES.slice(0, madeOn(day)).map((until, i) => ({
    from: TIMES[i - 1] ?? 0,
    until,
    sales: partOf(whole, i / 100, (i + 1) / 100),
  }));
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
