import { confirm } from '#/components/overlay/ask';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { Step } from '#/documents/steps';
import { afterLook } from '#/documents/takeOnce';
import { type Fen, less, money, signOf, toYuan } from '#/services/fund/money';
import { makeAppeal, makePartRefund, type PayLog } from '#/services/fund/trelixPayLogService';
import { noRight } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findMerchants } from '#/trade/fund/payLog/merchants';
import { isOwnLog, readPayLog } from '#/trade/fund/payLog/openPayLog';
import { DONE, FAILED, NOT_BEGUN, UNDER_WAY } from '#/trade/fund/payLog/payLogStates';

export interface LogAtHand {
  log: PayLog;
  /** The merchant of the payment isn't one of the user's, so the payment can only be read. */
  isForeign?: boolean;
}

/** Returns the amount that can still be refunded. Failed refunds don't count. */
const leftToRefund = ({ amount, refunds }: PayLog): Fen =>
  (refunds ?? [])
    .filter(({ refund_state }) => refund_state !== FAILED)
    .reduce((rest, { refund_amount }) => less(rest, refund_amount), less(amount, null));

/** Refunds the rest of a payment. The payment service would carry out a second try, too. */
const refundRest = afterLook({
  name: 'payLogRefund',
  about: ({ pay_id_str }: PayLog) => pay_id_str,
  call: (log) =>
    makePartRefund({ order_no: log.pay_id_str, refund_amount: leftToRefund(log) }, getSession().unionUser.id),
  // This refund leaves nothing. Where money is left, a colleague may have refunded a part.
  look: async ({ pay_id_str }) => signOf(leftToRefund(await readPayLog(pay_id_str))) <= 0,
});

/** Reads the payment again, as a colleague may have refunded a part of it. */
const asItIsNow = async ({ log, ...rest }: LogAtHand) => ({
  doc: { ...rest, log: await readPayLog(log.pay_id_str) },
  next: 'goOn' as const,
});

/** Checks the merchant, as a link may open any payment. */
const isOwn = async ({ log }: LogAtHand): Promise<true | string> =>
  (await isOwnLog(log.pay_id_str, await findMerchants())) || noRight();

export const refundStep = (): Step<LogAtHand> => ({
  text: $t({ defaultMessage: '退款' }),
  isOffered: ({ log, isForeign }) =>
    !isForeign &&
    log.pay_state === DONE &&
    (log.reverse_state === NOT_BEGUN || log.reverse_state === FAILED) &&
    log.refunded_state !== UNDER_WAY &&
    signOf(leftToRefund(log)) > 0,
  checks: [
    isOwn,
    asItIsNow,
    ({ log }) =>
      confirmKnowing(
        $t({ defaultMessage: '是否确认全额退款?' }),
        { facts: [[$t({ defaultMessage: '退款金额：' }), `¥${money(toYuan(leftToRefund(log)))}`]] },
        { title: $t({ defaultMessage: '退款' }) },
      ),
    asItIsNow,
  ],
  act: ({ log }) => refundRest(log),
});

/** Asks the payment service for the outcome of a payment. */
export const appealStep = (): Step<LogAtHand> => ({
  text: $t({ defaultMessage: '申诉' }),
  isOffered: ({ log, isForeign }) =>
    !isForeign &&
    [log.pay_state, log.reverse_state, log.refunded_state].some((state) => state === UNDER_WAY || state === FAILED),
  checks: [isOwn, () => confirm($t({ defaultMessage: '是否确认申诉?' }), { title: $t({ defaultMessage: '申诉' }) })],
  act: ({ log }) => makeAppeal(log.pay_id_str),
});
