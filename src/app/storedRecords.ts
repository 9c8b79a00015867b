import AsyncStorage from '@react-native-async-storage/async-storage';
import type { TokenSafe } from '#/app/secureTokens';
import { processError } from '#/services/reporting/crashReport';
import type { Login } from '#/services/session/login';
import type { AnySlice } from '#/services/session/slice';

/** The form in which a slice lies on the device. */
const VERSION = 2;

export const recordKey = ({ key }: Pick<AnySlice, 'key'>): string => `persist:${key}`;

/** Reads and writes what the device keeps of a slice. */
export interface RecordKeeper {
  /** Nothing when there is no record; rejects when there is one that can't be read. */
  read: (slice: AnySlice) => Promise<object | undefined>;
  write: (slice: AnySlice, state: unknown) => Promise<void>;
}

/** Members that the slice has gained since the record was written start with their defaults. */
export const toState = ({ initialState, conversion }: AnySlice, stored: Record<string, unknown>): object => ({
  ...(initialState as object),
  ...(conversion ? conversion.read(stored) : stored),
});

/** Parsers quote what they stumble over, and that may be a token: their words go nowhere. */
export function parse<Content>(text: string, what: string): Content {
  try {
    return JSON.parse(text);
  } catch {
    throw new Error(`${what} is damaged`);
  }
}

export const plainRecords: RecordKeeper = {
  async read(slice) {
    const key = recordKey(slice);
    const text = await AsyncStorage.getItem(key);
    if (text === null) return undefined;
    const record = parse<{ version?: number; state?: Record<string, unknown> } | null>(text, key);
    if (record?.version !== VERSION || typeof record.state !== 'object') throw new Error(`${key} has an unknown form`);
    return toState(slice, record.state);
  },

  // A slice at its start needs no record.
  async write(slice, state) {
    const { initialState, conversion } = slice;
    if (state === initialState) return AsyncStorage.removeItem(recordKey(slice));
    const plain = conversion ? conversion.write(state as never) : state;
    return AsyncStorage.setItem(recordKey(slice), JSON.stringify({ version: VERSION, state: plain }));
  },
};

/** Keeps `login` in two places: its tokens in the safe, the rest in its record. */
export const recordsWithSafe = (safe: TokenSafe): RecordKeeper => {
  const writeRest = (slice: AnySlice, login: unknown) => {
    const { access_token: _access, refresh_token: _refresh, ...rest } = login as Login;
    return plainRecords.write(slice, rest);
  };
  return {
    async read(slice) {
      const login = (await plainRecords.read(slice)) as Login | undefined;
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
        await safe.write(login as Login);
      } finally {
        await writeRest(slice, login);
      }
    },
  };
};
