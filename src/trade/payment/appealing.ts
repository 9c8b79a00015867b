import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { UNDER_WAY } from '#/documents/lostReply';
import {
  cancelFundReceiptOrder,
  findRequestOrderType,
  receiptorderPayorappeal,
  updateFail,
} from '#/services/fund/fundPaymentService';
import { messageOf } from '#/services/http/reply';
import { serverNow } from '#/services/http/serverClock';
import { moneyText } from '#/services/numbers/moneyText';
import { fundRight, may, noRight } from '#/services/rights/may';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { type AppealReaction, appealReaction, isUnheard, quickAppealReaction } from '#/trade/payment/appealReplies';
import { mayMoveMoney, provenByOrder } from '#/trade/payment/moneyGuard';
import { nextPaymentStep } from '#/trade/payment/nextStep';
import { REQUEST } from '#/trade/payment/paying';
import {
  finishPayment,
  loadPayment,
  orderOf,
  type Payment,
  reloadPayment,
  say,
  showDialog,
  tellChange,
} from '#/trade/payment/payment';
import { cashAppealed, isPaymentSettled, withFee } from '#/trade/payment/paymentOrder';
import { takeStep } from '#/trade/payment/takeStep';

/** Asks the server for the result of the last payment. */
async function sendAppeal(payment: Payment): Promise<void> {
  const order = orderOf(payment);
  const cash = withFee(order, cashAppealed(order, payment.get().balance));
  const answer = await receiptorderPayorappeal({ id: order.id, cash, transfer: false, ...REQUEST });
  await takeStep(payment, nextPaymentStep(answer));
}

/** Asks before an appeal. The first one is only asked about if the amount has changed. */
async function wantsAppeal(payment: Payment, attempt: number): Promise<boolean> {
  const order = orderOf(payment);
  const { pay_state, pay_log_amount: before = 0, is_recharge } = order;
  const cash = cashAppealed(order, payment.get().balance);
  if (pay_state === 'FAILED' && cash !== before && !is_recharge) {
    const question = $t(
      {
        defaultMessage: '因往来账款变化,当前订单需支付金额变为{cash}元(原为{before}元),请问是否继续申诉',
      },
      { cash: moneyText(cash), before: moneyText(before) },
    );
    return confirm(question, { title: $t({ defaultMessage: '申诉提示' }) });
  }
  if (attempt === 1) return true;
  return confirm($t({ defaultMessage: '请问是否继续申诉' }), { title: $t({ defaultMessage: '申诉失败' }) });
}

const reactions: Record<AppealReaction, (payment: Payment, message: string) => Promise<void>> = {
  async underWay(payment, message) {
    const { pay_start_at } = orderOf(payment);
    const isOld = !pay_start_at || serverNow() - dayjs(pay_start_at).valueOf() > UNDER_WAY;
    showDialog(payment, { kind: 'underWay', isUnheard: isOld && isUnheard(message) });
  },
  notOpen: async (payment) => {
    tellChange(payment);
    await loadPayment(payment);
  },
  failed: async (payment) => {
    await loadPayment(payment);
    showDialog(payment, { kind: 'appealFailed' });
  },
  other: loadPayment,
};

/** The action of "申诉". If the appeal fails for a reason that the app doesn't know, it is offered once more. */
export async function appeal(payment: Payment): Promise<void> {
  // The screen may have been open for a long time.
  await loadPayment(payment);
  if (isPaymentSettled(payment.get().status)) return finishPayment(payment);
  for (const attempt of [1, 2]) {
    if (!(await wantsAppeal(payment, attempt))) return;
    try {
      return await sendAppeal(payment);
    } catch (error) {
      const reaction = appealReaction(messageOf(error));
      if (attempt > 1 || reaction === 'notOpen') say(error);
      await reactions[reaction](payment, messageOf(error));
      // The reply may have been lost although the payment is settled.
      if (isPaymentSettled(payment.get().status)) return finishPayment(payment);
      if (reaction !== 'other') return;
    }
  }
}

/** Appeals right after a payment on a bank's page, for companies that want the result at once. */
export async function quickAppeal(payment: Payment): Promise<void> {
  await loadPayment(payment);
  if (isPaymentSettled(payment.get().status)) return finishPayment(payment);
  try {
    await sendAppeal(payment);
  } catch (error) {
    const reaction = quickAppealReaction(messageOf(error));
    if (reaction === 'underWay') throw new Error($t({ defaultMessage: '交易仍在进行中' }));
    if (reaction !== 'failed' || orderOf(payment).business_type !== '商品') throw error;
    await noteFailure(payment);
    await voidOrder(payment);
  }
}

async function noteFailure(payment: Payment): Promise<void> {
  await mayMoveMoney(payment, 'fail');
  await provenByOrder(payment, updateFail({ order_id: payment.id }), ({ pay_state }) => pay_state === 'FAILED');
  payment.set({ outside: undefined, order: { ...orderOf(payment), pay_state: 'FAILED' } });
  tellChange(payment);
}

/** Marks the last payment as failed, so that the order can be paid again. */
export async function markFailed(payment: Payment): Promise<void> {
  payment.set({ dialog: undefined });
  await noteFailure(payment);
  await reloadPayment(payment);
}

/** Asks before a payment is marked as failed. As the order can then be paid again, no money must have been sent. */
export async function confirmFailure(payment: Payment): Promise<void> {
  const question = $t({
    defaultMessage:
      '确认支付失败后，再次申诉会发起新的转账，当前支付的这笔订单在系统会记录为失败，以下情况请不要确认：账户钱已扣除，但是记录还没有成功。',
  });
  const actions = [
    { text: $t({ defaultMessage: '取消' }) },
    { text: $t({ defaultMessage: '确认支付失败' }), onPress: () => void payment.run(markFailed) },
  ];
  Modal.alert($t({ defaultMessage: '提示' }), question, actions, 'warning', { maskClosable: false });
}

/** Cancels a bank transfer that wasn't made. */
export async function giveUpTransfer(payment: Payment): Promise<void> {
  const question = $t({
    defaultMessage: '充值订单超过2小时，如果未使用该入账标识转账，可手动关闭后重新付款',
  });
  if (await confirm(question, { ok: $t({ defaultMessage: '确认' }) })) await markFailed(payment);
}

async function voidOrder(payment: Payment): Promise<void> {
  await mayMoveMoney(payment, 'void');
  await provenByOrder(payment, cancelFundReceiptOrder({ id: payment.id }), ({ pay_type }) => pay_type === 'REJECT');
  payment.set({ order: { ...orderOf(payment), pay_type: 'REJECT' }, status: 'REJECT' });
  tellChange(payment);
  // The order is void, even if it can't be read now.
  await loadPayment(payment).catch(() => {});
}

/** The right for "作废". Not needed to void an order that was given up on a bank's page. */
export const VOID_PAYMENTS = fundRight('付款单管理作废');

/** The action of "作废" in the title bar. */
export async function askAndVoid(payment: Payment): Promise<void> {
  if (!may(VOID_PAYMENTS)) throw new Error(noRight());
  const { id, ref_bill_no, ref_pay_order_id } = orderOf(payment);
  if (ref_bill_no && hasFeature('noVoidReservation')) {
    const types = await findRequestOrderType([ref_bill_no]);
    if (types.some(({ orderType }) => orderType === 2)) {
      throw new Error($t({ defaultMessage: '预定单付款单不允许作废' }));
    }
  }
  const question = ref_pay_order_id
    ? $t({ defaultMessage: '确认作废付款单{id}及关联付款单{linked}？' }, { id, linked: ref_pay_order_id })
    : $t({ defaultMessage: '是否确认作废此单据？' });
  if (!(await confirm(question, { title: $t({ defaultMessage: '作废确认' }) }))) return;
  await voidOrder(payment);
  Toast.success($t({ defaultMessage: '作废成功' }));
}
