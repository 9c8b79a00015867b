import { confirm } from '#/components/overlay/ask';
import { type LogoutReason, logout } from '#/services/session/appActions';
import { dispatch, getUnfinishedWork } from '#/services/session/session';
import { describeWork } from '#/services/session/work';
import { $t } from '#/services/text/intl';

/** What a sign-out would cost, by name. */
function question(): string {
  const work = getUnfinishedWork().map(describeWork);
  return work.length
    ? $t(
        { defaultMessage: '登出将会清空所有数据，未完成的{work}也会丢失' },
        { work: work.join($t({ defaultMessage: '、' })) },
      )
    : $t({ defaultMessage: '登出将会清空所有数据' });
}

/** Signs out after the user has agreed to lose unfinished documents. `finish` ends what only this user can end. */
export async function signOut(reason: LogoutReason, finish?: () => Promise<void>): Promise<void> {
  if (!(await confirm(question()))) return;
  await finish?.();
  dispatch(logout(reason));
}
