import { useRef } from 'react';
import { changesIn, layOver } from '#/services/documents/changes';

interface Known<Draft, Data> {
  /** Returns what a register may know about the goods, such as their name and price. */
  read: (draft: Draft) => Data;
  /** The changes that follow from a value. Without an entry it is stored in the field of its name. */
  follow?: { [Name in keyof Data]?: (draft: Draft, value: Data[Name]) => Partial<Draft> };
}

/**
 * Returns a function that fills in what a register says about the barcode of new goods. What it said about the barcode
 * before goes, as new goods would otherwise keep the price of others. What the register doesn't say stays as typed.
 */
export function useRegisterData<Draft extends object, Data extends object>(
  draft: Draft,
  onChange: (update: <Held extends Draft>(held: Held) => Held) => void,
  { read, follow = {} }: Known<Draft, Data>,
): (found: Partial<Data>) => void {
  /** The data after the last answer, and as they were typed. */
  const last = useRef<{ filled: Data; typed: Data }>(undefined);
  return (found) => {
    const held = read(draft);
    // What was filled in last time goes, unless somebody has changed it since.
    const typed = last.current ? layOver({ opened: last.current.filled, held, now: last.current.typed }) : held;
    const known = Object.fromEntries(Object.entries(found).filter(([, value]) => value));
    const filled = { ...typed, ...known };
    last.current = { filled, typed };
    const changes = Object.entries(changesIn<Data>(held, filled)) as [keyof Data, never][];
    onChange((now) => {
      let made = now;
      for (const [name, value] of changes) made = { ...made, ...(follow[name]?.(made, value) ?? { [name]: value }) };
      return made;
    });
  };
}
