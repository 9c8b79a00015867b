import { StoreName } from '#/components/text/StoreName';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface Props {
  branches: readonly { branchName: string }[];
  /** Shown when there are no branches. */
  otherwise?: string;
  /** Absent when the branches can't be changed. */
  onPress?: () => void;
}

/** Says how many branches are chosen, if not all of the user's: the choice may have been made long ago. */
function shareOf(branches: Props['branches']): string | undefined {
  const all = getSession().user.branchs.length;
  return branches.length > 3 && branches.length < all ? `${branches.length}/${all}` : undefined;
}

/** The names of the chosen branches, in white for green bars. */
export function BranchNames({ branches, otherwise = '', onPress }: Props) {
  const names =
    branches.length > 3
      ? $t({ defaultMessage: '多家门店' })
      : branches.map(({ branchName }) => branchName).join(',') || otherwise;
  return (
    <StoreName label={$t({ defaultMessage: '选择门店' })} beside={shareOf(branches)} onPress={onPress}>
      {names}
    </StoreName>
  );
}
