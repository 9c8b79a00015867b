import { backOffice } from '#/services/http/calls';
import { unreadable } from '#/services/http/reply';
import type { ReportQuestion } from '#/trade/report/report';
import { paramsOf } from '#/trade/report/reportRequest';
import type { ReportTable } from '#/trade/report/reportService';
import { wholeDaysToServer } from '#/trade/report/serverTime';
import type { DatedEntry, PeriodSummary } from '#/trade/report/shaping';

const report = backOffice('/vireon-report/cloud/v2/report', 'content');
const center = backOffice('/vireon-center/v2', 'content');

/** The request for summaries by date. */
export interface SummaryForm {
  /** Joined by ",". */
  branchNums: string;
  dateFrom: string;
  dateTo: string;
  dateType?: '小时' | '天' | '消费券类型';
  dateRange?: string;
  /** Also returns the compared period. */
  queryMonth?: boolean;
  sortField?: string;
  sortType?: 'DESC' | 'ASC';
  offset?: number;
  limit?: number;
}

/** Returns the request of a report for the summaries, with the days in server time. */
export const summaryForm = ({ query: { type, branches, ...days }, ...narrowed }: ReportQuestion) => {
  const [dateFrom, dateTo] = wholeDaysToServer(days);
  const branchNums = branches.map(({ branchNum }) => branchNum).join();
  return { ...paramsOf(narrowed), branchNums, dateFrom, dateTo, dateRange: type === '日' ? '天' : type };
};

/** Returns an empty reply without branches, as the back office could reply with figures of the whole company. */
export const ofBranches =
  <Form extends Pick<SummaryForm, 'branchNums'>, Answer>(ask: (form: Form) => Promise<Answer>, nothing: () => Answer) =>
  async (form: Form): Promise<Answer> =>
    form.branchNums ? ask(form) : nothing();
const NOTHING: PeriodSummary = { details: [], detailMonths: [] };

type Figures = Record<string, number | string>;
const zeros = (...names: string[]): Figures => Object.fromEntries(names.map((name) => [name, 0]));
const withMonths = (...names: string[]): Figures => zeros(...names, ...names.map((name) => `${name}Month`));

const fill = (entries: DatedEntry[] = [], defaults: Figures): DatedEntry[] =>
  entries.map((entry) => ({ ...defaults, ...entry }));

/** Fills in missing fields. A period without any events has no entries. */
function filled(summary: Partial<PeriodSummary> | undefined, defaults: Figures, entryDefaults: Figures): PeriodSummary {
  if (!summary) throw new Error(unreadable());
  const { details, detailMonths } = summary;
  return {
    ...defaults,
    ...summary,
    details: fill(details, entryDefaults),
    detailMonths: fill(detailMonths, entryDefaults),
  };
}

const ABNORMAL = { type: '', ...zeros('money', 'count', 'countMonth', 'countMoney') };
const ABNORMAL_ENTRY = zeros('date', 'money', 'count');

const COUPON = ['sendCount', 'sendMoney', 'consumeCount', 'consumeMoney', 'orderMoney'];
const COUPON_SALES = ['consumeSaleMoney', 'consumeActSaleMoney'];
const COUPON_ENTRY = zeros('date', ...COUPON, ...COUPON_SALES);

const MEMBER = ['newCardCount', 'cardConsume', 'cardDeposit', 'depositCardCount', 'cardDepositCash'];
const MEMBER_ENTRY = zeros('date', ...MEMBER);

/** Returns abnormal operations at the tills, with a summary for each kind. */
export const getAbnormalDateSummary = ofBranches(
  report.postList<PeriodSummary, SummaryForm>('/findRetailTypeDateSummary', {
    form: true,
    read: (kinds: PeriodSummary[]) => kinds.map((kind) => filled(kind, ABNORMAL, ABNORMAL_ENTRY)),
  }),
  () => [],
);

interface AbnormalForm extends Pick<SummaryForm, 'branchNums' | 'dateFrom' | 'dateTo'> {
  /** The kind of operation. */
  type: string;
}
/** An abnormal operation. */
export interface AbnormalRecord {
  type: string;
  orderNo: string;
  branchNum: number;
  branchName: string;
  outBranchName?: string;
  money: number;
  stdPrice?: number;
  price?: number;
  amount?: number;
  date: string;
  operator: string;
  /** The goods concerned. If the list is empty, `name` has them. */
  details?: { name: string }[];
  name?: string;
  posMachineTerminalId?: string;
  orderMachine?: string;
}
export const getAbnormalDetails = ofBranches(
  report.postList<AbnormalRecord, AbnormalForm>('/findRetailDetail', { form: true }),
  () => [],
);

const couponSummary = (summary: PeriodSummary) =>
  filled(summary, { ...COUPON_ENTRY, ...withMonths(...COUPON) }, COUPON_ENTRY);
export const getCouponDetail = ofBranches(
  report.post<PeriodSummary, SummaryForm>('/findCouponDateSummarys', { form: true, read: couponSummary }),
  () => couponSummary(NOTHING),
);

/** The amount paid with the coupons of an activity, and the amount of the orders that used them. */
interface CouponActionSummary {
  actionId: number;
  actionName: string;
  consumeMoney?: number;
  orderMoney?: number;
}
export const getCouponActions = ofBranches(
  report.postList<CouponActionSummary, SummaryForm>('/findCouponActionSummarys', { form: true }),
  () => [],
);

const memberSummary = (summary: PeriodSummary | undefined) => filled(summary, withMonths(...MEMBER), MEMBER_ENTRY);
/** Sums up the members of a period. @public */
export const getMemberDetail = ofBranches(
  center.post<PeriodSummary, SummaryForm>('/report/findCardDateSummary', { form: true, read: memberSummary }),
  () => memberSummary(NOTHING),
);

const tillSummary = (totals: Figures): Figures => ({
  ...withMonths('saleAvgPrice', 'saleMoney', 'saleOrderCount', 'saleProfit'),
  ...totals,
});
/** Sums up the tills of a period. @public */
export const getPosSummary = ofBranches(
  report.post<Figures, SummaryForm>('/getPosSummaryNew', { form: true, read: tillSummary }),
  () => tillSummary({}),
);

interface StockQuery {
  start: string;
  end: string;
  branchNums: number[];
  itemNum: number;
  isCenter: 'TRUE';
  systemBookCode: string;
}
/** Returns the stock of a product by day. Each row has a day "YYYYMMDD" and a quantity. */
export const getReportInvetory = backOffice('/vireon-report', 'content').post<
  Pick<ReportTable, 'rows'> | undefined,
  StockQuery
>('/queryInventory', { form: true, defaults: { rows: [] } });

/** Returns the codes of a category's subcategories. */
export const getSubPosItemType = center.getList<string, { categoryCode: string }>('/basic/subPosItemType');
