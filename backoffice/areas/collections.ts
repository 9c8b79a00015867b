import { groupBy } from '#/services/platform/groupBy';
import { cents, times } from '../amounts';
import { area, type Handler, takes } from '../area';
import { ALL_WAYS, asBill, type Bill, cashierOf, feeOf, isCoupon, type Payment } from '../bill';
import { numbersIn } from '../documents';
import { daysBetween } from '../periods';
import { type Sales, salesIn } from '../sales';
import { otherCash, otherIncome } from '../salesFigures';
import { billsOf } from '../seed/bills';
import { type Table, tableReport } from '../tableReport';
import { DEPOSITS, depositsOf, MEMBER_MONEY, memberFigures, returned } from './members/analysis';

type Query = Record<string, unknown>;

/** Returns a payment with the money to count: all of it, or what is left after the fee. */
const counted = (payment: Payment, { countType }: Query): Payment =>
  countType === '商家实收' ? { ...payment, money: times(payment.money - feeOf(payment), 1) } : payment;

/** Returns the payments that come with a bill besides those for its goods, by the type of income. */
const BESIDES: Record<string, (bill: Bill) => readonly Bill[]> = {
  会员储值: (bill) => depositsOf(bill),
  会员换卡: (bill) => depositsOf(bill, MEMBER_MONEY.cardReplaceMoney),
  会员续卡: (bill) => depositsOf(bill, MEMBER_MONEY.cardRelateMoney),
  付费会员: (bill) => {
    const { paidMembershipSignMoney, paidMembershipReSignMoney, paidMembershipRelateMoney } = MEMBER_MONEY;
    const refund = returned([bill]) * MEMBER_MONEY.paidMembershipReturnMoney;
    return depositsOf(bill, paidMembershipSignMoney + paidMembershipReSignMoney + paidMembershipRelateMoney - refund);
  },
  其他收支(bill) {
    if (bill.channel !== 'SHOP') return [];
    const [income, inCash] = [otherIncome, otherCash].map((of) => of(salesIn([bill]))) as [number, number];
    return [asBill(bill, { way: '现金', money: inCash }), asBill(bill, { way: '微信', money: income - inCash })];
  },
};

/**
 * Returns the payments of a bill that a report is about, in the form of bills. Unknown names mean all ways. Where all
 * types of income are asked for, these are the sales alone, as on the home page.
 */
const payments = (body: Query) => (bill: Bill) => {
  const way = ALL_WAYS.find((each) => each === body.filterPayType);
  if (body.cashier && cashierOf(bill) !== body.cashier) return [];
  const paid = BESIDES[String(body.queryType)]?.(bill).flatMap((each) => each.payments) ?? bill.payments;
  return paid.filter((payment) => !way || payment.way === way).map((payment) => asBill(bill, counted(payment, body)));
};
const FILTERS = ['payType', 'filterPayType', 'queryType', 'dateType', 'countType', 'cashier'];
const money = ({ saleMoney }: Sales): number => saleMoney;
const count = ({ saleOrderCount }: Sales): number => saleOrderCount;

const together = tableReport({ figures: { money, count }, filters: FILTERS, narrow: payments });

/** Converts shares to percent. */
function inPercent({ header, rows, summary }: Table): Table {
  const read = (row: Table['summary']) =>
    row.map((cell, i) => (header[i]!.endsWith('Ratio') ? Math.round(Number(cell) * 10_000) / 100 : cell));
  return { header, rows: rows.map(read), summary: read(summary) };
}

const ofWay = (way: string): string => `money&payType=${way}`;
const byWay = tableReport({
  figures: Object.fromEntries(ALL_WAYS.map((way) => [ofWay(way), (sales) => sales[way]])),
  narrow: payments,
});

/** Has a column for each way to pay, unless these are hidden. */
const collections = takes(together.fields!, (incoming, world) => {
  const { body } = incoming;
  if (body.payType === 'HIDDEN') return inPercent(together(incoming, world) as Table);
  const wanted = ['money', '*money'].filter((name) => body[name]);
  const columns = ALL_WAYS.flatMap((way) => wanted.map((name) => [name.replace('money', ofWay(way)), 'VISIBLE']));
  return byWay({ ...incoming, body: { ...body, ...Object.fromEntries(columns) } }, world);
});

const coupons = tableReport({
  figures: { totalAmount: count, totalMoney: money, saleMoney: money },
  filters: FILTERS,
  divisions: {
    couponName: ({ bill: { coupon } }) => ({
      couponName: coupon!.couponName,
      couponPlatformType: coupon!.platform,
    }),
  },
  labels: ['couponPlatformType'],
  narrow: (body) => (bill) => payments(body)(bill).filter((each) => isCoupon(each.payments[0]!)),
});

/** Payments by way of payment. */
export const collectionCalls: Record<string, Handler> = {
  'POST newApi/paymentNewReport': collections,
  'POST api/paymentNewCoupon': coupons,
};

const QUERY = ['dateType', 'countType', 'onlyThirdCoupon', 'dateFrom', 'dateTo', 'branchNums'] as const;

type Row = Record<string, string | number>;
const totalOf = (rows: Row[], key: string): number => cents(rows.reduce((sum, row) => sum + Number(row[key]), 0));

/** Returns the bills of a channel, or of all. */
function billsIn(body: Query, channel?: Bill['channel']): Bill[] {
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
      const count = key === 'paidMembershipReturnMoney' ? returned(bills) : sales.newCardCount;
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
