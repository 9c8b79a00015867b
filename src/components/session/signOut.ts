import { confirm } from '#/components/overlay/ask';
import { type LogoutReason, logout } from '#/services/session/appActions';
import { dispatch, getUnfinishedWork } from '#/services/session/session';
import { describeWork } from '#/services/session/work';
import { $t } from '#/services/text/intl';

/** Asks before all unsaved data is cleared, and names the unfinished documents that are lost. */
export function agreesToClear(question: string): Promise<boolean> {
  const work = getUnfinishedWork()
    .map(describeWork)
    .join($t({ defaultMessage: '、' }));
  const cleared = work
    ? $t({ defaultMessage: '未完成的单据：{work}' }, { work })
    : $t({ defaultMessage: '本机没有未完成的单据，已保存的单据不受影响' });
  return confirm(`${question}\n${cleared}`);
}

/** Signs out after the user has agreed to lose unfinished documents. `finish` runs while the user is signed in. */
export async function signOut(reason: LogoutReason, finish?: () => Promise<void>): Promise<void> {
  if (!(await agreesToClear($t({ defaultMessage: '登出将会清空所有数据' })))) return;
  await finish?.();
  dispatch(logout(reason));
}
