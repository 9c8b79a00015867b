import { useState, useSyncExternalStore } from 'react';
import { confirm, Stopped } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { useCover } from '#/documents/useCover';
import {
  type FundReceiptOrder,
  getBalance,
  getThirdPartyBalance,
  getUncheckedReceiptOrders,
  type ReceiptOrderBalance,
} from '#/services/fund/fundPaymentService';
import { closeScreen, isScreenShown, replaceScreen } from '#/services/navigation/closeScreen';
import { push } from '#/services/navigation/rootNavigation';
import type { OpenScreen } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { createFollowers } from '#/services/platform/followers';
import { $t } from '#/services/text/intl';
import type { NextStep, OpenStep } from '#/trade/payment/nextStep';
import type { PaymentParams } from '#/trade/payment/openPayment';
import { paymentChanges } from '#/trade/payment/paymentChanges';
import { cashOf, isPaymentSettled, type PaymentFigures } from '#/trade/payment/paymentOrder';
import type { PayOption } from '#/trade/payment/payTypes';

/** What lies over the payment screen. One at a time. */
export type PaymentDialog =
  | Exclude<NextStep, { kind: 'done' | 'shortage' }>
  /** A transfer is on its way, or the bank has not heard of it yet. After a while it never will. */
  | { kind: 'underWay'; isUnheard?: boolean }
  | { kind: 'payTypes'; options: PayOption[] }
  /** The payer hasn't seen yet what is paid. */
  | { kind: 'newFigures' }
  | { kind: 'appealFailed' };

export interface PaymentState extends Partial<PaymentFigures> {
  /** What the paying fund account can pay out by transfer; undefined until it is read. */
  transferBalance?: number;
  dialog?: PaymentDialog;
  /** Where the payment under way is finished. It stays when its dialog is closed. */
  outside?: OpenStep;
}

/** The screen that a payment belongs to. The payer may have gone on to another one, or closed it. */
interface PaymentPlace {
  isShown: () => boolean;
  /** Another screen takes its place, and no other's. */
  replace: OpenScreen;
  close: () => void;
}

interface PaymentOptions extends PaymentPlace {
  id: string;
  /** Covers the screen while a step is taken. Presses meanwhile are dropped. */
  cover: (work: () => Promise<() => void>) => Promise<void>;
  /** The payer comes from the linked order, and isn't asked to go back there. */
  isFromLinked?: boolean;
  /** Hears that the document behind the order has changed. */
  onChange?: () => void;
}

/**
 * An order while it is being paid. The steps of a payment read it here as it is now, and not as it was drawn when they
 * began.
 */
export interface Payment extends Omit<PaymentOptions, 'cover'> {
  /** Takes a step that the payer has asked for, and says why it has failed, also to somebody who has left the screen. */
  run: (step: (payment: Payment) => Promise<void>) => Promise<void>;
  get: () => PaymentState;
  set: (change: Partial<PaymentState>) => void;
  subscribe: (listener: () => void) => () => void;
}

export function createPayment({ cover, ...options }: PaymentOptions): Payment {
  let state: PaymentState = {};
  const { follow, tell } = createFollowers();
  const payment: Payment = {
    ...options,
    run: (step) =>
      cover(() =>
        step(payment).then(
          () => () => {},
          (error) => () => say(error),
        ),
      ),
    get: () => state,
    set(change) {
      state = { ...state, ...change };
      tell();
    },
    subscribe: follow,
  };
  return payment;
}

/** The payment of an order on its screen. */
export function usePayment({ navigation, route }: ScreenProps<PaymentParams>): Payment {
  const { cover } = useCover();
  const [payment] = useState(() => {
    const { order, refresh, disabledRedirectModal } = route.params;
    const replace = ((...place: Parameters<OpenScreen>) => replaceScreen(navigation, route, ...place)) as OpenScreen;
    return createPayment({
      id: order.id,
      cover,
      isFromLinked: disabledRedirectModal,
      onChange: refresh,
      isShown: () => isScreenShown(navigation, route),
      replace,
      close: () => closeScreen(navigation, route),
    });
  });
  return payment;
}

export const usePaymentState = (payment: Payment): PaymentState => useSyncExternalStore(payment.subscribe, payment.get);

/** The order, once it is there. Steps begin only then. */
export const orderOf = (payment: Payment): FundReceiptOrder => payment.get().order!;

/** Makes all screens that show the order, or the document behind it, read it again. */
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

/** Where the server has no figure, nothing is missing. */
const readBalance = async ({
  business_type = '',
  dst_unit_id,
  src_group_id,
}: FundReceiptOrder): Promise<ReceiptOrderBalance> =>
  (await getBalance({ business_types: [business_type], dst_unit_id, src_group_id })) ?? {};

/** Without an answer the last one stays. An answer leaves out an amount of 0. */
async function readTransferBalance(payment: Payment, { dst_account_id }: FundReceiptOrder): Promise<void> {
  if (!dst_account_id) return;
  const account = await getThirdPartyBalance(dst_account_id).catch(() => undefined);
  if (account) payment.set({ transferBalance: Number(account.big_transfer_available_amount ?? 0) });
}

/** Reads what there is to pay an order with. */
export async function readPaymentFunds(payment: Payment, order: FundReceiptOrder): Promise<void> {
  const [balance] = await Promise.all([
    order.amount_lock ? undefined : readBalance(order),
    readTransferBalance(payment, order),
  ]);
  payment.set({ balance });
}

/** Reads the order and, as long as it isn't paid, what there is to pay it with. */
export async function loadPayment(payment: Payment): Promise<void> {
  const order = await readOrder(payment);
  if (order.pay_type === 'NO_PAY' || order.pay_type === 'CANCEL_PAY') await readPaymentFunds(payment, order);
}

/** The order that is paid and made void with this one. */
export const readLinked = async ({ ref_pay_order_id: id }: FundReceiptOrder): Promise<FundReceiptOrder | undefined> =>
  id ? (await getUncheckedReceiptOrders({ id }))[0] : undefined;

/** Reads the order for its screen, and offers the way to a linked order that is unpaid. */
export async function reloadPayment(payment: Payment): Promise<void> {
  await loadPayment(payment);
  if (payment.isFromLinked || !payment.isShown()) return;
  const linked = await readLinked(orderOf(payment));
  if (linked?.pay_type !== 'NO_PAY') return;
  const question = $t({ defaultMessage: '存在关联的未付款的付款单，跳转至关联付款单{id}进行付款' }, { id: linked.id });
  if (await confirm(question)) push('fund/receipts/order', { order: linked, disabledRedirectModal: true });
}

/**
 * The order is paid: on to the linked one, or to the result. Somebody who has gone on to another screen stays there, and
 * is told.
 */
export async function finishPayment(payment: Payment): Promise<void> {
  const order = orderOf(payment);
  payment.set({ dialog: undefined, outside: undefined, status: 'ALL_PAY' });
  tellChange(payment);
  // If the linked order can't be read here, its own screen shows its state.
  const linked = await readLinked(order).catch(() => undefined);
  const message = $t({ defaultMessage: '付款单{id}已付款' }, { id: order.id });
  if (!payment.isShown()) {
    Toast.success(message);
    return void (await readOrder(payment).catch(() => {}));
  }
  const id = order.ref_pay_order_id;
  if (!id || isPaymentSettled(linked?.pay_type)) {
    const title = $t({ defaultMessage: '操作成功' });
    return payment.replace('fund/receipts/result', { type: 'success', title, message });
  }
  const question = $t({ defaultMessage: '付款单{own}付款成功，跳转关联付款单{id}付款' }, { own: order.id, id });
  if (await confirm(question)) payment.replace('fund/receipts/order', { order: { id } });
  else payment.close();
}

/** Closes what lies over the screen. The order may have been paid meanwhile. */
export async function closeDialog(payment: Payment): Promise<void> {
  payment.set({ dialog: undefined });
  await loadPayment(payment);
  if (isPaymentSettled(payment.get().status)) await finishPayment(payment);
}

/** Money may have left for the order. Until the order tells more, only an appeal may settle it. */
export function noteSent(payment: Payment): void {
  const order = orderOf(payment);
  const amount = order.pay_state === 'PAYING' ? order.pay_log_amount : cashOf(order, payment.get().balance);
  // When it has begun is for the server to say.
  const attempt = { pay_state: 'PAYING', pay_log_amount: amount, pay_start_at: undefined } as const;
  payment.set({ status: 'CANCEL_PAY', order: { ...order, ...attempt } });
  tellChange(payment);
}

/** Lays a dialog over the payment's own screen. Somebody who has gone on to another one is asked to come back. */
export function showDialog(payment: Payment, dialog: PaymentDialog): void {
  if (payment.isShown()) payment.set({ dialog });
  else Modal.error($t({ defaultMessage: '付款单{id}还没有付款成功，请回到付款单继续' }, { id: payment.id }));
}

export function say(error: unknown): void {
  if (!(error instanceof Stopped)) tellFailure(error);
}
