import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';

const CLOSED = 1;

/** The user's branches that have tills at work. */
export const branchesWithTills = (): BranchFields[] =>
  getSession().user.branchs.filter(
    ({ branchStatus, branchActived }) => branchStatus !== CLOSED && branchActived !== false,
  );

/** Where something is for, as far as the user works there. What is for no branch is for all that have tills. */
export function appliedBranchNames(applied: readonly Pick<BranchFields, 'branchNum' | 'branchName'>[]): string {
  const own = new Set(getSession().user.branchs.map(({ branchNum }) => branchNum));
  const shown = applied.length ? applied.filter(({ branchNum }) => own.has(branchNum)) : branchesWithTills();
  return shown.map(({ branchName }) => branchName).join($t({ defaultMessage: '、' }));
}
