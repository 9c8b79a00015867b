/**
 * The fields that a call knows. A record names the fields within one: `{ details: ['itemNum', 'itemQty'] }`. Where the
 * app always sends the same value, this stands behind the name: "dateType=审核时间".
 */
export type KnownFields = readonly (string | { readonly [name: string]: KnownFields })[];

export type NameOf<Names extends KnownFields> = Names[number] extends infer Name
  ? Name extends `${infer Field}=${string}`
    ? Field
    : Name extends string
      ? Name
      : keyof Name & string
  : never;

/** Requests with unknown fields, a line each. They fail the test that sent them. */
export const refusedFields: string[] = [];

const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';

/** Returns what was sent and the call doesn't know, such as "dateForm", "details.itemUseQtty" or "dateType=制单时间". */
export function unknownFields(sent: unknown, known: KnownFields, within = ''): string[] {
  // All lines of a document have the same fields, so each unknown name is returned once.
  if (Array.isArray(sent)) return [...new Set(sent.flatMap((each) => unknownFields(each, known, within)))];
  if (!isRecord(sent)) return [];
  const inner = new Map(known.flatMap((field) => (typeof field === 'string' ? [] : Object.entries(field))));
  return Object.entries(sent).flatMap(([name, value]) => {
    if (inner.has(name)) return unknownFields(value, inner.get(name)!, `${within}${name}.`);
    if (known.includes(name) || known.includes(`${name}=${value}`)) return [];
    const isFixed = known.some((field) => typeof field === 'string' && field.startsWith(`${name}=`));
    return within + (isFixed ? `${name}=${value}` : name);
  });
}

/** Returns the fields that always have the same value, so that answers needn't look at them. */
export const fixedFields = (known: KnownFields): string[] =>
  known.flatMap((field) => {
    if (typeof field === 'string') return field.includes('=') ? field.split('=')[0]! : [];
    return Object.entries(field).flatMap(([name, inner]) => (fixedFields(inner).length === inner.length ? name : []));
  });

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
