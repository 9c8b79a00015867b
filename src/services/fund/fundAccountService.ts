import { type FundQueryForm, where } from '#/services/fund/fundQuery';
import { fundServer as fund } from '#/services/fund/fundServers';
import { backOffice } from '#/services/http/calls';

const stores = backOffice('/fund-server/quorix.vio.', 'result');
/** Accounts that are held at the payment channel 汇付. Its own answer lies in the payload's `data`. */
const channel = backOffice('/trelix/huifunew/fund/quorix.trelix.huifunew.merchant.business.', 'data');
const answerOf = <Answer>({ data }: { data?: Answer } = {}): Answer | undefined => data;

// Accounts. Money is in yuan.

export interface FundAccount {
  /** "F" and 11 characters. */
  id: string;
  name: string;
  /** The organisation that owns the account. */
  group?: { name?: string };
  enable?: boolean;
  total_amount?: number;
}

export const getFundAccounts = fund.postList<FundAccount, FundQueryForm>('account.findbysearch');

/** An account by its number. */
export const findAccount = async (id: string): Promise<FundAccount | undefined> =>
  (await getFundAccounts({ page: 1, size: 1, query_dtos: [where('id', 'EQUAL', id)] }))[0];

const byId = { write: (id: string) => ({ id }) };

export const getFundDetail = fund.get<{ relate_groups?: { name?: string }[] } | undefined, string>(
  'account.read',
  byId,
);

/** Reads the amount that can be withdrawn now. */
export const getReadBalance = fund.get<{ withdraw_available_amount?: number } | undefined, string>(
  'account.readbalance',
  byId,
);

export interface FundChannelSettings {
  app_id?: string;
  /** Decides how the flows of the account are read and shown. */
  channel_name?: string;
  /** The merchant at 汇付, and its user. */
  merchant_no?: string;
  user_id?: string;
}

export const getReadSettings = fund.get<FundChannelSettings | undefined, string>('other.readSettings', {
  write: (out_sub_id) => ({ out_sub_id }),
});

/** How money gets into an account, as HTML. */
export const getFundrechargeinfo = fund.get<{ info?: string } | undefined>('fundrechargeinfo.read');

interface OrderSettings {
  /** 2: balances are kept for each settlement unit. */
  system_settings?: { fund_balance_calculation_type?: number | string };
}

export const getOrderSettings = fund.get<OrderSettings | undefined>('ordersettings.read');

// Withdrawals

export interface FundWithdrawal {
  id: string;
  /** The document's number. */
  request_id?: string;
  state?: 'WITHDRAWING' | 'SUCCESS' | 'FAILED' | (string & {});
  /** The requested amount, and the paid one. */
  amount?: number;
  actual_amount?: number;
  operate_at?: string;
  operate_by_name?: string;
  remark?: string;
  /** The channel's own number. */
  transaction_no?: string;
}

export const withDrawal = fund.post<unknown, { id: string; money: number; remark: string }>('app.account.withdraw', {
  write: ({ id, money, remark }) => ({ money, dst_account_id: id, remark }),
});
/** Withdrawals of this month that wait for an appeal. */
export const findmonthneedappeal = fund.getList<string, string>('app.withdraw.findmonthneedappeal', {
  write: (account_id) => ({ account_id }),
});
export const queryAppealResult = fund.post<unknown, string>('app.withdraw.appeal', {
  query: (id) => ({ id }),
  write: () => ({}),
});
export const findonewithdraw = fund.get<FundWithdrawal | undefined, string>('app.withdraw.findone', byId);
export const getWithDrawRecord = fund.postList<FundWithdrawal, FundQueryForm>('app.withdraw.findall');

// Settlement units and groups

export interface FundSettlementUnit {
  id: number | string;
  name: string;
  /** The settlement group it belongs to. */
  group_id: number | string;
  out_id?: string;
}

export const getSettlementUnit = fund.postList<FundSettlementUnit, FundQueryForm>('settlementunit.findall');

/** The group that a branch settles with, by the branch's number. */
export const getDefaultsrcgroup = stores.get<{ id: number | string; name: string } | undefined, number>(
  'defaultsrcgroup',
  { write: (branch_id) => ({ branch_id }) },
);
/** The number of the group that a wholesale client settles with, by the user centre's number of its branch. */
export const getWholesalerDefaultsrcgroup = fund.get<number | string | undefined, number | string>(
  'settlementunit.wholesalerdefaultgroup',
  { write: (branch_id) => ({ branch_id }) },
);

// Bank cards, and transfers of large amounts, at 汇付

export interface HuifuBigAmountStatus {
  /** Y approved, P under review, N rejected, F failed, C withdrawn; absent without an application. */
  apply_status?: 'Y' | 'P' | 'N' | 'F' | 'C';
  apply_reason?: string;
}

export const queryOneStatus = channel.get<HuifuBigAmountStatus | undefined, string>('bankbigamt.queryonestatus', {
  write: (user_id) => ({ user_id }),
  read: answerOf<HuifuBigAmountStatus>,
});
export const openBankBigAmt = channel.get<unknown, string>('bankbigamt.openwithcardpay', {
  write: (user_id) => ({ user_id }),
});

export interface HuifuCard {
  /** 0 belongs to a company, 1 to a person. */
  card_type: '0' | '1';
  bank_code: string;
  /** The holder. */
  card_name: string;
  card_no: string;
  /** N bound, P under review, C no longer valid. */
  status?: 'N' | 'P' | 'C';
}

export const queyBindCard = channel.post<{ card_list?: HuifuCard[] } | undefined, string>('bindcard.quey', {
  write: (huifu_id) => ({ huifu_id }),
  read: answerOf<{ card_list?: HuifuCard[] }>,
});

interface NewCard extends Omit<HuifuCard, 'status'> {
  huifu_id: string;
  mobile_no: string;
}

export const bindCard = channel.post<unknown, NewCard>('bindcard.bind');
export const unBindCard = channel.post<unknown, { card_no: string; huifu_id: string }>('bindcard.unbind');
