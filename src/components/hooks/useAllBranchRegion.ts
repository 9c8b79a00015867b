import type { Option } from '#/services/constants/sharedEnums';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export type BranchRangeType = 'ALL' | 'SELECTED' | 'EXCEPT';

/** Whether the user may speak for all branches, and so which ranges of branches they can choose. */
export function useAllBranchRegion(): { allBranchRegion: boolean; branchRangeTypeOptions: Option<BranchRangeType>[] } {
  const allBranchRegion = useSession(({ unionUser }) => unionUser.all_branch_region || unionUser.type === 'OWNER');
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
