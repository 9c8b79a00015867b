import { isRecord } from '#/services/http/outbound';

/**
 * What was read, without the fields that a service leaves empty by saying null: defaults stand in for missing fields only.
 * For `read` of a call.
 */
export function withoutNulls<Read>(read: Read): Read {
  if (Array.isArray(read)) return read.map(withoutNulls) as Read;
  if (!isRecord(read)) return read;
  const filled = Object.entries(read).flatMap(([field, value]) =>
    value === null ? [] : [[field, withoutNulls(value)] as const],
  );
  return Object.fromEntries(filled) as Read;
}
