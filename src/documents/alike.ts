import { isRecord } from '#/services/http/outbound';
import { groupBy } from '#/services/platform/groupBy';
import { getSession } from '#/services/session/session';

/** A record that looks like a new one. */
export interface Alike {
  number: string;
  /** The name of who has made it, where the list tells. */
  maker?: string;
  /** Whether it holds what was sent. */
  holds: () => boolean | Promise<boolean>;
}

/** Services cut the blanks around a text, and may write a day with its midnight. */
const trimmed = (value: unknown): unknown =>
  typeof value === 'string' ? value.trim().replace(/ 00:00:00$/, '') : value;

/** They round prices to the cent, too. */
const isSameNumber = (one: number, other: number): boolean => Math.abs(one - other) < 0.006;

export const isNothing = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length);

const goodsOf = (line: unknown): unknown => (isRecord(line) ? line.itemNum : undefined);

/** A record may say more than was sent, and in another order. What only one of them knows doesn't count. */
export function holdsSent(stored: unknown, typed: unknown): boolean {
  const record = trimmed(stored);
  const sent = trimmed(typed);
  if (record === undefined || sent === undefined || (isNothing(record) && isNothing(sent))) return true;
  if (Array.isArray(sent)) {
    if (!Array.isArray(record) || record.length !== sent.length) return false;
    // To compare each of a thousand lines with all others takes seconds on a handheld.
    const linesOf = groupBy(record, goodsOf);
    return sent.every((each) => linesOf.get(goodsOf(each))?.some((held) => holdsSent(held, each)));
  }
  if (isRecord(sent)) return isRecord(record) && Object.keys(sent).every((name) => holdsSent(record[name], sent[name]));
  return typeof sent === 'number' ? isSameNumber(Number(record), sent) : record === sent;
}

/**
 * The rows of a list, by the field that numbers them. Each is compared with what was sent. `maker` is the field that names who
 * has made it: colleagues often make equal ones.
 */
export const alike = <Row extends object>(
  rows: readonly Row[],
  number: keyof Row,
  sent: { [field: string]: unknown } | ((row: Row) => boolean | Promise<boolean>),
  maker?: keyof Row,
): Alike[] =>
  rows.map((row) => ({
    number: String(row[number]),
    maker: maker && (row[maker] as string | undefined),
    holds: () => (typeof sent === 'function' ? sent(row) : holdsSent(row, sent)),
  }));

/**
 * Returns the numbers of the records that the last try of this user has made: they weren't there `before`, bear this
 * user's name and hold what was sent. Undefined where this user has made other ones since and colleagues may correct
 * them: one of those may be the record of the try.
 */
export async function ownAmong(
  records: readonly Alike[],
  before: readonly string[],
  isCorrectable = false,
): Promise<string[] | undefined> {
  const { user, unionUser } = getSession();
  // Services write one of them.
  const names = [user.userName, unionUser.name, unionUser.display_name, unionUser.fullname].map(trimmed);
  const since = records.filter(
    ({ number, maker }) => !before.includes(number) && (!maker || names.includes(trimmed(maker))),
  );
  const isOwn = await Promise.all(since.map(({ holds }) => holds()));
  const own = since.flatMap(({ number }, i) => (isOwn[i] ? number : []));
  return own.length || !isCorrectable || !since.some(({ maker }) => maker) ? own : undefined;
}
