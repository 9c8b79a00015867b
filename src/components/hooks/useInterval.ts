import { useEffect, useEffectEvent } from 'react';

/** Calls again and again; without a period it rests. */
export function useInterval(callback: () => void, milliseconds?: number | null): void {
  const tick = useEffectEvent(callback);
  useEffect(() => {
    if (milliseconds == null) return;
    const timer = setInterval(() => tick(), milliseconds);
    return () => clearInterval(timer);
  }, [milliseconds]);
}
