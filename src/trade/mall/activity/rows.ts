import { type FormRow, picked } from '#/components/form/formRows';
import { pickOptions } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { fromTenths, tenths } from '#/trade/mall/activity/rate';

/** Rows of which activities have many. */

type Stored = number | null | undefined;
interface Meaning {
  precision: number;
  placeholder?: () => string;
  shown: (held: Stored) => Stored;
  /** Returns what a typed number stores; null is an emptied field. Undefined keeps the old number. */
  kept: (typed: number | null) => Stored;
}
const amount = { precision: 0, shown: (held: Stored) => held, kept: (typed: number | null) => typed ?? 0 };
const rate = { precision: 1, shown: tenths, kept: (typed: number | null) => (typed ? fromTenths(typed) : null) };

/**
 * The meanings of a number that is 0, emptied or missing. Each row names one of them. An unchanged number is sent as it
 * came.
 */
const meanings = {
  /** An emptied field stores 0. */
  amount,
  money: { ...amount, precision: 2 },
  /** An emptied field keeps its old number. */
  duration: { ...amount, kept: (typed) => typed ?? undefined },
  /** The least number is 1, also for 0 and an emptied field. */
  count: { ...amount, shown: (held) => held || 1, kept: (typed) => typed || 1 },
  /** A limit: 0 and an emptied field mean none. */
  limit: {
    precision: 0,
    placeholder: () => $t({ defaultMessage: '不填代表不限购' }),
    shown: (held) => held || undefined,
    kept: (typed) => typed || null,
  },
  /** An emptied field stores no number, which isn't 0. */
  choice: { ...amount, kept: (typed) => typed },
  /** The share of a price, typed in tenths. 0 is refused like an emptied field, as it would make the goods free. */
  rate,
  /** The share of a price, typed in tenths. 0 and an emptied field mean the whole price. */
  share: { ...rate, shown: (held) => tenths(held || 1) },
} satisfies Record<string, Meaning>;

type NumberRow = Extract<FormRow<never>, { type: 'number' }>;
type Look = Partial<Pick<NumberRow, 'required' | 'visible' | 'placeholder' | 'unit' | 'precision' | 'bounds'>>;

export const numberRow = <Name extends string, Draft extends { [Each in Name]?: Stored }>(
  meaning: keyof typeof meanings,
  record: Draft,
  field: Name,
  title: string,
  look: Look = {},
): FormRow<Draft> => {
  const { precision, placeholder, shown, kept }: Meaning = meanings[meaning];
  return {
    type: 'number',
    title,
    precision,
    placeholder: placeholder?.(),
    ...look,
    emptyAs: null,
    value: shown(record[field]) ?? undefined,
    follow: (_, typed) => {
      const value = kept(typed);
      return (value === undefined ? {} : { [field]: value }) as Partial<Draft>;
    },
  };
};

/** Makes rows that differ only in their fields and titles. */
const rowsBy = <Name extends string, Row>(
  titles: { [Each in Name]: string },
  row: (field: Name, title: string) => Row,
) =>
  Object.fromEntries(Object.entries<string>(titles).map(([field, title]) => [field, row(field as Name, title)])) as {
    [Each in Name]: Row;
  };
export const numberRows = <Name extends string, Draft extends { [Each in Name]?: Stored }>(
  meaning: keyof typeof meanings,
  record: Draft,
  titles: { [Each in Name]: string },
  look?: Look,
) => rowsBy(titles, (field, title) => numberRow(meaning, record, field, title, look));
export const switchRows = <Name extends string>(titles: { [Each in Name]: string }) =>
  rowsBy(titles, (field, title) => ({ type: 'switch', title, field }) as FormRow<{ [Each in Name]?: boolean }>);

export const namesOf = (options: readonly MallOption<unknown>[]): string => options.map(({ label }) => label).join(',');

interface Choice<Value> {
  title: string;
  value: readonly MallOption<Value>[];
  fetch: () => Promise<readonly MallOption<Value>[]>;
  /** The title of the list, where it differs from that of the row. */
  asks?: string;
  multiple?: boolean;
  required?: boolean;
  visible?: boolean;
  placeholder?: string;
  text?: string;
}
/** A row whose value is chosen from a list. */
export const chosenRow = <Draft, Value = number>(
  { title, value, fetch, asks = title, multiple, ...look }: Choice<Value>,
  put: (chosen: MallOption<Value>[]) => Partial<Draft>,
): FormRow<Draft> => ({
  type: 'choice',
  title,
  text: namesOf(value),
  ...look,
  open: () => picked(pickOptions<Value>({ title: asks, value, multiple, fetch }), (_, chosen) => put(chosen)),
});
