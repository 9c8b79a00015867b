import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

export type BranchRangeType = 'ALL' | 'SELECTED' | 'EXCEPT';

type Acting = Pick<ReturnType<typeof getSession>['unionUser'], 'all_branch_region' | 'type'>;

/** Whether the user may act for all branches. */
export const mayActForAll = ({ all_branch_region, type }: Acting = getSession().unionUser): boolean =>
  !!all_branch_region || type === 'OWNER';

/**
 * Returns whether the user may act for all branches, and which ranges of branches that leaves to choose from. @public
 */
export function useAllBranchRegion(): { allBranchRegion: boolean; branchRangeTypeOptions: Option<BranchRangeType>[] } {
  const allBranchRegion = useSession(({ unionUser }) => mayActForAll(unionUser));
  const selected = { value: 'SELECTED', label: $t({ defaultMessage: '指定门店' }) } as const;
  return {
    allBranchRegion,
    branchRangeTypeOptions: allBranchRegion
      ? [
          { value: 'ALL', label: $t({ defaultMessage: '全部门店' }) },
          selected,
          { value: 'EXCEPT', label: $t({ defaultMessage: '例外门店' }) },
        ]
      : [selected],
  };
}
