/** Fields of a record: our name of each, and the one on the wire. */
export type FieldNames = Readonly<Record<string, string>>;

export const same = (...fields: string[]): FieldNames => Object.fromEntries(fields.map((field) => [field, field]));

/** A reply under our names. */
export const renamed = (reply: object, names: FieldNames): object =>
  Object.fromEntries(Object.entries(names).map(([ours, theirs]) => [ours, (reply as Record<string, unknown>)[theirs]]));

/** Our record under the names of the wire. */
export const unnamed = (record: object, names: FieldNames): object =>
  Object.fromEntries(
    Object.entries(names).map(([ours, theirs]) => [theirs, (record as Record<string, unknown>)[ours]]),
  );
