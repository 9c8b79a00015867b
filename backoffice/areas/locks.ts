import { area, Refusal, takes } from '../area';
import type { World } from '../world';

const LOCK = ['orderFid', 'orderType', 'user', 'lockTime'] as const;

interface LockEntry {
  document_id: string;
  document_type: string;
}

/** Devices renew their locks every five minutes. The locks of one that is off end after this time. */
const LASTS = 600_000;

const holderOf = (key: string, { locks, lockTimes, clock }: World): string | undefined =>
  clock() - (lockTimes.get(key) ?? clock()) > LASTS ? undefined : locks.get(key);

function take(key: string, user: string, { locks, lockTimes, clock }: World): void {
  locks.set(key, user);
  lockTimes.set(key, clock());
}

const keyOf = ({ document_id, document_type }: LockEntry) => `${document_type}/${document_id}`;

/** Locks of opened documents. The first user to open a document holds its lock. */
const atUserCenter = area({
  prefix: '/user-center-v2/quorix.user.document.lock.',
  payload: 'result',
  calls: {
    'POST hold': takes(['lock_list'], ({ body, account }, world) =>
      (body.lock_list as LockEntry[]).map((entry) => {
        const holder = holderOf(keyOf(entry), world) ?? account.name;
        const lock = holder === account.name;
        if (lock) take(keyOf(entry), holder, world);
        const { document_id, document_type } = entry;
        return { document_id, document_type, lock, holder: { company_user_name: holder } };
      }),
    ),
    'POST release.batch': takes(['lock_list'], ({ body, account }, { locks }) => {
      for (const entry of body.lock_list as LockEntry[])
        if (locks.get(keyOf(entry)) === account.name) locks.delete(keyOf(entry));
    }),
  },
});

/** The older interface has separate locks. Numbers of several documents are joined by ",". */
const hold = takes(LOCK, ({ body, account }, world) => {
  const keys = String(body.orderFid)
    .split(',')
    .map((orderFid) => `older/${body.orderType}/${orderFid}`);
  const other = keys.map((key) => holderOf(key, world)).find((holder) => holder && holder !== account.name);
  if (other) throw new Refusal(`单据正在被${other}操作`);
  for (const key of keys) take(key, account.name, world);
});
const release = takes(LOCK, ({ body, account }, { locks }) => {
  for (const orderFid of String(body.orderFid).split(',')) {
    const key = `older/${body.orderType}/${orderFid}`;
    if (locks.get(key) === account.name) locks.delete(key);
  }
});
export const olderLocks = { hold, release };

const atBackOffice = area({
  prefix: '/vireon-center/v2/basic/order/',
  payload: 'content',
  calls: { 'POST lock': hold, 'POST releaseLock': release },
});

export const locks = [atUserCenter, atBackOffice];
