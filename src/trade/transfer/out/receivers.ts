import { getSession } from '#/services/session/session';

/** Returns the branches of a centre as a filter, from the last to the first. Other branches search without one. */
export function receiversOfCentre(): string | undefined {
  const { branchRdc, branchRegionNum, branchs } = getSession().user;
  if (!branchRdc || !branchRegionNum) return undefined;
  return [...branchs]
    .reverse()
    .map(({ branchNum }) => `${branchNum},`)
    .join('');
}
