import { PickItem } from '#/components/picker/PickItem';
import { pickUser } from '#/components/picker/pickers';
import type { AppUser } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';

/** The signed-in user as one who counts. */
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
  /** The branch that the counter works for; any unless given. */
  branchNum?: number;
}

/** A row for somebody who counts. */
export const CounterItem = ({ title, required, value, onChange, branchNum }: Props) => (
  <PickItem
    title={title}
    required={required}
    extra={value?.appUserName}
    pick={() => pickUser({ value, branchNums: branchNum === undefined ? undefined : String(branchNum) })}
    onChange={onChange}
  />
);
