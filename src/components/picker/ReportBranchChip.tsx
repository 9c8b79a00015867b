import { pickBranches } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { BranchNames } from '#/components/text/BranchNames';
import type { BranchOffer } from '#/services/branch/branchChoice';
import type { Option } from '#/services/text/sharedEnums';

interface Props {
  /** Branches by name and number. */
  value: readonly Option<number>[];
  onChange: (branches: Option<number>[]) => void;
  multiple?: boolean;
  /** The branches to choose from; those of the user unless given. */
  data?: readonly BranchOffer[];
}

/** The branches of a report, in its green head. A press lets the user choose others. */
export function ReportBranchChip({ value, onChange, multiple, data }: Props) {
  const branches = value.map(({ label, value: branchNum }) => ({ branchName: label, branchNum }));
  const pick = usePicker(pickBranches, (chosen) =>
    onChange(chosen.map(({ branchName, branchNum }) => ({ label: branchName, value: branchNum }))),
  );
  return (
    <BranchNames branches={branches} otherwise="---" onPress={() => void pick({ value: branches, multiple, data })} />
  );
}
