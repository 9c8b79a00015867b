import { useEffect, useRef } from 'react';
import { useLatest } from '#/components/hooks/useLatest';

/**
 * Opens a picker for a component. The choice goes to the handler of the latest render. The handler is not called when
 * the user leaves without a choice, or after the component has unmounted.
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
