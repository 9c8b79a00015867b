import AsyncStorage from '@react-native-async-storage/async-storage';
import { type KnownParts, namedParts, putTogether, takeApart } from '#/app/recordParts';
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

/** Parts of a slice's record lie beside it, under its key and a number. */
const partPrefix = (slice: Pick<AnySlice, 'key'>): string => `${recordKey(slice)}#`;
export const isPartOf = (slice: Pick<AnySlice, 'key'>, key: string): boolean => key.startsWith(partPrefix(slice));

interface Records extends RecordKeeper {
  /** Removes the parts that an app which ended in the middle of a write has left behind. */
  tidy: (slices: readonly AnySlice[]) => Promise<void>;
}

/** Keeps every slice in a record of its own, with its long lists in parts. */
export function createRecords(): Records {
  const known = new Map<string, KnownParts>();
  let lastPart = Date.now();
  const keysOf = (parts: KnownParts | undefined) => [...(parts?.values() ?? [])].flat().map(({ key }) => key);

  return {
    async read(slice) {
      const key = recordKey(slice);
      const text = await AsyncStorage.getItem(key);
      if (text === null) return undefined;
      const record = parse<{ version?: number; state?: Record<string, unknown> } | null>(text, key);
      if (record?.version !== VERSION || typeof record.state !== 'object')
        throw new Error(`${key} has an unknown form`);

      const texts = new Map(await AsyncStorage.multiGet(namedParts(record.state)));
      const { content, parts } = putTogether(record.state, (part) => {
        try {
          return parse<unknown[]>(texts.get(part) ?? '', part);
        } catch (error) {
          // The other lines of the document are still good.
          processError(error, '本地数据读取异常');
          return undefined;
        }
      });
      known.set(slice.key, parts);
      return toState(slice, content as Record<string, unknown>);
    },

    // New parts come first, then the head that names them, then old parts go: an app that ends in between finds the
    // state before or the state after.
    async write(slice, state) {
      const { initialState, conversion } = slice;
      const before = known.get(slice.key);
      if (state === initialState) {
        // A slice at its start needs no record.
        known.delete(slice.key);
        await AsyncStorage.removeItem(recordKey(slice));
        await remove(keysOf(before));
        return;
      }
      const plain = conversion ? conversion.write(state as never) : state;
      const { head, added, parts } = takeApart(plain, before ?? new Map(), () => {
        lastPart += 1;
        return `${partPrefix(slice)}${lastPart.toString(36)}`;
      });
      try {
        // Without new parts the head is written before this returns: a browser page that is left waits for nothing.
        if (added.length) {
          await Promise.all(added.map(({ key, items }) => AsyncStorage.setItem(key, JSON.stringify(items))));
        }
        await AsyncStorage.setItem(recordKey(slice), JSON.stringify({ version: VERSION, state: head }));
      } catch (error) {
        await remove(added.map(({ key }) => key)).catch(console.warn);
        throw error;
      }
      known.set(slice.key, parts);
      const kept = new Set(keysOf(parts));
      await remove(keysOf(before).filter((key) => !kept.has(key)));
    },

    // The parts of a record that could not be read stay: they may still be of use.
    async tidy(slices) {
      const read = slices.filter(({ key }) => known.has(key));
      const named = new Set(read.flatMap(({ key }) => keysOf(known.get(key))));
      const keys = await AsyncStorage.getAllKeys();
      await remove(keys.filter((key) => !named.has(key) && read.some((slice) => isPartOf(slice, key))));
    },
  };
}

async function remove(keys: string[]): Promise<void> {
  if (keys.length) await AsyncStorage.multiRemove(keys);
}

/** Keeps `login` in two places: its tokens in the safe, the rest in its record. */
export const recordsWithSafe = (safe: TokenSafe, plainRecords: RecordKeeper): RecordKeeper => {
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
