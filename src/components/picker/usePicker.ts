import { useEffect, useRef } from 'react';
import { useLatest } from '#/components/hooks/useLatest';

/**
 * Opens a picker for a component. What is picked goes to the handler that the component has by then, so that it sees
 * what has changed meanwhile. Nothing is called when the user leaves without a choice, or when the component is gone.
 */
export function usePicker<Params extends unknown[], Picked>(
  pick: (...params: Params) => Promise<Picked | undefined>,
  onPick: (picked: Picked) => void,
): (...params: Params) => Promise<void> {
  const latest = useLatest(onPick);
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);
  return async (...params) => {
    const picked = await pick(...params);
    if (picked !== undefined && isHere.current) latest.current(picked);
  };
}
