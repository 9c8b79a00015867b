import dayjs from 'dayjs';
import type { TextColor } from '#/components/text/Text';
import type { StateTag } from '#/documents/DocumentRow';
import type { FundReceiptOrder, PaymentStatus, ReceiptOrderBalance } from '#/services/fund/fundPaymentService';
import { serverNow } from '#/services/http/serverClock';
import { difference, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

type Money = Pick<ReceiptOrderBalance, 'amount' | 'frozen_amount'>;
type Figure = number | null | undefined;

/** What is left of an amount; undefined where nobody knows one of the two. */
const left = (amount: Figure, taken: Figure): number | undefined =>
  amount == null || taken == null ? undefined : difference(amount, taken);

/** What is known of an order while it is being paid. */
export interface PaymentFigures {
  order: FundReceiptOrder;
  /** The order's own status, or "CANCEL_PAY" once money may have left for it. */
  status?: PaymentStatus;
  /** Absent until it was read. */
  balance?: Money;
}

/** The balance that isn't frozen; undefined when the server has no figure. */
export const availableOf = ({ amount, frozen_amount }: Money = {}): number | undefined => left(amount, frozen_amount);

/** What is paid outside the balance. Undefined while nobody knows the amount or the balance: then nothing can be paid. */
export function cashOf({ amount_lock, total_amount }: FundReceiptOrder, balance?: Money): number | undefined {
  if (amount_lock) return total_amount;
  const cash = left(total_amount, availableOf(balance));
  return cash && Math.max(0, cash);
}

/** What an appeal pays outside the balance, as far as it is known. An attempt on its way has an amount of its own. */
export function cashAppealed(order: FundReceiptOrder, balance?: Money): number | undefined {
  const { pay_state, pay_log_amount } = order;
  const cash = cashOf(order, balance) ?? pay_log_amount;
  return cash || pay_state !== 'PAYING' ? cash : (pay_log_amount ?? cash);
}

/** Whether the payer has read the figures that a payment goes by. */
export function isSeen(now: PaymentFigures, shown: PaymentFigures): boolean {
  const before = availableOf(shown.balance);
  return (
    now.order.total_amount === shown.order.total_amount &&
    cashOf(now.order, now.balance) === cashOf(shown.order, shown.balance) &&
    (!!now.order.amount_lock || before === undefined || before === availableOf(now.balance))
  );
}

/** What an order is about. Once it is paid, its total is only what the balance hasn't paid. */
export const wholeAmount = ({ original_total_amount, total_amount }: FundReceiptOrder): number | undefined =>
  original_total_amount ?? total_amount;

/** Whether the available balance pays the whole order. */
export const isPaidByBalance = (order: FundReceiptOrder, balance?: Money): boolean =>
  (availableOf(balance) ?? 0) >= (wholeAmount(order) ?? Number.POSITIVE_INFINITY);

/** A recharge is paid with its fee. */
export const withFee = ({ is_recharge, recharge_fee }: FundReceiptOrder, cash: number): number =>
  is_recharge ? sum([cash, recharge_fee]) : cash;

/** Recharges paid online are paid by a code that another phone scans. */
export const isPaidByCode = ({ recharge_pay_type }: FundReceiptOrder): boolean =>
  !!recharge_pay_type && recharge_pay_type !== 'RECHARGE_TRANSFER';

export const isPaymentSettled = (status?: PaymentStatus): boolean => status === 'CONFIRMED' || status === 'ALL_PAY';

/** The line "资金支付": what is, or was, paid outside the balance. Undefined where nobody knows. */
export function amountDue({ order, status, balance }: PaymentFigures): number | undefined {
  const { pay_state, pay_log_amount, total_amount, original_total_amount } = order;
  if (status === 'CANCEL_PAY' && pay_state === 'SUCCESS') return pay_log_amount;
  if (isPaymentSettled(status)) return original_total_amount == null ? undefined : total_amount;
  const cash = pay_state === 'PAYING' ? pay_log_amount : cashOf(order, balance);
  return cash === undefined ? undefined : withFee(order, cash);
}

/** The line "记账户可用余额抵扣": what the balance takes off the order. Undefined where the line has nothing to say. */
export function deduction({ order, status, balance }: PaymentFigures): number | undefined {
  const { pay_state, pay_log_amount, total_amount, original_total_amount } = order;
  if (isPaymentSettled(status)) return left(original_total_amount, total_amount);
  const available = availableOf(balance);
  if (!available) return undefined;
  if (pay_state === 'PAYING' || pay_state === 'SUCCESS') return left(wholeAmount(order), pay_log_amount);
  const cash = cashOf(order, balance);
  return cash === 0 ? total_amount : cash && available;
}

/**
 * What the payer can do with an order. While money is on its way, or has arrived and isn't booked, only an appeal may
 * settle it: another payment would take the money twice.
 */
export function waysOn({ order, status }: Pick<PaymentFigures, 'order' | 'status'>): { pay: boolean; appeal: boolean } {
  const isOpen = status === 'NO_PAY' || status === 'CANCEL_PAY';
  const hasFailed = order.pay_state === 'FAILED';
  return {
    pay: isOpen && (hasFailed || (status === 'NO_PAY' && !order.pay_state)),
    appeal: isOpen && (status === 'CANCEL_PAY' || (!!order.pay_state && !hasFailed)),
  };
}

/** Whether the order can be voided by somebody who may. What can't be paid any more, or is being paid, can't. */
export const isVoidable = (figures: Pick<PaymentFigures, 'order' | 'status'>): boolean =>
  figures.order.business_type === '商品' && waysOn(figures).pay;

/** Steps that pay an order, make it void, or note its last payment as failed. */
export type MoneyStep = 'pay' | 'void' | 'fail';

/** What stands against a step, in words for the payer. `shown` is the order that the payer has decided by. */
export function refusalOf(step: MoneyStep, order: FundReceiptOrder, shown: FundReceiptOrder): string | undefined {
  const { pay_type: status, pay_state, pay_start_at } = order;
  if (isPaymentSettled(status)) return $t({ defaultMessage: '付款单已付款' });
  if (status === 'REJECT') return $t({ defaultMessage: '付款单已作废' });
  if (step !== 'fail') {
    if (waysOn({ order, status }).pay) return undefined;
    // Perhaps on another device, where nothing has gone wrong.
    return pay_state === 'PAYING'
      ? $t({ defaultMessage: '付款正在进行，请稍后查询付款结果' })
      : $t({ defaultMessage: '上一次付款还没有结果，请先申诉' });
  }
  // The money has arrived, or another payment has begun since.
  return pay_state === 'SUCCESS' || pay_start_at !== shown.pay_start_at
    ? $t({ defaultMessage: '付款情况已变化，请核对后再操作' })
    : undefined;
}

/** A bank transfer that has been on its way for more than two hours may be given up. */
export const mayGiveUp = ({ pay_state, pay_start_at }: FundReceiptOrder, now = serverNow()): boolean =>
  pay_state === 'PAYING' && !!pay_start_at && now - dayjs(pay_start_at).valueOf() > 2 * 60 * 60 * 1000;

export function paymentStatusTag(status?: PaymentStatus): StateTag | undefined {
  const tags: Record<string, StateTag> = {
    NO_PAY: { type: 'error', text: $t({ defaultMessage: '待付款' }) },
    CONFIRMED: { type: 'warning', text: $t({ defaultMessage: '冻结中' }) },
    CANCEL_PAY: { type: 'warning', text: $t({ defaultMessage: '待申诉' }) },
    ALL_PAY: { type: 'process', text: $t({ defaultMessage: '已付款' }) },
    REJECT: { type: 'disabled', text: $t({ defaultMessage: '作废', description: 'state' }) },
  };
  return tags[status ?? ''];
}

/** How the last payment stands. */
export function payStateTag(state?: string): { text: string; color: TextColor } {
  const tags: Record<string, { text: string; color: TextColor }> = {
    PAYING: { text: $t({ defaultMessage: '支付中' }), color: 'warning' },
    FAILED: { text: $t({ defaultMessage: '支付失败' }), color: 'error' },
    SUCCESS: { text: $t({ defaultMessage: '支付成功' }), color: 'primary' },
  };
  return tags[state ?? ''] ?? { text: '--', color: 'grey' };
}
