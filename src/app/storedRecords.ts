import { isPartOf as isPart, PartedRecord, tidy } from '#/app/partedRecord';
import type { TokenSafe } from '#/app/secureTokens';
import { processError } from '#/services/diagnostics/crashReport';
import type { LastLogin } from '#/services/session/login';
import { type AnySlice, toState, toStored } from '#/services/session/slice';

/** The form in which a slice lies on the device. */
const VERSION = 2;

export const recordKey = ({ key }: Pick<AnySlice, 'key'>): string => `persist:${key}`;

/** Reads and writes what the device keeps of a slice. */
interface RecordKeeper {
  /** Nothing when there is no record; rejects when there is one that can't be read. */
  read: (slice: AnySlice) => Promise<object | undefined>;
  write: (slice: AnySlice, state: unknown) => Promise<void>;
}

export const isPartOfSlice = (slice: Pick<AnySlice, 'key'>, key: string): boolean => isPart(recordKey(slice), key);

interface Records extends RecordKeeper {
  /** Removes the parts that an app which ended in the middle of a write has left behind. */
  tidy: (slices: readonly AnySlice[]) => Promise<void>;
}

/** Keeps every slice in a record of its own. */
export function createRecords(): Records {
  const records = new Map<string, PartedRecord>();
  const recordOf = (slice: AnySlice): PartedRecord => {
    const record = records.get(slice.key) ?? new PartedRecord(recordKey(slice));
    records.set(slice.key, record);
    return record;
  };

  return {
    async read(slice) {
      const content = await recordOf(slice).read((found) => {
        const record = found as { version?: number; state?: object } | null;
        if (record?.version === VERSION && typeof record.state === 'object') return record.state;
        throw new Error(`${recordKey(slice)} has an unknown form`);
      });
      return content ? toState(slice, content) : undefined;
    },

    async write(slice, state) {
      // A slice at its start needs no record.
      if (state === slice.initialState) return recordOf(slice).remove();
      await recordOf(slice).write(toStored(slice, state), (head) => ({ version: VERSION, state: head }));
    },

    tidy: (slices) => tidy(slices.map(recordOf)),
  };
}

/** Keeps `login` in two places: its tokens in the safe, the rest in its record. */
export const recordsWithSafe = (safe: TokenSafe, plainRecords: RecordKeeper): RecordKeeper => {
  const writeRest = (slice: AnySlice, login: unknown) => {
    const { access_token: _access, refresh_token: _refresh, ...rest } = login as LastLogin;
    return plainRecords.write(slice, rest);
  };
  return {
    async read(slice) {
      const login = (await plainRecords.read(slice)) as LastLogin | undefined;
      // Some phones keep the safe when the app is removed; what lies there without a record is nobody's any more.
      if (!login) return undefined;
      try {
        if (!login.access_token && !login.refresh_token) return { ...login, ...(await safe.read()) };
        await safe.write(login);
        await writeRest(slice, login);
      } catch (error) {
        processError(error, '登录凭证读取异常');
      }
      return login;
    },

    async write(slice, login) {
      try {
        await safe.write(login as LastLogin);
      } finally {
        await writeRest(slice, login);
      }
    },
  };
};
