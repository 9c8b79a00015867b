import { lockInTurn } from '#/services/documents/locks';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  newProductLock,
  newProductLockCheck,
  newProductUnlock,
} from '#/trade/goods/companyApplication/newProductApplicationService';

const turnOf = (applyId: number): string[] => [`ITEM_APPLY/${applyId}`];

/** Holds an application for the user. Refuses one that somebody else has open. */
export const lockApplication = (applyId: number): Promise<void> =>
  lockInTurn(turnOf(applyId), async () => {
    const { name } = getSession().unionUser;
    const holder = await newProductLockCheck(applyId, name);
    if (holder) throw new Error($t({ defaultMessage: '操作冲突：用户{holder}正在编辑该新品' }, { holder }));
    try {
      await newProductLock(applyId, name);
    } catch (error) {
      // The lock may stand, and only its answer be lost.
      await newProductUnlock(applyId, name).catch(console.warn);
      throw error;
    }
  });

/** Gives an application back. `name` is that of the user who has locked it. */
export function unlockApplication(applyId: number, name = getSession().unionUser.name): void {
  lockInTurn(turnOf(applyId), () => newProductUnlock(applyId, name)).catch(console.warn);
}
