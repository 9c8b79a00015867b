import { getSession } from '#/services/session/session';
import type { Option } from '#/services/text/sharedEnums';

/**
 * Returns the branches of a list's query. Without a choice these are all branches of the user for a distribution
 * centre, and only its own for a shop.
 */
export function branchesAsked(chosen: Option<number> | undefined): string {
  const { branchRdc, branchNum, branchs } = getSession().user;
  if (chosen) return String(chosen.value);
  return branchRdc ? branchs.map((branch) => branch.branchNum).join(',') : String(branchNum);
}
