import { useEffect, useEffectEvent } from 'react';

/** Calls the function periodically. Without a period it is stopped. */
export function useInterval(callback: () => void, milliseconds?: number | null): void {
  const tick = useEffectEvent(callback);
  useEffect(() => {
    if (milliseconds == null) return;
    const timer = setInterval(() => tick(), milliseconds);
    return () => clearInterval(timer);
  }, [milliseconds]);
}
