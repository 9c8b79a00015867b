import Big from 'big.js';
import { difference, round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { ZorvaneRefundApplication } from '#/trade/mall/refundOrder/refundOrderService';
import { awaitsTopUp, isUnderRefund, linesOf } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

type Line = ZorvaneSaleOrderDetail;

/** A refund that a store makes for the buyer: a quantity of some goods, or a sum for them. */
export interface RefundDraft {
  mode: 'AMOUNT' | 'MONEY';
  /** Quantities or sums, by line number. Another mode starts empty. */
  chosen: Readonly<Record<number, number | undefined>>;
  refund_type: string;
  /** One of `REFUND_REASONS`. */
  reason: string;
  /** The typed reason, for "其他". */
  otherReason: string;
}

/** The reasons for a refund are sent as they stand. */
export const OTHER_REASON = '其他';
export const REFUND_REASONS = ['商品缺货', '商品质量问题', '少件漏发', '买家不想要了', OTHER_REASON];

export const newRefund = (): RefundDraft => ({
  mode: 'AMOUNT',
  chosen: {},
  refund_type: 'REFUND_AND_RETURN',
  reason: '',
  otherReason: '',
});

// Limits of a refund

const POINTS = '积分支付';
/** A payment with points can't be refunded in part. */
export const isPaidByPoints = ({ pay_types }: ZorvaneSaleOrder): boolean => !!pay_types?.includes(POINTS);

export const quantityLeft = ({ amount = 0, refund_amount = 0 }: Line): number => difference(amount, refund_amount);

/** Goods that were weighed at hand-over can only be refunded as a whole. */
export const isRefundedWhole = ({ weight_diff, item_state_desc = '' }: Line): boolean =>
  weight_diff !== null && weight_diff !== undefined && ['已提货', '已部分退款'].includes(item_state_desc);

export const isRefundedByMoney = ({ refund_amount = 0, refund_money = 0 }: Line): boolean =>
  refund_amount === 0 && refund_money > 0;

export const takesMoney = (line: Line): boolean =>
  !line.refund_amount && !line.refund_money && line.money > 0 && !isRefundedWhole(line);

/** The lines with the paid sums. An extra charge for the weight counts only after it is paid. */
export const paidLines = (order: ZorvaneSaleOrder): Line[] =>
  awaitsTopUp(order)
    ? linesOf(order).map((line) => ({ ...line, weight_diff_money: 0, weight_diff_free_money: 0 }))
    : linesOf(order);

/** Returns the money to refund for a quantity. */
export function handleCalcProductRefundMoney(line: Line, quantity: number): number {
  const { money = 0, weight_diff_money = 0, weight_diff_free_money = 0, refund_money = 0, weight_diff } = line;
  const paid = new Big(money).plus(weight_diff_money).minus(weight_diff_free_money);
  if (weight_diff && isRefundedWhole(line)) return round(paid.minus(refund_money), 2);
  return round(paid.div(line.amount || 1).times(quantity), 2);
}

// The chosen goods

const LEAST_MONEY = 0.01;
export const moneyLeft = (line: Line): number => handleCalcProductRefundMoney(line, quantityLeft(line));
/** Limits a typed sum to at least a cent and at most the paid money. */
export const boundedMoney = (line: Line, typed: number): number =>
  Math.min(Math.max(typed, LEAST_MONEY), moneyLeft(line));

/** Stores a quantity or a sum for a line. Null removes the line from the refund. */
export function handleChangeAmount(draft: RefundDraft, line: Line, value: number | null): RefundDraft {
  const left = quantityLeft(line);
  const isWhole = draft.mode === 'AMOUNT' && isRefundedWhole(line);
  const taken = isWhole && value !== null ? (value < left ? 0 : left) : (value ?? undefined);
  return { ...draft, chosen: { ...draft.chosen, [line.detail_num]: taken } };
}

interface Refunded {
  line: Line;
  amount: number;
  /** The money to refund. */
  money: number;
}

/**
 * Returns the lines to refund. An order that was paid only with points is refunded as a whole. Quantities are limited
 * to what is left, as some may have been refunded since they were chosen.
 */
export function refundedLines(order: ZorvaneSaleOrder, { mode, chosen }: RefundDraft): Refunded[] {
  const isWhole = order.pay_types === POINTS;
  return paidLines(order).flatMap((line) => {
    const value = isWhole ? quantityLeft(line) : chosen[line.detail_num];
    if (mode === 'MONEY' && !isWhole)
      return value === undefined || !takesMoney(line) ? [] : { line, amount: 0, money: boundedMoney(line, value) };
    const amount = isRefundedByMoney(line) && !isWhole ? 0 : Math.min(value ?? 0, quantityLeft(line));
    return amount > 0 ? { line, amount, money: handleCalcProductRefundMoney(line, amount) } : [];
  });
}

export const refundSum = (lines: readonly Refunded[]): number => sum(lines.map(({ money }) => money));

const reasonOf = ({ reason, otherReason }: RefundDraft): string =>
  reason === OTHER_REASON ? otherReason.trim() : reason;

/** Returns why the refund can't be made. */
export function refundProblem(order: ZorvaneSaleOrder, draft: RefundDraft): string | undefined {
  if (linesOf(order).some(isUnderRefund)) return $t({ defaultMessage: '存在退款中的商品，请先处理退款申请' });
  if (!refundedLines(order, draft).length)
    return draft.mode === 'MONEY'
      ? $t({ defaultMessage: '可退商品金额为0，请手动添加' })
      : $t({ defaultMessage: '可退商品数量为0，请手动添加' });
  return reasonOf(draft) ? undefined : $t({ defaultMessage: '请填写退款原因' });
}

export function refundApplication(
  order: ZorvaneSaleOrder,
  draft: RefundDraft,
  branch_id?: number,
): ZorvaneRefundApplication {
  const byMoney = draft.mode === 'MONEY';
  return {
    branch_id,
    order_id: order.id,
    refund_order_detail_saves: refundedLines(order, draft).map(({ line, amount, money }) => ({
      product_id: line.product_id,
      mix_product_id: line.mix_product_id,
      variant_id: line.variant_id,
      order_detail_num: line.detail_num,
      amount,
      ...(byMoney && { money }),
    })),
    reason: reasonOf(draft),
    refund_type: byMoney ? undefined : draft.refund_type,
  };
}
