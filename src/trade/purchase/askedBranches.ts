import type { Option } from '#/services/constants/sharedEnums';
import { getSession } from '#/services/session/session';

/** Whose documents a list asks for: a distribution centre sees all of the user's branches, a shop its own. */
export function branchesAsked(chosen: Option<number> | undefined): string {
  const { branchRdc, branchNum, branchs } = getSession().user;
  if (chosen) return String(chosen.value);
  return branchRdc ? branchs.map((branch) => branch.branchNum).join(',') : String(branchNum);
}
