import { backOffice } from '#/services/http/calls';
import type { BranchRecord } from '#/services/session/basicData';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** An entry of the current account between a franchise branch and its distribution centre. */
export interface SettlementBill {
  /** Such as "调出单". */
  orderType: string;
  /** The kind of another receipt or payment. */
  otherInoutKind?: string;
  /** The number of the document. */
  orderNo: string;
  orderDate?: string;
  dueMoney: number;
  actualDueMoney: number;
  discountMoney: number;
  /** The running total of the period, including this bill. */
  accMoney: number;
  centerBranchName: string;
  branchName: string;
  stateName: string;
  /** Whether the bill is settled. */
  paymentState?: string;
  orderMemo?: string;
}

/** The sums of the whole period. */
export interface BillSummary {
  /** The open amount before the period. */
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
  /** Numbers joined by ","; empty for all. */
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

type Passed = Record<string, unknown>;
/** Reads the ways of paying. @public */
export const getBillPay = basic.getList<Passed>('/findPaymentType');
/** Reads the report of closed till bills. @public */
export const getBillsClosed = backOffice('/vireon-report/cloud/v2/report', 'content').get<Passed | undefined, Passed>(
  '/getPosOrder',
);
