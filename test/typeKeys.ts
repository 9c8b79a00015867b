import { settleFields } from '#/components/form/FormFields';
import type { FormRow, NumberRow } from '#/components/form/formRows';
import { type NumberTyping, typeNumber } from '#/components/form/typedNumber';
import type { Random } from '#test/atRandom';

type Rows<Draft> = (held: Draft) => readonly FormRow<Draft>[];
const titled = <Draft>(rows: readonly FormRow<Draft>[], title: string) =>
  rows.find((row) => row.title === title) as NumberRow<Draft>;

/** Returns the keys of a number for `typeKeys`, after some wrong digits that are deleted again. */
export function correctedKeys(number: number, { between, pick }: Random): (number | null)[] {
  const digitByDigit = (text: string) => Array.from(text, (_, at) => text.slice(0, at + 1));
  const wrong = digitByDigit(pick(['', '1', '9.5', '120', '0.07']).slice(0, between(0, 4)));
  const texts = [...wrong, ...wrong.slice(0, -1).reverse(), wrong.length ? '' : [], ...digitByDigit(String(number))];
  return texts.flat().map((text) => (text ? Number(text) : null));
}

/**
 * Types numbers into a field of a form, one after the other as its digits come, and leaves the field. Null empties it.
 * Works without a screen, by the functions that `FormFields` calls. `meanwhile` changes the record after the first key,
 * as a reply that arrives by then.
 */
export function typeKeys<Draft extends object>(
  draft: Draft,
  rows: Rows<Draft>,
  title: string,
  numbers: readonly (number | null)[],
  meanwhile?: (draft: Draft) => Draft,
): Draft {
  let held = draft;
  let last: NumberTyping<Draft> | undefined;
  for (const number of numbers) {
    const { typing, change } = typeNumber(titled(rows(held), title), number, { draft: held, last });
    const isFirst = !last;
    last = typing;
    held = { ...held, ...change(held) };
    if (isFirst && meanwhile) held = meanwhile(held);
  }
  return settleFields(held, (now) => {
    const row = titled(rows(now), title);
    const { bounds } = row;
    return [{ rows: [typeof bounds === 'function' ? { ...row, bounds: (value) => bounds(value, true) } : row] }];
  });
}
