import { type DependencyList, useEffect } from 'react';

interface Token {
  /** The inputs have changed or the screen is gone: whatever still arrives is out of date. */
  cancelled: boolean;
}

/** An effect that waits for something and can tell afterwards whether anybody still wants it. */
export function useAsyncEffect(effect: (token: Token) => unknown, inputs: DependencyList = []): void {
  useEffect(() => {
    const token = { cancelled: false };
    void effect(token);
    return () => {
      token.cancelled = true;
    };
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them.
  }, inputs);
}
