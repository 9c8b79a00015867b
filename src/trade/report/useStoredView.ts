import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect, useEffectEvent, useState } from 'react';

type Stored = Record<string, unknown>;

/** What the device remembers of a screen. A record that can't be read counts as none. */
async function readView(key: string): Promise<Stored> {
  try {
    const stored: unknown = JSON.parse((await AsyncStorage.getItem(key)) ?? '{}');
    return stored && typeof stored === 'object' && !Array.isArray(stored) ? (stored as Stored) : {};
  } catch (error) {
    console.warn(error);
    return {};
  }
}

let lastWrite: Promise<unknown> = Promise.resolve();

/** Remembers some parts of a view. Screens of one report share a record, and keep each other's parts. */
export function keepView(key: string, parts: object): void {
  lastWrite = lastWrite
    .then(async () => AsyncStorage.setItem(key, JSON.stringify({ ...(await readView(key)), ...parts })))
    .catch(console.warn);
}

/**
 * The view that the user has left, once it is read. `allowed` makes it of the stored record: it takes over what the user
 * may still see, and has a usual value for everything else.
 */
export function useStoredView<View>(key: string, allowed: (stored: Stored) => View): View | undefined {
  const [view, setView] = useState<{ of: View }>();
  const take = useEffectEvent((stored: Stored) => setView({ of: allowed(stored) }));
  useEffect(() => {
    let isHere = true;
    // What another screen has just changed is written first.
    void lastWrite.then(() => readView(key)).then((stored) => isHere && take(stored));
    return () => {
      isHere = false;
    };
  }, [key]);
  return view?.of;
}
