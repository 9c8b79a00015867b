import type { Attempt } from '#/services/documents/orderFields';
import type { FundAccount } from '#/services/fund/fundAccountService';
import { yuanOrZero } from '#/services/fund/money';
import { sum } from '#/services/numbers/round';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { RechargeAccount } from '#/trade/fund/account/abcRechargeService';
import type { RechargeRequest, UnitBalance } from '#/trade/fund/contact/contactService';

// Requests that the fund server must carry out only once. The functions that use them are loaded later.

/** A request, and the note of its last try. */
export interface MadeOnce<Wish> {
  record: Wish;
  number?: string;
  attempt?: Attempt;
}

/** Whether the outcome of the last try is unknown. */
export const isUnsure = ({ attempt }: Pick<MadeOnce<unknown>, 'attempt'>): boolean => attempt?.state === 'sent';

/**
 * Stores a request on the device, so that it isn't sent twice after a lost reply or a restart. While its outcome is
 * unknown, the question before a sign-out names it.
 */
const requestSlice = <Wish, Key extends string>(
  key: Key,
  record: Wish,
  work?: (record: Wish) => { name: string; fact: readonly [label: string, value: string]; money: number },
) =>
  defineSlice<MadeOnce<Wish>, Record<never, never>, Key>({
    key,
    initialState: { record },
    reducers: {},
    stored: true,
    work:
      work &&
      ((state) => {
        const { name, fact, money } = work(state.record);
        return { name, facts: [fact], more: isUnsure(state) ? yuanOrZero(money) : undefined };
      }),
  });

/** A withdrawal in its form. Money is in yuan. */
export interface NewWithdrawal {
  account: Pick<FundAccount, 'id' | 'name' | 'group'>;
  /** The available balance when the form was opened. */
  available: number;
  money: number;
  remark: string;
}

export type WithdrawalState = MadeOnce<NewWithdrawal>;

export const withdrawalSlice = requestSlice(
  'withdrawal',
  { account: { id: '', name: '' }, available: 0, money: 0, remark: '' } as NewWithdrawal,
  ({ account, money }) => ({
    name: $t({ defaultMessage: '提现单' }),
    fact: [$t({ defaultMessage: '账户名称：' }), account.name],
    money,
  }),
);

export interface NewRecharge {
  account: RechargeAccount;
  total_amount: number;
  desc: string;
}

export type RechargeOrderState = MadeOnce<NewRecharge>;

export const accountRechargeSlice = requestSlice(
  'accountRecharge',
  { account: { id: '', name: '' }, total_amount: 0, desc: '' } as NewRecharge,
  ({ account, total_amount }) => ({
    name: $t({ defaultMessage: '充值单' }),
    fact: [$t({ defaultMessage: '充值账户：' }), account.name],
    money: total_amount,
  }),
);

/** An application to have a balance paid back. */
export interface Refund {
  business_type: string;
  src_group_id: number | string;
  /** The balances from the fund server, and the amount to pay back for each. */
  balances: readonly UnitBalance[];
  amounts: readonly number[];
}

export type RefundState = MadeOnce<Refund>;

export const refundSlice = requestSlice(
  'fundRefund',
  { business_type: '', src_group_id: '', balances: [], amounts: [] } as Refund,
  ({ business_type, amounts }) => ({
    name: $t({ defaultMessage: '退款申请' }),
    fact: [$t({ defaultMessage: '单据类型：' }), business_type],
    money: sum(amounts),
  }),
);

export type RechargeState = MadeOnce<RechargeRequest>;

/** Stored, so that the order and the code of a recharge are still there when its screen is opened again. */
export const rechargeSlice = requestSlice('fundRecharge', {
  business_type: '',
  recharge_pay_type: 'ONLINE_PAY',
  src_group_id: '',
  total_amount: 0,
} as RechargeRequest);
