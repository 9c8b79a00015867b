import { type Change, changeBy, type NumberRow, valueIn } from '#/components/form/formRows';
import { takenBack } from '#/services/documents/changes';

/** A change, and the record before it. */
export interface Made<Draft> {
  draft: Draft;
  change: Change<Draft>;
}

/** What is being typed into a number field: what the number has changed so far in the record before the first key. */
export interface NumberTyping<Draft> extends Made<Draft> {
  /** The row before the first key. */
  row: NumberRow<Draft>;
}

/** Returns the fields that were changed, as they would be without the change. */
export const unmade = <Draft extends object>(held: Draft, { draft, change }: Made<Draft>): Partial<Draft> =>
  Object.fromEntries(
    Object.entries(change(draft)).map(([name, made]) => {
      const field = name as keyof Draft;
      return [field, takenBack(held[field], made, draft[field])];
    }),
  ) as Partial<Draft>;

/** Returns what a number changes in a record where nothing was typed. */
function changeOf<Draft extends object>(
  row: NumberRow<Draft>,
  typed: number | null,
  was: number | undefined,
): Change<Draft> {
  const { emptyAs = 0, most = Infinity } = row;
  const isEmpty = typed === null || typed > most;
  // With "before" an emptied field shows the old number again, so typing that number has the same effect.
  const isOld = isEmpty || typed === was;
  if (emptyAs === 'before' ? isOld : isEmpty && emptyAs === 0 && was === undefined) return () => ({});
  const value = !isEmpty ? typed : emptyAs === 'nothing' ? undefined : emptyAs;
  return (held) => changeBy(held, row, value);
}

/**
 * Returns the typing after another key, and the change that it makes. A number replaces the digits typed before it with
 * all that has followed from them, so that a corrected number has the same effect as one that was typed at once.
 */
export function typeNumber<Draft extends object>(
  row: NumberRow<Draft>,
  typed: number | null,
  { draft, last }: { draft: Draft; last?: NumberTyping<Draft> },
): { typing: NumberTyping<Draft>; change: Change<Draft> } {
  const before = last ?? { row, draft };
  const change = changeOf(row, typed, valueIn(before.draft, before.row) as number | undefined);
  return {
    typing: { ...before, change },
    change(held) {
      const back = last ? unmade(held, last) : {};
      return { ...back, ...change({ ...held, ...back }) };
    },
  };
}
