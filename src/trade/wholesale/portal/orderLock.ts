import { lockInTurn } from '#/services/documents/locks';
import { isUnanswered } from '#/services/http/reply';
import { lockClientOrder, unlockClientOrder } from '#/trade/wholesale/portal/dealerService';

const ORDER = '批发订单客户';

/** The number of holders of each lock, such as the order's screen and the cart. */
const holders = new Map<string, number>();

/** Locks an order against changes elsewhere. Holders on this device share the lock, and the last one releases it. */
export const clientLock = (orderFid: string) => {
  const next = (send: () => Promise<unknown>) => lockInTurn([`${ORDER}/${orderFid}`], send);
  const release = async () => {
    await next(async () => holders.has(orderFid) || unlockClientOrder(orderFid, ORDER)).catch(console.warn);
  };
  const take = async () => {
    if (!holders.has(orderFid)) await lockClientOrder(orderFid, ORDER);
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
