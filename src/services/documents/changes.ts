const isPlain = (value: unknown): value is Record<string, unknown> => {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === Array.prototype;
};

/** Whether two records say the same. What isn't plain data, such as a function, is only the same as itself. */
export function isSameRecord(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!isPlain(a) || !isPlain(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && isSameRecord(a[key], b[key]));
}

/** What changes without anybody's hand in the record: the stock of its goods, and the balance of its account. */
const LIVE = ['itemInventoryQty', 'outAccountBankBalance'];

/** What two readings of a record are compared by, to tell whether somebody has changed it. */
export const withoutLive = (record: unknown): unknown =>
  JSON.parse(JSON.stringify(record, (name, value) => (LIVE.includes(name) ? undefined : value)));

/** What was changed in a record since it was opened. */
export const changesIn = <Part extends object>(opened: Partial<Part>, held: Partial<Part>): Partial<Part> =>
  Object.fromEntries(
    Object.entries(held).filter(([field, value]) => !isSameRecord(value, opened[field as keyof Part])),
  ) as Partial<Part>;

/** One record as it was opened, as it is held here since, and as the back office has it now. */
export interface Moments<Part> {
  opened: Part;
  held: Part;
  now: Part;
}

/** How changes are laid over fields that hold more than one value: `{ param: layOver, variants: byKey(({ id }) => id) }`. */
export type Parts<Whole> = {
  [Name in keyof Whole]?: (moments: Moments<NonNullable<Whole[Name]>>) => NonNullable<Whole[Name]>;
};

/**
 * The record as it is now, with what was changed here. What others have changed meanwhile stays; a field that both have
 * changed is as it was typed here.
 */
export function layOver<Whole extends object>({ opened, held, now }: Moments<Whole>, parts: Parts<Whole> = {}): Whole {
  const changes = changesIn<Whole>(opened, held);
  for (const name of Object.keys(parts) as (keyof Whole)[]) {
    const moments = { opened: opened[name], held: changes[name], now: now[name] };
    if (moments.opened && moments.held && moments.now) changes[name] = parts[name]!(moments as Moments<never>);
  }
  return { ...now, ...changes };
}

/**
 * Lays changes over lists of lines told apart by a key. Lines that were added here or elsewhere are there, lines that
 * were removed are gone, unless they were changed here.
 */
export const byKey =
  <Line extends object>(keyOf: (line: Line) => unknown, parts?: Parts<Line>) =>
  ({ opened, held, now }: Moments<Line[]>): Line[] => {
    const keyed = (lines: Line[]) => new Map(lines.map((line) => [keyOf(line), line]));
    const [before, mine, theirs] = [keyed(opened), keyed(held), keyed(now)];
    const kept = now.flatMap((line) => {
      const was = before.get(keyOf(line));
      const is = mine.get(keyOf(line));
      if (!is) return was ? [] : line;
      return layOver({ opened: was ?? ({} as Line), held: is, now: line }, parts);
    });
    const isOwn = (line: Line) => !theirs.has(keyOf(line)) && !isSameRecord(line, before.get(keyOf(line)));
    // Some lists grow at their head.
    const first = held.findIndex((line) => theirs.has(keyOf(line)));
    return [
      ...held.slice(0, Math.max(first, 0)).filter(isOwn),
      ...kept,
      ...held.slice(Math.max(first, 0)).filter(isOwn),
    ];
  };
