/**
 * Resolves when this page has the lock with the name, and holds it until the page ends. A page that loses the lock to
 * another one reloads and waits. Phones and browsers without locks, such as on pages without HTTPS, resolve at once.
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
