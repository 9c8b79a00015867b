import { getSession } from '#/services/session/session';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';

const isPeriod = (stored: unknown): stored is Pick<ReportQuery, 'start' | 'end' | 'type'> => {
  const { start, end, type } = (stored ?? {}) as Record<string, unknown>;
  return [start, end, type].every((part) => part && typeof part === 'string');
};

/** The form in which the device keeps a period and its branches. */
export const queryRecord = ({ start, end, type, branches }: ReportQuery) => ({
  start,
  end,
  type,
  branches: branches.map(({ branchName, branchNum }) => ({ branchName, branchNum })),
});

/**
 * The period and the branches of such a record. Branches that the user no longer has are left out. What can't be read is
 * as usual.
 */
export function storedQuery(stored: unknown, usual = getDefaultReportParams()): ReportQuery {
  const { branches: chosen } = (stored ?? {}) as { branches?: unknown };
  const numbers = Array.isArray(chosen) ? chosen.map((each: { branchNum?: unknown } | null) => each?.branchNum) : [];
  const branches = getSession().user.branchs.filter(({ branchNum }) => numbers.includes(branchNum));
  const { start, end, type } = isPeriod(stored) ? stored : usual;
  return { start, end, type, branches: branches.length ? branches : usual.branches };
}
