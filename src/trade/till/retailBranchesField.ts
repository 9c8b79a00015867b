import type { Option } from '#/services/text/sharedEnums';
import { pickRetailBranches } from '#/trade/till/retailPickers';

/** A filter field for several open branches of the user. */
export const retailBranchesField = (label: string) => ({
  key: 'branches' as const,
  type: 'multi-select' as const,
  label,
  async group({ branches = [] }: { branches?: Option<number>[] }) {
    const value = branches.map((branch) => ({ branch_num: branch.value, branch_name: branch.label }));
    const chosen = await pickRetailBranches({ value });
    return chosen?.map(({ branch_num, branch_name }) => ({ value: branch_num, label: branch_name }));
  },
});
