import { navigationRef } from '#/services/navigation/rootNavigation';
import { delay } from '#/services/platform/runtime';

/** Long enough for a browser to take one step. */
const STEP = 60;

const isAddressRight = () => `/${navigationRef.getCurrentRoute()?.name}` === window.location.pathname;

/**
 * The steps that somebody took within a frame lie in the browser's history above the app's own. When the frame goes,
 * they are still there, so the navigator's step back ends among them. This takes the rest of the way; without it the
 * back button would seem dead until they are used up. Call it when the frame comes, and what it answers when it goes.
 */
export function rememberHistory(): () => Promise<void> {
  const before = window.history.length;
  return async () => {
    for (let left = window.history.length - before; left > 0; left--) {
      await delay(STEP);
      if (isAddressRight()) return;
      window.history.back();
    }
  };
}
