import { type FormRow, type NumberRow, picked } from '#/components/form/formRows';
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
  /** The value of an emptied field; 0 unless given. With null, `kept` returns it. */
  emptyAs?: 'before' | null;
  /** Returns what a typed number stores. */
  kept: (typed: number | null) => Stored;
}
const amount = { precision: 0, shown: (held: Stored) => held, kept: (typed: number | null) => typed };
const choice = { ...amount, emptyAs: null };
const rate = {
  ...choice,
  precision: 1,
  shown: tenths,
  kept: (typed) => (typed ? fromTenths(typed) : null),
} satisfies Meaning;

/**
 * The meanings of a number that is 0, emptied or missing. Each row names one of them. An unchanged number is sent as it
 * came.
 */
const meanings = {
  /** An emptied field stores 0. */
  amount,
  money: { ...amount, precision: 2 },
  /** An emptied field keeps its old number. */
  duration: { ...amount, emptyAs: 'before' },
  /** The least number is 1, also for 0 and an emptied field. */
  count: { ...choice, shown: (held) => held || 1, kept: (typed) => typed || 1 },
  /** A limit: 0 and an emptied field mean none. */
  limit: {
    ...choice,
    placeholder: () => $t({ defaultMessage: '不填代表不限购' }),
    shown: (held) => held || undefined,
    kept: (typed) => typed || null,
  },
  /** An emptied field stores no number, which isn't 0. */
  choice,
  /** The share of a price, typed in tenths. 0 stores no rate, as it would make the goods free. */
  rate,
  /** The share of a price, typed in tenths. 0 and an emptied field mean the whole price. */
  share: { ...rate, shown: (held) => tenths(held || 1) },
} satisfies Record<string, Meaning>;

type Look = Partial<Pick<NumberRow<never>, 'required' | 'visible' | 'placeholder' | 'unit' | 'precision' | 'bounds'>>;

export const numberRow = <Name extends string, Draft extends { [Each in Name]?: Stored }>(
  meaning: keyof typeof meanings,
  record: Draft,
  field: Name,
  title: string,
  look: Look = {},
): FormRow<Draft> => {
  const { precision, placeholder, shown, kept, emptyAs }: Meaning = meanings[meaning];
  return {
    type: 'number',
    title,
    precision,
    placeholder: placeholder?.(),
    ...look,
    emptyAs,
    value: shown(record[field]) ?? undefined,
    follow: (_, typed) => ({ [field]: kept(typed) }) as Partial<Draft>,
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
