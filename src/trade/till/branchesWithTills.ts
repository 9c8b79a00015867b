import { openBranches } from '#/services/branch/receivingBranches';
import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';

/** Returns the user's branches without closed and inactive ones, whose tills aren't used. */
export const branchesWithTills = (): BranchFields[] =>
  openBranches().filter(({ branchActived }) => branchActived !== false);

/** Returns the names of the given branches that the user works for. An empty list stands for all open branches. */
export function appliedBranchNames(applied: readonly Pick<BranchFields, 'branchNum' | 'branchName'>[]): string {
  const own = new Set(getSession().user.branchs.map(({ branchNum }) => branchNum));
  const shown = applied.length ? applied.filter(({ branchNum }) => own.has(branchNum)) : openBranches();
  return shown.map(({ branchName }) => branchName).join($t({ defaultMessage: '、' }));
}
