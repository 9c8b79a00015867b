import { fundServer as fund } from '#/services/fund/fundServers';
import type { Fen, Told, Yuan } from '#/services/fund/money';
import { backOffice } from '#/services/http/calls';

const payments = backOffice('/trelix/', 'data');

/** The user and the account that every query about flows names. */
interface Whose {
  /** Of the signed-in user. */
  app_id: string;
  /** The fund account. */
  out_sub_id: string;
}

// The history that the fund server keeps

export interface FlowSummary {
  in_amount?: Told<Yuan>;
  out_amount?: Told<Yuan>;
}

export interface FlowHistoryEntry {
  order_type: string;
  order_time: string;
  /** Above 0 for income. */
  total_amount: Yuan;
  balance?: Told<Yuan>;
  channel_name?: string;
  memo?: string | null;
}

export interface FlowHistoryDay extends FlowSummary {
  order_date: string;
  details?: FlowHistoryEntry[];
}

interface FlowHistoryQuery extends Whose {
  page: number;
  size: number;
  date_start: string;
  date_end: string;
  /** Null for all. */
  order_type: string | null;
}

interface FlowHistory {
  content?: FlowHistoryDay[];
  summary?: FlowSummary;
}

/** Reads a page of an account's flows. Pages count days. */
export const getNewAccountsRecordPage = fund.post<FlowHistory | undefined, FlowHistoryQuery>('otherreportfund.page');
/** Reads the flows of an account, as the fund server keeps them. @public */
export const getNewAccountsRecord = fund.post<FlowHistory | undefined, FlowHistoryQuery>('otherreportfund.find');

interface BreakdownQuery extends Whose {
  date_from: string;
  date_to: string;
  direction: '入账' | '出账';
}

/** Reads the parts of the income or the expense of a period. */
export const getHistoryDetail = payments.post<
  { data?: { order_type_summary?: Record<string, Fen> | null } | null },
  BreakdownQuery
>('fund/record/quorix.trelix.fundrecord.summary.detail', { payload: 'envelope' });
/** Adds up the income and the expense of a period. @public */
export const getHistoryTotal = payments.post<{ data?: FlowSummary | null }, Omit<BreakdownQuery, 'direction'>>(
  'fund/record/quorix.trelix.fundrecord.summary',
  { payload: 'envelope' },
);
/** Reads the flows of an account from the payment service’s own report. @public */
export const getDataHistory = payments.post<FlowHistory | undefined, FlowHistoryQuery>(
  'api/quorix.trelix.report.fund.record.page',
);

interface FlowStatementQuery extends Whose {
  date_start: string;
  date_end: string;
  /** Absent for all. */
  order_type?: string;
  status?: number;
}

/** Returns the address of the file. */
export const exportBill = payments.post<string | undefined, FlowStatementQuery>(
  'quorix.trelix.report.fund.record.export.web',
);

// The flows as the payment channels report them. Each channel has fields of its own.

/** A call whose rows lie in a field of its answer. An amount of null is 0, a missing one is unknown. */
const rowsIn =
  <Row, Query extends Whose>(service: typeof fund, path: string, field: string) =>
  async (query: Query): Promise<Row[]> => {
    const ask = service.post<Record<string, unknown[] | null> | undefined, Whose>(path, { keepsNulls: true });
    const answer = await ask(query);
    return (answer?.[field] ?? []) as Row[];
  };

/** Such as "20261224". */
type CompactDay = string;

interface DayQuery extends Whose {
  page: number;
  date: CompactDay;
}
interface DaysQuery extends Whose {
  date_start: string;
  date_end: string;
}

/** 汇付 */
export interface HuifuFlow {
  hf_seq_id?: string;
  acct_product_req_seq_id?: string;
  acct_trans_type: string;
  /** Such as "20261224101500". */
  trans_date_time?: string;
  debit_type?: 'C' | 'D' | (string & {});
  total_amt?: Told<Fen>;
  balance_amt?: Told<Fen>;
}

interface HuifuQuery extends DayQuery {
  size: number;
}

const HUIFU = 'huifunew/fund/quorix.trelix.huifunew.realtimebill.';
/** Reads the flows of a Huifu account, in yuan. @public */
export const getHfData = rowsIn<HuifuFlow, HuifuQuery>(payments, `${HUIFU}query`, 'acct_log_data_list');
/** Reads the flows of a Huifu account in fen, like those of all other channels. */
export const getHfDataNew = rowsIn<HuifuFlow, HuifuQuery>(payments, `${HUIFU}queryfen`, 'acct_log_data_list');

/** 汇付-中信 */
export interface HuifuCiticFlow {
  trans_type: string;
  trans_date?: CompactDay;
  fund_flag?: 'C' | 'D' | (string & {});
  trans_amt?: Told<Fen>;
  memo?: string | null;
  bank_trans_ord_no?: string;
  sys_ord_no?: string;
  order_id?: string;
}

export const getHFZXRealtimebillQuery = rowsIn<HuifuCiticFlow, DayQuery>(
  payments,
  'api/huifunewzx/fund/quorix.trelix.huifunew.realtimebill.query',
  'acct_detail_datas',
);

/** 平安 */
export interface PingAnFlow {
  front_seq_no?: string;
  booking_type: string;
  booking_flag?: '转入' | '转出' | (string & {});
  tran_amt?: Told<Fen>;
  tran_date?: CompactDay;
  tran_time?: string;
}

interface PingAnQuery extends Whose {
  page_num: number;
  size: number;
  start_date: CompactDay;
  end_date: CompactDay;
  bill_type: string;
}

const PING_AN = 'pingan/fund/quorix.trelix.pingan.realtimebill.';
/** Reads the flows of a Ping An account, in yuan. @public */
export const getPaData = rowsIn<PingAnFlow, PingAnQuery>(payments, `${PING_AN}query`, 'tran_item_array');
export const getPaDataNew = rowsIn<PingAnFlow, PingAnQuery>(payments, `${PING_AN}queryfen`, 'tran_item_array');

/** 一账通-平安 */
export interface PabFlow {
  trans_type: string;
  trans_date?: CompactDay;
  trans_time?: string;
  /** "1" out, "2" in. */
  trans_flag?: '1' | '2' | (string & {});
  amt?: Told<Fen>;
  channel_trade_no?: string;
  out_trade_no?: string;
}

/** The sums of a day: what was transferred in, recharged and settled. */
export interface PabDaySummary {
  transfer_amt?: Told<Fen>;
  recharge_amt?: Told<Fen>;
  settle_amt?: Told<Fen>;
}

interface PabDay extends PabDaySummary {
  tradeDataList?: PabFlow[] | null;
}

interface PabQuery extends DaysQuery {
  page: number;
  /** The place of the kind of flow, from 1; 0 for none. */
  type: number;
}

export const getPabRealtimebillQuery = payments.post<PabDay | undefined, PabQuery>(
  'corvith/pab/fund/quorix.trelix.realtimebill.query',
  { keepsNulls: true },
);

/** 一账通-中信 */
export interface UnitFlow {
  trans_type: string;
  trans_day?: CompactDay;
  trans_time?: string;
  c_d_flag?: 'C' | 'D' | (string & {});
  trans_amt?: Told<Fen>;
  digest?: string | null;
  channel_order_no?: string;
  mch_order_no?: string;
}

interface UnitFlowQuery extends DayQuery {
  /** All kinds, with their details. */
  type: '98';
}

export const getRealtimebillQuery = rowsIn<UnitFlow, UnitFlowQuery>(
  payments,
  'corvith/zx/fund/quorix.trelix.realtimebill.query',
  'register_trade_list',
);

/** A flow of the day in an account's detail. */
export interface DayFlow {
  operation_str: string;
  /** Signed. */
  amount?: Told<Fen>;
  fund_start?: string;
  balance?: Told<Fen>;
}

interface DayFlowQuery extends DayQuery {
  size: number;
  channel_name: string;
}

export const getRealtimebillQueryYZTZX = payments.postList<DayFlow, DayFlowQuery>(
  'api/fund/quorix.trelix.realtimebill.queryday',
);

/** 银联商务 */
export interface UnionPayFlow {
  trans_no?: string;
  trans_type?: string;
  trans_time?: string;
  /** The balance after the flow, and before it. */
  balance?: Told<Fen>;
  org_amt?: Told<Fen>;
}

interface UnionPayQuery extends DaysQuery {
  page_num: number;
  page_size: number;
}

export const getYLSWData = rowsIn<UnionPayFlow, UnionPayQuery>(
  payments,
  'unionfund/fund/quorix.trelix.union.realtimebill.query',
  'biz_list',
);

/** 中国农业银行 */
export interface AbcFlow {
  tr_time: string;
  bal?: Told<Yuan>;
  amt?: Told<Yuan>;
  direction?: 'C' | 'D' | (string & {});
}

interface AbcQuery extends DaysQuery {
  page: number;
  size: number;
}

export const getNyData = rowsIn<AbcFlow, AbcQuery>(
  payments,
  'abc/fund/quorix.trelix.abc.realtimebill.query',
  'cqrc09_data_list',
);

/** 中信银行 and 通联支付 */
export interface CiticFlow {
  transaction_no?: string;
  type: string;
  date_time: string;
  amount?: Told<Yuan>;
  balance?: Told<Yuan>;
  direction?: 'C' | 'D' | (string & {});
  memo?: string | null;
  total_amt?: string;
  trans_amt?: string;
  fee_amt?: string | number;
  target_account?: string;
  target_name?: string;
}

interface CiticQuery extends Whose {
  page: number;
  /** "YYYY-MM-DD 00:00:00" */
  date: string;
}

export const getCiticRecord = payments.postList<CiticFlow, CiticQuery>('fund/zx/quorix.trelix.zx.querybalance');
export const getCiticRecordTL = fund.postList<CiticFlow, CiticQuery>('app.trelixallinquerybalance');

/** 扫呗 */
export interface SaobeiFlow {
  flow_no?: string;
  trade_type: string;
  create_date: string;
  amount?: Told<Yuan>;
  balance?: Told<Yuan>;
  /** "1" in. */
  direction?: string;
  /** The channel's own number. */
  transaction_no?: string;
  account_out_name?: string;
  account_out?: string;
  account_in_name?: string;
  account_in?: string;
  memo?: string | null;
}

interface SaobeiQuery extends DaysQuery {
  page: number;
  size: number;
}

export const getAccountsRecord = rowsIn<SaobeiFlow, SaobeiQuery>(fund, 'app.trelixquerybalance', 'details');

// Accounts and documents

const byAccount = { write: (account_id: string) => ({ account_id }) };

interface AccountChannel {
  channel_name?: string;
}

const getChannel = fund.get<AccountChannel | undefined, string>('otherchannel.readbyaccountid', byAccount);
/** The name of `getChannel` for accounts with several channels. @public */
export const getMultichannel = getChannel;

/** The accounts of the user's company and group. */
export const getGroupAccounts = fund.getList<{ id: string; name: string }>('accountbyappidandgroupid.find');

/** The documents that the fund server has booked for a flow. Money is in yuan. */
export interface FlowRelatedDocuments {
  transaction_order?: {
    id: string;
    order_type?: string;
    business_type?: string;
    amount?: number;
    unit_name?: string;
    create_at?: string;
    audit_at?: string;
  } | null;
  transaction_withdraw?: {
    amount?: number;
    cost?: number;
    fee?: number;
    actual_amount?: number;
    operate_at?: string;
  } | null;
}

/** Reads the documents by the number that the channel has given the flow. */
export const getRelateData = fund.get<FlowRelatedDocuments | undefined, string>('other.readtransaction', {
  write: (out_id) => ({ out_id }),
});
