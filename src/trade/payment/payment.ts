import { useSyncExternalStore } from 'react';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import {
  type FundReceiptOrder,
  getBalance,
  getThirdPartyBalance,
  getUncheckedReceiptOrders,
  type ReceiptOrderBalance,
} from '#/services/fund/fundPaymentService';
import { messageOf } from '#/services/http/reply';
import { navigationRef, push, replace } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { NextStep } from '#/trade/payment/nextStep';
import { paymentChanges } from '#/trade/payment/paymentChanges';
import { cashSeen, isPaymentSettled, type PaymentFigures } from '#/trade/payment/paymentOrder';
import type { PayOption } from '#/trade/payment/payTypes';

/** What lies over the payment screen. One at a time. */
export type PaymentDialog =
  | Exclude<NextStep, { kind: 'done' | 'shortage' | 'link' }>
  /** A transfer is on its way, or the bank has not heard of it yet. */
  | { kind: 'underWay' }
  | { kind: 'payTypes'; options: PayOption[] }
  /** The balance has moved since the payer saw it. */
  | { kind: 'balanceChanged' }
  | { kind: 'appealFailed' };

export interface PaymentState extends Partial<PaymentFigures> {
  /** What the paying fund account can pay out by transfer; undefined until it is read. */
  transferBalance?: number;
  dialog?: PaymentDialog;
}

type Step = () => Promise<void>;

interface PaymentOptions {
  id: string;
  /** Runs a step under "请稍等", and shows its failure. */
  request: (step: Step) => Promise<unknown>;
  /** The payer comes from the linked order, and isn't asked to go back there. */
  isFromLinked?: boolean;
  /** Hears that the document behind the order has changed. */
  onChange?: () => void;
}

/**
 * An order while it is being paid. The steps of a payment read it here as it is now, and not as it was drawn when they
 * began.
 */
export interface Payment extends Omit<PaymentOptions, 'request'> {
  /** Takes a step that the payer has asked for. While one is taken, a second press does nothing. */
  run: (step: (payment: Payment) => Promise<void>) => Promise<void>;
  get: () => PaymentState;
  set: (change: Partial<PaymentState>) => void;
  subscribe: (listener: () => void) => () => void;
}

export function createPayment({ request, ...options }: PaymentOptions): Payment {
  let state: PaymentState = {};
  let isRunning = false;
  const listeners = new Set<() => void>();
  const payment: Payment = {
    ...options,
    async run(step) {
      if (isRunning) return;
      isRunning = true;
      await request(() => step(payment)).finally(() => {
        isRunning = false;
      });
    },
    get: () => state,
    set(change) {
      state = { ...state, ...change };
      for (const listener of [...listeners]) listener();
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
  return payment;
}

export const usePaymentState = (payment: Payment): PaymentState => useSyncExternalStore(payment.subscribe, payment.get);

/** The order, once it is there. Steps begin only then. */
export const orderOf = (payment: Payment): FundReceiptOrder => payment.get().order!;

/** Everybody who shows the order, or what is behind it, reads it again. */
export function tellChange(payment: Payment): void {
  paymentChanges.next();
  payment.onChange?.();
}

/** Nobody can pay the order here: it is another company's, or paid in another way. */
export class HiddenOrder extends Error {}

export async function readOrder(payment: Payment): Promise<FundReceiptOrder> {
  // Without a number the server would answer with all orders.
  const found = payment.id ? await getUncheckedReceiptOrders({ id: payment.id }) : [];
  const order = found.find(({ id }) => id === payment.id);
  if (!order) throw new HiddenOrder($t({ defaultMessage: '不显示付款方式非资金归集以及无查看权限的付款单' }));
  payment.set({ order, status: order.pay_type });
  return order;
}

export const readBalance = ({
  business_type = '',
  dst_unit_id,
  src_group_id,
}: FundReceiptOrder): Promise<ReceiptOrderBalance | undefined> =>
  getBalance({ business_types: [business_type], dst_unit_id, src_group_id });

/** Without an answer the last one stays. */
async function readTransferBalance(payment: Payment, { dst_account_id }: FundReceiptOrder): Promise<void> {
  if (!dst_account_id) return;
  const account = await getThirdPartyBalance(dst_account_id).catch(() => undefined);
  if (account) payment.set({ transferBalance: Number(account.big_transfer_available_amount ?? 0) });
}

/** Reads the order and, as long as it isn't paid, what there is to pay it with. */
export async function loadPayment(payment: Payment): Promise<void> {
  const order = await readOrder(payment);
  if (order.pay_type !== 'NO_PAY' && order.pay_type !== 'CANCEL_PAY') return;
  const [balance] = await Promise.all([
    order.amount_lock ? undefined : readBalance(order),
    readTransferBalance(payment, order),
  ]);
  payment.set({ balance, cash: cashSeen(order, balance) });
}

const readLinked = async ({ ref_pay_order_id: id }: FundReceiptOrder): Promise<FundReceiptOrder | undefined> =>
  id ? (await getUncheckedReceiptOrders({ id }))[0] : undefined;

/** Reads the order for its screen, and offers the way to a linked order that is unpaid. */
export async function reloadPayment(payment: Payment): Promise<void> {
  await loadPayment(payment);
  if (payment.isFromLinked) return;
  const linked = await readLinked(orderOf(payment));
  if (linked?.pay_type !== 'NO_PAY') return;
  const question = $t({ defaultMessage: '存在关联的未付款的付款单，跳转至关联付款单{id}进行付款' }, { id: linked.id });
  if (await confirm(question)) push('fund/receipts/order', { order: linked, disabledRedirectModal: true });
}

/** The order is paid: on to the linked one, or to the result. */
export async function finishPayment(payment: Payment): Promise<void> {
  const order = orderOf(payment);
  payment.set({ dialog: undefined });
  tellChange(payment);
  // Where nobody knows how the linked order stands, its own screen tells.
  const linked = await readLinked(order).catch(() => undefined);
  const id = order.ref_pay_order_id;
  if (!id || isPaymentSettled(linked?.pay_type)) {
    return replace('fund/receipts/result', { type: 'success', title: $t({ defaultMessage: '操作成功' }) });
  }
  const question = $t({ defaultMessage: '付款单{own}付款成功，跳转关联付款单{id}付款' }, { own: order.id, id });
  if (await confirm(question)) replace('fund/receipts/order', { order: { id } });
  else navigationRef.goBack();
}

/** Closes what lies over the screen. The order may have been paid meanwhile. */
export async function closeDialog(payment: Payment): Promise<void> {
  payment.set({ dialog: undefined });
  await loadPayment(payment);
  if (isPaymentSettled(payment.get().status)) await finishPayment(payment);
}

export const say = (error: unknown): void => Modal.error(messageOf(error));
