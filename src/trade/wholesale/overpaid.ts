import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { moneyText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** Nobody is let off more than the goods cost. */
export const goodsDiscountProblem = (money: number, discount = 0): string | undefined =>
  discount > money ? $t({ defaultMessage: '折扣金额不能超过单据金额' }) : undefined;

/** What a client pays with a document, and what of it was paid before, with the order that a sale is made from. */
interface Paid {
  now?: number;
  before?: number;
}

/** Whoever audits something that is paid with more than it costs is asked about that first. */
export const isOverpaid = (money: number, { now = 0, before }: Paid, audit: boolean): boolean =>
  audit && money !== 0 && now > 0 && sum([now, before]) > money;

/** What was paid, for the card of a document and the question before its audit. */
export const paidFacts = ({ now, before }: Paid) => [
  !!before && $t({ defaultMessage: '订单已付：¥{money}' }, { money: moneyText(before) }),
  !!now && $t({ defaultMessage: '付款金额：¥{money}' }, { money: moneyText(now) }),
];

export const askOverpaid = (booked: Booked, paid: Paid): Promise<boolean> =>
  confirmKnowing($t({ defaultMessage: '付款金额超过单据金额，超出部分金额将转为客户预收，是否继续审核' }), {
    ...booked,
    facts: paidFacts(paid),
  });
