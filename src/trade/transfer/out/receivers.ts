import { getSession } from '#/services/session/session';

/** A centre asks for all its branches, from the last to the first; any other branch for wherever its goods went. */
export function receiversOfCentre(): string | undefined {
  const { branchRdc, branchRegionNum, branchs } = getSession().user;
  if (!branchRdc || !branchRegionNum) return undefined;
  return [...branchs]
    .reverse()
    .map(({ branchNum }) => `${branchNum},`)
    .join('');
}
