/** The names of fields in the app, each with the name in requests and replies. */
export type FieldNames = Readonly<Record<string, string>>;

export const same = (...fields: string[]): FieldNames => Object.fromEntries(fields.map((field) => [field, field]));

/** Returns a reply with the names of the app. */
export const renamed = (reply: object, names: FieldNames): object =>
  Object.fromEntries(Object.entries(names).map(([ours, theirs]) => [ours, (reply as Record<string, unknown>)[theirs]]));

/** Returns a record with the names for a request. */
export const unnamed = (record: object, names: FieldNames): object =>
  Object.fromEntries(
    Object.entries(names).map(([ours, theirs]) => [theirs, (record as Record<string, unknown>)[ours]]),
  );
