import { confirm } from '#/components/overlay/ask';
import { type LogoutReason, logout } from '#/services/session/appActions';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Signs out after the user has agreed to lose unfinished documents. `finish` ends what only this user can end. */
export async function signOut(reason: LogoutReason, finish?: () => Promise<void>): Promise<void> {
  if (!(await confirm($t({ defaultMessage: '登出将会清空所有数据' })))) return;
  await finish?.();
  dispatch(logout(reason));
}
