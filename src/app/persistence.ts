import type { Store } from '@reduxjs/toolkit';
import { readOlderLayout, removeOlderLayout } from '#/app/olderLayout';
import type { RootState } from '#/app/rootReducer';
import { secureTokens, type TokenSafe } from '#/app/secureTokens';
import { plainRecords, recordKey, recordsWithSafe, toState } from '#/app/storedRecords';
import { processError } from '#/services/reporting/crashReport';
import { restore } from '#/services/session/appActions';
import type { AnySlice } from '#/services/session/slice';

/** A burst of changes is written once it has paused this long, … */
const PAUSE = 300;
/** … and while it goes on, this often. */
const AT_LEAST_EVERY = 2000;

export interface Persistor {
  /** Resolves once the state holds what the device has kept. */
  restored: Promise<void>;
  /** Leaves one slice, or all but `login`, as the device has them now, whatever happens in memory. */
  pause: (key?: string) => void;
  /** Takes one pause back; a slice is written again when its last pause is. */
  resume: (key?: string) => void;
  /** The session is over, and so is every pause that its screens have made. */
  endPauses: () => void;
  /** Writes what has changed at once; resolves when everything has arrived. */
  flush: () => Promise<void>;
  /** The device storage keys that only the persistor writes and removes. */
  keys: string[];
}

/** Keeps the stored slices of the state on the device. */
export function createPersistor(
  store: Store<RootState>,
  slices: readonly AnySlice[],
  safe: TokenSafe | undefined = secureTokens,
): Persistor {
  const stored = slices.filter((slice) => slice.stored);
  /** Store key to the state that the device holds. */
  const onDevice = new Map(stored.map(({ key, initialState }) => [key, initialState]));
  const pauses = new Map<string, number>();
  const failing = new Set<string>();
  let isRestored = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waitingSince = 0;
  let writing: Promise<unknown> = Promise.resolve();

  const keeperOf = ({ key }: AnySlice) => (safe && key === 'login' ? recordsWithSafe(safe) : plainRecords);
  const stateOf = ({ key }: AnySlice): unknown => store.getState()[key as keyof RootState];
  const isChanged = (slice: AnySlice) => !pauses.get(slice.key) && stateOf(slice) !== onDevice.get(slice.key);

  async function write(slice: AnySlice): Promise<void> {
    const { key } = slice;
    const state = stateOf(slice);
    onDevice.set(key, state);
    try {
      await keeperOf(slice).write(slice, state);
      failing.delete(key);
    } catch (error) {
      // The next change tries again; one report is enough.
      if (onDevice.get(key) === state) onDevice.delete(key);
      if (!failing.has(key)) processError(error, '本地数据保存异常', { key });
      failing.add(key);
    }
  }

  // Every write starts before this returns: a browser page that is being left waits for nothing.
  async function flush(): Promise<void> {
    clearTimeout(timer);
    timer = undefined;
    if (!isRestored) return;
    writing = Promise.all([writing, ...stored.filter(isChanged).map(write)]);
    await writing;
  }

  function writeSoon(): void {
    if (!isRestored || !stored.some(isChanged)) return;
    if (timer === undefined) waitingSince = Date.now();
    clearTimeout(timer);
    timer = setTimeout(flush, Math.min(PAUSE, Math.max(0, waitingSince + AT_LEAST_EVERY - Date.now())));
  }

  async function readAll(): Promise<void> {
    const older = await readOlderLayout().catch(noted);
    const found: Record<string, object> = {};
    const converted: Record<string, object> = {};
    const read = async (slice: AnySlice) => {
      const state = await keeperOf(slice).read(slice);
      const member = older?.[slice.key];
      if (state) found[slice.key] = state;
      else if (member) converted[slice.key] = toState(slice, member);
    };
    await Promise.all(stored.map((slice) => read(slice).catch(noted)));

    store.dispatch(restore({ ...converted, ...found }));
    for (const [key, state] of Object.entries(found)) onDevice.set(key, state);
    isRestored = true;
    store.subscribe(writeSoon);
    if (!older) return;
    await flush();
    if (failing.size === 0) await removeOlderLayout().catch(noted);
  }

  const paused = (key?: string) => (key ? [key] : stored.map((slice) => slice.key)).filter((one) => one !== 'login');

  return {
    restored: readAll(),
    pause(key) {
      // What was typed just before must not wait until the pause is over.
      void flush();
      for (const one of paused(key)) pauses.set(one, (pauses.get(one) ?? 0) + 1);
    },
    resume(key) {
      for (const one of paused(key)) pauses.set(one, Math.max(0, (pauses.get(one) ?? 0) - 1));
      writeSoon();
    },
    endPauses: () => pauses.clear(),
    flush,
    keys: stored.map(recordKey),
  };
}

function noted(error: unknown): undefined {
  processError(error, '本地数据读取异常');
}
