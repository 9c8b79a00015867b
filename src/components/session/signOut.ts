import { confirm } from '#/components/overlay/ask';
import { type LogoutReason, logout } from '#/services/session/appActions';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Signs out after the user has agreed to lose unfinished documents. */
export async function signOut(reason: LogoutReason): Promise<void> {
  if (await confirm($t({ defaultMessage: '登出将会清空所有数据' }))) dispatch(logout(reason));
}
