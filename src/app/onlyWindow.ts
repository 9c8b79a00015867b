import { delay } from '#/services/platform/delay';
import { holdLock } from '#/services/platform/pageLock';

const NAME = 'app';
/** How long another window may take to store its changes before it is stopped. */
const PATIENCE = 1000;
/** After a reload the page gets the lock of its predecessor within this time. */
const A_MOMENT = 300;

/**
 * Resolves when no other window of this browser uses the app. Two windows would overwrite each other's documents and
 * use up each other's tokens. `offer` receives a function that takes over from the other window.
 */
export async function becomeOnlyWindow(offer: (takeOver: () => Promise<void>) => void): Promise<void> {
  let isOnly = false;
  const free = holdLock(NAME).then(() => {
    isOnly = true;
  });
  await Promise.race([free, delay(A_MOMENT)]);
  if (isOnly) return;

  await new Promise<void>((resolve) => {
    void free.then(resolve);
    offer(async () => {
      await stopOthers();
      await holdLock(NAME, { steal: true });
      resolve();
    });
  });
}

/** Resolves when the other window has stored its changes, or doesn't answer. */
async function stopOthers(): Promise<void> {
  const channel = new BroadcastChannel(NAME);
  const stored = new Promise((resolve) => channel.addEventListener('message', resolve, { once: true }));
  channel.postMessage('store');
  await Promise.race([stored, delay(PATIENCE)]);
  channel.close();
}

/** Stores the changes of this window when another one takes over. */
export function storeForOthers(flush: () => Promise<void>): void {
  if (!globalThis.navigator?.locks) return;
  const channel = new BroadcastChannel(NAME);
  const answer = () => channel.postMessage('stored');
  channel.addEventListener('message', ({ data }) => void (data === 'store' && flush().then(answer, answer)));
}
