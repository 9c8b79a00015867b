import type { Fen, Told } from '#/services/fund/money';
import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';

const trelix = backOffice('/trelix/api/quorix.trelix.', 'data');

/** The states of a payment, of its reversal and of its refund. */
export const orderStatusTypes = (): Record<number, string> => ({
  [-1]: $t({ defaultMessage: '未执行' }),
  0: $t({ defaultMessage: '执行成功' }),
  1: $t({ defaultMessage: '执行中' }),
  2: $t({ defaultMessage: '执行失败' }),
});

/** A payment that shops have collected through the payment service. Its states are those of `orderStatusTypes`. */
export interface PayLog {
  /** The id as text; as a number it would lose digits. */
  pay_id_str: string;
  /** The name of the payment method. */
  pay_type?: string;
  amount?: Told<Fen>;
  pay_end?: string;
  /** Absent while the money hasn't been settled. */
  settlement_date?: string;
  pay_state: number;
  /** -1: never reversed. */
  reverse_state: number;
  /** -1: never refunded. */
  refunded_state: number;
  /** Only present on a record that was read by its id. */
  refunds?: PayLogRefund[];
}

interface PayLogRefund {
  refund_no: string;
  refund_amount?: Told<Fen>;
  refund_fee?: Told<Fen>;
  refund_state: number;
}

/** Absent fields don't filter. */
export interface PayLogQuery {
  /** "YYYY-MM-DD HH:mm:ss" */
  date_from?: string;
  date_to?: string;
  sub_app_ids?: (number | string)[];
  pay_types?: string[];
  pay_states?: number[];
  reverse_states?: number[];
  refunded_states?: number[];
  /** The period reaches into yesterday or today. */
  realtime?: boolean;
  settlement_flag?: boolean;
  /** The typed or scanned text. */
  key?: string;
  offset?: number;
  limit?: number;
  sort_field?: 'payStart';
  sort_type?: 'DESC';
}

export const getPayLogs = trelix.postList<PayLog, PayLogQuery>('paylog.find');
export const getPayLog = trelix.get<PayLog | undefined, string>('paylog.read', { write: (pay_id) => ({ pay_id }) });

interface LogSummary {
  count?: number;
  amount?: Told<Fen>;
}

/** The answer holds a page and its sums. Only the sums are needed, so the page has one row. */
const sums = {
  write: (query: PayLogQuery): PayLogQuery => ({ ...query, offset: 0, limit: 1 }),
  read: (answer?: { second?: LogSummary }): LogSummary | undefined => answer?.second,
};
/** Adds up the payments of a query. @public */
export const getPayLogSummary = trelix.post<LogSummary | undefined, PayLogQuery>('paylog.findwithsummary', sums);
/** Adds up the refunds of a query. @public */
export const getRefundLogSummary = trelix.post<LogSummary | undefined, PayLogQuery>('refundlog.findwithsummary', sums);

export interface ExpectedIncome {
  total_amount?: Told<Fen>;
  count?: number;
  total_refund_amount?: Told<Fen>;
  refund_count?: number;
  total_fee?: Told<Fen>;
  expected_income?: Told<Fen>;
}

export const getExpectedIncome = trelix.post<ExpectedIncome | undefined, PayLogQuery>('paylog.expected.income');

/** A way to pay. */
interface PayType {
  name: string;
}

export const getPayLogTypes = trelix.getList<PayType>('meta.type');

/** A branch or till group that the payment service settles by itself (子商户). */
export interface SubApp {
  sub_app_id: number | string;
  sub_app_name: string;
  /** The book code, and the number of the branch in at least four digits. */
  out_sub_id: string;
}

export const getSubAPP = trelix.getList<SubApp>('subapp.findbyappid');

// Steps of a record

/** Asks the payment service for the outcome of a payment. */
export const makeAppeal = trelix.get<unknown, string>('server.appeal', { write: (order_no) => ({ order_no }) });

interface PartRefund {
  order_no: string;
  refund_amount: Fen;
}

const refundPart = trelix.get<unknown, PartRefund & { userId: number | string }>('server.refundpart', {
  write: ({ userId: _, ...refund }) => refund,
  headers: ({ userId }) => ({ 'User-Id': String(userId) }),
});
export const makePartRefund = (refund: PartRefund, userId: number | string): Promise<unknown> =>
  refundPart({ ...refund, userId });

// Days, and the money settled on them

interface TradeQuery {
  channel_name: string;
  sub_app_ids?: (number | string)[];
  date_from: string;
  date_to: string;
}

export interface TradeSumTotal {
  pay_count?: number;
  pay_amount?: Told<Fen>;
  refund_count?: number;
  refund_amount?: Told<Fen>;
  fee?: Told<Fen>;
}

/** The money that one sub-merchant has collected on one day. */
export interface TradeSum extends TradeSumTotal {
  sub_app_id: number | string;
  sub_app_name: string;
  channel_name: string;
  date: string;
  /** After refunds and fees. */
  income?: Told<Fen>;
  trade_count?: number;
  trade_amount?: Told<Fen>;
}

export const queryTareSumInfoService = trelix.post<TradeSumTotal | undefined, TradeQuery & { pay_type: string }>(
  'tradesum.sum',
);
export const queryTareSumService = trelix.postList<
  TradeSum,
  TradeQuery & { page: number; size: number; pay_type_list: string[] }
>('tradesum.find');

export interface SettlementStatus {
  channel_name?: string;
  settlement_channel_name?: string;
  merchant_no?: string;
  status?: string;
  status_desc?: string;
  settle_amount?: Told<Fen>;
}

export const querySettlement = trelix.postList<
  SettlementStatus,
  Pick<TradeSum, 'channel_name' | 'date' | 'sub_app_id'>
>('settlement.query');
