import { useEffect, useState } from 'react';
import { useLatest } from '#/components/hooks/useLatest';

/** Returns a function that runs once its calls have paused, with the arguments of the last call. */
export function useDebounce<Args extends unknown[]>(
  callback: (...args: Args) => void,
  milliseconds: number,
): (...args: Args) => void {
  const latest = useLatest(callback);
  const [debounced] = useState(() => {
    let timer: ReturnType<typeof setTimeout>;
    return {
      call(...args: Args) {
        clearTimeout(timer);
        timer = setTimeout(() => latest.current(...args), milliseconds);
      },
      stop: () => clearTimeout(timer),
    };
  });
  useEffect(() => debounced.stop, [debounced]);
  return debounced.call;
}
