import { draftOf, type SliceOf } from '#/documents/documentStore';
import type { TakeLock } from '#/documents/openDocument';
import { followPlace, getPlace } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';

interface Held {
  unlock: () => void;
  screens: readonly RouteName[];
}

const held = new Map<string, Held>();

function letGo(key: string): void {
  held.get(key)?.unlock();
  held.delete(key);
}

// Gives locks back when none of their screens is open. The caller opens one at once, unless the user has left.
followPlace(() => {
  for (const [key, { screens }] of held) {
    const isShown = getPlace()?.routes.some(({ name }) => screens.includes(name as RouteName));
    if (!isShown) letGo(key);
  }
});

/** Opens the screen of the loaded document. Isn't called when the user has left the screen that asked for it. */
export type Show = () => void;

interface Loading<State> {
  slice: SliceOf<State>;
  /** Locks the saved documents that the draft is about. */
  lock?: TakeLock;
  /** Reads these documents. Without it the draft stays as it is, and only its lock is taken. */
  read?: () => Promise<State>;
  /** The documents stay locked while one of these is open. */
  screens: readonly RouteName[];
}

/**
 * Makes saved documents the draft of a kind that works on them, such as a receipt or a review, so that the device keeps
 * what was counted. Their lock replaces that of the last draft. After a failure the new lock is given back and the
 * draft stays.
 */
export async function loadDraft<State>({ slice, lock, read, screens }: Loading<State>): Promise<void> {
  const unlock = await lock?.();
  try {
    const state = await read?.();
    if (state) draftOf(slice).set(state);
  } catch (error) {
    unlock?.();
    throw error;
  }
  letGo(slice.key);
  if (unlock) held.set(slice.key, { unlock, screens });
}
