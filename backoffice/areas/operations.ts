import { average, cents, percent, times } from '../amounts';
import { area, type Handler, takes } from '../area';
import { asBill, type Bill, isCoupon } from '../bill';
import { numbersIn } from '../documents';
import { daysBetween } from '../periods';
import type { Sales } from '../sales';
import { discountOf, managersDiscount, memberOrderPrice, orderPrice, otherCash } from '../salesFigures';
import { tableReport } from '../tableReport';
import { DEPOSITS, depositsOf, MEMBER_MONEY, memberFigures } from './members/money';
import { operationsOf } from './tillOperations';

/** Returns a share of the sales. */
const part =
  (share: number) =>
  ({ saleMoney }: Sales): number =>
    times(saleMoney, share);

/** Money by way to pay. */
const moneyBy = (figure: string, paymentsOf: (bill: Bill) => readonly Bill[]): Handler =>
  tableReport({
    figures: { [figure]: ({ saleMoney }) => saleMoney },
    filters: ['paymentType'],
    narrowBills:
      ({ paymentType }) =>
      (bill) =>
        paymentsOf(bill).filter(({ payments: [payment] }) => !paymentType || payment!.way === paymentType),
  });

const receipts = {
  receiptAvgMoney: orderPrice,
  receiptCount: ({ saleOrderCount }: Sales) => saleOrderCount,
};
const discounts = {
  discountMoney: discountOf,
  cardUserDiscount: part(0.03),
  policyDiscount: part(0.02),
  otherDiscount: part(0.004),
  orderRound: part(0.001),
  clientDiscount: part(0.003),
};
/** Returns what members pay for their cards in cash. */
const forCards =
  (key: keyof typeof MEMBER_MONEY) =>
  ({ newCardCount }: Sales): number =>
    times(newCardCount * DEPOSITS.find(({ way }) => way === '现金')!.cash, MEMBER_MONEY[key]);
const inCash = {
  paymentMoney: ({ 现金 }: Sales) => 现金,
  depositCash: forCards('cardDepositMoney'),
  replaceCardMoney: forCards('cardReplaceMoney'),
  relatCardMoney: forCards('cardRelateMoney'),
  otherInoutMoney: otherCash,
};
const cash = {
  ...inCash,
  cashTotal: (sales: Sales) => Object.values(inCash).reduce((sum, of) => sum + of(sales), 0),
};
const consumed = {
  businessMoney: part(1),
  consumeMoney: memberFigures.consumeMoney,
  consumeMoneyRate: (sales: Sales) => percent(memberFigures.consumeMoney(sales), sales.saleMoney),
};
const newCards = { cardAddedCount: ({ newCardCount }: Sales) => newCardCount };

const inTable = (header: string[], records: Record<string, string | number>[]) => ({
  header,
  rows: records.map((record) => header.map((name) => record[name]!)),
  summary: header.map(() => null),
});

/** Rare operations of cashiers, by kind. */
const otherInfo = takes(
  ['start', 'end', 'branchNums', 'paymentPayBy=VISIBLE', 'returnAmount=VISIBLE', 'retailPoslogMoney=VISIBLE'],
  ({ body: { start, end, branchNums } }, world) => {
    const days = daysBetween(start, end);
    const all = numbersIn(branchNums).flatMap((branch) => days.flatMap((day) => operationsOf(world, branch, day)));
    const kinds = [...new Set(all.map(({ type }) => type))];
    return inTable(
      ['paymentPayBy', 'returnAmount', 'retailPoslogMoney'],
      kinds.map((kind) => {
        const own = all.filter(({ type }) => type === kind);
        const retailPoslogMoney = cents(own.reduce((sum, { money }) => sum + money, 0));
        return { paymentPayBy: kind, returnAmount: own.length, retailPoslogMoney };
      }),
    );
  },
);

/** The business figures of shops, compared with the previous period. */
export const operations = area({
  prefix: '/vireon-report/cloud/v2/report/api/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'POST mobileBusiness': tableReport({
      figures: {
        ...receipts,
        ...consumed,
        ...newCards,
        discountMoney: discounts.discountMoney,
        cashTotal: cash.cashTotal,
        cardDeposit: memberFigures.depositCash,
      },
    }),
    'POST mobileBusinessMoney': tableReport({ figures: consumed }),
    'POST mobileBusinessDiscount': tableReport({
      figures: { ...receipts, ...discounts, mgrDiscount: managersDiscount },
    }),
    'POST mobileBusinessNewCard': tableReport({ figures: newCards }),
    'POST mobileBusinessDetail': tableReport({
      figures: {
        ...receipts,
        ...discounts,
        ...newCards,
        orderMgrDiscountMoney: managersDiscount,
        businessMoney: part(1),
        businessMoneyRate: ({ memberMoney, saleMoney }) => percent(memberMoney, saleMoney),
        receiptVipAvgMoney: memberOrderPrice,
        receiptUnVipAvgMoney: ({ saleMoney, memberMoney, saleOrderCount, memberOrderCount }) =>
          average(saleMoney - memberMoney, saleOrderCount - memberOrderCount),
        receiptVipCount: ({ memberOrderCount }) => memberOrderCount,
        receiptUnVipCount: ({ saleOrderCount, memberOrderCount }) => saleOrderCount - memberOrderCount,
      },
    }),
    'POST mobileBusinessOtherInfo': otherInfo,
    'POST mobileBusinessCash': tableReport({ figures: cash }),
    // These receipts are the sales, which coupons come on top of.
    'POST mobileBusinessPayment': moneyBy('paymentMoney', (bill) =>
      bill.payments.filter((payment) => !isCoupon(payment)).map((payment) => asBill(bill, payment)),
    ),
    'POST mobileBusinessCouponDetail': tableReport({ figures: { ticketMoney: () => 0 } }),
    'POST mobileBusinessDeposit': moneyBy('depositCash', depositsOf),
  },
});
