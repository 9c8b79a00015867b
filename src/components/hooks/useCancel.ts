import { useEffect, useState } from 'react';

/** How a wait ends that nobody wants any more. */
class Cancelled extends Error {
  readonly __cancel__ = true;
}

const isCancel = (error: unknown): boolean =>
  typeof error === 'object' && error !== null && Object.hasOwn(error, '__cancel__');

function createCancel() {
  let refuse: ((reason: Cancelled) => void) | undefined;
  return {
    /** Settles as the given result does, unless `cancel` comes first. */
    wait: <Result>(result: Promise<Result>): Promise<Result> =>
      new Promise((resolve, reject) => {
        refuse = reject;
        result.then(resolve, reject);
      }),
    /** Gives up the latest wait. */
    cancel: (message?: string): void => refuse?.(new Cancelled(message)),
    /** Whether a wait was given up, which is nothing to complain about. */
    isCancel,
  };
}

/** Waits that can be given up. They are when the screen goes. */
export function useCancel(): ReturnType<typeof createCancel> {
  const [waits] = useState(createCancel);
  useEffect(() => () => waits.cancel(), [waits]);
  return waits;
}
