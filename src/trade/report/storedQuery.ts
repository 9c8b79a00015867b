import { isTooEarly } from '#/services/dates/earliestDate';
import { getSession } from '#/services/session/session';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';

type Branches = ReportQuery['branches'];

/** What the device keeps of branches. Null stands for all, so that one that opens later belongs to them. */
export const keptBranches = (branches: Branches): number[] | null =>
  branches.length < getSession().user.branchs.length ? branches.map(({ branchNum }) => branchNum) : null;

/** Of the branches on offer those that were kept. The usual ones stand in where none is left. */
export function chosenBranches(kept: unknown, usual: Branches, offered = usual): Branches {
  if (kept === null) return offered;
  // Older records hold branches with their names, not their numbers alone.
  const numbers = Array.isArray(kept) ? kept.map((each) => each?.branchNum ?? each?.value ?? each) : [];
  const left = offered.filter(({ branchNum }) => numbers.includes(branchNum));
  return left.length ? left : usual;
}

/** What the device keeps of a period and its branches. */
export const keptQuery = ({ start, end, type, branches }: ReportQuery) => ({
  ...{ start, end, type },
  branches: keptBranches(branches),
});

/** The query of such a record. What can't be read, or not be seen by the user any more, is as usual. */
export function storedQuery(stored: unknown, usual = getDefaultReportParams()): ReportQuery {
  const { branches, ...period } = (stored ?? {}) as Partial<Record<keyof ReportQuery, unknown>>;
  const isKnown = [period.start, period.end, period.type].every((part) => part && typeof part === 'string');
  const { start, end, type } = (isKnown && !isTooEarly(period.start as string) ? period : usual) as ReportQuery;
  return { start, end, type, branches: chosenBranches(branches, usual.branches, getSession().user.branchs) };
}
