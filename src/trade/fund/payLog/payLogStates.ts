import type { TextColor } from '#/components/text/Text';
import type { PayLog } from '#/services/fund/trelixPayLogService';
import { $t } from '#/services/text/intl';

export interface StateText {
  text: string;
  color: TextColor;
}

/** The codes of the payment service: not begun, done, under way, failed. */
export const [NOT_BEGUN, DONE, UNDER_WAY, FAILED] = [-1, 0, 1, 2] as const;

type States = Record<number, StateText>;
const statesOf = (texts: readonly [none: string, done: string, underWay: string, failed: string]): States => ({
  [NOT_BEGUN]: { text: texts[0], color: 'grey' },
  [DONE]: { text: texts[1], color: 'primary' },
  [UNDER_WAY]: { text: texts[2], color: 'warning' },
  [FAILED]: { text: texts[3], color: 'error' },
});

export const payStates = (): States =>
  statesOf([
    $t({ defaultMessage: '未支付' }),
    $t({ defaultMessage: '支付成功' }),
    $t({ defaultMessage: '支付中' }),
    $t({ defaultMessage: '支付失败' }),
  ]);
export const reverseStates = (): States =>
  statesOf([
    $t({ defaultMessage: '未撤销' }),
    $t({ defaultMessage: '已撤销' }),
    $t({ defaultMessage: '撤销中' }),
    $t({ defaultMessage: '撤销失败' }),
  ]);
export const refundedStates = (): States =>
  statesOf([
    $t({ defaultMessage: '未退款' }),
    $t({ defaultMessage: '已退款' }),
    $t({ defaultMessage: '退款中' }),
    $t({ defaultMessage: '退款失败' }),
  ]);
/** States of a single refund. */
export const refundStateMap = (): States =>
  statesOf([
    $t({ defaultMessage: '未执行' }),
    $t({ defaultMessage: '退款成功' }),
    $t({ defaultMessage: '退款中' }),
    $t({ defaultMessage: '退款失败' }),
  ]);

const UNKNOWN: StateText = { text: '', color: 'grey' };

/** Returns the latest state of a payment. */
export function stateOfLog({ pay_state, reverse_state, refunded_state }: PayLog): StateText {
  if (refunded_state !== NOT_BEGUN) return refundedStates()[refunded_state] ?? UNKNOWN;
  if (reverse_state === NOT_BEGUN) return payStates()[pay_state] ?? UNKNOWN;
  return reverseStates()[reverse_state] ?? UNKNOWN;
}
