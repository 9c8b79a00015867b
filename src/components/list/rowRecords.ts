import { isSameRecord } from '#/services/documents/changes';

/** Returns the key of a row. Without it each record gets an `_id`. */
export type KeyOf<Item> = ((item: Item, index: number) => string) | undefined;

let lastId = 0;
/** Adds an `_id`, which identifies the record's row. */
export const withId = <Item>(record: Item): Item => {
  lastId += 1;
  return { ...record, _id: String(lastId) };
};

const idOf = (record: unknown): string | undefined => (record as { _id?: string })._id;

/** Returns a record that replaces another one in its row. */
export const inRowOf = <Item>(before: Item, item: Item, keyOf: KeyOf<Item>): Item =>
  keyOf || '_id' in (item as object) ? item : { ...item, _id: idOf(before) };

/**
 * New documents push known ones to the next page, where they are loaded again: the later record replaces the earlier
 * one.
 */
export function withoutDoubles<Item>(records: readonly Item[], keyOf: NonNullable<KeyOf<Item>>): Item[] {
  const byKey = new Map<string, Item>();
  for (const [index, record] of records.entries()) byKey.set(keyOf(record, index), record);
  return [...byKey.values()];
}

/** Unchanged records stay the same objects, so that their rows aren't drawn again. */
export function renewedRows<Item>(known: readonly Item[], records: readonly Item[], keyOf: KeyOf<Item>): Item[] {
  const byKey = keyOf && new Map(known.map((record, index) => [keyOf(record, index), record]));
  return records.map((record, index) => {
    const before = byKey ? byKey.get(keyOf!(record, index)) : known[index];
    if (before === undefined) return record;
    const row = byKey ? record : { ...record, _id: idOf(before) };
    return isSameRecord(before, row) ? before : row;
  });
}

const at = (record: unknown, path: string): unknown =>
  path.split('.').reduce<unknown>((value, key) => (value as Record<string, unknown> | undefined)?.[key], record);

/** Replaces records with the same value at `path`, and adds the others at the end. */
export function mergedRows<Item>(
  known: readonly Item[],
  items: readonly Item[],
  path: string,
  keyOf: KeyOf<Item>,
): Item[] {
  const merged = [...known];
  const places = new Map(merged.map((record, index) => [at(record, path), index]));
  for (const item of items) {
    const key = at(item, path);
    const place = places.get(key);
    if (place === undefined) {
      places.set(key, merged.length);
      merged.push(keyOf ? item : withId(item));
    } else {
      merged[place] = inRowOf(merged[place]!, item, keyOf);
    }
  }
  return merged;
}
