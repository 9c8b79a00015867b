import { backOffice } from '#/services/http/calls';
import { getUserInfo } from '#/services/platform/runtime';
import { type DocumentLockType, deleteLock, type Locks, setLock, setLocks } from '#/services/session/lockOrder';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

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

const entries = (ids: string, type: string) =>
  ids.split(',').map((document_id) => ({ document_id, document_type: type, source: 'APP' }));

interface LockList {
  lock_list: { document_id: string; document_type: string; source?: string }[];
}
const hold = documents.post<DocumentLock[], LockList>('lock.hold');
const release = documents.post<unknown, LockList>('lock.release.batch');
/** Gives locks back that were just taken. */
export const unlockOrderList = (held: DocumentLock[]) =>
  release({ lock_list: held.map(({ document_id, document_type }) => ({ document_id, document_type, source: 'APP' })) });

const orders = backOffice('/vireon-center/v2/basic/order', 'content');
type UserDescriptor = ReturnType<typeof getUserInfo>;
interface OlderLock {
  orderFid: string;
  orderType: string;
  user: UserDescriptor;
  /** Seconds that the lock may last. */
  lockTime?: number;
}
const holdOlder = orders.post<unknown, OlderLock>('/lock');
const releaseOlder = orders.post<unknown, OlderLock>('/releaseLock');

/** Companies on the older interface keep locks in two places. */
const locksTwice = (): boolean => !getSession().unionUser.company.new_interface_flag;

const refusal = ({ holder, document_id }: DocumentLock): string =>
  $t({ defaultMessage: "用户{name}正在操作单据''{id}''" }, { name: holder?.company_user_name ?? '', id: document_id });

/**
 * Locks documents, whose numbers are joined by ",", while they are open here. Refuses, and holds none of them, when
 * somebody else has one open.
 */
export async function lockCenterOrder(
  ids: string,
  type: DocumentLockType,
  lockTime?: number,
  user: UserDescriptor = getUserInfo(getSession().user),
): Promise<DocumentLock[]> {
  const reply = await hold({ lock_list: entries(ids, type) });
  const held = reply.filter(({ lock }) => lock);
  const refused = reply.filter(({ lock }) => !lock);
  const giveBack = () => (held.length ? unlockOrderList(held).catch(console.warn) : undefined);
  if (refused.length) {
    await giveBack();
    throw new Error(refused.map(refusal).join(','));
  }
  if (locksTwice() && held.length) {
    const orderFid = held.map(({ document_id }) => document_id).join(',');
    try {
      await holdOlder({ orderFid, orderType: type, user, lockTime });
    } catch (error) {
      await giveBack();
      throw error;
    }
  }
  for (const { document_id } of held) dispatch(setLock({ type, id: document_id, lock: true }));
  return held;
}

/** Gives documents back when they are closed. One place that fails doesn't keep the other locked. */
export async function unlockCenterOrder(ids: string, type: DocumentLockType): Promise<void> {
  dispatch(deleteLock({ type, details: ids.split(',').map((id) => ({ id })) }));
  const user = getUserInfo(getSession().user);
  const releases = [
    locksTwice() ? releaseOlder({ orderFid: ids, orderType: type, user }) : undefined,
    release({ lock_list: entries(ids, type) }),
  ];
  const failed = (await Promise.allSettled(releases)).find((result) => result.status === 'rejected');
  if (failed) throw failed.reason;
}

/** The older lock alone, for documents that the user centre doesn't know. */
export const lockOrder = (orderFid: string, orderType: string) =>
  holdOlder({ orderFid, orderType, user: getUserInfo(getSession().user) });
export const unlockOrder = (orderFid: string, orderType: string) =>
  releaseOlder({ orderFid, orderType, user: getUserInfo(getSession().user) });
