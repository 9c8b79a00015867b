import { lookOrAsk, noteTry, openTry, sendNoted } from '#/documents/lostReply';
import { takeOnce } from '#/documents/takeOnce';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import type { OpenTry } from '#/services/session/openTries';
import { $t } from '#/services/text/intl';
import { hasArrived, readLastAttempt } from '#/trade/payment/codeToScan';
import {
  finishPayment,
  orderOf,
  type Payment,
  readLinked,
  readOrder,
  readPaymentFunds,
  showDialog,
  tellChange,
} from '#/trade/payment/payment';
import { isPaidByCode, isPaymentSettled, isSeen, type MoneyStep, refusalOf } from '#/trade/payment/paymentOrder';

/** Returns a text that changes as soon as a payment of the order starts. */
const stageOf = ({ pay_type, pay_state, pay_start_at }: FundReceiptOrder): string =>
  [pay_type, pay_state, pay_start_at].join();

const nameOf = ({ id }: Payment): string => `payment/${id}`;

/** Sends a payment. If the reply is lost, every further step first checks whether the payment has arrived. */
export const sendMoney = <Reply>(payment: Payment, send: () => Promise<Reply>): Promise<Reply> =>
  sendNoted(nameOf(payment), { before: stageOf(orderOf(payment)) }, send);

/** Checks whether a payment without a reply has arrived. If not, the payer is asked once for each kind of step. */
async function settleLast(payment: Payment, step: MoneyStep): Promise<void> {
  const last = openTry<OpenTry & { before: string; agreed?: MoneyStep }>(nameOf(payment));
  if (!last) return;
  const look = async () => stageOf(await readOrder(payment)) !== last.before;
  const isDone = await lookOrAsk(last, look, last.agreed === step);
  noteTry(nameOf(payment), isDone ? undefined : ({ ...last, agreed: step } as OpenTry));
}

/**
 * Must be called before every step that pays an order, voids it, or marks its last payment as failed. Reads the order
 * and the available money again, as a reply may have been lost or another device may have paid. Throws if the step
 * isn't possible. Returns false if the order is already paid, or if the payer has to see new figures first.
 *
 * Appeals, SMS codes and closing a dialog only settle a payment that has already started, so they don't call it.
 */
export async function mayMoveMoney(payment: Payment, step: MoneyStep): Promise<boolean> {
  const shown = { ...payment.get(), order: orderOf(payment) };
  await settleLast(payment, step);
  const order = await readOrder(payment);
  if (step === 'pay' && isPaymentSettled(order.pay_type)) {
    await finishPayment(payment);
    return false;
  }
  const refusal =
    refusalOf(step, order, shown.order) ??
    (step === 'void' && ((await refusalOfCode(order)) ?? (await refusalOfLinked(order))));
  if (refusal) {
    // Closes the dialog, as it would only offer the same step again.
    payment.set({ dialog: undefined });
    tellChange(payment);
    throw new Error(refusal);
  }
  if (step !== 'pay') return true;

  // Without an answer the known balance holds: the fund server judges each payment by its own.
  await readPaymentFunds(payment, order).catch(() => undefined);
  if (isSeen({ ...payment.get(), order }, shown)) return true;
  showDialog(payment, { kind: 'newFigures' });
  return false;
}

/** Returns why an order that another phone pays can't be voided: its last code can still be scanned, or was paid. */
async function refusalOfCode(order: FundReceiptOrder): Promise<string | undefined> {
  const attempt = isPaidByCode(order) ? await readLastAttempt(order.id) : undefined;
  return attempt?.scan_state_code === 0 || hasArrived(attempt)
    ? $t({ defaultMessage: '付款正在进行，请稍后查询付款结果' })
    : undefined;
}

/** Returns why the linked order, which is voided too, can't be voided. */
async function refusalOfLinked(order: FundReceiptOrder): Promise<string | undefined> {
  const linked = await readLinked(order);
  const refusal = linked && linked.pay_type !== 'REJECT' && refusalOf('void', linked, linked);
  return refusal ? $t({ defaultMessage: '关联付款单{id}：{refusal}' }, { id: linked.id, refusal }) : undefined;
}

/** Waits for a step that an order accepts only once. An error is ignored if an earlier try has already succeeded. */
export const provenByOrder = (
  payment: Payment,
  step: Promise<unknown>,
  isTaken: (order: FundReceiptOrder) => boolean,
): Promise<unknown> => takeOnce(step, async () => isTaken(await readOrder(payment)));
