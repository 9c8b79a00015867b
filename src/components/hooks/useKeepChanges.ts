import { usePreventRemove } from '@react-navigation/native';
import { useCallback, useRef } from 'react';
import { mayDropChanges } from '#/components/overlay/ask';
import { navigationRef } from '#/services/navigation/rootNavigation';

/** The ways out that were asked about. Several parts of a screen may hold changes, and one question is enough. */
const asked = new WeakSet<object>();

/**
 * Asks before a screen is left with unsaved changes. After a save there is nothing to lose: call the returned function
 * before the screen closes, or let `isStillChanged` return false, which is called as the user leaves.
 */
export function useKeepChanges(
  isChanged: boolean,
  isStillChanged: () => boolean = () => isChanged,
  /** Takes back the changes, where they would outlive the screen. */
  drop?: () => void,
): () => void {
  const isKept = useRef(false);
  usePreventRemove(isChanged, async ({ data: { action } }) => {
    if (asked.has(action)) return;
    asked.add(action);
    // A sign-out resets the screens.
    if (action.type !== 'RESET' && !isKept.current && isStillChanged()) {
      if (!(await mayDropChanges())) return;
      drop?.();
    }
    navigationRef.dispatch(action);
  });
  return useCallback(() => {
    isKept.current = true;
  }, []);
}
