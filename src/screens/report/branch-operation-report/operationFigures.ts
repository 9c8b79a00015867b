import type { OperationPeriod, PeriodGroup } from '#/screens/report/branch-operation-report/operationPeriod';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReportColumn, ReportParams } from '#/trade/report/report';
import { fetchReport, type ReportField, type ReportRecords, type ReportValue } from '#/trade/report/reportService';

/** A column of a report. */
export interface OperationFigure {
  key: string;
  label: string;
  unit?: ReportColumn['unit'];
}

/** A figure with the report that ranks the branches by it. */
export interface BranchOperationFigure extends OperationFigure {
  path: string;
}

/** The parameters of the screens with a figure's parts. */
export interface PartsParams {
  date: PeriodGroup;
}

/** The parameters of the screen with the branches behind a figure. */
export interface RankingParams extends PartsParams {
  report: BranchOperationFigure;
  /** Further filters of the report. */
  query?: { paymentType?: string };
}

/** A figure with that of the compared period. */
export interface PairedFigure {
  label: string;
  current: ReportValue;
  previous: ReportValue;
  unit?: ReportColumn['unit'];
}

interface Question {
  report: string;
  figures: readonly string[];
  /** The fields that rows are grouped by. */
  names?: readonly string[];
  /** Default: all branches of the user. */
  branchNums?: number[];
  params?: ReportParams;
  /** The figure that sorts the rows of the period, largest first. */
  sort?: string;
}

/** The answers for a period and for the one before it. */
export type Replies = readonly [now: ReportRecords, before: ReportRecords];

export function askBoth(
  { now, before }: Pick<OperationPeriod, 'now' | 'before'>,
  {
    report,
    figures,
    names = [],
    branchNums = getSession().user.branchs.map((each) => each.branchNum),
    params,
    sort,
  }: Question,
): Promise<Replies> {
  const fields: ReportField[] = [...names, ...figures.map((key): ReportField => [key, 0])];
  const ask = (days: typeof now, order?: ReportParams) =>
    fetchReport(report, { ...days, branchNums, ...order, ...params }, { fields });
  return Promise.all([ask(now, sort ? { [sort]: 'DESC' } : undefined), ask(before)]);
}

/**
 * Returns the figures of both periods. Without names they are in a single row, which is missing if nothing was sold.
 */
export const paired = (
  { key, label, unit }: OperationFigure,
  [now, before]: Replies,
  totals: (reply: ReportRecords) => ReportRecords['summary'] | undefined = ({ rows }) => rows[0],
): PairedFigure => ({ label, unit, current: totals(now)?.[key] ?? 0, previous: totals(before)?.[key] ?? 0 });

/** The parts of the cash in the tills. The first is the total. */
export const cashFigures = (): OperationFigure[] => [
  { key: 'cashTotal', label: $t({ defaultMessage: '现金累计总额' }) },
  { key: 'paymentMoney', label: $t({ defaultMessage: '前台收入' }) },
  { key: 'depositCash', label: $t({ defaultMessage: '卡存款' }) },
  { key: 'replaceCardMoney', label: $t({ defaultMessage: '换卡' }) },
  { key: 'relatCardMoney', label: $t({ defaultMessage: '续卡' }) },
  { key: 'otherInoutMoney', label: $t({ defaultMessage: '其他收支' }) },
];
