import type { Dayjs } from 'dayjs';
import { cents } from './amounts';
import { paidIn } from './salesFigures';
import { seeded } from './seed/random';
import { hundredthsOf, type Sales, salesOf, WAYS } from './seed/sales';

export interface TillBill {
  orderNo: string;
  branchNum: number;
  orderTime: string;
  orderPayMoney: number;
  /** The money by way of payment. */
  paid: Record<string, number>;
  state: 'FINISHED' | 'REPAID' | 'CANCELED';
  isReturn: boolean;
  /** The number of the cashier's shift. */
  shift: number;
  orderMachine: string;
}

/** The hour at which the late shift takes over from the early one. */
export const LATE_SHIFT = 12;
const twoDigits = (number: number): string => String(number).padStart(2, '0');

/** Who works at the tills of each shop, shift by shift. 小林 has an account, and enters her own takings. */
export const CASHIERS: Record<number, { name: string; userId: number }[]> = {
  11: [
    { name: '赵一', userId: 1 },
    { name: '钱二', userId: 2 },
    { name: '小林', userId: 7002 },
  ],
  12: [
    { name: '周敏', userId: 3 },
    { name: '李强', userId: 4 },
    { name: '王芳', userId: 5 },
  ],
  21: [
    { name: '吴悦', userId: 6 },
    { name: '郑凯', userId: 7 },
    { name: '冯洁', userId: 8 },
  ],
};

/** Returns the number of the shift. Until noon two tills are open, and the first one has more customers. */
const shiftAt = (hour: number, place: number): number => (hour >= LATE_SHIFT ? 2 : place % 5 < 3 ? 1 : 3);

/** Divides an amount by weights. The parts are whole cents, and add up to it. */
export function divided(money: number, weights: readonly number[]): number[] {
  const all = weights.reduce((sum, weight) => sum + weight, 0);
  let passed = 0;
  return weights.map((weight) => {
    const before = Math.round((money * 100 * passed) / all);
    passed += weight;
    return (Math.round((money * 100 * passed) / all) - before) / 100;
  });
}

/** Divides the money of bills among the ways to pay. Where one way ends within a bill, the next one pays the rest. */
function payments(bills: readonly number[], ways: readonly (readonly [way: string, money: number])[]) {
  const left = ways.map(([way, money]) => ({ way, money }));
  return bills.map((bill) => {
    const paid: Record<string, number> = {};
    for (let rest = bill; rest > 0 && left[0]; ) {
      const part = Math.min(rest, left[0].money);
      if (part) paid[left[0].way] = part;
      rest = cents(rest - part);
      left[0].money = cents(left[0].money - part);
      if (!left[0].money) left.shift();
    }
    return paid;
  });
}

/** What else happened to the bill at a place of the day: it was repeated, cancelled, or its copy was returned. */
const COPIES: Record<number, Partial<TillBill>[]> = {
  3: [{ state: 'REPAID' }],
  8: [{}, { isReturn: true }],
  40: [{ state: 'CANCELED' }],
  150: [{}, { isReturn: true }],
};

const known = new Map<string, TillBill[]>();

/** Returns the bills of a shop on a day until now. They add up to its sales, also by way of payment. */
export function billsOn(branchNum: number, day: Dayjs): TillBill[] {
  const sales = salesOf(branchNum, day);
  // Those of today become more.
  const key = `${branchNum} ${day.format('YYYYMMDD')} ${sales.saleMoney}`;
  if (!known.has(key)) known.set(key, made(branchNum, day, sales));
  return known.get(key)!;
}

function made(branchNum: number, day: Dayjs, sales: Sales): TillBill[] {
  const random = seeded(branchNum * 31_013 + day.diff('2020-01-01', 'day'));
  random.next();
  const [date, number] = [day.format('YYYY-MM-DD'), day.format('YYYYMMDD')];
  const bills = hundredthsOf(branchNum, day).flatMap(({ from, until, sales: { saleMoney, saleOrderCount } }) => {
    const weights = Array.from({ length: saleOrderCount }, () => random.between(10, 90));
    return divided(saleMoney, weights).map((money) => {
      const minute = random.between(from, until - 1);
      const [hour, second] = [Math.floor(minute / 60), random.between(0, 49)];
      return { hour, money, time: [hour, minute % 60, second].map(twoDigits).join(':'), place: random.next() };
    });
  });
  const mixed = [...bills].sort((one, other) => one.place - other.place);
  const paid = payments(
    mixed.map(({ money }) => money),
    Object.keys(WAYS).map((way) => [way, paidIn(sales, way).saleMoney]),
  );
  const payment = new Map(mixed.map((bill, i) => [bill, paid[i]!]));
  return bills
    .map((bill, i) => ({
      branchNum,
      orderMachine: `${shiftAt(bill.hour, i) === 3 ? 2 : 1}号收银台`,
      orderTime: `${date} ${bill.time}`,
      orderPayMoney: bill.money,
      paid: payment.get(bill)!,
      state: 'FINISHED' as const,
      isReturn: false,
      shift: shiftAt(bill.hour, i),
    }))
    .flatMap((bill, place) => [
      bill,
      ...(COPIES[place] ?? []).map((own, i) => ({
        ...bill,
        ...own,
        orderTime: `${bill.orderTime.slice(0, -2)}${50 + i}`,
      })),
    ])
    .sort((one, other) => one.orderTime.localeCompare(other.orderTime))
    .map((bill, i) => ({ ...bill, orderNo: `${number}${branchNum}${String(i + 1).padStart(4, '0')}` }));
}

export const cashierOf = ({ branchNum, shift }: TillBill): string => CASHIERS[branchNum]![shift - 1]!.name;

/** Returns the money in the tills after these bills, by way of payment. */
export const takingsOf = (bills: readonly TillBill[]): [way: string, money: number][] =>
  Object.keys(WAYS).map((way) => [
    way,
    cents(
      bills
        .filter(({ state }) => state === 'FINISHED')
        .reduce((sum, { paid, isReturn }) => sum + (isReturn ? -1 : 1) * (paid[way] ?? 0), 0),
    ),
  ]);
