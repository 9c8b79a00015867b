import { backOffice } from '#/services/http/calls';
import { type DocumentLockType, deleteLock, type Locks, setLock, setLocks } from '#/services/session/lockOrder';
import { dispatch, getSession } from '#/services/session/session';
import { getUserInfo } from '#/services/session/userInfo';
import { $t } from '#/services/text/intl';

const documents = backOffice('/user-center-v2/quorix.user.document.', 'result');

/** A lock in the words of the user centre. */
interface DocumentLock {
  document_id: string;
  document_type: DocumentLockType;
  /** Whether this user holds the lock. */
  lock: boolean;
  holder?: { company_user_name?: string };
}

interface LockedDocument extends Pick<DocumentLock, 'document_id' | 'document_type'> {
  source: 'APP';
}
const entry = (document_type: DocumentLockType, document_id: string): LockedDocument => ({
  document_id,
  document_type,
  source: 'APP',
});

interface LockList {
  lock_list: LockedDocument[];
}
const hold = documents.postList<DocumentLock, LockList>('lock.hold');
const release = documents.post<unknown, LockList>('lock.release.batch');

const nameOf = (type: string, id: string): string => `${type}/${id}`;
const namesOf = (ids: string, type: string): string[] => ids.split(',').map((id) => nameOf(type, id));

/** The last request for each document. */
const requests = new Map<string, Promise<unknown>>();

/** Requests for one document follow each other, so that a release never arrives after the next lock. */
export function lockInTurn<Result>(names: string[], send: () => Promise<Result>): Promise<Result> {
  const result = Promise.all(names.map((name) => requests.get(name))).then(send);
  const settled = result
    .catch(() => {})
    .then(() => {
      for (const name of names) if (requests.get(name) === settled) requests.delete(name);
    });
  for (const name of names) requests.set(name, settled);
  return result;
}

/** The number of screens that show each document. The last one to close it releases the lock. */
const holders = new Map<string, number>();

function countHolder(name: string, change: 1 | -1): number {
  const count = Math.max((holders.get(name) ?? 0) + change, 0);
  if (count) holders.set(name, count);
  else holders.delete(name);
  return count;
}

const heldHere = (): LockedDocument[] =>
  [...getSession().lockOrder.locks.values()].flatMap(({ type, details }) => details.map(({ id }) => entry(type, id)));
const namesIn = (list: readonly Omit<LockedDocument, 'source'>[]): string[] =>
  list.map(({ document_type, document_id }) => nameOf(document_type, document_id));

/**
 * Renews every lock of this device. Locks that others have taken since, such as while the phone was asleep, are given
 * up. Resolves to a text about these for the user, or to an empty one.
 */
export const loopLockOrder = (): Promise<string> =>
  lockInTurn(namesIn(heldHere()), async () => {
    const asked = heldHere();
    if (asked.length === 0) return '';
    try {
      const reply = await hold({ lock_list: asked });
      if (reply.length) dispatch(setLocks(withoutLost(getSession().lockOrder.locks, asked, reply)));
      return refusalOf(reply);
    } catch {
      // A failed renewal is tried again by the next one.
      return '';
    }
  });

/**
 * Removes the locks that were lost. Screens take and release locks during a renewal, so only the requested ones can be
 * lost.
 */
function withoutLost(locks: Locks, asked: LockedDocument[], reply: DocumentLock[]): Locks {
  const lost = new Set(namesIn(asked));
  for (const name of namesIn(reply.filter(({ lock }) => lock))) lost.delete(name);
  return new Map(
    [...locks].flatMap(([kind, { type, details }]) => {
      const held = details.filter(({ id }) => !lost.has(nameOf(type, id)));
      return held.length ? [[kind, { type, details: held }]] : [];
    }),
  );
}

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
const locksTwice = (): boolean => getSession().unionUser.company.new_interface_flag === false;

/** Returns the text that names the users who hold the documents. */
const refusalOf = (reply: readonly DocumentLock[]): string =>
  reply
    .filter(({ lock }) => !lock)
    .map(({ holder, document_id: id }) =>
      $t({ defaultMessage: "用户{name}正在操作单据''{id}''" }, { name: holder?.company_user_name ?? '', id }),
    )
    .join(',');

/**
 * Locks documents while they are open here. Their numbers are joined by ",". Throws, and locks none of them, if another
 * user has one open.
 */
export const lockCenterOrder = (
  ids: string,
  type: DocumentLockType,
  lockTime?: number,
  user: UserDescriptor = getUserInfo(getSession().user),
): Promise<DocumentLock[]> =>
  lockInTurn(namesOf(ids, type), async () => {
    const reply = await hold({ lock_list: ids.split(',').map((id) => entry(type, id)) });
    const held = reply.filter(({ lock }) => lock);
    const refusal = refusalOf(reply);
    const giveBack = async () => {
      const unused = held.filter(({ document_id }) => !holders.has(nameOf(type, document_id)));
      const lock_list = unused.map(({ document_id }) => entry(type, document_id));
      if (unused.length) await release({ lock_list }).catch(console.warn);
    };
    if (refusal) {
      await giveBack();
      throw new Error(refusal);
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
    for (const { document_id } of held) {
      countHolder(nameOf(type, document_id), 1);
      dispatch(setLock({ type, id: document_id, lock: true }));
    }
    return held;
  });

/** Releases documents when the last screen closes them. A failure at one place doesn't keep the lock at the other. */
export const unlockCenterOrder = (ids: string, type: DocumentLockType): Promise<void> =>
  lockInTurn(namesOf(ids, type), async () => {
    const closed = ids.split(',').filter((id) => countHolder(nameOf(type, id), -1) === 0);
    if (closed.length === 0) return;
    dispatch(deleteLock({ type, details: closed.map((id) => ({ id })) }));
    const numbers = closed.join(',');
    const user = getUserInfo(getSession().user);
    const releases = [
      locksTwice() ? releaseOlder({ orderFid: numbers, orderType: type, user }) : undefined,
      release({ lock_list: closed.map((id) => entry(type, id)) }),
    ];
    const failed = (await Promise.allSettled(releases)).find((result) => result.status === 'rejected');
    if (failed) throw failed.reason;
  });

/** Releases every lock of this device, as its page is being closed. */
export async function releaseAll(): Promise<void> {
  const lock_list = heldHere();
  if (!lock_list.length) return;
  const user = getUserInfo(getSession().user);
  const older = locksTwice() ? [...getSession().lockOrder.locks.values()] : [];
  await Promise.allSettled([
    release({ lock_list }),
    ...older.map(({ type, details }) =>
      releaseOlder({ orderFid: details.map(({ id }) => id).join(','), orderType: type, user }),
    ),
  ]);
}

/** Takes the older lock alone, for documents that the user centre doesn't know. */
export const lockOrder = (orderFid: string, orderType: string) =>
  lockInTurn(namesOf(orderFid, orderType), () =>
    holdOlder({ orderFid, orderType, user: getUserInfo(getSession().user) }),
  );
export const unlockOrder = (orderFid: string, orderType: string) =>
  lockInTurn(namesOf(orderFid, orderType), () =>
    releaseOlder({ orderFid, orderType, user: getUserInfo(getSession().user) }),
  );
