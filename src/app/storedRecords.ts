import { isPartOf as isPart, PartedRecord, tidy } from '#/app/partedRecord';
import type { TokenSafe } from '#/app/secureTokens';
import { processError } from '#/services/diagnostics/crashReport';
import type { LastLogin } from '#/services/session/login';
import { type AnySlice, toState, toStored } from '#/services/session/slice';

/** The version of the stored form of a slice. */
const VERSION = 2;

export const recordKey = ({ key }: Pick<AnySlice, 'key'>): string => `persist:${key}`;

/** Reads and writes the record of a slice. */
interface RecordKeeper {
  /** Returns undefined without a record, and rejects if it can't be read. */
  read: (slice: AnySlice) => Promise<object | undefined>;
  write: (slice: AnySlice, state: unknown) => Promise<void>;
}

export const isPartOfSlice = (slice: Pick<AnySlice, 'key'>, key: string): boolean => isPart(recordKey(slice), key);

interface Records extends RecordKeeper {
  /** Removes parts that a write left behind when the app ended. */
  tidy: (slices: readonly AnySlice[]) => Promise<void>;
}

/** Stores every slice in a record of its own. */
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
      // An initial state needs no record.
      if (state === slice.initialState) return recordOf(slice).remove();
      await recordOf(slice).write(toStored(slice, state), (head) => ({ version: VERSION, state: head }));
    },

    tidy: (slices) => tidy(slices.map(recordOf)),
  };
}

/** Stores the tokens of `login` in the safe, and the rest in its record. */
export const recordsWithSafe = (safe: TokenSafe, plainRecords: RecordKeeper): RecordKeeper => {
  const writeRest = (slice: AnySlice, login: unknown) => {
    const { access_token: _access, refresh_token: _refresh, ...rest } = login as LastLogin;
    return plainRecords.write(slice, rest);
  };
  return {
    async read(slice) {
      const login = (await plainRecords.read(slice)) as LastLogin | undefined;
      // Some phones keep the safe when the app is removed, so tokens without a record are ignored.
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
