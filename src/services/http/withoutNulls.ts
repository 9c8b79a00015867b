/**
 * What was read, without the fields that hold null: services say it for what isn't there, and defaults stand in for
 * missing fields alone. Lists of values keep their places. Long lists are read this way, so the loop is a plain one.
 */
export function withoutNulls<Read>(read: Read): Read {
  if (Array.isArray(read)) return read.map(withoutNulls) as Read;
  if (typeof read !== 'object' || read === null) return read;
  const filled = {} as Read;
  for (const field in read) if (read[field] !== null) filled[field] = withoutNulls(read[field]);
  return filled;
}
