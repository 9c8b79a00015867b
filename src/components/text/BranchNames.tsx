import { StoreName } from '#/components/text/StoreName';
import { $t } from '#/services/text/intl';

interface Props {
  branches: readonly { branchName: string }[];
  /** Shown when there are no branches. */
  otherwise?: string;
  /** Absent when the branches can't be changed. */
  onPress?: () => void;
}

/** The names of the chosen branches, in white for green bars. */
export function BranchNames({ branches, otherwise = '', onPress }: Props) {
  const names =
    branches.length > 3
      ? $t({ defaultMessage: '多家门店' })
      : branches.map(({ branchName }) => branchName).join(',') || otherwise;
  return (
    <StoreName label={$t({ defaultMessage: '选择门店' })} onPress={onPress}>
      {names}
    </StoreName>
  );
}
