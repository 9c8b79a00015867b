import { type FundCondition, where } from '#/services/fund/fundQuery';
import type { Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import type {
  OtherPayableQuery,
  OtherToPayableRequest,
  SupplierBusinessDocument,
} from '#/trade/fund/supplier/supplierFundService';

const RECEIPTS = '收货单';
const RETURNS = '退货单';
export const WITH_FEES = '收货单&退货单&费用单';
export const OUTSIDE_FEES = '外部费用单（门店-供应商）';

/** The kinds of business documents that payables are made from, with the server's labels and date fields. */
const kinds: Record<string, { label: string; days: readonly string[] }> = {
  ORDER_TYPE_RECEIVE: { label: RECEIPTS, days: ['audit_time'] },
  ORDER_TYPE_RETURN: { label: RETURNS, days: ['audit_time'] },
  // Never offered; older payables were made of it.
  // biome-ignore lint/plugin: all of them are the server's words.
  ORDER_TYPE_RECEIVE_AND_RETURN: { label: '收货单&退货单', days: ['audit_time'] },
  ORDER_TYPE_RECEIVE_AND_RETURN_AND_FEE: { label: WITH_FEES, days: ['audit_time', 'other_inout_date'] },
  ORDER_TYPE_SUPPLIER_OUT_FEE: { label: OUTSIDE_FEES, days: ['other_inout_date'] },
};

export const quickOrderLabel = (code: string): string => kinds[code]?.label ?? code;

/** Returns the kinds of documents that the company makes payables from. Outside fees are always included. */
export function quickOrderOptions(enabled: readonly { quick_order_type: string }[]): Option[] {
  const names = enabled.map(({ quick_order_type }) => quick_order_type);
  const first = names.find((name) => name === RECEIPTS || name === RETURNS);
  const code =
    names.includes(RECEIPTS) && names.includes(RETURNS)
      ? 'ORDER_TYPE_RECEIVE_AND_RETURN_AND_FEE'
      : first && (first === RECEIPTS ? 'ORDER_TYPE_RECEIVE' : 'ORDER_TYPE_RETURN');
  return [...(code ? [code] : []), 'ORDER_TYPE_SUPPLIER_OUT_FEE'].map((value) => ({
    value,
    label: inWords(quickOrderLabel(value)),
  }));
}

/** Returns the request that makes a payable from the chosen documents. */
export function conversionOf(
  documents: readonly SupplierBusinessDocument[],
  { quick_order_type, dst_partner_id, begin_date, end_date }: OtherPayableQuery,
): OtherToPayableRequest {
  const days: FundCondition[] = (kinds[quick_order_type]?.days ?? ['audit_time']).map((day) =>
    where(day, 'BETWEEN', [begin_date, end_date]),
  );
  return {
    ids: documents.map(({ ref_bill_id }) => ref_bill_id),
    order_type: quickOrderLabel(quick_order_type),
    state: 'CREATED',
    query_dtos: [where('user_center_partner_id', 'EQUAL', dst_partner_id), ...days],
  };
}
