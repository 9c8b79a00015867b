import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import type { FundCondition, FundQueryForm } from '#/services/fund/fundQuery';
import { fundServer as fund } from '#/services/fund/fundServers';
import { backOffice } from '#/services/http/calls';
import type { HeadOfficeOrder, OrderType } from '#/trade/fund/contact/sides';

const transfers = backOffice('/vireon-center/v2/chain', 'content');
const byId = { write: (id: string) => ({ id }) };

// Documents. Money is in yuan; days are "YYYY-MM-DD", times "YYYY-MM-DD HH:mm:ss".

/** A line of goods, or a fee. */
export interface DocumentLine {
  detail_num: number | string;
  item_name?: string;
  quantity?: number;
  item_unit?: string;
  item_price?: number;
  amount?: number;
  /** The amount to settle before the ratio. Null where the line has none. */
  initial_amount?: number | null;
  /** The ratio, as a fraction. */
  discount_rate?: number;
  discount_amount?: number;
  /** The amount that is credited to stored-value cards. */
  deposit_money?: number;
}

/** Deposits to stored-value cards, or payments with them. */
export interface CardFlowInfo {
  bizday: string;
  order_type?: string;
  branch_name?: string;
  card_type_name?: string;
  deposit_cash?: number;
  deposit_money?: number;
  consume_money?: number;
}

interface BusinessDocument {
  id: string;
  order_type: string;
  /** The part that is settled now. */
  money?: number;
  memo?: string;
}

interface QuickOrderInfo {
  common_business_infos?: BusinessDocument[] | null;
  card_deposit_infos?: CardFlowInfo[] | null;
  card_consume_infos?: CardFlowInfo[] | null;
}

/** A document that changes the current account, from the user's side. */
export interface FundDocument {
  id: string;
  audit_at: string;
  business_type: string;
  order_type: OrderType | (string & {});
  /** The money was paid before the goods were sent. */
  pre?: boolean | number | null;
  /** The kind of the business document that it was made from, such as "要货单". */
  quick_order_type?: string | null;
  quick_order_info?: QuickOrderInfo | null;
  show_business_type?: 'ITEM_BRANCH' | 'ITEM_CLIENT' | 'ITEM_MARKET' | 'CARD' | 'FEE' | (string & {}) | null;
  /** A positive amount is credited to the user. For a frozen requisition: the part paid from an outside account. */
  order_amount?: number;
  /** The part that is written off, and the rest. */
  collected_amount?: number;
  amount?: number;
  /** The balance of the account after the document. */
  balance?: number;
  /** Whether the money is frozen, or was. */
  pay_type?: 'CONFIRMED' | 'INVALID' | (string & {}) | null;
  frozen_reason?: string[] | null;
  frozen_amount?: number | null;
  /** The id of the freeze. */
  confirmed_id?: string | null;
  frozen_release_at?: string | null;
  ref_bill_nos?: string[] | null;
  order_details?: DocumentLine[] | null;
}

/** The changes of one day, from the user's side. */
export interface DailyContactTotal {
  date: string;
  start_amount: number;
  end_amount: number;
  receivable_amount: number;
  payable_amount: number;
  receipt_amount: number;
  payment_amount: number;
}

/** The figures of a whole query. Every page has them. */
export interface ContactSummary {
  /** The balance, its frozen part, and the available part. */
  amount: number;
  frozen_amount: number;
  balance: number;
  start_amount: number;
  end_amount: number;
  receivable_amount_sum: number;
  payable_amount_sum: number;
  receipt_amount_sum: number;
  payment_amount_sum: number;
  total_amount_response_list: DailyContactTotal[];
}

export interface ContactPage {
  content?: FundDocument[];
  responses?: ContactSummary;
}

export const getContactBills = fund.post<ContactPage | undefined, FundQueryForm>('other.reconciliationdetail');

/** A picture that is attached to a document of the fund server. */
interface AttachedPicture {
  id: string | number;
  url: string;
}

export const fetchOssList = fund.getList<AttachedPicture, { ref_id: string; ref_type: HeadOfficeOrder | '' }>(
  'ossobject.find',
);

interface CardOrder {
  quick_order_info?: QuickOrderInfo | null;
}
export const readReceivableorderServer = fund.get<CardOrder | undefined, string>('receivableorder.read', byId);
export const readPayableorderServer = fund.get<CardOrder | undefined, string>('payableorder.read', byId);

/** A document that has written off another, or was written off by it. */
export interface WriteOffRecord {
  id: string;
  /** The kind of that document, or its business type. */
  business_type: string;
  amount?: number;
  total_amount?: number;
  quick_order_type?: string;
  ref_bill_nos?: string[] | null;
}

export const queryContactRecord = fund.getList<WriteOffRecord, string>('other.reconciliationverificationdetail', byId);

interface LinkedOrder {
  fid: string;
  money?: number;
  /** For an application: the approved amount. For a transfer: the amount under way. */
  other_money?: number;
}

/** The documents that are related to a transfer. */
export interface RefOrderInfo {
  request_order_infos?: LinkedOrder[] | null;
  other_out_order_infos?: LinkedOrder[] | null;
  /** The requested amount that wasn't sent. */
  difference_money?: number;
  inner_order_info?: LinkedOrder | null;
  out_order_info?: LinkedOrder | null;
  in_order_infos?: LinkedOrder[] | null;
}

export const outOrderFindRefOrderInfo = transfers.get<RefOrderInfo | undefined, string>(
  (number) => `/outOrder/findRefOrderInfo/${number}`,
);
export const inOrderFindRefOrderInfo = transfers.get<RefOrderInfo | undefined, string>(
  (number) => `/inOrder/findRefOrderInfo/${number}`,
);

// The two sides of an account

/** An organisation at head office that keeps accounts with others. */
export interface SourceGroup {
  /** Empty for all groups. */
  id: number | string;
  name: string;
}

export const getSrcgroup = fund.getList<SourceGroup>('settlementunit.srcgroup');

interface SettlementGroup {
  id: number | string;
  name: string;
  settlement_units?: { id: number | string; name: string }[] | null;
}

export const getSettlementGroup = fund.get<SettlementGroup | undefined, number | string>('settlementgroup.read', {
  write: (id) => ({ id }),
});

/** The balance of one settlement unit. */
export interface UnitBalance {
  dst_unit_id: number | string;
  dst_unit_name: string;
  /** A positive balance can be paid back. */
  balance?: number;
  frozen_balance?: number;
  /** Negative while receipts and payments wait for their audit. */
  relation_balance?: number;
}

interface ContactBalance {
  business_type: string;
  responses?: UnitBalance[] | null;
}

interface BalanceQuery {
  business_types: string[];
  dst_unit_ids: (number | string)[];
  src_group_id: number | string;
}

/** Returns one entry for each business type, in the order of the query. */
export const queryContactBalance = fund.postList<ContactBalance, BalanceQuery>('receivableorderbalances.find');

// Calls that move money

interface RefundRequest {
  business_type: string;
  src_group_id: number | string;
  details: { dst_unit_id: number | string; amount: number }[];
}

/** Asks head office to pay a balance back. Returns the number of a payment order, and makes one more each time. */
export const savePaymentOrder = fund.post<string | undefined, RefundRequest>('other.savepaymentordermarkfund');

type Passed = Record<string, unknown>;
/** Checks the documents that an order is related to. @public */
export const checkRelationOrder = fund.post<unknown, Passed>('other.checkrelationorder');
/** Saves a payment to head office. @public */
export const saveReceiptOrder = fund.post<unknown, Passed>('other.savereceiptorder');

/** The account of a group that receives recharges of one business type. */
interface ReceivingAccount {
  group_id: number | string;
  name: string;
}

export const readaccurate = fund.get<
  ReceivingAccount | undefined,
  { group_id: number | string; business_type: string }
>('account.readaccurate');

export interface RechargeRequest {
  business_type: string;
  recharge_pay_type: 'RECHARGE_TRANSFER' | 'ONLINE_PAY';
  src_group_id: number | string;
  total_amount: number;
}

/** Makes the payment order of a recharge. Each call makes another order. */
export const recharge = fund.post<FundReceiptOrder | undefined, RechargeRequest>('receiptorder.recharge');

/** Writes a statement, and returns the address of its file. */
export const exportFranchiseBill = fund.post<string | undefined, { query_dtos: FundCondition[] }>(
  'export.franchisebill',
);
