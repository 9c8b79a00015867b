import dayjs, { type Dayjs } from 'dayjs';
import { pick } from '#/services/http/pick';
import { cents, fraction } from '../amounts';
import { area, takes } from '../area';
import { type Bill, feeOf, isCoupon, type Payment } from '../bill';
import { numbersIn } from '../documents';
import { daysBetween, periodsOf } from '../periods';
import { salesOn } from '../sales';
import { costOfSales, withCouponValue } from '../salesFigures';
import { billsOf } from '../seed/bills';

const change = (now: number, before: number): number | null => (before ? cents(((now - before) / before) * 100) : null);

type Money = Record<string, number>;
/** Adds up amounts with the same name. */
const added = (amounts: Money[]): Money =>
  amounts.reduce((sums, each) => {
    for (const [key, money] of Object.entries(each)) sums[key] = cents((sums[key] ?? 0) + money);
    return sums;
  }, {} as Money);

/** The ways in which a shop's takings reach the company. Only cash stays in the shop at first. */
const CLEARINGS = ['微信支付', '支付宝', '现金', '储值卡', '外卖平台', '结算-消费券', '结算-办卡补助'];
const CLEARED_AS: Record<string, string> = { 微信: '微信支付', 美团外卖: '外卖平台', 京东到家: '外卖平台' };

/** Returns how a payment reaches the company. It pays some of what was paid with cards as subsidies. */
function clearingOf({ way }: Payment, { orderNo }: Bill): string {
  if (way === '储值卡' && orderNo.endsWith('5')) return '结算-消费券';
  if (way === '储值卡' && orderNo.endsWith('0')) return '结算-办卡补助';
  return CLEARED_AS[way] ?? way;
}

const cleared = (branchNum: number, days: Dayjs[]) => {
  const payments = billsOf([branchNum], days).flatMap((bill) =>
    bill.payments
      .filter((payment) => !isCoupon(payment))
      .map((payment) => ({ clearing: clearingOf(payment, bill), money: payment.money, feeMoney: feeOf(payment) })),
  );
  return CLEARINGS.map((paymentPayBy, id) => {
    const own = payments.filter(({ clearing }) => clearing === paymentPayBy);
    const { money = 0, feeMoney = 0 } = added(own.map(({ clearing: _, ...amounts }) => amounts));
    const isCash = paymentPayBy === '现金';
    return {
      ...{ id, paymentPayBy, qfPaymentMoney: isCash ? 0 : money, fqfPaymentMoney: isCash ? money : 0 },
      ...{ feeMoney, paymentReceive: cents(money - feeMoney) },
    };
  });
};

/** These branches share an account, with its deposits and withdrawals. */
const GROUP = { groupId: 5, groupName: '城西资金组' };
const isGrouped = (branchNum: number): boolean => branchNum > 11;

/** What is paid into an account and withdrawn from it, as parts of the takings. */
const ACCOUNT = { cardInputMoney: 0.05, payOutMoney: 0.2 };
const partsOf = (money: number) => ({
  cardInputMoney: cents(money * ACCOUNT.cardInputMoney),
  payOutMoney: cents(money * ACCOUNT.payOutMoney),
});

/** The sales, payments and profit of a branch on a day. */
function moneyOn(branchNum: number, day: Dayjs): Money {
  const sales = salesOn(branchNum, day);
  const { saleMoney, receivedMoney } = sales;
  const received = { feeMoney: cents(saleMoney - receivedMoney), paymentReceive: receivedMoney };
  const of = (part: number) => cents(saleMoney * part);
  const { cardInputMoney, payOutMoney } = partsOf(isGrouped(branchNum) ? 0 : saleMoney);
  const income = { cardInputMoney, yingyeMoney: of(0.7), yingyeWeituoMoney: of(0.2) };
  const expenses = {
    paidMoneyItem: of(0.55),
    paidMoneyCard: of(0.03),
    paidMoneyYewu: of(0.06),
    payOutMoney,
  };
  const total = (parts: Money) => cents(Object.values(parts).reduce((sum, money) => sum + money, 0));
  const receiveCouponMoney = withCouponValue(sales);
  const couponMoney = cents(receiveCouponMoney - saleMoney);
  const [subsidy, branchFee] = [of(0.02), cents(received.feeMoney * 0.7)];
  const cost = costOfSales(sales);
  const [profit, couponProfit] = [cents(saleMoney - cost), cents(receiveCouponMoney - cost)];
  const [actualProfit, actualCouponProfit] = [cents(profit + subsidy), cents(couponProfit + subsidy)];
  return {
    ...received,
    paymentMoney: saleMoney,
    ...income,
    paymentReceiveMoney: total(income),
    ...expenses,
    paymentPaidMoney: total(expenses),
    balance: cents(total(income) - total(expenses)),
    cost,
    branchFee,
    receiveMoney: saleMoney,
    profit,
    discountReceive: subsidy,
    actualProfit,
    branchProfit: cents(actualProfit - branchFee),
    receiveCouponMoney,
    couponProfit,
    discountCouponReceive: subsidy,
    actualCouponProfit,
    couponMoney,
    branchCouponProfit: cents(actualCouponProfit - branchFee - couponMoney),
  };
}
const moneyOf = (branchNum: number, days: Dayjs[]): Money => added(days.map((day) => moneyOn(branchNum, day)));

/** The income and the expenses of a branch. */
const FUNDS = [
  ...['balance', 'paymentReceiveMoney', 'cardInputMoney', 'yingyeMoney', 'yingyeWeituoMoney'],
  ...['paymentPaidMoney', 'paidMoneyItem', 'paidMoneyCard', 'paidMoneyYewu', 'payOutMoney'],
];
/** The figures that are also added up for all branches. */
const TOTALS = [
  ...['paymentReceive', 'paymentMoney', 'feeMoney', 'branchFee', 'balance', 'paymentReceiveMoney', 'paymentPaidMoney'],
  ...['branchProfit', 'branchCouponProfit', 'actualProfit', 'actualCouponProfit'],
];

/** Returns what came into the account of a group, and left it. */
function groupOn(branchNums: readonly number[], days: Dayjs[]) {
  const { receiveMoney = 0, balance = 0 } = added(branchNums.map((branchNum) => moneyOf(branchNum, days)));
  const { cardInputMoney, payOutMoney } = partsOf(receiveMoney);
  return { cardInputMoney, payOutMoney, balance: cents(balance + cardInputMoney - payOutMoney) };
}

/** Returns what an account held before a day. Each month begins with the same amount. */
function openingOn(first: Dayjs, begun: number, moneyIn: (days: Dayjs[]) => Money): number {
  const earlier = daysBetween(first.startOf('month'), first).slice(0, -1);
  return cents(begun + (moneyIn(earlier).balance ?? 0));
}

const CHANGING = ['paymentReceive', 'balance', 'branchProfit', 'branchCouponProfit'];
const QUERY = ['dtFrom', 'dtTo', 'branchNums', 'departments'] as const;
/** Returns the days of a query and those to compare with. A part of a week has the same weekdays in the week before. */
function periods({ dtFrom, dtTo }: { dtFrom: string; dtTo: string }) {
  const more = dayjs(dtTo).diff(dtFrom, 'day');
  return periodsOf({ dateFrom: dtFrom, dateTo: dtTo, dateRange: more > 0 && more < 7 ? '周' : undefined });
}
const sums = (money: Money, names: readonly string[]) =>
  Object.fromEntries(names.map((key) => [`${key}Sum`, money[key]]));

/** The takings of branches, the part that reached the company, and the rest. */
export const branchMoney = area({
  prefix: '/vireon-report/report/center/quorix.vireon.datacustomeranalysis.tovrang.',
  payload: 'data',
  ownBranches: true,
  calls: {
    'POST receive': takes(QUERY, ({ body }, world) => {
      const { days, earlier } = periods(body);
      const lastYear = days.map((day) => day.subtract(1, 'year'));
      const content = world.branches
        .filter(({ branchNum }) => numbersIn(body.branchNums).includes(branchNum))
        .map(({ branchNum, branchName }) => {
          const money = moneyOf(branchNum, days);
          const [before, yearBefore] = [earlier, lastYear].map((period) => moneyOf(branchNum, period));
          const rates = CHANGING.flatMap((key) => [
            [`${key}MoMRate`, change(money[key]!, before![key]!)],
            [`${key}YoYRate`, change(money[key]!, yearBefore![key]!)],
          ]);
          return {
            id: branchNum,
            branchNum,
            branchName,
            ...money,
            profitRate: fraction(money.profit!, money.receiveMoney!),
            couponProfitRate: fraction(money.couponProfit!, money.receiveCouponMoney!),
            ...Object.fromEntries(rates),
            ...(isGrouped(branchNum)
              ? { ...GROUP, payOutMoney: undefined, cardInputMoney: undefined }
              : { lastDayBalance: openingOn(days[0]!, 12_000, (earlierDays) => moneyOf(branchNum, earlierDays)) }),
          };
        })
        .filter(({ paymentMoney }) => paymentMoney)
        .sort((one, other) => other.paymentReceive! - one.paymentReceive!);
      const grouped = content.filter(({ branchNum }) => isGrouped(branchNum));
      const groupIn = (period: Dayjs[]) =>
        groupOn(
          grouped.map(({ branchNum }) => branchNum),
          period,
        );
      const { balance: groupBalance, ...group } = groupIn(days);
      // One of its rows holds what belongs to the group.
      Object.assign(grouped.at(-1) ?? {}, { ...group, lastDayBalance: openingOn(days[0]!, 30_000, groupIn) });
      const whole = added([
        ...content.map(({ branchNum }) => moneyOf(branchNum, days)),
        {
          paymentReceiveMoney: group.cardInputMoney,
          paymentPaidMoney: group.payOutMoney,
          balance: cents(group.cardInputMoney - group.payOutMoney),
        },
      ]);
      const { paymentMoney = 0, paymentReceive = 0, branchFee = 0, feeMoney = 0, branchCouponProfit = 0 } = whole;
      return {
        content,
        summary: {
          ...sums(whole, TOTALS),
          costSum: cents(feeMoney - branchFee),
          lastDayBalanceSum: content.reduce((sum, { lastDayBalance }) => sum + (lastDayBalance ?? 0), 0),
          paymentReceiveRate: paymentMoney ? cents((paymentReceive / paymentMoney) * 100) : 0,
          branchProfitRate: paymentMoney ? cents((branchCouponProfit / paymentMoney) * 100) : 0,
          groupSum: { [`balance${GROUP.groupId}`]: groupBalance },
        },
      };
    }),
    'POST receive.detail': takes(QUERY, ({ body }) => ({
      content: cleared(Number(body.branchNums[0]), periods(body).days),
    })),
    'POST receive.bizday.detail': takes(QUERY, ({ body }) => {
      const branchNum = Number(body.branchNums[0]);
      const { days } = periods(body);
      return {
        content: days.map((day, id) => ({
          id,
          bizday: day.format('YYYY-MM-DD'),
          ...pick(moneyOn(branchNum, day), FUNDS),
        })),
        summary: sums(moneyOf(branchNum, days), FUNDS),
      };
    }),
  },
});
