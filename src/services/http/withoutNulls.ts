/**
 * Returns the data without the fields that hold null. Services send null for missing values, and defaults only replace
 * missing fields. Lists of values keep their places. The plain loop is fast for long lists.
 */
export function withoutNulls<Read>(read: Read): Read {
  if (Array.isArray(read)) return read.map(withoutNulls) as Read;
  if (typeof read !== 'object' || read === null) return read;
  const filled = {} as Read;
  for (const field in read) if (read[field] !== null) filled[field] = withoutNulls(read[field]);
  return filled;
}
