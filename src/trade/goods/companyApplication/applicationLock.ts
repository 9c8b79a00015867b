import { lockInTurn } from '#/services/documents/locks';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  newProductLock,
  newProductLockCheck,
  newProductUnlock,
} from '#/trade/goods/companyApplication/newProductApplicationService';

const turnOf = (applyId: number): string[] => [`ITEM_APPLY/${applyId}`];

/** Locks an application for the user. Throws if another user has opened it. */
export const lockApplication = (applyId: number): Promise<void> =>
  lockInTurn(turnOf(applyId), async () => {
    const { name } = getSession().unionUser;
    const holder = await newProductLockCheck(applyId, name);
    if (holder) throw new Error($t({ defaultMessage: '操作冲突：用户{holder}正在编辑该新品' }, { holder }));
    try {
      await newProductLock(applyId, name);
    } catch (error) {
      // Removes the lock, as it may exist although its reply was lost.
      await newProductUnlock(applyId, name).catch(console.warn);
      throw error;
    }
  });

/** Unlocks an application. `name` is the user who has locked it. */
export function unlockApplication(applyId: number, name = getSession().unionUser.name): void {
  lockInTurn(turnOf(applyId), () => newProductUnlock(applyId, name)).catch(console.warn);
}
