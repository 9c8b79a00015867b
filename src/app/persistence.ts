import type { Store } from '@reduxjs/toolkit';
import { noteStored } from '#/app/notStored';
import { readOlderLayout, removeOlderLayout } from '#/app/olderLayout';
import type { RootState } from '#/app/rootReducer';
import { secureTokens, type TokenSafe } from '#/app/secureTokens';
import { createRecords, isPartOfSlice, recordKey, recordsWithSafe } from '#/app/storedRecords';
import { Modal } from '#/components/overlay/Modal';
import { processError } from '#/services/diagnostics/crashReport';
import { restore } from '#/services/session/appActions';
import { type AnySlice, toState } from '#/services/session/slice';
import { describeWork, holdsWork, type Work } from '#/services/session/work';
import { $t } from '#/services/text/intl';

/** Changes are written after a pause of this length. */
const PAUSE = 300;
/** During continuous changes they are written this often. */
const AT_LEAST_EVERY = 2000;

export interface Persistor {
  /** Resolves once the stored state is restored. */
  restored: Promise<void>;
  /** Writes all changes at once. Resolves when the device has stored them, and rejects when it refuses. */
  flush: () => Promise<void>;
  /** Whether only the persistor writes and removes this key of the device's storage. */
  owns: (key: string) => boolean;
  unfinishedWork: () => Work[];
  /** Shows once which unfinished documents couldn't be read. Call it after the texts have loaded. */
  sayUnreadable: () => void;
}

/** Stores the marked slices of the state on the device. */
export function createPersistor(
  store: Store<RootState>,
  slices: readonly AnySlice[],
  safe: TokenSafe | undefined = secureTokens,
): Persistor {
  const stored = slices.filter((slice) => slice.stored);
  /** The stored state of each slice by its store key. */
  const onDevice = new Map(stored.map(({ key, initialState }) => [key, initialState]));
  /** The last write of each slice. The next one waits for it. */
  const writing = new Map<string, Promise<void>>();
  const failing = new Set<AnySlice>();
  const unreadable: AnySlice[] = [];
  const records = createRecords();
  let isRestored = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waitingSince = 0;

  const keeperOf = ({ key }: AnySlice) => (safe && key === 'login' ? recordsWithSafe(safe, records) : records);
  const stateOf = ({ key }: AnySlice): unknown => store.getState()[key as keyof RootState];
  const isChanged = (slice: AnySlice) => stateOf(slice) !== onDevice.get(slice.key);

  const settle = (slice: AnySlice) => {
    if (failing.delete(slice)) noteStored(slice.key, true);
  };

  async function writeLatest(slice: AnySlice): Promise<void> {
    if (!isChanged(slice)) return;
    const { key } = slice;
    const state = stateOf(slice);
    try {
      await keeperOf(slice).write(slice, state);
      onDevice.set(key, state);
      settle(slice);
    } catch (error) {
      // The next change tries again, so one report is enough.
      if (!failing.has(slice)) processError(error, '本地数据保存异常', { key });
      failing.add(slice);
      const work = slice.work?.(state as never);
      if (slice.stamped) noteStored(key, !!work && !holdsWork(work));
      throw error;
    }
  }

  function write(slice: AnySlice): Promise<void> {
    const before = writing.get(slice.key);
    const latest = before ? before.catch(() => {}).then(() => writeLatest(slice)) : writeLatest(slice);
    writing.set(slice.key, latest);
    const forget = () => void (writing.get(slice.key) === latest && writing.delete(slice.key));
    latest.then(forget, forget);
    return latest;
  }

  async function flush(): Promise<void> {
    clearTimeout(timer);
    timer = undefined;
    if (!isRestored) return;
    const writes = stored.filter((slice) => writing.has(slice.key) || isChanged(slice)).map(write);
    for (const outcome of await Promise.allSettled(writes)) if (outcome.status === 'rejected') throw outcome.reason;
  }
  const flushQuietly = () => void flush().catch(() => {});

  function writeSoon(): void {
    if (!isRestored) return;
    // A failed document that was finished since needs no further write.
    for (const slice of failing) if (!isChanged(slice)) settle(slice);
    if (!stored.some(isChanged)) return;
    if (timer === undefined) waitingSince = Date.now();
    clearTimeout(timer);
    timer = setTimeout(flushQuietly, Math.min(PAUSE, Math.max(0, waitingSince + AT_LEAST_EVERY - Date.now())));
  }

  async function readAll(): Promise<void> {
    const older = await readOlderLayout().catch(noted);
    const found: Record<string, object> = {};
    const converted: Record<string, object> = {};
    const read = async (slice: AnySlice) => {
      const { key, work } = slice;
      const state = await keeperOf(slice).read(slice);
      if (state) onDevice.set(key, state);
      const member = state ? undefined : older?.[key];
      const restored = state ?? (member && toState(slice, member));
      if (!restored) return;
      try {
        // A document that can't be described would also break its screens and the question before a sign-out.
        if (work) describeWork(work(restored as never));
      } catch (error) {
        noted(error);
        // The slice starts empty, and the next change overwrites the record, so the user is told once.
        unreadable.push(slice);
        return;
      }
      (state ? found : converted)[key] = restored;
    };
    await Promise.all(stored.map((slice) => read(slice).catch(noted)));

    store.dispatch(restore({ ...converted, ...found }));
    await records.tidy(stored).catch(noted);
    isRestored = true;
    store.subscribe(writeSoon);
    if (!older) return;
    await flush().then(removeOlderLayout).catch(noted);
  }

  return {
    restored: readAll(),
    flush,
    owns: (key) => stored.some((slice) => key === recordKey(slice) || isPartOfSlice(slice, key)),
    unfinishedWork() {
      const state = store.getState() as unknown as Record<string, never>;
      return slices.flatMap(({ key, work }) => (work ? [work(state[key]!)] : [])).filter(holdsWork);
    },
    sayUnreadable() {
      const names = unreadable.splice(0).map(({ work, initialState }) => work!(initialState as never).name);
      if (!names.length) return;
      const joined = names.join($t({ defaultMessage: '、' }));
      Modal.error($t({ defaultMessage: '本机上未完成的{names}无法读取，请重新填写' }, { names: joined }));
    },
  };
}

function noted(error: unknown): undefined {
  processError(error, '本地数据读取异常');
}
