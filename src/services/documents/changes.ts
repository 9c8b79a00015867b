const isPlain = (value: unknown): value is Record<string, unknown> => {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === Array.prototype;
};

/** A text that was typed and removed again equals a missing one, and so does a record of such texts. */
const isNothing = (value: unknown): boolean =>
  value === undefined ||
  value === null ||
  value === '' ||
  (isPlain(value) && !Array.isArray(value) && Object.values(value).every(isNothing));

/** Whether two records have equal contents. A value that isn't plain data, such as a function, only equals itself. */
export function isSameRecord(a: unknown, b: unknown): boolean {
  if (Object.is(a, b) || (isNothing(a) && isNothing(b))) return true;
  if (!isPlain(a) || !isPlain(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  return (
    Object.keys(a).every((key) => isSameRecord(a[key], b[key])) &&
    Object.keys(b).every((key) => key in a || isNothing(b[key]))
  );
}

/** Returns the fields that have changed since a record was opened. */
export const changesIn = <Part extends object>(opened: Partial<Part>, held: Partial<Part>): Partial<Part> =>
  Object.fromEntries(
    Object.entries(held).filter(([field, value]) => !isSameRecord(value, opened[field as keyof Part])),
  ) as Partial<Part>;

/** Whether the record was changed. A typed remark or 0 is a change, too. */
export const isChanged = <Part extends object>(opened: Partial<Part> | undefined, held: Part): boolean =>
  Object.keys(changesIn<Part>(opened ?? {}, held)).length > 0;

/** A record at three moments: as it was opened, as it is edited here, and as the back office has it now. */
export interface Moments<Part> {
  opened: Part;
  held: Part;
  now: Part;
}

/** How to merge fields that hold more than one value: `{ param: layOver, variants: byKey(({ id }) => id) }`. */
export type Parts<Whole> = {
  [Name in keyof Whole]?: (moments: Moments<NonNullable<Whole[Name]>>) => NonNullable<Whole[Name]>;
};

/**
 * Takes a change back that has `made` one value of another: returns the value from `before` it. What was changed since
 * stays, also within records and lists.
 */
export function takenBack(held: unknown, made: unknown, before: unknown): unknown {
  if (isSameRecord(held, made)) return before;
  if (!isPlain(held) || !isPlain(made) || !isPlain(before)) return held;
  const parts = Object.entries(held).map(
    ([name, part]) => [name, name in made ? takenBack(part, made[name], before[name]) : part] as const,
  );
  return Array.isArray(held) ? parts.map(([, part]) => part) : Object.fromEntries(parts);
}

/** Groups of fields that only make sense together, such as a start and an end. */
type Together<Whole> = readonly (readonly (keyof Whole)[])[];

/**
 * Returns the record as it is now, with the changes made here. Changes of others stay; a field that both have changed
 * has the value typed here. Fields that only make sense `together` all get the values from here if one of them was
 * changed here. Lists among them are still merged if the other fields of the group are unchanged on both sides.
 */
export function layOver<Whole extends object>(
  { opened, held, now }: Moments<Whole>,
  parts: Parts<Whole> = {},
  together: Together<Whole> = [],
): Whole {
  const changes = changesIn<Whole>(opened, held);
  const others = changesIn<Whole>(opened, now);
  const bound = together
    .filter((names) => names.some((name) => name in changes))
    .filter((names) => names.some((name) => !parts[name] && (name in changes || name in others)))
    .flat();
  for (const name of Object.keys(parts) as (keyof Whole)[]) {
    const moments = { opened: opened[name], held: changes[name], now: others[name] };
    if (moments.opened && moments.held && moments.now) changes[name] = parts[name]!(moments as Moments<never>);
  }
  for (const name of bound) changes[name] = held[name];
  return { ...now, ...changes };
}

/** Returns the record for an editor after a save: `now`, with the changes typed since it was sent (`opened`). */
export const reopened = <Whole extends object>(moments: Moments<Whole>, parts?: Parts<Whole>): Whole =>
  isSameRecord(moments.opened, moments.held) ? moments.now : layOver(moments, parts);

/**
 * Fields that are merged on their own: remarks, earlier values of the back office such as `originalItemQty`, and notes
 * of the device about an ordered line.
 */
const APART = /^original|^confirmed$|StdQty$|^notes$|Memo$/;

/**
 * Merges lines of goods. Quantity, unit, price and money belong together; the fields in `APART` are merged on their
 * own.
 */
export function joinedLine<Line extends object>(moments: Moments<Line>): Line {
  const names = Object.keys({ ...moments.now, ...moments.held }) as (keyof Line & string)[];
  return layOver(moments, {}, [names.filter((name) => !APART.test(name))]);
}

/** Merges lists of choices, such as ids. Choices that were added or removed, here or elsewhere, stay so. */
export function byValue<Value>({ opened, held, now }: Moments<readonly Value[]>): Value[] {
  const isIn = (list: readonly Value[]) => (value: Value) => list.some((each) => isSameRecord(each, value));
  const [was, is] = [isIn(opened), isIn(held)];
  return [
    ...now.filter((value) => is(value) || !was(value)),
    ...held.filter((value) => !was(value) && !isIn(now)(value)),
  ];
}

/** Returns the lines by their keys. Lines with the same key are told apart by their order. */
function keyed<Line>(lines: readonly Line[], keyOf: (line: Line) => unknown): Map<string, Line> {
  const found = new Map<string, Line>();
  for (const line of lines) {
    let nth = 1;
    while (found.has(`${keyOf(line)} ${nth}`)) nth += 1;
    found.set(`${keyOf(line)} ${nth}`, line);
  }
  return found;
}

/**
 * Merges lists of lines by a key. Lines that were added here or elsewhere are kept. Lines that were removed are left
 * out, unless they were changed here. `lay` merges a line that is in both lists.
 */
export const byKey =
  <Line extends object>(keyOf: (line: Line) => unknown, lay: (moments: Moments<Line>) => Line = layOver) =>
  ({ opened, held, now }: Moments<readonly Line[]>): Line[] => {
    const [before, mine, theirs] = [keyed(opened, keyOf), keyed(held, keyOf), keyed(now, keyOf)];
    const kept = [...theirs].flatMap(([key, line]) => {
      const was = before.get(key);
      const is = mine.get(key);
      if (!is) return was ? [] : line;
      return lay({ opened: was ?? ({} as Line), held: is, now: line });
    });
    const lines = [...mine];
    const ownIn = (some: typeof lines) =>
      some.flatMap(([key, line]) => (theirs.has(key) || isSameRecord(line, before.get(key)) ? [] : line));
    // New lines stand at the head of some lists.
    const first = Math.max(
      0,
      lines.findIndex(([key]) => theirs.has(key)),
    );
    return [...ownIn(lines.slice(0, first)), ...kept, ...ownIn(lines.slice(first))];
  };
