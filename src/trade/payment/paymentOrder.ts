import dayjs from 'dayjs';
import type { TextColor } from '#/components/text/Text';
import type { StateTag } from '#/documents/DocumentRow';
import type { FundReceiptOrder, PaymentStatus, ReceiptOrderBalance } from '#/services/fund/fundPaymentService';
import { serverNow } from '#/services/http/serverClock';
import { difference, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

type Money = Pick<ReceiptOrderBalance, 'amount' | 'frozen_amount'>;
type Figure = number | null | undefined;

/** Returns the rest of an amount, or undefined if one of the figures isn't known. */
const left = (amount: Figure, taken: Figure): number | undefined =>
  amount == null || taken == null ? undefined : difference(amount, taken);

/** The known figures of an order while it is being paid. */
export interface PaymentFigures {
  order: FundReceiptOrder;
  /** The status of the order, or "CANCEL_PAY" once money may have been sent. */
  status?: PaymentStatus;
  /** Absent until it is read. */
  balance?: Money;
}

/** Returns the balance without its frozen part, or undefined if the server has no figure. */
export const availableOf = ({ amount, frozen_amount }: Money = {}): number | undefined => left(amount, frozen_amount);

/** Whether the balance pays no part of the order. A recharge adds to the balance, so it always comes from outside. */
export const isPaidOutside = ({ amount_lock, is_recharge }: FundReceiptOrder): boolean =>
  !!amount_lock || !!is_recharge;

/** Returns the amount to pay besides the balance, if it is known. */
export function cashOf(order: FundReceiptOrder, balance?: Money): number | undefined {
  const { total_amount } = order;
  if (isPaidOutside(order)) return total_amount;
  const cash = left(total_amount, availableOf(balance));
  return cash && Math.max(0, cash);
}

/**
 * Returns the amount that an appeal pays besides the balance. A payment under way has its own amount, and one from the
 * balance alone has none.
 */
export function cashAppealed(order: FundReceiptOrder, balance?: Money): number {
  const { pay_state, pay_log_amount = 0 } = order;
  const cash = cashOf(order, balance) ?? pay_log_amount;
  return cash || pay_state !== 'PAYING' ? cash : pay_log_amount;
}

/** Whether the payer has seen the current figures. */
export function isSeen(now: PaymentFigures, shown: PaymentFigures): boolean {
  const before = availableOf(shown.balance);
  return (
    now.order.total_amount === shown.order.total_amount &&
    cashOf(now.order, now.balance) === cashOf(shown.order, shown.balance) &&
    (isPaidOutside(now.order) || before === undefined || before === availableOf(now.balance))
  );
}

/** Returns the whole amount of an order. `total_amount` of a paid order lacks the part paid from the balance. */
export const wholeAmount = ({ original_total_amount, total_amount }: FundReceiptOrder): number | undefined =>
  original_total_amount ?? total_amount;

/** Whether the balance covers the whole order. The fund server may leave out the frozen part where there is none. */
export const isPaidByBalance = (order: FundReceiptOrder, { amount, frozen_amount }: Money = {}): boolean =>
  difference(amount ?? 0, frozen_amount ?? 0) >= (wholeAmount(order) ?? Number.POSITIVE_INFINITY);

/** Adds the fee of a recharge. */
export const withFee = ({ is_recharge, recharge_fee }: FundReceiptOrder, cash: number): number =>
  is_recharge ? sum([cash, recharge_fee]) : cash;

/** Whether the order is paid with a code that another phone scans, as online recharges are. */
export const isPaidByCode = ({ recharge_pay_type }: FundReceiptOrder): boolean =>
  !!recharge_pay_type && recharge_pay_type !== 'RECHARGE_TRANSFER';

export const isPaymentSettled = (status?: PaymentStatus): boolean => status === 'CONFIRMED' || status === 'ALL_PAY';

/** Returns the amount for "资金支付", which is paid besides the balance, or undefined if it isn't known. */
export function amountDue({ order, status, balance }: PaymentFigures): number | undefined {
  const { pay_state, pay_log_amount, total_amount, original_total_amount } = order;
  if (status === 'CANCEL_PAY' && pay_state === 'SUCCESS') return pay_log_amount;
  if (isPaymentSettled(status)) return original_total_amount == null ? undefined : total_amount;
  const cash = pay_state === 'PAYING' ? pay_log_amount : cashOf(order, balance);
  return cash === undefined ? undefined : withFee(order, cash);
}

/** Returns the amount for "记账户可用余额抵扣", which is paid from the balance, or undefined if the line isn't needed. */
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
 * Returns the possible actions for an order. While money is being sent, or has arrived but isn't booked, only an appeal
 * is possible, as another payment would take the money twice.
 */
export function waysOn({ order, status }: Pick<PaymentFigures, 'order' | 'status'>): { pay: boolean; appeal: boolean } {
  const isOpen = status === 'NO_PAY' || status === 'CANCEL_PAY';
  const hasFailed = order.pay_state === 'FAILED';
  return {
    pay: isOpen && (hasFailed || (status === 'NO_PAY' && !order.pay_state)),
    appeal: isOpen && (status === 'CANCEL_PAY' || (!!order.pay_state && !hasFailed)),
  };
}

/**
 * Whether the order can be voided, apart from the user's rights. Paid orders and those with a current payment can't.
 */
export const isVoidable = (figures: Pick<PaymentFigures, 'order' | 'status'>): boolean =>
  figures.order.business_type === '商品' && waysOn(figures).pay;

/** The steps that pay an order, void it, or mark its last payment as failed. */
export type MoneyStep = 'pay' | 'void' | 'fail';

/** Returns why a step isn't possible. `shown` is the order that the payer has seen. */
export function refusalOf(step: MoneyStep, order: FundReceiptOrder, shown: FundReceiptOrder): string | undefined {
  const { pay_type: status, pay_state, pay_start_at } = order;
  if (isPaymentSettled(status)) return $t({ defaultMessage: '付款单已付款' });
  if (status === 'REJECT') return $t({ defaultMessage: '付款单已作废' });
  if (step !== 'fail') {
    if (waysOn({ order, status }).pay) return undefined;
    // The payment may have been started on another device, so the text doesn't mention a fault.
    return pay_state === 'PAYING'
      ? $t({ defaultMessage: '付款正在进行，请稍后查询付款结果' })
      : $t({ defaultMessage: '上一次付款还没有结果，请先申诉' });
  }
  // The money has arrived, or another payment was started since.
  return pay_state === 'SUCCESS' || pay_start_at !== shown.pay_start_at
    ? $t({ defaultMessage: '付款情况已变化，请核对后再操作' })
    : undefined;
}

/** Whether a bank transfer can be cancelled, which is possible after two hours. */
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

/** Returns the state of the last payment. */
export function payStateTag(state?: string): { text: string; color: TextColor } {
  const tags: Record<string, { text: string; color: TextColor }> = {
    PAYING: { text: $t({ defaultMessage: '支付中' }), color: 'warning' },
    FAILED: { text: $t({ defaultMessage: '支付失败' }), color: 'error' },
    SUCCESS: { text: $t({ defaultMessage: '支付成功' }), color: 'primary' },
  };
  return tags[state ?? ''] ?? { text: '--', color: 'grey' };
}
