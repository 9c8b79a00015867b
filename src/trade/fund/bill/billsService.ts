import { backOffice } from '#/services/http/calls';
import type { BranchRecord } from '#/services/session/basicData';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** An entry of the current account between a franchise branch and its distribution centre. */
export interface SettlementBill {
  /** Such as "调出单". */
  orderType: string;
  /** What kind of other receipt or payment it is. */
  otherInoutKind?: string;
  /** Of the document behind it. */
  orderNo: string;
  orderDate?: string;
  dueMoney: number;
  actualDueMoney: number;
  discountMoney: number;
  /** What has come together in the period up to this bill. */
  accMoney: number;
  centerBranchName: string;
  branchName: string;
  stateName: string;
  /** Whether it is settled. */
  paymentState?: string;
  orderMemo?: string;
}

/** The whole period. */
export interface BillSummary {
  /** What was open before. */
  accMoney: number;
  dueMoney: number;
  accPeriodMoney: number;
  accNowMoney: number;
}

interface BillQuery {
  /** The centre of the user's branch. */
  outBranchNum: number;
  /** The franchise branch. */
  branchNum: number;
  dateFrom: string;
  dateTo: string;
  /** Joined by ","; empty for all. */
  centerBranchNums?: string;
  accountTypes: string;
}

const findBills = basic.getList<BillSummary | SettlementBill, BillQuery>('/accountSettlement/findV2');
/** The answer begins with the summary. */
export async function getBills(query: BillQuery): Promise<{ summary?: BillSummary; bills: SettlementBill[] }> {
  const [summary, ...bills] = await findBills(query);
  return { summary: summary as BillSummary | undefined, bills: bills as SettlementBill[] };
}

/** All distribution centres. */
export const getBranchRdc = basic.getList<BranchRecord>('/branchRdc');

/** Documents that were settled together. */
export interface InnerSettlement {
  details?: { orderType: string; orderFid: string; settlementMoney?: number }[];
}
export const getTettlementOrder = basic.get<InnerSettlement | undefined, { orderNo: string }>(
  '/innerSettlement/detail',
);
