import { BranchNames } from '#/components/text/BranchNames';
import type { User } from '#/services/session/user';

interface Props {
  branches: readonly { branchName: string }[];
  user: Pick<User, 'branchName' | 'branchs'>;
  /** Lets the user choose other branches. */
  onPress: () => void;
}

/** The branches whose figures a screen shows. Users with a single branch have no choice. */
export const Branch = ({ branches, user, onPress }: Props) => (
  <BranchNames
    branches={branches}
    otherwise={user.branchName}
    onPress={user.branchs.length > 1 ? onPress : undefined}
  />
);
