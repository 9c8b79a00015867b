import { isTooEarly } from '#/services/dates/earliestDate';
import { getSession } from '#/services/session/session';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';

type Branches = ReportQuery['branches'];

/** Returns the branches as they are stored. Null means all, so that branches that open later are included. */
export const keptBranches = (branches: Branches): number[] | null =>
  branches.length < getSession().user.branchs.length ? branches.map(({ branchNum }) => branchNum) : null;

/** Returns the stored branches that are still available, or the usual ones if there are none. */
export function chosenBranches(kept: unknown, usual: Branches, offered = usual): Branches {
  if (kept === null) return offered;
  // Older records hold branches with names instead of numbers.
  const numbers = Array.isArray(kept) ? kept.map((each) => each?.branchNum ?? each?.value ?? each) : [];
  const left = offered.filter(({ branchNum }) => numbers.includes(branchNum));
  return left.length ? left : usual;
}

/** Returns a period and its branches as they are stored. */
export const keptQuery = ({ start, end, type, branches }: ReportQuery) => ({
  ...{ start, end, type },
  branches: keptBranches(branches),
});

/**
 * Returns the stored query. Parts that can't be read or that the user may no longer see are replaced by the usual ones.
 */
export function storedQuery(stored: unknown, usual = getDefaultReportParams()): ReportQuery {
  const { branches, ...period } = (stored ?? {}) as Partial<Record<keyof ReportQuery, unknown>>;
  const isKnown = [period.start, period.end, period.type].every((part) => part && typeof part === 'string');
  const { start, end, type } = (isKnown && !isTooEarly(period.start as string) ? period : usual) as ReportQuery;
  return { start, end, type, branches: chosenBranches(branches, usual.branches, getSession().user.branchs) };
}
