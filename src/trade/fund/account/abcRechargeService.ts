import { fundServer as fund } from '#/services/fund/fundServers';

/** Recharges by bank transfer through the Agricultural Bank of China. */

/** An account of a shop that can be recharged. */
export interface RechargeAccount {
  id: string;
  name: string;
  amount?: number;
  frozen_amount?: number;
  /** The bank account that receives the money, and its holder. */
  bank_account?: string;
  bank_account_name?: string;
}

export const findRechargeAccounts = fund.getList<RechargeAccount, { dst_unit_id: number | string }>(
  'bankaccount.findcanrecharge',
);

interface RechargeReply {
  order_id?: string;
  /** The bank's page where the order is paid. */
  payment_url?: string;
}

interface RechargeOrder {
  total_amount: number;
  src_account_id: string;
  desc: string;
}

export const bankRecharge = fund.post<RechargeReply | undefined, RechargeOrder>('bank.abc.recharge');

/** Checks an open order with the bank. Returns the bank's page where the order can still be paid. */
export const bankAppeal = fund.post<Pick<RechargeReply, 'payment_url'> | undefined, string>('bank.abc.appeal', {
  query: (id) => ({ id }),
  write: () => undefined,
});
