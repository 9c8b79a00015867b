import { PickItem } from '#/components/picker/PickItem';
import { pickUser } from '#/components/picker/pickers';
import type { AppUser } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';

/** Returns the signed-in user as a counter. */
export function myself(): AppUser {
  const { userId, userCode, userName, branchName, branchNum, systemRoles } = getSession().user;
  return {
    appUserNum: Number(userId),
    appUserCode: String(userCode),
    appUserName: userName,
    branchName,
    branchNum,
    systemRoleName: systemRoles[0]?.systemRoleName,
  };
}

interface Props {
  title: string;
  required?: boolean;
  value?: AppUser;
  onChange: (counter: AppUser) => void;
  /** The branch of the counter; any unless given. */
  branchNum?: number;
}

/** A row that chooses the user who counts. */
export const CounterItem = ({ title, required, value, onChange, branchNum }: Props) => (
  <PickItem
    title={title}
    required={required}
    extra={value?.appUserName}
    pick={() => pickUser({ value, branchNums: branchNum === undefined ? undefined : String(branchNum) })}
    onChange={onChange}
  />
);
