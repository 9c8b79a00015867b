import { type RefObject, useLayoutEffect, useRef } from 'react';

/** Holds what the last drawing was given, for timers and listeners that outlive a drawing. */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
