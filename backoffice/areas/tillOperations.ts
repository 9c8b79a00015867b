import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { type Handler, takes } from '../area';
import { CASHIERS, cashierOf, tillOf } from '../bill';
import { numbersIn } from '../documents';
import { daysBetween, periodsOf, SUMMARY_QUERY } from '../periods';
import { allBillsOn } from '../seed/bills';
import { goods } from '../seed/goods';
import { seededOn } from '../seed/random';
import type { World } from '../world';

const TYPES = ['打开钱箱', '整单取消', '删除', '退货', '修改价格'];
/** The operations that leave no bill: how many there are in a day, and the number of goods. */
const WITHOUT_BILL = [
  { type: '打开钱箱', least: 1, most: 3, goods: 0 },
  { type: '删除', least: 0, most: 2, goods: 2 },
  { type: '修改价格', least: 0, most: 1, goods: 1 },
];

/** The bills of a day that were cancelled, or whose goods were brought back. */
const changedBills = (branchNum: number, day: Dayjs) =>
  allBillsOn(branchNum, day)
    .filter(({ isReturn, state }) => isReturn || state === 'CANCELED')
    .map((bill) => ({
      type: bill.isReturn ? '退货' : '整单取消',
      orderNo: bill.orderNo,
      money: Math.abs(bill.money),
      date: bill.orderTime,
      operator: cashierOf(bill),
      orderMachine: tillOf(bill),
      items: bill.lines.map(({ item }) => item),
    }));

/** The unusual operations at a branch's tills on a day. Every call returns the same, whatever users do to the goods. */
export function operationsOf({ branches }: World, branchNum: number, day: Dayjs) {
  const cashiers = CASHIERS[branchNum];
  if (!cashiers) return [];
  const random = seededOn(day, branchNum * 77_003);
  const others = WITHOUT_BILL.flatMap(({ type, least, most, goods: count }, kind) =>
    Array.from({ length: random.between(least, most) }, (_, index) => {
      const isFirst = type === '打开钱箱' && !index;
      // The drawer is opened for the first customer, who comes at midnight.
      const minute = isFirst ? 0 : random.between(0, 24 * 60 - 1);
      const stdPrice = random.between(300, 4000) / 100;
      const shift = random.between(1, cashiers.length);
      return {
        type,
        orderNo: `${branchNum}${day.format('YYMMDD')}${kind}${index}`,
        money: count ? cents(stdPrice * count) : 0,
        ...(type === '修改价格' && { stdPrice, price: cents(stdPrice * 0.9), amount: count }),
        date: day.minute(minute).format('YYYY-MM-DD HH:mm:ss'),
        operator: cashiers[shift - 1]!.name,
        orderMachine: tillOf({ shift }),
        items: Array.from({ length: count }, () => random.pick(goods)),
      };
    }),
  ).filter(({ date }) => date <= dayjs().format('YYYY-MM-DD HH:mm:ss'));
  return [...others, ...changedBills(branchNum, day)].map(({ items, orderMachine, ...operation }) => ({
    ...operation,
    hour: Number(operation.date.slice(11, 13)),
    branchNum,
    branchName: branches.find((branch) => branch.branchNum === branchNum)?.branchName,
    // A single product has no list.
    ...(items.length === 1
      ? { name: items[0]!.itemName }
      : { details: items.map(({ itemName }) => ({ name: itemName })) }),
    // The till of a new shop has no name yet.
    ...(branchNum !== 21 && { orderMachine }),
  }));
}
type Operation = ReturnType<typeof operationsOf>[number];

const sums = (operations: Operation[], suffix = '') => ({
  [`money${suffix}`]: cents(operations.reduce((sum, { money }) => sum + money, 0)),
  [`count${suffix}`]: operations.length,
});

function entries(operations: Operation[], dateType: string) {
  const dateOf = ({ hour, date }: Operation) => (dateType === '小时' ? hour : Number(dayjs(date).format('YYYYMMDD')));
  const dates = [...new Set(operations.map(dateOf))].sort((one, other) => one - other);
  return dates.map((date) => ({ date, ...sums(operations.filter((each) => dateOf(each) === date)) }));
}

const summary = takes(SUMMARY_QUERY, ({ body }, world) => {
  const { days, earlier } = periodsOf(body);
  const found = (period: Dayjs[]) =>
    numbersIn(body.branchNums).flatMap((branchNum) => period.flatMap((day) => operationsOf(world, branchNum, day)));
  const [now, before] = [found(days), found(earlier)];
  return TYPES.map((type) => {
    const [own, compared] = [now, before].map((all) => all.filter((each) => each.type === type));
    return {
      type,
      ...sums(own!),
      ...sums(compared!, 'Month'),
      details: entries(own!, body.dateType),
      detailMonths: entries(compared!, body.dateType),
    };
  });
});

const details = takes(['branchNums', 'dateFrom', 'dateTo', 'type'], ({ body }, world) =>
  numbersIn(body.branchNums)
    .flatMap((branchNum) =>
      daysBetween(body.dateFrom, body.dateTo).flatMap((day) => operationsOf(world, branchNum, day)),
    )
    .filter(({ type }) => type === body.type)
    .map(({ hour: _, ...operation }) => operation)
    .sort((one, other) => other.date.localeCompare(one.date)),
);

/** Operations that managers check: cancelled orders, returned goods, and prices changed at the till. */
export const tillOperationCalls: Record<string, Handler> = {
  'POST findRetailTypeDateSummary': summary,
  'POST findRetailDetail': details,
};
