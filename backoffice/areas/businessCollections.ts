import { groupBy } from '#/services/platform/groupBy';
import { cents } from '../amounts';
import { area, takes } from '../area';
import type { Bill } from '../bill';
import { numbersIn } from '../documents';
import { daysBetween } from '../periods';
import type { Body } from '../reportFilters';
import { type Sales, salesIn } from '../sales';
import { otherCash, otherIncome } from '../salesFigures';
import { billsOf } from '../seed/bills';
import { counted } from './collections';
import { DEPOSITS, MEMBER_MONEY, memberFigures, returnedMemberships } from './members/money';

const QUERY = ['dateType', 'countType', 'onlyThirdCoupon', 'dateFrom', 'dateTo', 'branchNums'] as const;

type Row = Record<string, string | number>;
const totalOf = (rows: Row[], key: string): number => cents(rows.reduce((sum, row) => sum + Number(row[key]), 0));

/** Returns the bills of a channel, or of all. */
function billsIn(body: Body, channel?: Bill['channel']): Bill[] {
  const days = daysBetween(String(body.dateFrom), String(body.dateTo));
  const bills = billsOf(numbersIn(body.branchNums), days);
  return bills
    .filter((bill) => !channel || bill.channel === channel)
    .map((bill) => ({ ...bill, payments: bill.payments.map((payment) => counted(payment, body)) }));
}

/** The takings of a channel, with its coupons by who has sold them. The company's own ones can be left out. */
function takingsOf(bills: readonly Bill[], ways: readonly (keyof Sales)[], onlyThirdCoupon: boolean) {
  const sales = salesIn(bills);
  const paymentMoneys: Row[] = ways.map((paymentType) => ({ paymentType, money: sales[paymentType] }));
  const sellers = groupBy(
    bills.filter(({ coupon }) => coupon),
    ({ coupon }) => coupon!.platform ?? '本公司',
  );
  const couponPlatformTypeMoneys = [...sellers]
    .filter(([seller]) => !onlyThirdCoupon || seller !== '本公司')
    .map(([couponPlatformType, own]) => {
      const { 券售价, 消费券 } = salesIn(own);
      return {
        couponPlatformType,
        couponAmount: own.length,
        couponDetailPaymentMoney: cents(券售价 + 消费券),
        couponDetailSaleMoney: 券售价,
      };
    });
  const paymentReceiptMoneySum = totalOf(paymentMoneys, 'money');
  return {
    parts: { paymentMoneys, couponPlatformTypeMoneys },
    summary: {
      paymentReceiptMoneySum,
      paymentCouponReceiptMoneySum: cents(
        paymentReceiptMoneySum + totalOf(couponPlatformTypeMoneys, 'couponDetailSaleMoney'),
      ),
    },
  };
}

const inShops = takes(QUERY, ({ body }) => {
  const bills = billsIn(body, 'SHOP');
  const { parts, summary } = takingsOf(bills, ['微信', '支付宝', '现金', '储值卡'], body.onlyThirdCoupon);
  const sales = salesIn(bills);
  const [income, inCash] = [cents(otherIncome(sales)), cents(otherCash(sales))];
  const otherInoutMoneys = [
    { paymentType: '现金', money: inCash },
    { paymentType: '微信', money: cents(income - inCash) },
  ];
  return {
    content: [{ ...parts, otherInoutMoneys }],
    summary: { ...summary, otherInoutMoneySum: income },
  };
});

const postFee = (money: number): number => cents(money * 0.02);

const inMall = takes(QUERY, ({ body }) => {
  const { parts, summary } = takingsOf(billsIn(body, 'MALL'), ['微信', '支付宝', '储值卡'], body.onlyThirdCoupon);
  return { content: [parts], summary: { ...summary, orderPostFeeSum: postFee(summary.paymentReceiptMoneySum) } };
});

const onPlatforms = takes(QUERY, ({ body }) => {
  const sales = salesIn(billsIn(body, 'PLATFORM'));
  const paymentMoneys = (['美团外卖', '京东到家'] as const).map((paymentType) => {
    const receiptMoney = sales[paymentType];
    const orderPostFee = postFee(receiptMoney);
    return { paymentType, money: cents(receiptMoney + orderPostFee), orderPostFee, receiptMoney };
  });
  return { content: [{ paymentMoneys }] };
});

const members = takes(QUERY, ({ body }) => {
  const bills = billsIn(body);
  const sales = salesIn(bills);
  const content = DEPOSITS.map(({ way, cash }): Row => {
    const money = Object.entries(MEMBER_MONEY).map(([key, share]) => {
      const count = key === 'paidMembershipReturnMoney' ? returnedMemberships(bills) : sales.newCardCount;
      return [key, cents(counted({ way, money: cash * share }, body).money * count)];
    });
    return { paymentType: way, ...Object.fromEntries(money) };
  });
  return {
    content,
    summary: {
      ...Object.fromEntries(Object.keys(MEMBER_MONEY).map((key) => [`${key}Sum`, totalOf(content, key)])),
      cardChangeMoneySum: sales.newCardCount * 15,
      cardRevokeMoneySum: -sales.newCardCount,
      cardChnageInMoneySum: memberFigures.changeDepositMoney(sales),
    },
  };
});

/** Sums of payments by the place of the sale. */
export const businessCollections = area({
  prefix: '/vireon-report/report/center/quorix.vireon.databusinessanalysis.businesscollection.',
  payload: 'data',
  ownBranches: true,
  calls: {
    'POST offline': inShops,
    'POST online': inMall,
    'POST all': onPlatforms,
    'POST customer': members,
  },
});
