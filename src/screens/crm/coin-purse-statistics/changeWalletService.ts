import { memberCenter, ofSomeBranches } from '#/trade/report/memberCalls';

interface WalletQuery {
  branch_ids: readonly number[];
  /** The first and the last second of the period, by the user's clock. */
  start: string;
  end: string;
  page_size: number;
  page_number: number;
}

/** The income and the expense of the change wallets of a branch's members. */
export interface WalletBranchTotal {
  branch_id: number;
  branch_name?: string;
  increase_money?: number;
  decrease_money?: number;
  subtract_money?: number;
  balance_money?: number;
}
export const coinWalletStatisticsTotalPage = ofSomeBranches(
  memberCenter.postList<WalletBranchTotal, WalletQuery>('report.coinwalletdetailbranch.page'),
  [],
);

/** One movement of a wallet, and the bill that it belongs to. */
export interface WalletFlowRecord {
  branch_name?: string;
  phone?: string;
  created_at?: string;
  bill_num?: string;
  /** "INCREASE" for income. */
  type: string;
  money?: number;
}
interface FlowQuery extends WalletQuery {
  orders: readonly { property: 'createdAt'; direction: 'ASC' | 'DESC' }[];
}
export const coinWalletStatisticsDetailPage = ofSomeBranches(
  memberCenter.postList<WalletFlowRecord, FlowQuery>('coinwalletdetail.page'),
  [],
);
