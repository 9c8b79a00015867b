import { type RefObject, useLayoutEffect, useRef } from 'react';

/** A ref with the value of the latest render, for timers and listeners. */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
