import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useLoad } from '#/components/hooks/useLoad';
import { isRecord } from '#/services/http/outbound';
import { jobQueue } from '#/services/platform/inTurn';
import { readStored } from '#/services/platform/readStored';

type Stored = Record<string, unknown>;

/** What the device remembers of a screen. A record that can't be read counts as none. */
async function readView(key: string): Promise<Stored> {
  const stored = await readStored(key);
  return isRecord(stored) ? stored : {};
}

/** A view is read when all changes before that are written. */
const views = jobQueue();

/**
 * Remembers some parts of a view. Screens of one report share a record: they keep each other's parts, and the ticks of
 * columns that only another one has.
 */
export function keepView(key: string, parts: object): void {
  const { fields: chosen } = parts as Stored;
  views(async () => {
    const known = await readView(key);
    const fields = isRecord(known.fields) && isRecord(chosen) && { fields: { ...known.fields, ...chosen } };
    await AsyncStorage.setItem(key, JSON.stringify({ ...known, ...parts, ...fields }));
  }).catch(console.warn);
}

/** Remembers a view whenever it changes; nothing without one. */
export function useKeptView(key: string, view: object | undefined): void {
  const kept = JSON.stringify(view);
  useEffect(() => {
    if (kept) keepView(key, JSON.parse(kept));
  }, [key, kept]);
}

/**
 * The view that the user has left, once it is read. `allowed` makes it of the stored record: it takes over what the user
 * may still see, and has a usual value for everything else.
 */
export function useStoredView<View>(key: string, allowed: (stored: Stored) => View): View | undefined {
  const latest = useLatest(allowed);
  const { data } = useLoad(async () => ({ view: latest.current(await views(() => readView(key))) }), [key, latest]);
  return data?.view;
}
