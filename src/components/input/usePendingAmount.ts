import { useEffect, useState } from 'react';

/** How the user changed a quantity. */
export type AmountChange = 'add' | 'subtract' | 'input';

interface Change {
  quantity: number;
  kind: AmountChange;
}

/**
 * Reports changes of a quantity to its owner. While a promise that the owner has returned is pending, the next change
 * waits, and `pending` is the latest requested quantity, from which further presses count.
 */
export function usePendingAmount(onChange?: (quantity: number, kind: AmountChange) => unknown) {
  const [running, setRunning] = useState<Change>();
  const [waiting, setWaiting] = useState<Change>();

  const report = (quantity: number, kind: AmountChange) => {
    if (running) return setWaiting({ quantity, kind });
    const answer = onChange?.(quantity, kind);
    if (!(answer instanceof Promise)) return;
    setRunning({ quantity, kind });
    void answer.finally(() => setRunning(undefined));
  };

  // Runs with the owner's newest `onChange`, which has the line after the previous change.
  useEffect(() => {
    if (running || !waiting) return;
    setWaiting(undefined);
    report(waiting.quantity, waiting.kind);
  });

  return { pending: (waiting ?? running)?.quantity, report };
}
