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
 * Writes an answer as services do: with null for empty texts and lists, and for fields that only other records of a
 * list have. Lists of values keep their length.
 */
export function withNulls(value: unknown): unknown {
  if (isRecord(value)) return written(value, Object.keys(value));
  if (!Array.isArray(value)) return value;
  const names = new Set(value.flatMap((each) => (isRecord(each) ? Object.keys(each) : [])));
  return value.map((each) => (isRecord(each) ? written(each, names) : withNulls(each)));
}
