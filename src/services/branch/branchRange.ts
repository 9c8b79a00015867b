import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession, type SessionState } from '#/services/session/session';
import { $t } from '#/services/text/intl';

type Signed = Pick<SessionState, 'user' | 'unionUser'>;

/** Whether the user may use all branches. Their empty list of branches stands for all. */
export const hasAllBranches = ({ user, unionUser }: Signed): boolean =>
  user.branchNum === HEAD_OFFICE && unionUser.all_branch_region;

/** A branch in the forms of pickers, back office and mall. */
interface BranchEntry {
  branchNum?: number;
  value?: number;
  branch_num?: number;
}

const numberOf = ({ branchNum, value, branch_num }: BranchEntry): number | undefined =>
  branchNum ?? value ?? branch_num;
const isNumber = (value: number | undefined): value is number => value !== undefined;

const ownNumbers = (): number[] => getSession().user.branchs.map(({ branchNum }) => branchNum);

const unreadable = () => new Error($t({ defaultMessage: '门店数据异常，请重新选择门店' }));

/**
 * Returns the numbers of branches. Throws for an entry without a number, as a shorter list could end up empty and mean
 * all branches.
 */
export const branchNumbers = (branches: readonly BranchEntry[]): number[] =>
  branches.map((branch) => {
    const number = numberOf(branch);
    if (typeof number !== 'number') throw unreadable();
    return number;
  });

/** The numbers of the branches that a query or a promotion covers. None means all, which only head office may cover. */
export function getBranchesRange(branches?: readonly BranchEntry[]): number[] {
  if (branches?.length) return branchNumbers(branches);
  if (hasAllBranches(getSession())) return [];
  const own = ownNumbers();
  if (!own.length) throw unreadable();
  return own;
}

interface DefaultBranch {
  branch_name: string;
  branch_num: number;
  branch_code: string;
}

/** Returns the first branches of a filter: the user's own, or all that the user may see. An empty list means all. */
export function getDefaultBranches(): DefaultBranch[] {
  const session = getSession();
  if (hasAllBranches(session)) return [];
  const { user } = session;
  const isOpen = user.branchs.some(({ branchNum }) => branchNum === user.branchNum);
  return (isOpen ? [user] : user.branchs).map(({ branchName, branchNum, branchCode }) => ({
    branch_name: branchName,
    branch_num: branchNum,
    branch_code: branchCode,
  }));
}

type Entry = BranchEntry | number;

export interface BranchDocument {
  branchNum?: number;
  branch_num?: number;
  branch?: { branch_num?: number } | null;
}

export interface Applied {
  /** The field that lists the branches the document applies to. */
  orderAppliedBranchsKey?: string;
  /** The document's own branch, if the caller knows it. */
  orderBranchNum?: number;
}

/** Whether the document was made at, and applies to, branches of the user only. Closed branches don't count. */
export function isInBranchRange(
  document: BranchDocument,
  { orderAppliedBranchsKey = 'branchs', orderBranchNum }: Applied = {},
): boolean {
  const session = getSession();
  if (session.unionUser.type === 'OWNER') return true;

  const applied = (document as Record<string, unknown>)[orderAppliedBranchsKey] as readonly Entry[] | undefined | null;
  if (!applied?.length && !hasAllBranches(session)) return false;

  const { allActiveBranchs } = session.basicData;
  const active = new Set(allActiveBranchs.map(({ branchNum }) => branchNum));
  // The list arrives some time after the sign-in, or never. Without it no branch counts as closed.
  const isActive = (number: number) => !active.size || active.has(number);
  const own = new Set(ownNumbers());
  const appliedNumbers = (applied ?? []).map((entry) => (typeof entry === 'number' ? entry : numberOf(entry)));
  // A missing number may be that of any branch.
  if (!appliedNumbers.every(isNumber)) return false;
  const madeAt = orderBranchNum ?? document.branchNum ?? document.branch_num ?? document.branch?.branch_num;
  return [...appliedNumbers.filter(isActive), madeAt].filter(isNumber).every((number) => own.has(number));
}
