import { useEffect, useEffectEvent } from 'react';
import { Subject } from '#/services/platform/runtime';

/** Tells the open lists of goods and of applications for them that something was changed, so that they load again. */
export const listRefresh = Subject();

/** For such a list. */
export function useListRefresh(reload: () => void): void {
  const load = useEffectEvent(reload);
  useEffect(() => {
    const subscription = listRefresh.subscribe({ next: () => load() });
    return () => subscription.unsubscribe();
  }, []);
}
