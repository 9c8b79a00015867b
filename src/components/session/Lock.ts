import { type HeldLock, useUnlock } from '#/components/hooks/useUnlock';
import { unlockOrder } from '#/services/commonService/locks';

/** Draws nothing, and gives back a lock of the older interface when it goes. */
export function Lock(lock: HeldLock<string>) {
  useUnlock(unlockOrder, lock);
  return null;
}
