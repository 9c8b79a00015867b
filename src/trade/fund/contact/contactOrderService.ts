import { type FundQueryForm, where } from '#/services/fund/fundQuery';
import { fundServer as fund } from '#/services/fund/fundServers';
import { getSession } from '#/services/session/session';
import { type HeadOfficeOrder, type OrderType, sideOf } from '#/trade/fund/contact/sides';

/** A document of the current account, as head office keeps it. */
export interface ContactOrder {
  id: string;
  state: 'CREATED' | 'AUDITED' | 'VERIFIED' | 'CANCELED' | 'VERIFYING' | (string & {});
  business_type: string;
  business_type_info?: { name?: string };
  /** The numbers of the business documents that it was made from. */
  fids?: string[];
  total_amount: number;
  audit_at?: string;
  settlement_account?: { name?: string };
  src_account?: { name?: string };
  settlement_unit?: { name?: string };
}

interface Told {
  content?: ContactOrder[];
  total_elements: number;
  summary: { total_amount: number };
}

/** The figures cover all documents of the query, not only this page. */
export interface ContactOrderPage {
  orders: ContactOrder[];
  count?: number;
  amount?: number;
}

const find = (path: string) =>
  fund.post<ContactOrderPage, FundQueryForm>(path, {
    read: ({ content, total_elements, summary }: Told) => ({
      orders: content ?? [],
      count: total_elements,
      amount: summary?.total_amount,
    }),
  });
const queryPayOrder = find('payableorder.findall');
const queryReceivables = find('receivableorder.find');
export const queryPayMentOrder = find('paymentorder.findall');
const queryReceiptList = find('receiptorder.find');

const lists: Record<HeadOfficeOrder, typeof queryPayOrder> = {
  PAYABLE_ORDER: queryPayOrder,
  RECEIVABLE_ORDER: queryReceivables,
  PAYMENT_ORDER: queryPayMentOrder,
  RECEIPT_ORDER: queryReceiptList,
};

/** The call that lists orders of a type, or payments for an unknown type. */
export const contactOrders = (type: OrderType | undefined): typeof queryPayOrder =>
  lists[sideOf(type ?? '')?.there ?? 'RECEIPT_ORDER'];

/** Conditions for the orders between a group at head office and the user's organisation, or one of its units. */
export const betweenGroups = (businessType: string, groupId: number | string, unitId?: number | string) => [
  where('business_type', 'EQUAL', businessType),
  where('src_group_id', 'EQUAL', groupId),
  where('not_filter_src_group', 'EQUAL', true),
  where('dst_group_id', 'EQUAL', getSession().unionUser.group?.group_id),
  ...(unitId ? [where('dst_unit_id', 'EQUAL', unitId)] : []),
];
