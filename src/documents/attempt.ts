import type { Attempt } from '#/services/documents/orderFields';
import { serverNow } from '#/services/http/serverClock';
import { uuid } from '#/services/platform/uuid';

/** Reads and writes one member of a document. */
export interface Field<Doc, Value> {
  get: (doc: Doc) => Value | undefined;
  set: (doc: Doc, value: Value | undefined) => Doc;
}

/** A member of the document's state itself. */
export const member = <Doc extends object, Key extends keyof Doc>(key: Key): Field<Doc, NonNullable<Doc[Key]>> => ({
  get: (doc) => doc[key] ?? undefined,
  set: (doc, value) => ({ ...doc, [key]: value }),
});

/** A member of the header record that most drafts hold as `order`. */
export const inOrder = <Doc extends { order: object }, Key extends keyof Doc['order']>(
  key: Key,
): Field<Doc, NonNullable<Doc['order'][Key]>> => ({
  get: (doc) => (doc.order as Doc['order'])[key] ?? undefined,
  set: (doc, value) => ({ ...doc, order: { ...doc.order, [key]: value } }),
});

/** The numeric id that the back office gives a record, as the number of its document. */
export const idInRecord = <Doc extends { record: object }, Key extends keyof Doc['record']>(
  key: Key,
): Field<Doc, string> => ({
  get(doc) {
    const id = (doc.record as Doc['record'])[key];
    return id ? String(id) : undefined;
  },
  set: (doc, id) => ({ ...doc, record: { ...doc.record, [key]: Number(id) || undefined } }),
});

/** The field for the note of the last try: in `order`, if there is one, so that a new draft starts without it. */
export const attemptIn = <Doc>(state: Doc): Field<Doc, Attempt> =>
  ('order' in (state as object)
    ? inOrder<{ order: { attempt?: Attempt } }, 'attempt'>('attempt')
    : member<{ attempt?: Attempt }, 'attempt'>('attempt')) as unknown as Field<Doc, Attempt>;

/** Whether the document may be stored by now: its last save has worked, or got no reply. */
export const mayBeStored = <Doc>(state: Doc): boolean =>
  ['sent', 'saved'].includes(attemptIn(state).get(state)?.state ?? '');

/** Sorts members: a record that was read from the device has them in another order than when it was written. */
function inFixedOrder(_: string, value: unknown): unknown {
  if (value instanceof Map) return [...value];
  if (!value || typeof value !== 'object' || Array.isArray(value)) return value;
  const members = value as Record<string, unknown>;
  const sorted: Record<string, unknown> = {};
  for (const key of Object.keys(members).sort()) sorted[key] = members[key];
  return sorted;
}

/** A short mark of the contents of a record: equal for equal contents. Members of the names in `apart` don't count. */
export function markOf(record: unknown, apart: readonly string[] = []): string {
  const text =
    JSON.stringify(record, (name, value) => (apart.includes(name) ? undefined : inFixedOrder(name, value))) ?? '';
  let one = 0xdeadbeef;
  let two = 0x41c6ce57;
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i);
    one = Math.imul(one ^ code, 2654435761);
    two = Math.imul(two ^ code, 1597334677);
  }
  return `${text.length.toString(36)}-${(one >>> 0).toString(36)}-${(two >>> 0).toString(36)}`;
}

/** The note for the next request. Other contents, or no audit, go out under an old request id to bring its number back. */
export function nextAttempt(
  before: Attempt | undefined,
  { contents, audit, recalls }: { contents: string; audit: boolean; recalls: boolean },
): Attempt {
  const next: Attempt = { id: uuid(), at: serverNow(), audit, contents, state: 'sent' };
  if (!before || before.state === 'saved') return next;
  if (recalls) return { ...next, id: before.id, audit: before.audit, contents: '' };
  if (before.contents !== contents) return next;
  return { ...next, id: before.id, arrived: before.audit === audit ? before.arrived : undefined };
}
