import type { Attempt } from '#/services/documents/orderFields';
import type { FundAccount } from '#/services/fund/fundAccountService';
import { twoDecimals } from '#/services/fund/money';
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

/** Whether nobody knows yet what has become of the last try. */
export const isUnsure = ({ attempt }: Pick<MadeOnce<unknown>, 'attempt'>): boolean => attempt?.state === 'sent';

/** A withdrawal that is being asked for. Money is in yuan. */
export interface NewWithdrawal {
  account: Pick<FundAccount, 'id' | 'name' | 'group'>;
  /** What could be withdrawn when the form was opened. */
  available: number;
  money: number;
  remark: string;
}

export type WithdrawalState = MadeOnce<NewWithdrawal>;

/** The device keeps it: after a lost reply, or when the app ends, nobody may withdraw the same money twice. */
export const withdrawalSlice = defineSlice({
  key: 'withdrawal',
  initialState: { record: { account: { id: '', name: '' }, available: 0, money: 0, remark: '' } } as WithdrawalState,
  reducers: {},
  stored: true,
  // Whoever signs out hears of one that nobody knows the outcome of.
  work: (state) => ({
    name: $t({ defaultMessage: '提现单' }),
    facts: [[$t({ defaultMessage: '账户名称：' }), state.record.account.name]],
    more: isUnsure(state) ? `¥${twoDecimals(state.record.money)}` : undefined,
  }),
});

export interface NewRecharge {
  account: RechargeAccount;
  total_amount: number;
  desc: string;
}

export type RechargeOrderState = MadeOnce<NewRecharge>;

/** The device keeps it: after a lost reply, or when the app ends, nobody may order the same recharge twice. */
export const accountRechargeSlice = defineSlice({
  key: 'accountRecharge',
  initialState: { record: { account: { id: '', name: '' }, total_amount: 0, desc: '' } } as RechargeOrderState,
  reducers: {},
  stored: true,
  // Whoever signs out hears of one that nobody knows the outcome of.
  work: (state) => ({
    name: $t({ defaultMessage: '充值单' }),
    facts: [[$t({ defaultMessage: '充值账户：' }), state.record.account.name]],
    more: isUnsure(state) ? `¥${twoDecimals(state.record.total_amount)}` : undefined,
  }),
});

/** An application to have a balance paid back. */
export interface Refund {
  business_type: string;
  src_group_id: number | string;
  /** As the fund server tells them, and what is applied for, unit by unit. */
  balances: readonly UnitBalance[];
  amounts: readonly number[];
}

export type RefundState = MadeOnce<Refund>;

/** The device keeps an application, so that one whose reply was lost is never made twice. */
export const refundSlice = defineSlice({
  key: 'fundRefund',
  initialState: { record: { business_type: '', src_group_id: '', balances: [], amounts: [] } } as RefundState,
  reducers: {},
  stored: true,
  // Whoever signs out hears of one that nobody knows the outcome of.
  work: (state) => ({
    name: $t({ defaultMessage: '退款申请' }),
    facts: [[$t({ defaultMessage: '单据类型：' }), state.record.business_type]],
    more: isUnsure(state) ? `¥${twoDecimals(sum(state.record.amounts))}` : undefined,
  }),
});

export type RechargeState = MadeOnce<RechargeRequest>;

/** The device keeps a recharge: whoever has left its screen finds its order and its code again, also after a lost reply. */
export const rechargeSlice = defineSlice({
  key: 'fundRecharge',
  initialState: {
    record: { business_type: '', recharge_pay_type: 'ONLINE_PAY', src_group_id: '', total_amount: 0 },
  } as RechargeState,
  reducers: {},
  stored: true,
});
