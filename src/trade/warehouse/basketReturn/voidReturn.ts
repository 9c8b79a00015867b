import dayjs from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import { getSession } from '#/services/session/session';
import { isVoided, type StoredBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import { cancelBasketReturnOrder, getBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnService';
import { warehouseOf } from '#/trade/warehouse/warehouse';

export const readReturn = (fid: string, dcBranchNum: number): Promise<StoredBasketReturn> =>
  getBasketReturn({ ...warehouseOf(dcBranchNum), fid });

/** Voids an application without an answer. An error is ignored if an earlier try has already voided the application. */
export async function voidReturn(order: StoredBasketReturn, dcBranchNum: number): Promise<void> {
  const { userName } = getSession().user;
  try {
    await cancelBasketReturnOrder({
      ...order,
      reason: `${userName}作废`,
      handler: userName,
      handleTime: dayjs(serverNow()).format('YYYY-MM-DD HH:mm:ss'),
    });
  } catch (error) {
    const now = await readReturn(order.basketReturnOrderFid, dcBranchNum).catch(() => undefined);
    if (!now || !isVoided(now)) throw error;
  }
}
