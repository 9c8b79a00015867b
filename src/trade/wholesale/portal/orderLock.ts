import { lockInTurn } from '#/services/documents/locks';
import { isUnanswered } from '#/services/http/reply';
import { lockClientOrder, unlockClientOrder } from '#/trade/wholesale/portal/dealerService';
import { wholesaleClient } from '#/trade/wholesale/portal/lockUser';

const ORDER = '批发订单客户';

/** The number of holders of each lock, such as the order's screen and the cart. */
const holders = new Map<string, number>();

/** Locks an order against changes elsewhere. Holders on this device share the lock, and the last one releases it. */
export const clientLock = (orderFid: string) => {
  // The user may switch to a client of another branch before the lock is released.
  const owner = wholesaleClient();
  const next = (send: () => Promise<unknown>) => lockInTurn([`${ORDER}/${orderFid}`], send);
  const release = async () => {
    await next(async () => holders.has(orderFid) || unlockClientOrder(orderFid, ORDER, owner)).catch(console.warn);
  };
  const take = async () => {
    if (!holders.has(orderFid)) await lockClientOrder(orderFid, ORDER, owner);
    holders.set(orderFid, (holders.get(orderFid) ?? 0) + 1);
  };
  return async (): Promise<() => Promise<void>> => {
    try {
      await next(take);
    } catch (error) {
      // Without a reply the order may be locked, so it is unlocked.
      if (isUnanswered(error)) void release();
      throw error;
    }
    let isHeld = true;
    return async () => {
      if (!isHeld) return;
      isHeld = false;
      const left = holders.get(orderFid)! - 1;
      if (left) holders.set(orderFid, left);
      else {
        holders.delete(orderFid);
        await release();
      }
    };
  };
};
