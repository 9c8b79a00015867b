import { createContext } from 'react';

/** Hears that somebody enters something below: types, weighs, turns a switch, chooses a unit, a date or a lot, adds a photo. */
export const EntryListener = createContext<(() => void) | undefined>(undefined);
