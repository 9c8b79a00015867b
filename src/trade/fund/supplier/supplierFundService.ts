import type { FundCondition, FundQueryForm } from '#/services/fund/fundQuery';
import { fundServer } from '#/services/fund/fundServers';

/** A supplier at the fund server. */
export interface FundSupplier {
  supplier_code: string;
  supplier_name: string;
  supplier_linkman?: string;
  supplier_linktel?: string;
  /** The id by which the supplier's side of the ledger is queried. */
  settlement_unit_id: number | string;
  user_center_partner_id: number | string;
}

/** 制单, 已审核, 已核销, 已作废, 核销中. */
type SupplierOrderState = 'CREATED' | 'AUDITED' | 'VERIFIED' | 'CANCELED' | 'VERIFYING' | (string & {});

/** The fields that payables and payments share. Money is in yuan, days are "YYYY-MM-DD". */
export interface SupplierFundOrder {
  id: string;
  state: SupplierOrderState;
  business_type: string;
  date: string;
  total_amount: number;
  create_by_name?: string;
  create_at?: string;
  audit_by_name?: string;
  audit_at?: string;
}

/** Money that the branch owes to a supplier (应付单). */
export interface SupplierPayableOrder extends SupplierFundOrder {
  deadline: string;
  /** The label of the kind of documents that it was made from. */
  quick_order_type?: string;
  quick_order_info?: { common_business_infos?: { order_type: string; id: string; money: number }[] };
  payable_order_details?: {
    item_name: string;
    amount: number;
    item_price?: number;
    /** Absent on lines without a quantity. */
    quantity?: number;
    item_unit?: string;
  }[];
}

/** A payment of the branch to a supplier (付款单). */
export interface SupplierPaymentOrder extends SupplierFundOrder {
  src_account_id?: string;
  src_account?: { name?: string };
  settlement_unit?: { name?: string };
  dst_account?: { name?: string };
  /** The name of a settlement type. */
  settlement_type?: string;
  /** The payable that this payment settles. */
  payable_order_id?: string;
}

export interface SupplierOrderQuery {
  page: number;
  size: number;
  /** The account set. */
  company_id: string;
  /** The units of the branch and of the supplier. */
  src_unit_id: number | string;
  dst_unit_id: number | string;
}

export const listSupplierService = fundServer.postList<FundSupplier, { branch_id?: number }>('app.findsupplier');
export const findsettlementunitService = fundServer.post<{ id: number | string } | undefined, { branch_id?: number }>(
  'app.findsettlementunit',
  { query: ({ branch_id }) => ({ branch_id }), write: () => undefined },
);
export const findPayableOrderService = fundServer.postList<SupplierPayableOrder, SupplierOrderQuery>(
  'commonapi.findpayableorder',
);
export const findPaymentOrderService = fundServer.postList<SupplierPaymentOrder, SupplierOrderQuery>(
  'commonapi.findpaymentorder',
);

// The current account

export interface SupplierAccountEntry {
  id: string;
  order_type: string;
  audit_at: string;
  total_amount?: number;
  /** The balance after the entry. */
  balance: number;
}
export interface SupplierAccountSums {
  payable_amount_sum: number;
  payment_amount_sum: number;
  /** One entry for each day with an audit. */
  date_sum_response_list?: { date?: string; payable_amount?: number; payment_amount?: number }[];
}
interface SupplierAccountPage {
  content?: SupplierAccountEntry[];
  responses?: SupplierAccountSums;
}
export const findCurrentaccountsService = fundServer.post<SupplierAccountPage | undefined, FundQueryForm>(
  'app.currentaccounts',
);

// Payables

interface Named {
  id: string;
}
const byId = { query: ({ id }: Named) => ({ id }), write: () => undefined };

export const readPayableOrderService = fundServer.post<SupplierPayableOrder, Named>('app.readpayableorder', byId);
export const updatepayableorderService = fundServer.post<
  unknown,
  Pick<SupplierPayableOrder, 'id' | 'date' | 'deadline'>
>('app.updatepayableorder');
export const auditpayableorderService = fundServer.post<unknown, Named>('app.auditpayableorder', byId);

interface EnabledTypes {
  quick_order_types: ['收货单', '退货单'];
  enable: true;
}
export const findvalidtypes = fundServer.postList<{ quick_order_type: string }, EnabledTypes>('app.findvalidtypes');

/** A business document of the branch with the supplier, such as a receipt. */
export interface SupplierBusinessDocument {
  ref_bill_id: string;
  type_name: string;
  /** The owed amount; negative for a return. */
  amount: number;
}
export interface OtherPayableQuery {
  /** The days of the audit. */
  begin_date: string;
  end_date: string;
  /** The business date. */
  date: string;
  quick_order_type: string;
  dst_partner_id: number | string;
}
export const findPayableOtherOrderService = fundServer.postList<SupplierBusinessDocument, OtherPayableQuery>(
  'app.findotherorder',
);

/** The request that makes a payable from business documents. */
export interface OtherToPayableRequest {
  ids: string[];
  order_type: string;
  /** "AUDITED" saves and audits at once. */
  state: 'CREATED' | 'AUDITED';
  query_dtos: FundCondition[];
}
/** Returns the payable for a preview, without saving it. */
export const otherToPayableOrderService = fundServer.post<SupplierPayableOrder, OtherToPayableRequest>(
  'app.othertopayableorder',
);
export const saveOtherToPayableOrderService = fundServer.post<SupplierPayableOrder, OtherToPayableRequest>(
  'app.savepayableorder',
);

// Payments

/** Makes the payment of a payable. Each call makes another one. */
export const savePaymentOrderByPayable = fundServer.post<string, Named>('app.savepaymentorderbypayable', byId);
export const readPaymentOrderService = fundServer.post<SupplierPaymentOrder, Named>('app.readpaymentorder', byId);

export interface SupplierSettlementType {
  name: string;
  /** Whether it is the payment service's own type. */
  trelix?: boolean;
}
export const findSettlementTypeService = fundServer.getList<SupplierSettlementType>('app.findsettlementtype');

export const updatepaymentorderService = fundServer.post<
  unknown,
  Pick<SupplierPaymentOrder, 'id' | 'date' | 'settlement_type' | 'src_account_id' | 'total_amount'>
>('app.updatepaymentorder');
export const auditpaymentorderService = fundServer.post<unknown, Named>('app.auditpaymentorder', byId);
