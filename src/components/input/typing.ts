import { createContext } from 'react';

/** Hears that a field below is being typed in. */
export const TypingListener = createContext<(() => void) | undefined>(undefined);
