import { fundServer as fund } from '#/services/fund/fundServers';
import { backOffice } from '#/services/http/calls';

const requisitions = backOffice('/vireon-center/v2/chain/requestOrder', 'content');

/** Queries and records whose fields have no types yet. */
type Passed = Record<string, unknown>;

/** The fund server may add further codes, so every code is a text as well. */
type Code<Known extends string> = Known | (string & {});

/** 制单, 审核, 作废, 冻结, 核销中, 已核销. */
type ReceiptOrderState = Code<'CREATED' | 'AUDITED' | 'CANCELED' | 'CONFIRMED' | 'VERIFYING' | 'VERIFIED'>;
/** 待付款, 待申诉, 冻结中, 已付款, 作废. */
export type PaymentStatus = Code<'NO_PAY' | 'CANCEL_PAY' | 'CONFIRMED' | 'ALL_PAY' | 'REJECT'>;
export type FundPayType = Code<
  'ALI' | 'WX' | 'BALANCE' | 'BALANCE_CENTER' | 'RECHARGE_BRANCH' | 'BALANCE_BRANCH' | 'RECHARGE' | 'TRANSFER'
>;

/** The bank card that money comes from, as the fund server keeps it with a payment attempt. */
export interface PayerCardRecord {
  bank_name?: string;
  /** The payer's name. */
  certificate_name?: string;
  bank_card_no?: string;
}

/** A payment order (付款单). Money is in yuan, times are "YYYY-MM-DD HH:mm:ss". */
export interface FundReceiptOrder {
  id: string;
  state?: ReceiptOrderState;
  /** Whether it is paid. */
  pay_type?: PaymentStatus;
  /** The state of the last payment attempt; absent without one. */
  pay_state?: Code<'PAYING' | 'FAILED' | 'SUCCESS'>;
  /** Selects the balance that pays the order. */
  business_type?: string;
  business_type_info?: { name?: string };
  total_amount?: number;
  /** The amount before balance was deducted. */
  original_total_amount?: number | null;
  /** The whole amount is paid outside the balance. */
  amount_lock?: boolean;
  /** The amount of the last payment attempt. */
  pay_log_amount?: number;
  pay_start_at?: string;
  /** JSON with the target of the last attempt's money. */
  pay_outside_url?: string;
  pay_extra?: PayerCardRecord;
  /** The kind of the last attempt; "RECHARGE" for a transfer from a bank card. */
  transfer_type?: string;
  /** The payer: the unit, its organisation and its fund account. */
  dst_unit_id?: string | number;
  dst_unit_name?: string;
  dst_group_name?: string;
  dst_account_id?: string;
  dst_account_name?: string;
  /** The creditor. */
  src_group_id?: string | number;
  src_group_name?: string;
  src_group?: { name?: string };
  src_account_name?: string;
  settlement_type?: string;
  create_at?: string;
  audit_at?: string;
  date?: string;
  description?: string;
  create_by_name?: string;
  /** An order that isn't paid by this time is voided. */
  deadline?: string;
  /** Another payment order that is paid and voided with this one. */
  ref_pay_order_id?: string;
  /** The document behind it, such as a requisition: its number, kind and amount. */
  ref_bill_no?: string;
  quick_order_type?: string;
  confirmed_total_amount?: number;
  /** The freeze document. */
  confirmed_id?: string;
  is_recharge?: boolean;
  recharge_fee?: number;
  recharge_pay_type?: Code<'ONLINE_PAY' | 'RECHARGE_TRANSFER'>;
  bank_account?: string;
  bank_account_name?: string;
  transaction_no?: string;
}

interface ReceiptOrderQuery {
  id?: string;
  /** States joined by ","; empty for all. */
  state?: string;
  pay_type?: PaymentStatus;
  business_type?: string;
  start_at?: string;
  end_at?: string;
  /** Names joined by ",". */
  settlement_type?: string;
  /** The recharge orders that are paid through the bank. */
  abc_recharge?: boolean;
}

export const getUncheckedReceiptOrders = fund.getList<FundReceiptOrder, ReceiptOrderQuery>(
  'receiptordernotchecked.find',
);
/** The payment order of a document, such as a requisition. */
export const queryReceiptDetail = fund.get<FundReceiptOrder | undefined, string>('receiptordernotchecked.read', {
  write: (redBillNo) => ({ redBillNo }),
});

// Balances and ways of paying

export interface ReceiptOrderBalance {
  /** Positive when the group owes the payer. Null when the server has no figure. */
  amount?: number | null;
  frozen_amount?: number | null;
  /** The balance of the payer's account at the payment channel. */
  third_party_balance?: number;
}

interface BalanceQuery {
  /** Answered as one balance. */
  business_types: string[];
  dst_unit_id?: string | number;
  src_group_id?: string | number;
}

export const getBalance = fund.post<ReceiptOrderBalance | undefined, BalanceQuery>('receiptorderbalance.read');

/** Reads the amount that a fund account can pay out by transfer. */
export const getThirdPartyBalance = fund.get<{ big_transfer_available_amount?: number } | undefined, string>(
  'account.readtrelixaccount',
  { write: (id) => ({ id }) },
);

export const paytypeFund = fund.getList<FundPayType, { order_type: 'RECEIPT_ORDER'; account_id: string }>(
  'paytype.find',
);
/** Reads the settings of the payment channels. @public */
export const getPaymentPayType = fund.get<Passed | undefined>('other.channelsettings');

// Paying and appealing

export interface ReceiptOrderPayRequest {
  id: string;
  /** The amount paid outside the balance. */
  cash: number;
  /** The order's total and the balances that the payer saw; appeals leave them out. */
  amount?: number;
  balance?: number | null;
  frozen?: number | null;
  /** True pays. False appeals: the server finds out the result of a payment. */
  transfer: boolean;
  /** Without it the server decides. */
  pay_type?: FundPayType;
  /** The payer's card, for "RECHARGE". */
  extra?: PayerCardRecord;
  no_redo?: boolean;
  version?: number;
}

/** The next step of the payer. An empty answer means that the payment is complete. */
export interface PayOrAppealResult {
  /** The order can't be paid, even if other fields are set. Goods short in stock are separated by ";". */
  error_msg?: string;
  action?: Code<'VERIFICATION' | 'HTML' | 'ALI_URL' | 'WX_URL' | 'RECHARGE_INFO' | 'HUIFUNEW_RECHARGE_INFO'>;
  /** An address, a page or JSON, depending on the action. */
  outside_url?: string;
}

/** An appeal for an order that is paid by payment code returns a new code, a text. */
export const receiptorderPayorappeal = fund.post<PayOrAppealResult | string | undefined, ReceiptOrderPayRequest>(
  'receiptorder.payorappeal',
);

/** The payment code that another phone scans. */
export const receiptorderPrepay = fund.post<string | undefined, { order_id: string; cash: number }>(
  'receiptorder.prepay',
);

export interface LastPayAttempt {
  /** 0: the payer hasn't paid yet. Null: no payment by code. Any other: it has failed. */
  scan_state_code?: number | null;
  scan_state_msg?: string;
  state?: Code<'SUCCESS' | 'FAILED' | 'PAYING'>;
  msg?: string;
}

export const receiptorderLastpay = fund.post<LastPayAttempt | undefined, { order_id: string }>('receiptorder.lastpay');

interface SmsConfirmation {
  order_id: string;
  order_type: '收款单';
  sms_code: string;
}

export const confirmSms = fund.post<unknown, SmsConfirmation>('trelix.smsconfirm');
/** Sends the code of a payment again. */
export const sendSms = fund.post<unknown, Omit<SmsConfirmation, 'sms_code'>>('trelix.sendsms');

/** Pays by transfer. @public */
export const payReceipt = fund.post<unknown, Passed>('trelix.transfer');
/** Pays by transfer, with a password or the code of a text message. @public */
export const payNewReceipt = fund.post<unknown, Passed>('trelixbypasswordorsms.transfer');

/** Notes that the last payment attempt of the order has failed. */
export const updateFail = fund.post<unknown, { order_id: string }>('fundpaylog.updatefail');
/** Replaces the payer's card of a payment attempt. @public */
export const updateextra = fund.post<unknown, { id: string; extra: PayerCardRecord }>('fundpaylog.updateextra', {
  query: ({ id }) => ({ id }),
  write: ({ extra }) => extra,
});
/** Closes a payment attempt. @public */
export const fundpaylogClose = fund.post<unknown, string>((id) => `fundpaylog.close?id=${id}`);
/** Reads an appeal. @public */
export const getAppeal = fund.get<Passed | undefined, { id: string }>('appealreceiptorder.appeal');

/** Voids an unpaid order, and the one that is linked to it. */
export const cancelFundReceiptOrder = fund.post<unknown, { id: string }>('receiptorder.reject');
/** Voids a payment order by its id alone. @public */
export const payableorderDelete = fund.post<unknown, string>((id) => `receiptorder.rejectzero?id=${id}`);
/** 2 is a reservation (预定单). */
export const findRequestOrderType = requisitions.postList<{ orderType?: number }, string[]>('/findType', {
  write: (orderFids) => ({ orderFids }),
});

// Reference data

export interface FundBusinessType {
  name: string;
  business_type: string;
}

export const fetchBusinessInfos = fund.getList<FundBusinessType>('businesstypeinfo.findall');

export interface FundSettlementType {
  id: number;
  name?: string;
  category: Code<'CHANNEL' | 'BANK' | 'CASH'>;
}

export const fetchSettlementTypes = fund.getList<FundSettlementType>('settlementtype.findlist');
/** Reads a page of the settlement types. @public */
export const querySettlement = fund.postList<FundSettlementType, Passed>('settlementtype.findall');

export interface FundRuleConfig {
  /** Online payment is open to the company. */
  enable_tamblo_pay?: boolean;
  /** Balances can be recharged. */
  enable_tamblo_pay_recharge?: boolean;
  /** The fee for a recharge, in percent. */
  tamblo_pay_recharge_rate?: number;
}

export const getRuleConfig = fund.get<FundRuleConfig | undefined>('fundappruleconfig.find');
