import { lookOrAsk, noteTry, openTry, sendNoted } from '#/documents/lostReply';
import { takeOnce } from '#/documents/takeOnce';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import type { OpenTry } from '#/services/session/openTries';
import { $t } from '#/services/text/intl';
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
import { isPaymentSettled, isSeen, type MoneyStep, refusalOf } from '#/trade/payment/paymentOrder';

/** What changes in an order once a payment of it has begun. */
const stageOf = ({ pay_type, pay_state, pay_start_at }: FundReceiptOrder): string =>
  [pay_type, pay_state, pay_start_at].join();

const nameOf = ({ id }: Payment): string => `payment/${id}`;

/** Sends a payment. While its reply is missing, it is looked for before every other step. */
export const sendMoney = <Reply>(payment: Payment, send: () => Promise<Reply>): Promise<Reply> =>
  sendNoted(nameOf(payment), { before: stageOf(orderOf(payment)) }, send);

/** Looks for a payment without a reply. While it isn't seen, the payer decides once for each kind of step. */
async function settleLast(payment: Payment, step: MoneyStep): Promise<void> {
  const last = openTry<OpenTry & { before: string; agreed?: MoneyStep }>(nameOf(payment));
  if (!last) return;
  const look = async () => stageOf(await readOrder(payment)) !== last.before;
  const isDone = await lookOrAsk(last, look, last.agreed === step);
  noteTry(nameOf(payment), isDone ? undefined : ({ ...last, agreed: step } as OpenTry));
}

/**
 * The one way to every step that pays an order, makes it void, or notes its last payment as failed. Reads the order
 * again, and what there is to pay it with: a reply may have been lost, and another device may have paid. Throws what
 * stands against the step. False where the payer is led on in another way: the order is paid, or there are figures that
 * the payer hasn't seen.
 *
 * Appeals, SMS codes and the closing of a dialog settle money under way, and never come here.
 */
export async function mayMoveMoney(payment: Payment, step: MoneyStep): Promise<boolean> {
  const shown = { ...payment.get(), order: orderOf(payment) };
  await settleLast(payment, step);
  const order = await readOrder(payment);
  if (step === 'pay' && isPaymentSettled(order.pay_type)) {
    await finishPayment(payment);
    return false;
  }
  const refusal = refusalOf(step, order, shown.order) ?? (step === 'void' && (await refusalOfLinked(order)));
  if (refusal) {
    // What lies over the screen would only offer the step again.
    payment.set({ dialog: undefined });
    tellChange(payment);
    throw new Error(refusal);
  }
  if (step !== 'pay') return true;

  await readPaymentFunds(payment, order);
  if (isSeen({ ...payment.get(), order }, shown)) return true;
  showDialog(payment, { kind: 'newFigures' });
  return false;
}

/** What stands against making the linked order void as well. */
async function refusalOfLinked(order: FundReceiptOrder): Promise<string | undefined> {
  const linked = await readLinked(order);
  const refusal = linked && linked.pay_type !== 'REJECT' && refusalOf('void', linked, linked);
  return refusal ? $t({ defaultMessage: '关联付款单{id}：{refusal}' }, { id: linked.id, refusal }) : undefined;
}

/** Waits for a step that an order takes once. A refusal may mean that an earlier try has taken it. */
export const provenByOrder = (
  payment: Payment,
  step: Promise<unknown>,
  isTaken: (order: FundReceiptOrder) => boolean,
): Promise<unknown> => takeOnce(step, async () => isTaken(await readOrder(payment)));
