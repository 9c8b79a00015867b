import { useState } from 'react';

const sameValues = (a: unknown, b: unknown): boolean =>
  Object.is(a, b) ||
  (Array.isArray(a) &&
    Array.isArray(b) &&
    a.length === b.length &&
    a.every((value, index) => Object.is(value, b[index])));

/** Returns the same array until one of its values changes, although callers pass a new array on every render. */
export function useSteady<Value>(values: Value): Value {
  const [held, setHeld] = useState(() => values);
  if (sameValues(held, values)) return held;
  setHeld(() => values);
  return values;
}
