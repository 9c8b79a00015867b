import { attemptIn, type Field, markOf, nextAttempt } from '#/documents/attempt';
import type { DocumentStore } from '#/documents/documentStore';
import { noteTry, tryName } from '#/documents/lostReply';
import { isOpened, lacksChanges } from '#/documents/openDocument';
import type { Checked } from '#/documents/passChecks';
import { holdsTyped, LIVE } from '#/documents/readings';
import type { Press, SavedKind } from '#/documents/savedKind';
import type { Attempt } from '#/services/documents/orderFields';
import { isUnanswered } from '#/services/http/reply';
import { toState, toStored } from '#/services/session/slice';

/** A save on its way. Each step takes it, and returns it with its new state. */
export interface Save<Doc> {
  kind: SavedKind<Doc, unknown>;
  /** The document on the screen. */
  document: DocumentStore<Doc>;
  /** The press that started the save. */
  how: Press;
  /** How the document itself is sent: its audit may be a call of its own. */
  sentHow: Press;
  /** The mark of the document at the press. */
  contents: string;
  /** How many records it makes. */
  pieces: number;
  /** What is sent. The checks may fill in more than the screen shows. */
  doc: Doc;
  /** The last try, as `attempt` notes it in the document. */
  last: Attempt;
  attempt: Field<Doc, Attempt>;
  isChecked: boolean;
  /** The user has agreed to another try. */
  isAgreed: boolean;
  /** Marks what people have typed into the record that this save is about to change. */
  seen?: string;
  /** The verdict of a check or a reply that has stopped the save. */
  objection?: Checked<Doc>;
}

/** Marks the contents of a document, without fields that the device doesn't keep: a restart is no change. */
export function contentsOf<Doc>(
  { number, requestId, attempt, apart }: SavedKind<Doc, unknown>,
  { slice, get }: DocumentStore<Doc>,
): string {
  const contents = [number, requestId, attempt ?? attemptIn(get()), apart].reduce(
    (rest, field) => (field ? field.set(rest, undefined) : rest),
    get(),
  );
  return markOf(toStored(slice, contents), LIVE);
}

/** Returns a save at the moment of the press. The document holds the note of the last one. */
export function newSave<Doc>(kind: SavedKind<Doc, unknown>, document: DocumentStore<Doc>, how: Press): Save<Doc> {
  const { attempt = attemptIn(document.get()) } = kind;
  const sentHow = kind.audit ? { ...how, audit: false } : how;
  const contents = contentsOf(kind, document);
  if (!attempt.get(document.get())) {
    // Adds a note before the checks: a document that replaces this one meanwhile is recognised by its other note.
    const unsent = nextAttempt(undefined, { contents, audit: sentHow.audit, recalls: false });
    document.set(attempt.set(document.get(), { ...unsent, state: 'refused' }));
  }
  const doc = document.get();
  const pieces = kind.pieces?.(doc) ?? 1;
  const last = attempt.get(doc)!;
  return { kind, document, how, sentHow, contents, pieces, doc, last, attempt, isChecked: false, isAgreed: false };
}

/** Empty while the document has no number. */
export const numberOf = <Doc>({ kind, doc }: Save<Doc>): string => kind.number?.get(doc) ?? '';

const numbered = <Doc>({ number: field }: SavedKind<Doc, unknown>, doc: Doc, number?: string): Doc =>
  number && field ? field.set(doc, number) : doc;

/**
 * Notes the last try and the number that it has brought in the document, unless another document has replaced it. While
 * the reply is missing, equal documents find the note, too.
 */
export function note<Doc>(save: Save<Doc>, last: Attempt, number?: string): Save<Doc> {
  const { kind, document, attempt } = save;
  const shown = document.get();
  if (attempt.get(shown)?.id === save.last.id) document.set(attempt.set(numbered(kind, shown, number), last));
  const noted = { ...save, doc: numbered(kind, save.doc, number), last };
  noteTry(tryName(document, save.last.contents), undefined);
  const isOpen = last.state === 'sent' && !numberOf(noted) && last.contents;
  if (isOpen) noteTry(tryName(document, last.contents), last);
  return noted;
}

/** The document as the last try has sent it, if noted. Fields that the device doesn't keep are as they are now. */
export const sentBy = <Doc>({ document: { slice, get }, last }: Save<Doc>, tried = last.tried): Doc | undefined =>
  tried && { ...get(), ...(toState(slice, tried) as Doc) };

/** Whether the last try was an audit under a number, and got no reply. */
export const isAuditOpen = <Doc>(save: Save<Doc>): boolean =>
  !!numberOf(save) && save.last.state === 'sent' && save.last.audit;

/**
 * Whether the last try was an audit that has worked. Undefined where the record can't tell. Fails while it can't be
 * read.
 */
export async function hasAudited<Doc>({ kind, doc, last }: Save<Doc>, number: string): Promise<boolean | undefined> {
  if (!last.audit) return false;
  return kind.isAudited?.(numbered(kind, doc, number)).catch((error) => {
    if (isUnanswered(error)) throw error;
    return undefined;
  });
}

/** Whether the record lacks what the last try has sent, because a colleague has changed it since. */
async function lacksSent<Doc>(save: Save<Doc>): Promise<boolean> {
  const { kind, document, doc, last } = save;
  if (isOpened(document)) return lacksChanges(document, sentBy(save));
  const now = last.tried && (await kind.read?.(doc));
  return !!now && !holdsTyped(now, sentBy(save));
}

/**
 * Returns the last try as an audit that has worked, where the document is audited by now: by a try without a reply, or
 * by a colleague after it was saved here. A refusal may be due to that. Undefined where a colleague has audited it
 * without what was sent.
 */
export async function auditFound<Doc>(save: Save<Doc>): Promise<Attempt | undefined> {
  const { kind, doc, last } = save;
  const isOwn = isAuditOpen(save);
  if (!isOwn && !last.made && last.state !== 'saved') return undefined;
  if (!(await kind.isAudited?.(doc).catch(() => false))) return undefined;
  if (isOwn && (await lacksSent(save))) return undefined;
  const isStored = isOwn || last.state === 'saved';
  return { ...last, state: 'saved', audit: true, contents: isStored ? last.contents : '' };
}
