import { Toast } from '#/components/overlay/Toast';
import {
  confirmSms,
  type FundPayType,
  type LastPayAttempt,
  type PayerCardRecord,
  paytypeFund,
  type ReceiptOrderPayRequest,
  receiptorderLastpay,
  receiptorderPayorappeal,
} from '#/services/fund/fundPaymentService';
import { isUnanswered, messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { delay } from '#/services/platform/delay';
import { fundRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { codeToScan, readLastAttempt } from '#/trade/payment/codeToScan';
import { mayMoveMoney, provenByOrder, sendMoney } from '#/trade/payment/moneyGuard';
import { nextPaymentStep, type OpenStep, stepUnderWay } from '#/trade/payment/nextStep';
import { cardRecord, type PayerBankCard } from '#/trade/payment/payerCard';
import {
  finishPayment,
  loadPayment,
  noteSent,
  orderOf,
  type Payment,
  type PaymentState,
  say,
  showDialog,
} from '#/trade/payment/payment';
import {
  availableOf,
  cashOf,
  isPaidByBalance,
  isPaidByCode,
  isPaymentSettled,
  withFee,
} from '#/trade/payment/paymentOrder';
import { comesFromAccount, payOptions } from '#/trade/payment/payTypes';
import { takeStep } from '#/trade/payment/takeStep';

/** The common fields of requests for payments and appeals. */
export const REQUEST = { no_redo: true, version: 1 } as const;

/**
 * Returns the amount to pay besides the balance. Throws if it isn't known. If the fund server has no figure for the
 * balance, it decides itself what is paid.
 */
function cashDue(payment: Payment): number {
  const { balance } = payment.get();
  if (balance && availableOf(balance) === undefined) return 0;
  const cash = cashOf(orderOf(payment), balance);
  if (cash === undefined) throw new Error($t({ defaultMessage: '应付金额未知，暂时无法付款，请稍后重试' }));
  return cash;
}

/** The action of "付款", and of "继续付款" after the payer has seen new figures. */
export async function pay(payment: Payment): Promise<void> {
  if (!(await mayMoveMoney(payment, 'pay'))) return;
  cashDue(payment);
  payment.set({ dialog: undefined });
  await (isPaidByCode(orderOf(payment)) ? showPaymentCode(payment) : chooseWay(payment));
}

/** Shows a code for another phone to scan. */
async function showPaymentCode(payment: Payment): Promise<void> {
  const order = orderOf(payment);
  const { outside } = payment.get();
  const last = outside?.kind === 'code' ? outside : undefined;
  const cash = withFee(order, cashDue(payment));
  const found = await codeToScan({ id: order.id, cash, last: last?.text });
  if (found === 'paid') return finishPayment(payment);
  if (last && last.text === found?.code) return showDialog(payment, last);
  if (found) await takeStep(payment, { kind: 'code', text: found.code });
}

/** Pays from the balance if it covers the order. Otherwise the payer chooses a way to pay. */
async function chooseWay(payment: Payment): Promise<void> {
  const { balance, transferBalance } = payment.get();
  const order = orderOf(payment);
  if (!order.dst_account_id) throw new Error($t({ defaultMessage: '未配置收款账户' }));
  if (isPaidByBalance(order, balance)) return sendPayment(payment);

  const offered = await paytypeFund({ order_type: 'RECEIPT_ORDER', account_id: order.dst_account_id });
  if (!offered.length) {
    checkAccount(payment);
    return sendPayment(payment);
  }
  const maySee = may(fundRight('资金账户'));
  const options = payOptions(offered, maySee ? transferBalance : '****');
  const [only] = options;
  if (!only) throw new Error($t({ defaultMessage: '服务端返回未知的支付方式' }));
  if (options.length > 1) showDialog(payment, { kind: 'payTypes', options });
  else await payBy(payment, only.value);
}

/** Throws if the paying fund account doesn't have enough money. */
function checkAccount(payment: Payment): void {
  const { transferBalance } = payment.get();
  if (transferBalance !== undefined && transferBalance < cashDue(payment)) {
    throw new Error($t({ defaultMessage: '账户余额不足' }));
  }
}

async function payBy(payment: Payment, payType: FundPayType): Promise<void> {
  if (comesFromAccount(payType)) checkAccount(payment);
  payment.set({ dialog: undefined });
  if (payType === 'RECHARGE') chooseCard(payment);
  else await sendPayment(payment, { pay_type: payType });
}

/** Pays in the chosen way. Checks the order again, as the choice may have taken a while. */
export async function choosePayType(payment: Payment, payType: FundPayType): Promise<void> {
  if (await mayMoveMoney(payment, 'pay')) await payBy(payment, payType);
}

/** Asks for the payer's bank card and pays. `failed` is the card of a failed payment. */
export function chooseCard(payment: Payment, failed?: PayerCardRecord): void {
  const payByCard = async (card: PayerBankCard) => {
    const way = { pay_type: 'RECHARGE', extra: cardRecord(card) } as const;
    if (await mayMoveMoney(payment, 'pay')) await sendPayment(payment, way);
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
  const { balance } = payment.get();
  const order = orderOf(payment);
  const { id, total_amount: amount } = order;
  const figures = {
    cash: cashDue(payment),
    amount,
    balance: balance?.amount,
    frozen: balance?.frozen_amount,
  };
  try {
    const answer = await sendMoney(payment, () =>
      receiptorderPayorappeal({ id, ...figures, transfer: true, ...REQUEST, ...way }),
    );
    await takeStep(payment, nextPaymentStep(answer));
  } catch (error) {
    // The reply may have been lost although the money was sent.
    noteSent(payment);
    await loadPayment(payment).catch(() => {});
    if (!isPaymentSettled(payment.get().status)) throw error;
    await finishPayment(payment);
  }
}

/** Returns the open step of a payment, also after its screen was closed. */
export const openStepOf = ({
  order,
  outside,
}: Partial<Pick<PaymentState, 'order' | 'outside'>>): OpenStep | undefined => outside ?? (order && stepUnderWay(order));

/** Reads the result of the current payment, for "查询付款结果". Neither pays nor cancels. */
export async function askOutcome(payment: Payment): Promise<void> {
  await readLastAttempt(payment.id);
  await loadPayment(payment);
  if (isPaymentSettled(payment.get().status)) return finishPayment(payment);
  Toast.info(
    orderOf(payment).pay_state === 'FAILED'
      ? $t({ defaultMessage: '付款没有成功，可以重新付款' })
      : $t({ defaultMessage: '还没有付款结果，请稍后再查询' }),
    2,
  );
}

/** Opens the current step of a payment again, for "继续付款", such as a code that was closed by mistake. */
export async function resumePayment(payment: Payment): Promise<void> {
  const outside = openStepOf(payment.get());
  const { pay_start_at } = orderOf(payment);
  await loadPayment(payment);
  const order = orderOf(payment);
  if (isPaymentSettled(order.pay_type)) return finishPayment(payment);
  if (isPaidByCode(order)) return showPaymentCode(payment);
  const isSame = order.pay_state === 'PAYING' && (!pay_start_at || order.pay_start_at === pay_start_at);
  if (outside && isSame) return showDialog(payment, outside);
  payment.set({ outside: undefined });
  throw new Error($t({ defaultMessage: '付款情况已变化，请核对后再操作' }));
}

/** Returns the state of a payment on another phone. Throws if it has failed. */
export function outcomeOf(attempt: LastPayAttempt = {}): 'waiting' | 'paid' {
  const { scan_state_code, scan_state_msg, state, msg } = attempt;
  if (scan_state_code === 0) return 'waiting';
  const failed = $t({ defaultMessage: '查询支付结果失败' });
  if (scan_state_code != null) throw new Error(scan_state_msg || failed);
  if (state === 'FAILED') throw new Error(msg || $t({ defaultMessage: '未获取到失败信息' }));
  return state === 'SUCCESS' ? 'paid' : 'waiting';
}

/** The time between two requests for the result, in milliseconds. */
const PAUSE = 3000;

/** Requests the result while a code is shown. Failed requests are repeated. */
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

/** Confirms a payment with the code sent to the payer's phone. */
export async function confirmCode(payment: Payment, code: string): Promise<void> {
  if (!code) return void Toast.info($t({ defaultMessage: '验证码不允许为空' }));
  const confirmed = confirmSms({ order_id: payment.id, order_type: '收款单', sms_code: code });
  try {
    // A code can only be used once, so an error may mean that an earlier try was successful.
    await provenByOrder(payment, confirmed, ({ pay_type }) => isPaymentSettled(pay_type));
  } catch (error) {
    return void Toast.info(messageOf(error), 1.5);
  }
  await finishPayment(payment);
}
