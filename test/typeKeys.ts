import { settleFields } from '#/components/form/FormFields';
import type { FormRow, NumberRow } from '#/components/form/formRows';
import { type NumberTyping, typeNumber } from '#/components/form/typedNumber';

type Rows<Draft> = (held: Draft) => readonly FormRow<Draft>[];
const titled = <Draft>(rows: readonly FormRow<Draft>[], title: string) =>
  rows.find((row) => row.title === title) as NumberRow<Draft>;

/**
 * Types numbers into a field of a form, one after the other as its digits come, and leaves the field. Null empties it.
 * Works without a screen, by the functions that `FormFields` calls.
 */
export function typeKeys<Draft extends object>(
  draft: Draft,
  rows: Rows<Draft>,
  title: string,
  numbers: readonly (number | null)[],
): Draft {
  let held = draft;
  let last: NumberTyping<Draft> | undefined;
  for (const number of numbers) {
    const { typing, change } = typeNumber(titled(rows(held), title), number, { draft: held, last });
    last = typing;
    held = { ...held, ...change(held) };
  }
  return settleFields(held, (now) => {
    const row = titled(rows(now), title);
    const { bounds } = row;
    return [{ rows: [typeof bounds === 'function' ? { ...row, bounds: (value) => bounds(value, true) } : row] }];
  });
}
