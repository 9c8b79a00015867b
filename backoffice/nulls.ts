const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';

const isEmpty = (value: unknown): boolean =>
  value === undefined || value === '' || (Array.isArray(value) && value.length === 0);

function written(record: Record<string, unknown>, names: Iterable<string>): Record<string, unknown> {
  const fields: Record<string, unknown> = {};
  for (const name of names) fields[name] = isEmpty(record[name]) ? null : withNulls(record[name]);
  return fields;
}

/**
 * An answer as services write it: null for empty texts and lists, and for what a record lacks that its neighbours have.
 * Lists of values keep their places.
 */
export function withNulls(value: unknown): unknown {
  if (isRecord(value)) return written(value, Object.keys(value));
  if (!Array.isArray(value)) return value;
  const names = new Set(value.flatMap((each) => (isRecord(each) ? Object.keys(each) : [])));
  return value.map((each) => (isRecord(each) ? written(each, names) : withNulls(each)));
}
