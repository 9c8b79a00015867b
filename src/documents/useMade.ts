import { useRef } from 'react';

/**
 * Finds the record that a save without a reply has made, for records without a request id: one that looks like what was
 * sent, and wasn't there before the try.
 */
export function useMade<Sent>(find: (sent: Sent) => Promise<readonly number[]>) {
  const tried = useRef<{ sent: Sent; before: readonly number[]; made?: number }>(undefined);
  return {
    /** Before a new record is sent. */
    async begin(sent: Sent): Promise<void> {
      tried.current = { sent, before: await find(sent) };
    },
    /** After such a save. Undefined where it has made nothing so far. */
    async look(): Promise<number | undefined> {
      const last = tried.current;
      if (last) last.made ??= (await find(last.sent)).find((number) => !last.before.includes(number));
      return last?.made;
    },
  };
}
