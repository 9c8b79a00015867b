import { type HeldLock, useUnlock } from '#/components/hooks/useUnlock';
import { unlockCenterOrder } from '#/services/documents/locks';
import type { DocumentLockType } from '#/services/session/lockOrder';

/** Draws nothing. Releases a lock of the user centre when it unmounts. @public */
export function LockCenter(lock: HeldLock<DocumentLockType>) {
  useUnlock(unlockCenterOrder, lock);
  return null;
}
