import type { Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { type Bill, type BillLine, COUPON_WAYS, COUPONS, isCoupon, type Payment, WAYS, type Way } from '../bill';
import { stamp } from '../clock';
import { goods, type SeedGoods } from './goods';
import { type Random, seededOn } from './random';

/** The hour at which the late shift takes over from the early one. */
export const LATE_SHIFT = 12;
/** Returns the shift of a customer. The early ones work at two tills, of which the first has more customers. */
const shiftAt = (hour: number, place: number): number => (hour >= LATE_SHIFT ? 2 : place % 5 < 3 ? 1 : 3);

/** The customers of a shop on a weekday. */
const CUSTOMERS: Record<number, number> = { 11: 140, 12: 110, 21: 90 };
/** How many of a hundred customers come in each hour, besides the one who always comes. */
const HOURS = [0, 0, 0, 0, 0, 1, 3, 7, 10, 10, 9, 7, 5, 4, 4, 5, 6, 10, 9, 5, 3, 2, 0, 0];
/**
 * The first customers come at midnight and pay in each way, so that no figure of a day is 0. They are few and buy only
 * one thing, so that midnight isn't the busiest hour of a morning.
 */
const FIRST: readonly Way[] = ['储值卡', '现金', '美团外卖', '京东到家'];

/** Repeats each value by its weight, so that a random pick follows the weights. */
const weighted = <Value>(weights: readonly (readonly [Value, number])[]): Value[] =>
  weights.flatMap(([value, weight]) => Array<Value>(weight).fill(value));
const byHour = weighted(HOURS.map((weight, hour) => [hour, weight]));
const byWay = weighted(Object.entries(WAYS) as [Way, number][]);
/** Cheap goods and the first ones of each category are on many bills, the others seldom. */
export function popularity({ itemNum, itemCategoryCode, itemRegularPrice = 1 }: SeedGoods): number {
  const place = goods.filter((each) => each.itemCategoryCode === itemCategoryCode && each.itemNum <= itemNum).length;
  return Math.ceil(180 / Math.sqrt(itemRegularPrice) / place ** 1.5);
}
/** What shops sell, which are all goods but materials. */
const shelf = weighted(
  goods
    .filter(({ itemType, itemSaleCeaseFlag }) => itemType !== 9 && !itemSaleCeaseFlag)
    .map((item) => [item, popularity(item)]),
);

/** The part of customers without cash who order in the mall. It gives as much money as the orders there. */
const IN_MALL = 0.07;

/** Members pay a little less. */
const MEMBER_PRICE = 0.95;

function lineOf(item: SeedGoods, isMember: boolean, random: Random): BillLine {
  const grade = item.posItemGrades && random.pick(item.posItemGrades);
  const regular = grade?.itemGradeRegularPrice ?? item.itemRegularPrice ?? 0;
  const price = cents(regular * (isMember ? MEMBER_PRICE : 1));
  const pieces = price < 15 ? random.pick([1, 1, 2, 3]) : 1;
  const amount = item.itemWeightFlag ? random.between(200, 1600) / 1000 : pieces;
  const money = cents(price * amount);
  return { item, grade, price, amount, money };
}

/** How customers pay the rest where the money on the card or in the purse isn't enough. */
const REST: Partial<Record<Way, Way>> = { 储值卡: '微信', 现金: '支付宝' };

function paymentsOf(way: Way, money: number, isEnough: boolean): Payment[] {
  const rest = REST[way];
  if (!rest || isEnough) return [{ way, money }];
  const half = cents(money / 2);
  return [
    { way, money: half },
    { way: rest, money: cents(money - half) },
  ];
}

/** Draws a bill. Of the first ones, that in cash is of a new member with a coupon, and that by card is from the mall. */
function drawn(branchNum: number, orderTime: string, place: number, random: Random): Bill {
  const hour = Number(orderTime.slice(11, 13));
  const first = FIRST[place];
  const way = first ?? random.pick(byWay);
  const isPlatform = way === '美团外卖' || way === '京东到家';
  const isMember = way === '储值卡' || first === '现金' || (!isPlatform && random.next() < 0.4);
  const isInMall = first === '储值卡' || (way !== '现金' && random.next() < IN_MALL);
  const picked = Array.from({ length: first ? 1 : random.between(1, 5) }, () => random.pick(shelf));
  const lines = picked.filter((item, i) => picked.indexOf(item) === i).map((item) => lineOf(item, isMember, random));
  const money = cents(lines.reduce((sum, line) => sum + line.money, 0));
  const payments = paymentsOf(way, money, !first && random.next() > 0.1);
  const coins = cents(payments[0]!.money % 1);
  const hasCoupon = !isPlatform && (first === '现金' || random.next() < 0.25);
  const coupon = hasCoupon ? random.pick(COUPONS) : undefined;
  if (coupon) payments.push(...COUPON_WAYS.map((each) => ({ way: each, money: coupon[each] })));
  return {
    orderNo: '',
    branchNum,
    orderTime,
    hour,
    shift: shiftAt(hour, place),
    state: 'FINISHED',
    isReturn: false,
    channel: isPlatform ? 'PLATFORM' : isInMall ? 'MALL' : 'SHOP',
    member: isMember ? random.between(0, 999) : undefined,
    isNewMember: first === '现金' || (isMember && random.next() < 0.15),
    money,
    payments,
    coupon,
    change: isMember && way === '现金' && coins ? (random.next() < 0.7 ? cents(1 - coins) : -coins) : 0,
    lines,
  };
}

/** Returns the bill of a customer who brings back everything, at the time of another bill. */
const takenBack = (bill: Bill, { orderTime, hour, shift }: Bill): Bill => ({
  ...bill,
  orderTime,
  hour,
  shift,
  isReturn: true,
  isNewMember: false,
  money: -bill.money,
  payments: bill.payments.filter((each) => !isCoupon(each)).map(({ way, money }) => ({ way, money: -money })),
  coupon: undefined,
  change: 0,
  lines: bill.lines.map((line) => ({ ...line, amount: -line.amount, money: -line.money })),
});

/** The places in a day of what happens once: a bill is settled again, another is cancelled, and one is taken back. */
const [REPAID, CANCELED, RETURNED] = [10, 30, 45];

const TWO_DIGITS = Array.from({ length: 60 }, (_, number) => String(number).padStart(2, '0'));

/** Returns all bills of a day. */
function wholeDay(branchNum: number, day: Dayjs): Bill[] {
  const random = seededOn(day, branchNum * 31_013);
  const weekend = [0, 6].includes(day.day()) ? 1.3 : 1;
  const count = Math.round(CUSTOMERS[branchNum]! * weekend * (0.7 + random.next() * 0.45));
  const seconds = Array.from({ length: count }, (_, i) => {
    if (i < FIRST.length) return i;
    // Somebody comes in each of the later hours.
    const next = i + 1 - FIRST.length;
    return (next < 24 ? next : random.pick(byHour)) * 3600 + random.between(0, 3599);
  }).sort((one, other) => one - other);
  const [date, number] = [day.format('YYYY-MM-DD'), day.format('YYYYMMDD')];
  const bills: Bill[] = [];
  for (const [place, second] of seconds.entries()) {
    const time = [second / 3600, (second / 60) % 60, second % 60].map((part) => TWO_DIGITS[Math.floor(part)]);
    const bill = drawn(branchNum, `${date} ${time.join(':')}`, place, random);
    if (place === REPAID) bills.push({ ...bill, state: 'REPAID' });
    if (place === CANCELED) bills.push({ ...bill, state: 'CANCELED' });
    bills.push(place === RETURNED ? takenBack(bills[place - 10]!, bill) : bill);
  }
  for (const [i, bill] of bills.entries()) bill.orderNo = `${number}${branchNum}${String(i + 1).padStart(4, '0')}`;
  return bills;
}

/** The latest days that were asked for, as a year of bills would fill the memory. */
const known = new Map<string, Bill[]>();
const MOST_DAYS = 400;

/**
 * Returns the bills of a shop on a day until now, also those that don't count as sales. Every call returns the same,
 * whatever users do to the goods.
 */
export function allBillsOn(branchNum: number, day: Dayjs): Bill[] {
  if (!CUSTOMERS[branchNum]) return [];
  const now = stamp(Date.now());
  const date = stamp(day.valueOf()).slice(0, 10);
  const key = `${branchNum} ${date}`;
  const bills = known.get(key) ?? wholeDay(branchNum, day);
  known.set(key, bills);
  if (known.size > MOST_DAYS) known.delete(known.keys().next().value!);
  return date < now.slice(0, 10) ? bills : bills.filter(({ orderTime }) => orderTime <= now);
}

/** Returns the sales of a shop on a day until now. */
export const billsOn = (branchNum: number, day: Dayjs): Bill[] =>
  allBillsOn(branchNum, day).filter(({ state }) => state === 'FINISHED');

/** Returns the sales of some branches on some days. */
export const billsOf = (branchNums: readonly number[], days: readonly Dayjs[]): Bill[] =>
  branchNums.flatMap((branchNum) => days.flatMap((day) => billsOn(branchNum, day)));
