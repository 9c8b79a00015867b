import { isRecord } from '#/services/http/outbound';
import { groupBy } from '#/services/platform/groupBy';
import { getSession } from '#/services/session/session';

/** A record that looks like a new one. */
export interface Alike {
  number: string;
  /** The name of the user who made it, where the list has it. */
  maker?: string;
  /** Whether its contents are those that were sent. */
  holds: () => boolean | Promise<boolean>;
}

/** Services trim texts, and may write a day with its midnight. */
const trimmed = (value: unknown): unknown =>
  typeof value === 'string' ? value.trim().replace(/ 00:00:00$/, '') : value;

/** Services also round prices to the cent. */
const isSameNumber = (one: number, other: number): boolean => Math.abs(one - other) < 0.006;

export const isNothing = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length);

const goodsOf = (line: unknown): unknown => (isRecord(line) ? line.itemNum : undefined);

/** Whether a record holds what was sent. Fields that only one of them has are ignored, and so is the order of lines. */
export function holdsSent(stored: unknown, typed: unknown): boolean {
  const record = trimmed(stored);
  const sent = trimmed(typed);
  if (record === undefined || sent === undefined || (isNothing(record) && isNothing(sent))) return true;
  if (Array.isArray(sent)) {
    if (!Array.isArray(record) || record.length !== sent.length) return false;
    // Grouped by goods, as comparing each of a thousand lines with all others takes seconds on a handheld.
    const linesOf = groupBy(record, goodsOf);
    return sent.every((each) => linesOf.get(goodsOf(each))?.some((held) => holdsSent(held, each)));
  }
  if (isRecord(sent)) return isRecord(record) && Object.keys(sent).every((name) => holdsSent(record[name], sent[name]));
  return typeof sent === 'number' ? isSameNumber(Number(record), sent) : record === sent;
}

/**
 * Turns rows of a list into records that can be compared with what was sent. `number` is the field of their number,
 * `maker` that of their author: colleagues often make equal records.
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

/** Whether a record may be the signed-in user's own: it names this user as its maker, or nobody. */
export function isOwnBy(maker: string | undefined): boolean {
  const { user, unionUser } = getSession();
  // Services store one of these names.
  const names = [user.userName, unionUser.name, unionUser.display_name, unionUser.fullname];
  return !maker || names.map(trimmed).includes(trimmed(maker));
}

/**
 * Returns the numbers of the records that the last try of this user has made: they weren't there `before`, name no
 * other maker and hold what was sent. Undefined where this user has only made other ones since and colleagues may
 * correct them: one of those may be the record of the try.
 */
export async function ownAmong(
  records: readonly Alike[],
  before: readonly string[],
  isCorrectable = false,
): Promise<string[] | undefined> {
  const since = records.filter(({ number, maker }) => !before.includes(number) && isOwnBy(maker));
  const isOwn = await Promise.all(since.map(({ holds }) => holds()));
  const own = since.flatMap(({ number }, i) => (isOwn[i] ? number : []));
  return own.length || !isCorrectable || !since.some(({ maker }) => maker) ? own : undefined;
}
