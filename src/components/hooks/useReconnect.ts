import { useEffect, useEffectEvent } from 'react';
import { followNetwork } from '#/services/http/network';

/** Calls the function when the connection returns, such as some seconds after a phone has woken up. */
export function useReconnect(act: () => void): void {
  const loadAgain = useEffectEvent(act);
  useEffect(() => followNetwork(() => loadAgain()), []);
}
