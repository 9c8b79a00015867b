import { useLayoutEffect, useRef } from 'react';
import { pickColumns, type Question } from '#/components/wheel/pickColumns';

/** Opens the wheels for a form row. A choice goes to the handler that the row has by then. */
export function usePick<T>(onChoose: (chosen: T[]) => void): (question: Question<T>) => Promise<void> {
  const latest = useRef(onChoose);
  useLayoutEffect(() => {
    latest.current = onChoose;
  });
  return async (question) => {
    const chosen = await pickColumns(question);
    if (chosen?.length) latest.current(chosen);
  };
}
