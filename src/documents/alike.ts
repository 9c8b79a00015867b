import { isRecord } from '#/services/http/outbound';

/** A record that looks like a new one. */
export interface Alike {
  number: string;
  /** Whether it holds what was sent: a colleague may have made a similar one. */
  holds: () => boolean | Promise<boolean>;
}

export const isNothing = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length);

/** A record may say more than was sent, and in another order. What only one of them knows doesn't count. */
export function holdsSent(record: unknown, sent: unknown): boolean {
  if (record === undefined || sent === undefined || (isNothing(record) && isNothing(sent))) return true;
  if (Array.isArray(sent)) {
    if (!Array.isArray(record) || record.length !== sent.length) return false;
    return sent.every((each) => record.some((held) => holdsSent(held, each)));
  }
  if (isRecord(sent)) return isRecord(record) && Object.keys(sent).every((name) => holdsSent(record[name], sent[name]));
  return typeof sent === 'number' ? Number(record) === sent : record === sent;
}

/** The rows of a list, by the field that numbers them. Each is compared with what was sent. */
export const alike = <Row extends object>(
  rows: readonly Row[],
  number: keyof Row,
  sent: { [field: string]: unknown } | ((row: Row) => boolean | Promise<boolean>),
): Alike[] =>
  rows.map((row) => ({
    number: String(row[number]),
    holds: () => (typeof sent === 'function' ? sent(row) : holdsSent(row, sent)),
  }));
