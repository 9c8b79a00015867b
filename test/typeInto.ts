import type { FormGroup, NumberRow } from '#/components/form/formRows';
import { type NumberTyping, typeNumber } from '#/components/form/typedNumber';
import type { Random } from '#test/atRandom';

/** Returns what a field shows while a number is typed digit by digit, after some wrong digits that are deleted again. */
export function correctedTexts(value: number, { between, pick }: Random): string[] {
  const digitByDigit = (text: string) => Array.from(text, (_, at) => text.slice(0, at + 1));
  const wrong = digitByDigit(pick(['', '1', '9.5', '120', '0.07']).slice(0, between(0, 4)));
  return [...wrong, ...wrong.slice(0, -1).reverse(), ...(wrong.length ? [''] : []), ...digitByDigit(String(value))];
}

interface Typed<Draft> {
  title: string;
  /** What the field shows after each key. */
  texts: readonly string[];
  /** Changes the record after the first key, as a reply that arrives by then. */
  meanwhile?: (draft: Draft) => Draft;
}

/** Returns the record after typing into a number field of its form. */
export function typeInto<Draft extends object>(
  opened: Draft,
  groupsOf: (draft: Draft) => readonly FormGroup<Draft>[],
  { title, texts, meanwhile = (draft) => draft }: Typed<Draft>,
): Draft {
  let draft = opened;
  let last: NumberTyping<Draft> | undefined;
  for (const [index, text] of texts.entries()) {
    const rows = groupsOf(draft).flatMap((group) => group.rows);
    const row = rows.find(
      (each): each is NumberRow<Draft> => !!each && each.type === 'number' && each.title === title,
    )!;
    const { typing, change } = typeNumber(row, /\d/.test(text) ? Number(text) : null, { draft, last });
    last = typing;
    draft = { ...draft, ...change(draft) };
    if (!index) draft = meanwhile(draft);
  }
  return draft;
}
