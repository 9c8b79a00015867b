import { useEffect, useEffectEvent, useState } from 'react';

interface Options<Line> {
  /** What the opener holds. */
  value: readonly Line[];
  /** Gets the whole list as the picker opens, and after each change: the opener has it however the picker is left. */
  onChange: (lines: Line[]) => void;
  isSame: (one: Line, other: Line) => boolean;
}

/** The choice of a picker whose screens are several, such as a list with a search. Lines of the opener stay as they are. */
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
