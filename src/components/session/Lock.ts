import { type HeldLock, useUnlock } from '#/components/hooks/useUnlock';
import { unlockOrder } from '#/services/documents/locks';

/** Draws nothing. Releases a lock of the older interface when it unmounts. */
export function Lock(lock: HeldLock<string>) {
  useUnlock(unlockOrder, lock);
  return null;
}
