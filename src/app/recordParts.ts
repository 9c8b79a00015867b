/**
 * Long lists of a draft are stored in separate parts, so that a change only writes the part it affects and not the
 * whole document. The record of the slice names the parts in their order.
 */
const LONGEST = 50;
/** A part of this length is closed; items added after it begin a new part. */
const CLOSED = 25;

/** A longer text, such as the data of a picture, also becomes a part. */
const LONG_TEXT = 10_000;

/** Replaces a list or a long text in a record. */
interface Reference {
  $parts: string[];
  isText?: true;
}

interface Part {
  key: string;
  items: readonly unknown[];
}

/** The stored parts of a record, by the path of their list. */
export type KnownParts = ReadonlyMap<string, readonly Part[]>;

const isPair = (value: unknown): value is [unknown, unknown] => Array.isArray(value) && value.length === 2;
/** Maps are stored as pairs, which are created anew for every write. */
const isSame = (one: unknown, other: unknown): boolean =>
  Object.is(one, other) || (isPair(one) && isPair(other) && Object.is(one[0], other[0]) && Object.is(one[1], other[1]));

/** Cuts a list into parts. Stored parts are used again if all their items are still together. */
function cut(list: readonly unknown[], known: readonly Part[]): (Part | readonly unknown[])[] {
  const starts = new Map<unknown, Part>();
  const idOf = (item: unknown) => (isPair(item) ? item[0] : item);
  for (const part of known) starts.set(idOf(part.items[0]), part);

  const parts: (Part | unknown[])[] = [];
  let at = 0;
  let open: unknown[] | undefined;
  while (at < list.length) {
    const part = starts.get(idOf(list[at]));
    const end = at + (part?.items.length ?? 0);
    const fits = part && end <= list.length && part.items.every((item, i) => isSame(item, list[at + i]));
    if (part && fits && (part.items.length >= CLOSED || end === list.length)) {
      parts.push(part);
      starts.delete(idOf(list[at]));
      open = undefined;
      at = end;
    } else {
      if (!open || open.length === LONGEST) {
        open = [];
        parts.push(open);
      }
      open.push(list[at]);
      at += 1;
    }
  }
  return parts;
}

interface Split {
  /** The record's content, with references in place of long lists. */
  head: unknown;
  /** The parts that must be written before the head. */
  added: Part[];
  parts: KnownParts;
}

/**
 * The deepest long lists are the lines of the document that a draft has sent last. Other lists at that depth belong to
 * single lines.
 */
const DEPTH = 6;

/** Replaces the long lists of a record's content with references. */
export function takeApart(content: unknown, known: KnownParts, newKey: () => string): Split {
  const added: Part[] = [];
  const parts = new Map<string, readonly Part[]>();

  const refer = (list: readonly unknown[], path: string): Reference => {
    const pieces = cut(list, known.get(path) ?? []).map((piece): Part => {
      if ('key' in piece) return piece;
      const part = { key: newKey(), items: piece };
      added.push(part);
      return part;
    });
    parts.set(path, pieces);
    return { $parts: pieces.map(({ key }) => key) };
  };
  const walk = (value: unknown, path: string, depth: number): unknown => {
    if (typeof value === 'string' && value.length > LONG_TEXT) return { ...refer([value], path), isText: true };
    if (typeof value !== 'object' || value === null || depth === 0) return value;
    if (Array.isArray(value) && value.length > LONGEST) return refer(value, path);
    if (Array.isArray(value)) return value.map((each, i) => walk(each, `${path}.${i}`, depth - 1));
    return Object.fromEntries(
      Object.entries(value).map(([key, member]) => [key, walk(member, `${path}.${key}`, depth - 1)]),
    );
  };
  return { head: walk(content, '', DEPTH), added, parts };
}

const isReference = (value: object): value is Reference => Array.isArray((value as Partial<Reference>).$parts);

/** Restores the content from its parts. `read` returns undefined for a lost part; the others stay. */
export function putTogether(
  head: unknown,
  read: (key: string) => unknown[] | undefined,
): { content: unknown; parts: KnownParts } {
  const parts = new Map<string, readonly Part[]>();
  const walk = (value: unknown, path: string, depth: number): unknown => {
    if (typeof value !== 'object' || value === null || depth === 0) return value;
    if (isReference(value)) {
      const pieces = value.$parts.flatMap((key): Part[] => {
        const items = read(key);
        return items ? [{ key, items }] : [];
      });
      parts.set(path, pieces);
      const items = pieces.flatMap((piece) => piece.items);
      return value.isText ? (items[0] ?? '') : items;
    }
    if (Array.isArray(value)) return value.map((each, i) => walk(each, `${path}.${i}`, depth - 1));
    return Object.fromEntries(
      Object.entries(value).map(([key, member]) => [key, walk(member, `${path}.${key}`, depth - 1)]),
    );
  };
  return { content: walk(head, '', DEPTH), parts };
}

/** Returns the keys of all parts that a head names. */
export function namedParts(head: unknown): string[] {
  const keys: string[] = [];
  putTogether(head, (key) => {
    keys.push(key);
    return undefined;
  });
  return keys;
}
