import { createContext } from 'react';

/** Hears that somebody enters something below: types in a field, adds a photo. */
export const EntryListener = createContext<(() => void) | undefined>(undefined);
