/**
 * Resolves when this page has the lock of this name, and holds it until the page ends. A page that loses the lock to
 * another one is loaded anew, and waits. Phones, and browsers that have or allow no locks (pages without HTTPS have none),
 * go on without.
 */
export const holdLock = (name: string, options: LockOptions = {}): Promise<void> =>
  new Promise((resolve) => {
    if (!globalThis.navigator?.locks) return resolve();
    let isHeld = false;
    const keep = () => {
      isHeld = true;
      resolve();
      return new Promise(() => {});
    };
    navigator.locks.request(name, options, keep).catch(() => (isHeld ? window.location.reload() : resolve()));
  });
