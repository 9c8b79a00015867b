import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { moneyText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** A discount can't exceed the price of the goods. */
export const goodsDiscountProblem = (money: number, discount = 0): string | undefined =>
  discount > money ? $t({ defaultMessage: '折扣金额不能超过单据金额' }) : undefined;

/** The payment with this document, and the earlier payment with the order that the sale was made from. */
interface Paid {
  now?: number;
  before?: number;
}

/** What a document costs. The freight is that of the order, also for its sales. */
interface Cost {
  money: number;
  freight?: number;
}

/** Whether a document to be audited is paid with more than it costs. */
export const isOverpaid = ({ money, freight }: Cost, { now = 0, before }: Paid, audit: boolean): boolean =>
  audit && money !== 0 && now > 0 && sum([now, before]) > sum([money, freight]);

/** Returns the payments as texts, for the question before an audit. */
export const paidFacts = ({ now, before }: Paid) => [
  !!before && $t({ defaultMessage: '订单已付：¥{money}' }, { money: moneyText(before) }),
  !!now && $t({ defaultMessage: '付款金额：¥{money}' }, { money: moneyText(now) }),
];

export const askOverpaid = (booked: Booked, paid: Paid): Promise<boolean> =>
  confirmKnowing($t({ defaultMessage: '付款金额超过单据金额，超出部分金额将转为客户预收，是否继续审核' }), {
    ...booked,
    facts: paidFacts(paid),
  });
