import { pickBranches } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { BranchNames } from '#/components/text/BranchNames';
import type { BranchOffer } from '#/services/branch/branchChoice';
import { getSession } from '#/services/session/session';

interface Props {
  value: readonly BranchOffer[];
  onChange: (branches: BranchOffer[]) => void;
  multiple?: boolean;
  /** The branches to choose from; those of the user unless given. */
  data?: readonly BranchOffer[];
}

/** The branches of a query. A press lets the user choose others, unless there is only one. */
export function SelectBranches({ value, onChange, multiple, data }: Props) {
  const pick = usePicker(pickBranches, onChange);
  const hasChoice = (data ?? getSession().user.branchs).length !== 1;
  return (
    <BranchNames
      branches={value}
      otherwise="---"
      onPress={hasChoice ? () => void pick({ value, multiple, data }) : undefined}
    />
  );
}
