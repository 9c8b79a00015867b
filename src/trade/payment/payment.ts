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
import { cashOf, isPaidOutside, isPaymentSettled, type PaymentFigures } from '#/trade/payment/paymentOrder';
import type { PayOption } from '#/trade/payment/payTypes';

/** The dialog over the payment screen. Only one is shown at a time. */
export type PaymentDialog =
  | Exclude<NextStep, { kind: 'done' | 'shortage' }>
  /** A transfer is being made. `isUnheard` means that the bank still doesn't know it after a long time. */
  | { kind: 'underWay'; isUnheard?: boolean }
  | { kind: 'payTypes'; options: PayOption[] }
  /** The payer has to see new figures first. */
  | { kind: 'newFigures' }
  | { kind: 'appealFailed' };

export interface PaymentState extends Partial<PaymentFigures> {
  /** The amount that the paying fund account can transfer; undefined until it is read. */
  transferBalance?: number;
  dialog?: PaymentDialog;
  /** The step in which the current payment is finished. It is kept when its dialog is closed. */
  outside?: OpenStep;
}

/** The screen of a payment, which the payer may have left or closed. */
interface PaymentPlace {
  isShown: () => boolean;
  /** Replaces this screen only. */
  replace: OpenScreen;
  close: () => void;
}

interface PaymentOptions extends PaymentPlace {
  id: string;
  /** Blocks the screen during a step. Presses are ignored meanwhile. */
  cover: (work: () => Promise<() => void>) => Promise<void>;
  /** Whether the payer comes from the linked order, which then isn't offered again. */
  isFromLinked?: boolean;
  /** Runs when the document behind the order has changed. */
  onChange?: PaymentParams['refresh'];
}

/** The payment of an order. Its steps read the current state here instead of the rendered one. */
export interface Payment extends Omit<PaymentOptions, 'cover'> {
  /** Runs a step and shows its error, even if the payer has left the screen. */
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

/** Returns the payment for an order's screen. */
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

/** Returns the order. Steps only run after it was loaded. */
export const orderOf = (payment: Payment): FundReceiptOrder => payment.get().order!;

/** Reloads all screens that show the order or the document behind it. */
export function tellChange(payment: Payment): void {
  paymentChanges.next();
  payment.onChange?.(isPaymentSettled(payment.get().status));
}

/** Thrown for orders that can't be paid here, as they belong to another company or are paid in another way. */
export class HiddenOrder extends Error {}

export async function readOrder(payment: Payment): Promise<FundReceiptOrder> {
  // Without an id the server would return all orders.
  const found = payment.id ? await getUncheckedReceiptOrders({ id: payment.id }) : [];
  const order = found.find(({ id }) => id === payment.id);
  if (!order) throw new HiddenOrder($t({ defaultMessage: '不显示付款方式非资金归集以及无查看权限的付款单' }));
  payment.set({ order, status: order.pay_type });
  return order;
}

/** Returns an empty balance if the server has none. */
const readBalance = async ({
  business_type = '',
  dst_unit_id,
  src_group_id,
}: FundReceiptOrder): Promise<ReceiptOrderBalance> =>
  (await getBalance({ business_types: [business_type], dst_unit_id, src_group_id })) ?? {};

/** Keeps the last amount if the request fails. The reply leaves out an amount of 0. */
async function readTransferBalance(payment: Payment, { dst_account_id }: FundReceiptOrder): Promise<void> {
  if (!dst_account_id) return;
  const account = await getThirdPartyBalance(dst_account_id).catch(() => undefined);
  if (account) payment.set({ transferBalance: Number(account.big_transfer_available_amount ?? 0) });
}

/** Reads the money that is available for an order. */
export async function readPaymentFunds(payment: Payment, order: FundReceiptOrder): Promise<void> {
  const [balance] = await Promise.all([
    isPaidOutside(order) ? undefined : readBalance(order),
    readTransferBalance(payment, order),
  ]);
  payment.set({ balance });
}

/** Reads the order, and the available money if it isn't paid. */
export async function loadPayment(payment: Payment): Promise<void> {
  const order = await readOrder(payment);
  if (order.pay_type === 'NO_PAY' || order.pay_type === 'CANCEL_PAY') await readPaymentFunds(payment, order);
}

/** Returns the linked order, which is paid and voided together with this one. */
export const readLinked = async ({ ref_pay_order_id: id }: FundReceiptOrder): Promise<FundReceiptOrder | undefined> =>
  id ? (await getUncheckedReceiptOrders({ id }))[0] : undefined;

/** Reads the order for its screen, and offers to open an unpaid linked order. */
export async function reloadPayment(payment: Payment): Promise<void> {
  await loadPayment(payment);
  if (payment.isFromLinked || !payment.isShown()) return;
  const linked = await readLinked(orderOf(payment));
  if (linked?.pay_type !== 'NO_PAY') return;
  const question = $t({ defaultMessage: '存在关联的未付款的付款单，跳转至关联付款单{id}进行付款' }, { id: linked.id });
  if (await confirm(question)) push('fund/receipts/order', { order: linked, disabledRedirectModal: true });
}

/**
 * Opens the linked order or the result after the order was paid. A payer who has left the screen only gets a message.
 */
export async function finishPayment(payment: Payment): Promise<void> {
  const order = orderOf(payment);
  payment.set({ dialog: undefined, outside: undefined, status: 'ALL_PAY' });
  tellChange(payment);
  // If the linked order can't be read here, its own screen shows the state.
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

/** Closes the dialog and reads the order again, as it may have been paid meanwhile. */
export async function closeDialog(payment: Payment): Promise<void> {
  payment.set({ dialog: undefined });
  // The details of a paid transfer were shown.
  if (isPaymentSettled(payment.get().status)) return;
  await loadPayment(payment);
  if (isPaymentSettled(payment.get().status)) await finishPayment(payment);
}

/** Marks the order as possibly paid. Until the server knows more, only an appeal can settle it. */
export function noteSent(payment: Payment): void {
  const order = orderOf(payment);
  const amount = order.pay_state === 'PAYING' ? order.pay_log_amount : cashOf(order, payment.get().balance);
  // The server sets the start time.
  const attempt = { pay_state: 'PAYING', pay_log_amount: amount, pay_start_at: undefined } as const;
  payment.set({ status: 'CANCEL_PAY', order: { ...order, ...attempt } });
  tellChange(payment);
}

/** Shows a dialog on the payment's screen. A payer who has left the screen is asked to return. */
export function showDialog(payment: Payment, dialog: PaymentDialog): void {
  if (payment.isShown()) payment.set({ dialog });
  else Modal.error($t({ defaultMessage: '付款单{id}还没有付款成功，请回到付款单继续' }, { id: payment.id }));
}

export function say(error: unknown): void {
  if (!(error instanceof Stopped)) tellFailure(error);
}
