/** Values for fields that a service leaves out. In a list the first row holds the defaults for each row. */
export type Defaults<Read> = Read extends readonly (infer Row)[]
  ? readonly Defaults<Row>[]
  : Read extends object
    ? { readonly [Field in keyof Read]?: Defaults<NonNullable<Read[Field]>> }
    : Read;

type Fields = Record<string, unknown>;

function completed(read: unknown, defaults: unknown): unknown {
  if (Array.isArray(defaults)) {
    const [row] = defaults;
    const rows = (read ?? []) as unknown[];
    return row === undefined ? rows : rows.map((each) => completed(each, row));
  }
  if (typeof defaults !== 'object' || defaults === null) return read ?? defaults;
  const whole: Fields = { ...(read as Fields) };
  for (const [field, value] of Object.entries(defaults)) whole[field] = completed(whole[field], value);
  return whole;
}

/** Adds the lists, numbers and records to an answer that its type requires and the service has left out. */
export const withDefaults = <Read>(read: Read, defaults: Defaults<Read>): Read => completed(read, defaults) as Read;
