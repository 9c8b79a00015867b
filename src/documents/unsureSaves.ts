import { useEffect, useEffectEvent } from 'react';
import { Subject } from '#/services/platform/followers';

/** Tells open lists that a record may have been saved or changed, though no reply has come. */
export const unsureSaves = Subject();

/** Reloads a list where such a record would be, as the user looks for it there. */
export function useUnsureSaves(reload: () => void): void {
  const load = useEffectEvent(reload);
  useEffect(() => {
    const subscription = unsureSaves.subscribe({ next: () => load() });
    return () => subscription.unsubscribe();
  }, []);
}
