export const toSnakeKey = (key: string) => key.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
const toCamelKey = (key: string) => key.replace(/_(\w)/g, (_, next: string) => next.toUpperCase());

/** Returns copies of the records with converted keys, one level deep. Nested records keep theirs. */
export function convertCase<To extends object>(records: readonly object[], toSnake?: boolean): To[];
export function convertCase<To extends object>(record: object, toSnake?: boolean): To;
export function convertCase(from: object, toSnake = true): object {
  if (Array.isArray(from)) return from.map((record: object) => convertCase(record, toSnake));
  const rename = toSnake ? toSnakeKey : toCamelKey;
  return Object.fromEntries(Object.entries(from).map(([key, value]) => [rename(key), value]));
}
