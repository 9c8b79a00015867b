/** How the key of a list's element is written: ids[]=1, ids=1 or ids[0]=1. */
const elementKey = {
  brackets: (key: string) => `${key}[]`,
  repeated: (key: string) => key,
  indexed: (key: string, index: number) => `${key}[${index}]`,
};

const pair = (key: string, value: unknown) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value ?? ''))}`;

/** Writes a record as a form. Absent values are left out, empty ones are sent empty, nested records as key[sub]=value. */
export function encodeForm(record: object, lists: keyof typeof elementKey): string {
  const write = (key: string, value: unknown): string[] => {
    if (value === undefined) return [];
    if (value instanceof Date) return [pair(key, value.toISOString())];
    if (Array.isArray(value)) return value.flatMap((element, index) => write(elementKey[lists](key, index), element));
    if (value && typeof value === 'object')
      return Object.entries(value).flatMap(([sub, inner]) => write(`${key}[${sub}]`, inner));
    return [pair(key, value)];
  };
  return Object.entries(record)
    .flatMap(([key, value]) => write(key, value))
    .join('&');
}
