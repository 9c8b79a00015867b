import { pickBranches } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { BranchNames } from '#/components/text/BranchNames';
import type { BranchOffer } from '#/services/branch/branchChoice';

interface Props {
  value: readonly BranchOffer[];
  onChange: (branches: BranchOffer[]) => void;
  multiple?: boolean;
  /** The branches on offer; those of the user unless given. */
  data?: readonly BranchOffer[];
}

/** The branches that a query covers. A press lets the user choose others. */
export function SelectBranches({ value, onChange, multiple, data }: Props) {
  const pick = usePicker(pickBranches, onChange);
  return <BranchNames branches={value} otherwise="---" onPress={() => void pick({ value, multiple, data })} />;
}
