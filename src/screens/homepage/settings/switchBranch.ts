import { pickOwnBranch } from '#/components/picker/pickers';
import { agreesToClear } from '#/components/session/signOut';
import { getAllBranches } from '#/services/branch/branches';
import { LogoutReason, logout } from '#/services/session/appActions';
import { noStorehouses, setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Lets the user choose a branch, and returns its number. */
export async function pickWorkingBranch(): Promise<number | undefined> {
  if (!(await agreesToClear($t({ defaultMessage: '切换门店会清除所有未保存单据，是否继续' })))) return undefined;
  const { branchNum, branchName } = getSession().user;
  const chosen = await pickOwnBranch({ value: { branchNum, branchName } });
  return chosen?.branchNum;
}

/** Signs in again at the branch. The user's preferences stay, except for the storehouses. */
export async function handleChangeBranch(branchNum: number): Promise<void> {
  const [branch] = await getAllBranches({ branchNums: String(branchNum) });
  if (!branch) throw new Error($t({ defaultMessage: '无法获取门店信息' }));
  const { preferences } = getSession();
  dispatch(logout(LogoutReason.branch));
  dispatch(setPreferences({ ...preferences, branch, storehouse: noStorehouses }));
}
