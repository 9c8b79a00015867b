import { backOffice } from '#/services/http/calls';
import { ownDepartments, type ReportQuery, type ReportValue } from '#/trade/report/reportService';

export interface BranchMoneyQuery {
  dtFrom: string;
  dtTo: string;
  branchNums: number[];
  departments?: string[];
}

/** Figures whose changes the back office has calculated. */
export type ChangingFigure = 'paymentReceive' | 'balance' | 'branchProfit' | 'branchCouponProfit';
type Change = `${ChangingFigure}${'YoYRate' | 'MoMRate'}`;

/** Income and expenses of a branch. */
export type FundsFigure =
  | 'paymentReceiveMoney'
  | 'cardInputMoney'
  | 'yingyeMoney'
  | 'yingyeWeituoMoney'
  | 'paymentPaidMoney'
  | 'paidMoneyItem'
  | 'paidMoneyCard'
  | 'paidMoneyYewu'
  | 'payOutMoney'
  | 'lastDayBalance';

/** Profits of a branch; `profitRate` and `couponProfitRate` are fractions. */
type Profit =
  | 'profit'
  | 'profitRate'
  | 'receiveMoney'
  | 'discountReceive'
  | 'actualProfit'
  | 'couponProfit'
  | 'couponProfitRate'
  | 'receiveCouponMoney'
  | 'discountCouponReceive'
  | 'actualCouponProfit'
  | 'couponMoney'
  | 'cost'
  | 'branchFee';

type Figure = ChangingFigure | Change | FundsFigure | Profit | 'paymentMoney' | 'feeMoney';

export interface BranchMoney extends Partial<Record<Figure, ReportValue>> {
  branchNum: number;
  branchName?: string;
  /** Equal for branches with a shared account. */
  groupId?: number | string | null;
  groupName?: string;
}

type Total =
  | `${'paymentReceive' | 'paymentMoney' | 'feeMoney' | 'cost' | 'branchFee' | 'balance'}Sum`
  | `${'paymentReceiveMoney' | 'paymentPaidMoney' | 'lastDayBalance'}Sum`
  | `${'branchProfit' | 'branchCouponProfit' | 'actualProfit' | 'actualCouponProfit'}Sum`
  | 'paymentReceiveRate'
  | 'branchProfitRate';

export interface MoneyTotals extends Partial<Record<Total, ReportValue>> {
  /** The balance of each group, under "balance" and its id. */
  groupSum?: Record<string, ReportValue>;
}

/** The money of a branch from one way to pay. */
export interface ClearedItem {
  paymentPayBy: string;
  /** Due through direct clearing. */
  qfPaymentMoney?: ReportValue;
  /** Due through indirect clearing. */
  fqfPaymentMoney?: ReportValue;
  paymentReceive?: ReportValue;
  feeMoney?: ReportValue;
}

/** The income and expenses of a branch on a day, some with the reached part of their goal. */
type FundsDay = { bizday: string } & { [Key in FundsFigure | `${FundsFigure}GoalsRate`]?: ReportValue };

/** Rows with their totals. Both may be missing if there are none. */
interface Summed<Row, Totals> {
  content?: Row[];
  summary?: Totals;
}

const analysis = backOffice('/vireon-report/report/center/quorix.vireon.datacustomeranalysis.tovrang', 'data');
const getDataCustomerAnalysis = analysis.post<Summed<BranchMoney, MoneyTotals> | undefined, BranchMoneyQuery>(
  '.receive',
);
export const getDataCustomerAnalysisDetail = analysis.postList<ClearedItem, BranchMoneyQuery>('.receive.detail');
export const getDataFundsIncomeSummaryDetail = analysis.post<
  Summed<FundsDay, { [Key in `${FundsFigure}Sum`]?: ReportValue }> | undefined,
  BranchMoneyQuery
>('.receive.bizday.detail');

/** Returns the value for a missing total: 0 without rows, otherwise unknown. */
export const missingSum = ({ content }: Summed<object, object>): ReportValue => (content?.length ? undefined : 0);

/** Reads the money of branches. A request without branches could return that of the whole company. */
export const getBranchMoney = async (query: BranchMoneyQuery) =>
  query.branchNums.length ? getDataCustomerAnalysis(query) : undefined;

export const moneyQuery = ({ start, end, branches }: ReportQuery): BranchMoneyQuery => ({
  dtFrom: `${start} 00:00:00`,
  dtTo: `${end} 23:59:59`,
  branchNums: branches.map(({ branchNum }) => branchNum),
  departments: ownDepartments(),
});

/** Limits a query for several branches to one of them. */
export const aboutBranch = (asked: BranchMoneyQuery, { branchNum }: BranchMoney): BranchMoneyQuery => ({
  ...asked,
  branchNums: [branchNum],
});
