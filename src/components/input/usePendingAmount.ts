import { useEffect, useState } from 'react';

/** How a quantity came about. */
export type AmountChange = 'add' | 'subtract' | 'input';

interface Change {
  quantity: number;
  kind: AmountChange;
}

/**
 * Reports changes of a quantity to its owner. An owner that returns a promise gets the next change once that is settled.
 * Until then `pending` is the quantity asked for last, from which further presses count on.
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

  // Runs with the owner's newest `onChange`, which knows the line that the change before has made.
  useEffect(() => {
    if (running || !waiting) return;
    setWaiting(undefined);
    report(waiting.quantity, waiting.kind);
  });

  return { pending: (waiting ?? running)?.quantity, report };
}
