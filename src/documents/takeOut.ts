import { lend } from '#/documents/lending';
import { lockCenterOrder, unlockCenterOrder } from '#/services/commonService/locks';
import type { DocumentLockType } from '#/services/session/lockOrder';
import type { AnySlice } from '#/services/session/slice';

interface Request<Document extends object> {
  /** The document's number. */
  id: string;
  /** Reads the document with all that belongs to it: lines, pictures … */
  read: () => Promise<Document>;
  /** The draft slice that the document's screens work on, and what it holds while they are open. */
  slice: AnySlice;
  hold: (document: Document) => object;
  lock: DocumentLockType;
  /** Whether somebody could still change it. */
  isOpen: (document: Document) => boolean;
  /** What a list knows already. Without it the document is read once more under its lock. */
  wasOpen?: boolean;
}

export interface TakenOut<Document> {
  document: Document;
  /** Gives back the lock, and the draft that was in the slice. A second call does nothing. */
  giveBack: () => void;
}

/**
 * Takes a saved document out to work on it: locks it where somebody could change it, reads it, and lends it the draft
 * slice. If any of that fails, everything is given back at once.
 */
export async function takeOut<Document extends object>(request: Request<Document>): Promise<TakenOut<Document>> {
  const { id, read, slice, hold, lock, isOpen, wasOpen } = request;
  let isLocked = false;
  const unlock = () => {
    if (isLocked) unlockCenterOrder(id, lock).catch(console.warn);
    isLocked = false;
  };
  const take = async () => {
    await lockCenterOrder(id, lock);
    isLocked = true;
  };

  if (wasOpen) await take();
  try {
    let document = await read();
    if (!isLocked && isOpen(document)) {
      await take();
      // Somebody may have changed it in between.
      document = await read();
    }
    if (!isOpen(document)) unlock();
    const returnDraft = lend(slice, hold(document));
    return {
      document,
      giveBack() {
        returnDraft();
        unlock();
      },
    };
  } catch (error) {
    unlock();
    throw error;
  }
}
