/**
 * Long lists of a draft lie on the device in parts of their own, so that a change writes the part it lies in and not the
 * whole document. The record of the slice names the parts in their order.
 */
const LONGEST = 50;
/** A part that has grown this long is closed: what is added behind it begins a new one. */
const CLOSED = 25;

/** A longer text, such as the data of a picture, is a part as well. */
const LONG_TEXT = 10_000;

/** Stands in a record in place of a list, or of a long text. */
interface Reference {
  $parts: string[];
  isText?: true;
}

interface Part {
  key: string;
  items: readonly unknown[];
}

/** The parts that the device holds of a record, by the place of their list in it. */
export type KnownParts = ReadonlyMap<string, readonly Part[]>;

const isPair = (value: unknown): value is [unknown, unknown] => Array.isArray(value) && value.length === 2;
/** Maps are written as pairs, which are made anew for every write. */
const isSame = (one: unknown, other: unknown): boolean =>
  Object.is(one, other) || (isPair(one) && isPair(other) && Object.is(one[0], other[0]) && Object.is(one[1], other[1]));

/** Cuts a list into parts. Those that the device holds already are taken over wherever their items stand together. */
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
  /** What has to be written before the head may name it. */
  added: Part[];
  parts: KnownParts;
}

/** The deepest long lists are the lines of what a draft has last sent. Others that deep belong to single lines. */
const DEPTH = 6;

/** Takes the long lists out of a record's content. */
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

/** Puts the parts back in their places. `read` answers nothing for a part that is lost; the others stay. */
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

/** The keys of all parts that a head names. */
export function namedParts(head: unknown): string[] {
  const keys: string[] = [];
  putTogether(head, (key) => {
    keys.push(key);
    return undefined;
  });
  return keys;
}
