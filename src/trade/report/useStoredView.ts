import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useLoad } from '#/components/hooks/useLoad';
import { isRecord } from '#/services/http/outbound';
import { jobQueue } from '#/services/platform/inTurn';
import { readStored } from '#/services/platform/readStored';

type Stored = Record<string, unknown>;

/** Reads the stored view of a screen, or an empty one if it can't be read. */
async function readView(key: string): Promise<Stored> {
  const stored = await readStored(key);
  return isRecord(stored) ? stored : {};
}

/** Queues reads and writes, so that a view is read after all earlier changes were written. */
const views = jobQueue();

/**
 * Stores some parts of a view. Screens of one report share a record, so other parts are kept, and also ticks of columns
 * that only another screen has.
 */
export function keepView(key: string, parts: object): void {
  const { fields: chosen } = parts as Stored;
  views(async () => {
    const known = await readView(key);
    const fields = isRecord(known.fields) && isRecord(chosen) && { fields: { ...known.fields, ...chosen } };
    await AsyncStorage.setItem(key, JSON.stringify({ ...known, ...parts, ...fields }));
  }).catch(console.warn);
}

/** Stores a view whenever it changes. Does nothing without a view. */
export function useKeptView(key: string, view: object | undefined): void {
  const kept = JSON.stringify(view);
  useEffect(() => {
    if (kept) keepView(key, JSON.parse(kept));
  }, [key, kept]);
}

/**
 * Returns the stored view once it is read. `allowed` creates it from the stored record, with the usual values for
 * everything that is missing or that the user may no longer see.
 */
export function useStoredView<View>(key: string, allowed: (stored: Stored) => View): View | undefined {
  const latest = useLatest(allowed);
  const { data } = useLoad(async () => ({ view: latest.current(await views(() => readView(key))) }), [key, latest]);
  return data?.view;
}
