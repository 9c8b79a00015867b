import { BranchNames } from '#/components/text/BranchNames';
import { navigate } from '#/services/navigation/rootNavigation';

interface Props<Branch extends { branchName: string }> {
  value: readonly Branch[];
  onChange: (branches: Branch[]) => void;
  multiple?: boolean;
}

/** The branches that a query covers. A press lets the user choose others. */
export const SelectBranches = <Branch extends { branchName: string }>({ value, onChange, multiple }: Props<Branch>) => (
  <BranchNames
    branches={value}
    onPress={() => navigate('common/select-branches', { branches: value, onChange, multiple })}
  />
);
