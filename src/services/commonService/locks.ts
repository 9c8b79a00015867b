import { backOffice } from '#/services/http/calls';
import { type DocumentLockType, type Locks, setLocks } from '#/services/session/lockOrder';
import { dispatch, getSession } from '#/services/session/session';

const documents = backOffice('/user-center-v2/quorix.user.document.', 'result');

/** A lock as the user centre knows it. */
export interface DocumentLock {
  document_id: string;
  document_type: DocumentLockType;
  /** Held for this user. */
  lock: boolean;
  holder?: { company_user_name?: string };
}

interface LockedDocument {
  documentId: string;
  documentType: DocumentLockType;
}

/** Holds all of them again. */
export const lockOrderList = documents.post<DocumentLock[] | undefined, LockedDocument[]>('lock.hold', {
  write: (list) => ({
    lock_list: list.map(({ documentId, documentType }) => ({
      document_id: documentId,
      document_type: documentType,
      source: 'APP',
    })),
  }),
});

/** Renews every lock of this device; those that somebody else has taken meanwhile drop out. */
export async function loopLockOrder(): Promise<void> {
  const asked = [...getSession().lockOrder.locks.values()].flatMap(({ type, details }) =>
    details.map(({ id }) => ({ documentId: id, documentType: type })),
  );
  if (asked.length === 0) return;
  try {
    const reply = await lockOrderList(asked);
    if (reply?.length) dispatch(setLocks(withoutLost(getSession().lockOrder.locks, asked, reply)));
  } catch {
    // The next renewal tries again.
  }
}

/** Screens take and release locks while a renewal is under way, so only what it asked for can be lost. */
function withoutLost(locks: Locks, asked: LockedDocument[], reply: DocumentLock[]): Locks {
  const name = (type: string, id: string) => `${type}/${id}`;
  const lost = new Set(asked.map(({ documentType, documentId }) => name(documentType, documentId)));
  for (const { document_type, document_id, lock } of reply) if (lock) lost.delete(name(document_type, document_id));
  return new Map(
    [...locks].flatMap(([kind, { type, details }]) => {
      const held = details.filter(({ id }) => !lost.has(name(type, id)));
      return held.length ? [[kind, { type, details: held }]] : [];
    }),
  );
}
