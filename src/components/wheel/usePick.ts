import { useLatest } from '#/components/hooks/useLatest';
import { pickColumns, type WheelQuestion } from '#/components/wheel/pickColumns';

/** Returns the function that opens the wheels of a form row. The choice goes to the handler of the latest render. */
export function usePick<T>(onChoose: (chosen: T[]) => void): (question: WheelQuestion<T>) => Promise<void> {
  const latest = useLatest(onChoose);
  return async (question) => {
    const chosen = await pickColumns(question);
    if (!chosen?.length) return;
    latest.current(chosen);
  };
}
