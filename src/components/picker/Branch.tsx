import { BranchNames } from '#/components/text/BranchNames';
import type { User } from '#/services/session/user';

interface Props {
  branches: readonly { branchName: string }[];
  user: Pick<User, 'branchName' | 'branchs'>;
  /** Lets the user choose others. */
  onPress: () => void;
}

/** The branches whose figures a screen shows. Who works for a single one has no choice. */
export const Branch = ({ branches, user, onPress }: Props) => (
  <BranchNames
    branches={branches}
    otherwise={user.branchName}
    onPress={user.branchs.length > 1 ? onPress : undefined}
  />
);
