import { useState } from 'react';
import { useLatest } from '#/components/hooks/useLatest';

/** The first call of each period runs, the others of that period are dropped. */
export function useThrottle<Args extends unknown[]>(
  callback: (...args: Args) => void,
  milliseconds: number,
): (...args: Args) => void {
  const latest = useLatest(callback);
  const [throttled] = useState(() => {
    let ranAt = Number.NEGATIVE_INFINITY;
    return (...args: Args) => {
      const now = performance.now();
      if (now - ranAt < milliseconds) return;
      ranAt = now;
      latest.current(...args);
    };
  });
  return throttled;
}
