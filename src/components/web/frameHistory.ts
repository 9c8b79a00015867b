import { navigationRef } from '#/services/navigation/rootNavigation';
import { delay } from '#/services/platform/delay';

/** The time that a browser needs for one step, in milliseconds. */
const STEP = 60;

const isAddressRight = () => `/${navigationRef.getCurrentRoute()?.name}` === window.location.pathname;

/**
 * Navigation inside a frame adds entries to the browser's history, which remain after the frame is removed. The back
 * button would then have no visible effect until they are used up. This function skips them. Call it when the frame
 * is mounted, and call the returned function when it is removed.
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
