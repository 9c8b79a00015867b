import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { daysAround } from '#/services/dates/daysAround';
import {
  type FundReceiptOrder,
  getUncheckedReceiptOrders,
  receiptorderPayorappeal,
} from '#/services/fund/fundPaymentService';
import { transferTarget } from '#/services/fund/transferTarget';
import { product, quotient, round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type ContactSummary, recharge } from '#/trade/fund/contact/contactService';
import type { RechargeState } from '#/trade/fund/requestDrafts';
import { codeToScan, hasArrived, readLastAttempt } from '#/trade/payment/codeToScan';
import { isPaymentSettled } from '#/trade/payment/paymentOrder';

/** Returns the fee of an online payment. The rate is in percent. */
export const rechargeFee = (amount: number, rate = 0): number => round(quotient(product(amount, rate), 100), 2);

/** Reads the payment order of a recharge. Undefined once it is paid, void or deleted, so that a new one is made. */
export async function readRecharge(id: string): Promise<FundReceiptOrder | undefined> {
  // The order of a bank transfer may read unpaid until its result is asked for.
  if (hasArrived(await readLastAttempt(id))) return undefined;
  const order = (await getUncheckedReceiptOrders({ id })).find((each) => each.id === id);
  return isPaymentSettled(order?.pay_type) || order?.pay_type === 'REJECT' ? undefined : order;
}

/**
 * Makes the payment order of a recharge before its code, so that a second press goes on with the same order. After a
 * lost reply it is looked for among the unpaid ones.
 */
export const rechargeKind: SavedKind<RechargeState, FundReceiptOrder | undefined> = {
  number: member('number'),
  savesOnce: true,
  checks: [({ record }) => record.total_amount > 0],
  send: ({ record }) => recharge(record),
  judge: (order) => !!order?.id,
  numberIn: (order) => order?.id,
  async find({ record: { business_type, recharge_pay_type, total_amount } }, at) {
    const [start_at, end_at] = daysAround(at).map((day) => day.format('YYYY-MM-DD'));
    const unpaid = await getUncheckedReceiptOrders({
      state: 'CREATED',
      business_type,
      start_at,
      end_at,
    });
    // Orders for goods may lack the field.
    const recharges = unpaid.filter(({ is_recharge }) => is_recharge);
    return alike(recharges, 'id', { recharge_pay_type, total_amount });
  },
  // The next recharge gets a new order.
  cleared: ({ record }) => ({ record }),
};

/** Returns the code that the payer quotes on a bank transfer. An order keeps it until the transfer is given up. */
export async function transferCode(
  { id, total_amount: amount = 0, pay_state, pay_outside_url }: FundReceiptOrder,
  readBalance: () => Promise<ContactSummary>,
): Promise<string> {
  const known = pay_state !== 'FAILED' && transferTarget(pay_outside_url)?.code;
  if (known) return String(known);
  const { amount: balance, frozen_amount: frozen } = await readBalance();
  const pay_type = 'RECHARGE_BRANCH';
  const answer = await receiptorderPayorappeal({ id, cash: amount, amount, balance, frozen, transfer: true, pay_type });
  const { error_msg, outside_url } = (typeof answer === 'object' && answer) || {};
  if (error_msg) throw new Error(error_msg);
  const target = transferTarget(outside_url);
  if (!target) throw new Error($t({ defaultMessage: '未获取到充值码' }));
  return String(target.code ?? '');
}

/** Returns the code that another phone scans. Undefined when the user doesn't want a second code while one is open. */
export async function scannedCode(
  { id, total_amount, recharge_fee }: FundReceiptOrder,
  last?: string,
): Promise<string | undefined> {
  const found = await codeToScan({ id, cash: sum([total_amount, recharge_fee]), last });
  if (found === 'paid') throw new Error($t({ defaultMessage: '付款单{id}已付款' }, { id }));
  return found?.code;
}
