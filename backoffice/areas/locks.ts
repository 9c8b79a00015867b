import { area, Refusal } from '../area';

interface LockEntry {
  document_id: string;
  document_type: string;
}

const keyOf = ({ document_id, document_type }: LockEntry) => `${document_type}/${document_id}`;

/** A document that is open belongs to whoever opened it first. */
const atUserCenter = area({
  prefix: '/user-center-v2/quorix.user.document.lock.',
  payload: 'result',
  calls: {
    'POST hold': ({ body, account }, { locks }) =>
      (body.lock_list as LockEntry[]).map((entry) => {
        const holder = locks.get(keyOf(entry)) ?? account.name;
        const lock = holder === account.name;
        if (lock) locks.set(keyOf(entry), holder);
        return { ...entry, lock, holder: { company_user_name: holder } };
      }),
    'POST release.batch': ({ body, account }, { locks }) => {
      for (const entry of body.lock_list as LockEntry[])
        if (locks.get(keyOf(entry)) === account.name) locks.delete(keyOf(entry));
    },
  },
});

/** The older interface keeps locks of its own. */
const atBackOffice = area({
  prefix: '/vireon-center/v2/basic/order/',
  payload: 'content',
  calls: {
    'POST lock': ({ body, account }, { locks }) => {
      const key = `older/${body.orderType}/${body.orderFid}`;
      const holder = locks.get(key) ?? account.name;
      if (holder !== account.name) throw new Refusal(`单据正在被${holder}操作`);
      locks.set(key, holder);
    },
    'POST releaseLock': ({ body }, { locks }) => void locks.delete(`older/${body.orderType}/${body.orderFid}`),
  },
});

export const locks = [atUserCenter, atBackOffice];
