import { type Booked, confirmKnowing, consequencesOf } from '#/documents/auditQuestion';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';

/** Nobody is let off more than the goods cost. */
export const goodsDiscountProblem = (money: number, discount = 0): string | undefined =>
  discount > money ? $t({ defaultMessage: '折扣金额不能超过单据金额' }) : undefined;

/** Whoever audits an order that is paid with more than it costs is asked about that first. */
export const isOverpaid = (money: number, paid: number | undefined, audit: boolean): boolean =>
  audit && money !== 0 && (paid ?? 0) > money;

export function askOverpaid(booked: Booked, paid = 0): Promise<boolean> {
  const { facts = [], warnings } = consequencesOf(booked);
  return confirmKnowing($t({ defaultMessage: '付款金额超过单据金额，超出部分金额将转为客户预收，是否继续审核' }), {
    facts: [...facts, $t({ defaultMessage: '付款金额：¥{money}' }, { money: moneyText(paid) })],
    warnings,
  });
}
