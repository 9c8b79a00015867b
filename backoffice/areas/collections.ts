import { times } from '../amounts';
import { type Handler, takes } from '../area';
import { ALL_WAYS, asBill, type Bill, cashierOf, feeOf, isCoupon, type Payment } from '../bill';
import type { Body } from '../reportFilters';
import { type Sales, salesIn } from '../sales';
import { otherCash, otherIncome } from '../salesFigures';
import { type Table, tableReport, visible } from '../tableReport';
import { depositsOf, MEMBER_MONEY, returnedMemberships } from './members/money';

/** Returns a payment with the money to count: all of it, or what is left after the fee. */
export const counted = (payment: Payment, { countType }: Body): Payment =>
  countType === '商家实收' ? { ...payment, money: times(payment.money - feeOf(payment), 1) } : payment;

/** Returns the payments that come with a bill besides those for its goods, by the type of income. */
const BESIDES: Record<string, (bill: Bill) => readonly Bill[]> = {
  会员储值: (bill) => depositsOf(bill),
  会员换卡: (bill) => depositsOf(bill, MEMBER_MONEY.cardReplaceMoney),
  会员续卡: (bill) => depositsOf(bill, MEMBER_MONEY.cardRelateMoney),
  付费会员: (bill) => {
    const { paidMembershipSignMoney, paidMembershipReSignMoney, paidMembershipRelateMoney } = MEMBER_MONEY;
    const refund = returnedMemberships([bill]) * MEMBER_MONEY.paidMembershipReturnMoney;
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
const payments = (body: Body) => (bill: Bill) => {
  const way = ALL_WAYS.find((each) => each === body.filterPayType);
  if (body.cashier && cashierOf(bill) !== body.cashier) return [];
  const paid = BESIDES[String(body.queryType)]?.(bill).flatMap((each) => each.payments) ?? bill.payments;
  return paid.filter((payment) => !way || payment.way === way).map((payment) => asBill(bill, counted(payment, body)));
};
const FILTERS = ['payType', 'filterPayType', 'queryType', 'dateType', 'countType', 'cashier'];
const money = ({ saleMoney }: Sales): number => saleMoney;
const count = ({ saleOrderCount }: Sales): number => saleOrderCount;

const together = tableReport({ figures: { money, count }, filters: FILTERS, narrowBills: payments });

/** Converts shares to percent. */
function inPercent({ header, rows, summary }: Table): Table {
  const read = (row: Table['summary']) =>
    row.map((cell, i) => (header[i]!.endsWith('Ratio') ? Math.round(Number(cell) * 10_000) / 100 : cell));
  return { header, rows: rows.map(read), summary: read(summary) };
}

const ofWay = (way: string): string => `money&payType=${way}`;
const byWay = tableReport({
  figures: Object.fromEntries(ALL_WAYS.map((way) => [ofWay(way), (sales) => sales[way]])),
  narrowBills: payments,
});

/** Has a column for each way to pay, unless these are hidden. */
const collections = takes(together.fields, (incoming, world) => {
  const { body } = incoming;
  if (body.payType === 'HIDDEN') return inPercent(together(incoming, world));
  const wanted = ['money', '*money'].filter((name) => body[name]);
  const columns = ALL_WAYS.flatMap((way) => wanted.map((name) => name.replace('money', ofWay(way))));
  return byWay({ ...incoming, body: { ...body, ...visible(columns) } }, world);
});

const coupons = tableReport({
  figures: { totalAmount: count, totalMoney: money, saleMoney: money },
  filters: FILTERS,
  narrowBills: (body) => (bill) => payments(body)(bill).filter((each) => isCoupon(each.payments[0]!)),
});

/** Payments by way of payment. */
export const collectionCalls: Record<string, Handler> = {
  'POST newApi/paymentNewReport': collections,
  'POST api/paymentNewCoupon': coupons,
};
