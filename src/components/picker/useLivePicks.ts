import { useEffect, useEffectEvent, useState } from 'react';

interface Options<Line> {
  /** The lines that the opener has. */
  value: readonly Line[];
  /** Receives the whole list when the picker opens and after each change, however the picker is closed. */
  onChange: (lines: Line[]) => void;
  isSame: (one: Line, other: Line) => boolean;
}

/** The choice of a picker with several screens, such as a list and a search. Passed lines stay the same objects. */
export function useLivePicks<Line>({ value, onChange, isSame }: Options<Line>) {
  const [lines, setLines] = useState(value);
  const report = useEffectEvent((now: readonly Line[]) => onChange([...now]));
  useEffect(() => report(lines), [lines]);
  return {
    lines,
    /** For another screen of the same choice. */
    setLines,
    /** Adds the line, or removes the one that is the same. */
    toggle: (line: Line) =>
      setLines((held) => {
        const at = held.findIndex((each) => isSame(each, line));
        return at < 0 ? [...held, line] : held.filter((_, place) => place !== at);
      }),
  };
}
