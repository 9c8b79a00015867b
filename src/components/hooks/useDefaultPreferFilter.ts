import { useState } from 'react';
import { storedFilter } from '#/services/session/storedFilter';

/** The initial filter of a list: its defaults, overridden by the user's stored preferences. */
export function useDefaultPreferFilter<Values extends object>(listKey: string, defaults: Values): Values {
  const [values] = useState(() => {
    const stored = storedFilter(listKey);
    const known = Object.keys(defaults).filter((field) => stored[field] !== undefined);
    return { ...defaults, ...Object.fromEntries(known.map((field) => [field, stored[field]])) };
  });
  return values;
}
