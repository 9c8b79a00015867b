/** The fields that a call knows. A record names the fields within one: `{ details: ['itemNum', 'itemQty'] }`. */
export type KnownFields = readonly (string | { readonly [name: string]: KnownFields })[];

export type NameOf<Names extends KnownFields> = Names[number] extends infer Name
  ? Name extends string
    ? Name
    : keyof Name & string
  : never;

/** Requests with unknown fields, a line each. They fail the test that sent them. */
export const refusedFields: string[] = [];

const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';

/** Returns the sent names that the call doesn't know, such as "dateForm" or "details.itemUseQtty". */
export function unknownFields(sent: unknown, known: KnownFields, within = ''): string[] {
  // All lines of a document have the same fields, so each unknown name is returned once.
  if (Array.isArray(sent)) return [...new Set(sent.flatMap((each) => unknownFields(each, known, within)))];
  if (!isRecord(sent)) return [];
  const inner = new Map(known.flatMap((field) => (typeof field === 'string' ? [] : Object.entries(field))));
  return Object.entries(sent).flatMap(([name, value]) => {
    if (inner.has(name)) return unknownFields(value, inner.get(name)!, `${within}${name}.`);
    return known.includes(name) ? [] : within + name;
  });
}

/** Returns the record in a form that notes which of its fields are read. A spread or a loop reads all of them. */
export const watched = <Sent>(sent: Sent, heeded: Set<string>): Sent =>
  isRecord(sent)
    ? new Proxy(sent, {
        get(target, name) {
          heeded.add(String(name));
          return Reflect.get(target, name);
        },
        ownKeys(target) {
          for (const name of Object.keys(target)) heeded.add(name);
          return Reflect.ownKeys(target);
        },
      })
    : sent;
