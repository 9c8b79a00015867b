import type { FundQueryForm } from '#/services/fund/fundQuery';
import { fundServer as fund } from '#/services/fund/fundServers';
import type { BusinessTypes } from '#/trade/payment/businessType';

/** Money of the account that is held back for a document (冻结单). */
export interface FrozenReceipt extends BusinessTypes {
  id: string;
  state: 'CONFIRMED' | 'CANCELED' | (string & {});
  amount: number;
  /** The unit that owns the money, and its organisation. */
  dst_unit?: { name?: string };
  dst_group?: { name?: string };
  audit_at?: string;
  /** The business day. */
  date?: string;
  /** The last time of the freeze, and the time at which it ended. */
  deadline?: string;
  release_at?: string;
  /** The document that the money is frozen for. */
  quick_order_type?: string;
  ref_bill_no?: string;
}

export const queryFrozenReceiptList = fund.postList<FrozenReceipt, FundQueryForm>('receiveapply.find');

export interface FrozenGoodsLine {
  item_num: number | string;
  item_name: string;
  quantity: number;
  item_unit: string;
  item_price: number;
  amount: number;
}

interface LinesQuery {
  orderId: string;
  page: number;
  size: number;
}
export const queryFrozenReceiptDetailTable = fund.getList<FrozenGoodsLine, LinesQuery>('receiveapplydetail.find');

export interface FreezeReleaseRecord {
  id: number | string;
  release_at: string;
  release_amount: number;
  release_reason: string;
  /** An explanation of the reason. */
  release_reason_text?: string;
}

/** Reads all records on one page. */
export const findreleaserecords = fund.getList<FreezeReleaseRecord, string>('receiveapply.findreleaserecords', {
  write: (id) => ({ id }),
});
