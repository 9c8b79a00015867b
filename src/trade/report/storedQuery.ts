import { getSession } from '#/services/session/session';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';

const isPeriod = (date: unknown): date is Pick<ReportQuery, 'start' | 'end' | 'type'> => {
  const { start, end, type } = (date ?? {}) as Record<string, unknown>;
  return [start, end, type].every((part) => part && typeof part === 'string');
};

/**
 * The period and the branches that the device remembers. Branches that the user no longer has are left out. What can't be
 * read is as usual.
 */
export function storedQuery(
  date: unknown,
  branchNums: readonly unknown[],
  usual = getDefaultReportParams(),
): ReportQuery {
  const branches = getSession().user.branchs.filter(({ branchNum }) => branchNums.includes(branchNum));
  const { start, end, type } = isPeriod(date) ? date : usual;
  return { start, end, type, branches: branches.length ? branches : usual.branches };
}
