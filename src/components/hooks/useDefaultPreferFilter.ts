import { useState } from 'react';
import { storedFilter } from '#/services/session/storedFilter';

/** What a list filters by when it opens: its defaults, each replaced by what the user has stored for it. */
export function useDefaultPreferFilter<Values extends object>(listKey: string, defaults: Values): Values {
  const [values] = useState(() => {
    const stored = storedFilter(listKey);
    const known = Object.keys(defaults).filter((field) => stored[field] !== undefined);
    return { ...defaults, ...Object.fromEntries(known.map((field) => [field, stored[field]])) };
  });
  return values;
}
