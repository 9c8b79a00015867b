import { Toast } from '#/components/overlay/Toast';
import { isUnanswered } from '#/documents/saveDocument';
import {
  confirmSms,
  type FundPayType,
  type FundReceiptOrder,
  type LastPayAttempt,
  type PayerCardRecord,
  paytypeFund,
  type ReceiptOrderPayRequest,
  receiptorderLastpay,
  receiptorderPayorappeal,
  receiptorderPrepay,
} from '#/services/fund/fundPaymentService';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { delay } from '#/services/platform/runtime';
import { authUser } from '#/services/rights/authority';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { nextPaymentStep } from '#/trade/payment/nextStep';
import { cardRecord, type PayerBankCard } from '#/trade/payment/payerCard';
import {
  finishPayment,
  loadPayment,
  orderOf,
  type Payment,
  readBalance,
  readOrder,
  say,
  tellChange,
} from '#/trade/payment/payment';
import {
  availableOf,
  cashOf,
  isPaidByBalance,
  isPaidByCode,
  isPaymentSettled,
  waysOn,
  withFee,
} from '#/trade/payment/paymentOrder';
import { comesFromAccount, payOptions } from '#/trade/payment/payTypes';
import { takeStep } from '#/trade/payment/takeStep';

/** What every request to pay or to appeal carries. */
export const REQUEST = { no_redo: true, version: 1 } as const;

/**
 * Goes by what the server says of the last attempt: its reply may have been lost, and another device may have paid. False
 * when the order turns out to be paid.
 */
async function isPayable(payment: Payment, order: FundReceiptOrder): Promise<boolean> {
  if (isPaymentSettled(order.pay_type)) {
    await finishPayment(payment);
    return false;
  }
  if (order.pay_type === 'REJECT') throw new Error($t({ defaultMessage: '付款单已作废' }));
  if (waysOn({ order, status: order.pay_type }).pay) return true;
  throw new Error($t({ defaultMessage: '上一次付款还没有结果，请先申诉' }));
}

/** "付款". */
export async function pay(payment: Payment): Promise<void> {
  const before = availableOf(payment.get().balance);
  const [order, balance] = await Promise.all([readOrder(payment), readBalanceAgain(payment)]);
  if (!(await isPayable(payment, order))) return;

  payment.set({ balance, cash: cashOf(order, balance) });
  if (isPaidByCode(order)) return showPaymentCode(payment);
  const hasMoved = !order.amount_lock && before !== undefined && before !== availableOf(balance);
  if (hasMoved) payment.set({ dialog: { kind: 'balanceChanged' } });
  else await startPayment(payment);
}

/** When the balance can't be read, the server judges by the figures that the payer has seen. */
async function readBalanceAgain(payment: Payment) {
  const { balance } = payment.get();
  const order = orderOf(payment);
  if (order.amount_lock || !order.dst_unit_id || !order.business_type || !order.src_group_id) return balance;
  return readBalance(order).catch((error) => {
    if (balance) return balance;
    throw error;
  });
}

/** The code that another phone scans. */
async function showPaymentCode(payment: Payment): Promise<void> {
  const order = orderOf(payment);
  const text = await receiptorderPrepay({ order_id: order.id, cash: withFee(order, payment.get().cash) });
  if (!text) throw new Error($t({ defaultMessage: '接口未返回码牌信息' }));
  payment.set({ dialog: { kind: 'code', text } });
}

/** Pays from the balance where it covers the order, and by a way of the payer's choice where it doesn't. */
export async function startPayment(payment: Payment): Promise<void> {
  payment.set({ dialog: undefined });
  const { balance, transferBalance } = payment.get();
  const order = orderOf(payment);
  if (!order.dst_account_id) throw new Error($t({ defaultMessage: '未配置收款账户' }));
  if (isPaidByBalance(order, balance)) return sendPayment(payment);

  const offered = await paytypeFund({ order_type: 'RECEIPT_ORDER', account_id: order.dst_account_id });
  if (!offered.length) {
    checkAccount(payment);
    return sendPayment(payment);
  }
  const maySee = authUser(getSession().unionUser.authorities, '资金账户');
  const options = payOptions(offered, maySee ? (transferBalance ?? 0) : undefined);
  const [only] = options;
  if (!only) throw new Error($t({ defaultMessage: '服务端返回未知的支付方式' }));
  if (options.length > 1) payment.set({ dialog: { kind: 'payTypes', options } });
  else await payBy(payment, only.value);
}

/** The paying fund account has to hold what is paid from it. */
function checkAccount(payment: Payment): void {
  const { transferBalance, cash = 0 } = payment.get();
  if (transferBalance !== undefined && transferBalance < cash) {
    throw new Error($t({ defaultMessage: '账户余额不足' }));
  }
}

async function payBy(payment: Payment, payType: FundPayType): Promise<void> {
  if (comesFromAccount(payType)) checkAccount(payment);
  payment.set({ dialog: undefined });
  if (payType === 'RECHARGE') chooseCard(payment);
  else await sendPayment(payment, { pay_type: payType });
}

/** The payer has chosen, which may have taken a while. */
export async function choosePayType(payment: Payment, payType: FundPayType): Promise<void> {
  if (await isPayable(payment, await readOrder(payment))) await payBy(payment, payType);
}

/** Asks for the bank card that the money comes from, and pays. `failed` is the card of an attempt that has failed. */
export function chooseCard(payment: Payment, failed?: PayerCardRecord): void {
  const payByCard = async (card: PayerBankCard) => {
    const way = { pay_type: 'RECHARGE', extra: cardRecord(card) } as const;
    if (await isPayable(payment, await readOrder(payment))) await sendPayment(payment, way);
  };
  navigate('fund/receipts/select-bank', {
    bankInfo: failed,
    dst_account_id: orderOf(payment).dst_account_id,
    submitBankInfo: (card) => void payment.run(() => payByCard(card)),
  });
}

async function sendPayment(
  payment: Payment,
  way: Pick<ReceiptOrderPayRequest, 'pay_type' | 'extra'> = {},
): Promise<void> {
  const { cash = 0, balance } = payment.get();
  const { id, total_amount: amount } = orderOf(payment);
  const figures = { cash, amount, balance: balance?.amount, frozen: balance?.frozen_amount };
  try {
    const answer = await receiptorderPayorappeal({ id, ...figures, transfer: true, ...REQUEST, ...way });
    await takeStep(payment, nextPaymentStep(answer));
  } catch (error) {
    // The reply may be lost, and the money gone.
    payment.set({ status: 'CANCEL_PAY' });
    tellChange(payment);
    await loadPayment(payment).catch(() => {});
    if (!isPaymentSettled(payment.get().status)) throw error;
    await finishPayment(payment);
  }
}

/** How a payment stands that was begun on another phone; an error is its failure. */
export function outcomeOf(attempt: LastPayAttempt = {}): 'waiting' | 'paid' {
  const { scan_state_code, scan_state_msg, state, msg } = attempt;
  if (scan_state_code === 0) return 'waiting';
  const failed = $t({ defaultMessage: '查询支付结果失败' });
  if (scan_state_code != null) throw new Error(scan_state_msg || failed);
  if (state === 'FAILED') throw new Error(msg || $t({ defaultMessage: '未获取到失败信息' }));
  return state === 'SUCCESS' ? 'paid' : 'waiting';
}

/** Milliseconds between two questions for the result. */
const PAUSE = 3000;

/** Asks for the result as long as a code is shown. A question without an answer is asked again. */
export function watchResult(payment: Payment): () => void {
  let isWatching = true;
  const ask = async () => {
    const outcome = outcomeOf(await receiptorderLastpay({ order_id: payment.id }));
    if (!isWatching || outcome === 'waiting') return;
    isWatching = false;
    await finishPayment(payment);
  };
  const watch = async () => {
    while (isWatching) {
      await delay(PAUSE);
      if (!isWatching) return;
      await ask().catch((error) => {
        if (!isWatching || isUnanswered(error)) return;
        payment.set({ dialog: undefined });
        say(error);
      });
    }
  };
  void watch();
  return () => {
    isWatching = false;
  };
}

/** Confirms a payment by the code that was sent to the payer's phone. */
export async function confirmCode(payment: Payment, code: string): Promise<void> {
  if (!code) return void Toast.info($t({ defaultMessage: '验证码不允许为空' }));
  try {
    await confirmSms({ order_id: payment.id, order_type: '收款单', sms_code: code });
  } catch (error) {
    // A code counts once: after a lost reply only the order tells.
    const order = await readOrder(payment).catch(() => undefined);
    if (!isPaymentSettled(order?.pay_type)) return void Toast.info(messageOf(error), 1.5);
  }
  await finishPayment(payment);
}
