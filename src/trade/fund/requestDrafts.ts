import type { Attempt } from '#/services/documents/orderFields';
import type { FundAccount } from '#/services/fund/fundAccountService';
import { yuanOrZero } from '#/services/fund/money';
import { sum } from '#/services/numbers/round';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { RechargeAccount } from '#/trade/fund/account/abcRechargeService';
import type { RechargeRequest, UnitBalance } from '#/trade/fund/contact/contactService';

// What the fund server is asked for once, declared apart from the asking: the app needs it at its start.

/** What is asked for, and how the last try went. */
export interface MadeOnce<Wish> {
  record: Wish;
  number?: string;
  attempt?: Attempt;
}

/** Whether the outcome of the last try is unknown. */
export const isUnsure = ({ attempt }: Pick<MadeOnce<unknown>, 'attempt'>): boolean => attempt?.state === 'sent';

/**
 * A request is stored on the device, so that it isn't made twice after a lost reply or the end of the app. While its
 * outcome is unknown, a sign-out names it.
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

/** A withdrawal that is being asked for. Money is in yuan. */
export interface NewWithdrawal {
  account: Pick<FundAccount, 'id' | 'name' | 'group'>;
  /** What could be withdrawn when the form was opened. */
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
  /** As the fund server tells them, and what is applied for, unit by unit. */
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

/** Whoever has left the screen of a recharge finds its order and its code again. */
export const rechargeSlice = requestSlice('fundRecharge', {
  business_type: '',
  recharge_pay_type: 'ONLINE_PAY',
  src_group_id: '',
  total_amount: 0,
} as RechargeRequest);
