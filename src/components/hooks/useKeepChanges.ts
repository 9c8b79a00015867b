import { usePreventRemove } from '@react-navigation/native';
import { useCallback, useRef } from 'react';
import { confirm } from '#/components/overlay/ask';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

/** Several parts of a screen may hold changes. One question is enough, and the screen is left once. */
const asked = new WeakSet<object>();

/**
 * Asks before a screen is left with changes that are kept nowhere. A save that has just ended leaves nothing to lose: call
 * the returned function before the screen closes, or let `isStillChanged` tell, which is asked as the user leaves.
 */
export function useKeepChanges(isChanged: boolean, isStillChanged: () => boolean = () => isChanged): () => void {
  const isKept = useRef(false);
  usePreventRemove(isChanged, async ({ data: { action } }) => {
    if (asked.has(action)) return;
    asked.add(action);
    // A sign-out resets the screens.
    const leaves =
      action.type === 'RESET' ||
      isKept.current ||
      !isStillChanged() ||
      (await confirm($t({ defaultMessage: '有未保存数据，是否退出？' }), { ok: $t({ defaultMessage: '退出' }) }));
    if (leaves) navigationRef.dispatch(action);
  });
  return useCallback(() => {
    isKept.current = true;
  }, []);
}
