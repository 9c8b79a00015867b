import { lockBy, type TakeLock } from '#/documents/openDocument';
import { lockOrder, unlockOrder } from '#/trade/dealer/dealerService';

const ORDER = '批发订单客户';

/** How many hold the lock of an order: its screen, and the cart that it has become. */
const holders = new Map<string, number>();

/** Keeps an order from being changed elsewhere. Its lock is shared here, and given back by the last one that holds it. */
export const clientLock =
  (orderFid: string): TakeLock =>
  async () => {
    const release = () => unlockOrder(orderFid, ORDER);
    if (!holders.get(orderFid)) await lockBy(() => lockOrder(orderFid, ORDER), release)();
    holders.set(orderFid, (holders.get(orderFid) ?? 0) + 1);
    let isHeld = true;
    return () => {
      if (!isHeld) return;
      isHeld = false;
      const left = holders.get(orderFid)! - 1;
      if (left) holders.set(orderFid, left);
      else {
        holders.delete(orderFid);
        void release().catch(console.warn);
      }
    };
  };
