import { getSession } from '#/services/session/session';
import type { Option } from '#/services/text/sharedEnums';

/** Whose documents a list asks for: a distribution centre sees all of the user's branches, a shop its own. */
export function branchesAsked(chosen: Option<number> | undefined): string {
  const { branchRdc, branchNum, branchs } = getSession().user;
  if (chosen) return String(chosen.value);
  return branchRdc ? branchs.map((branch) => branch.branchNum).join(',') : String(branchNum);
}
