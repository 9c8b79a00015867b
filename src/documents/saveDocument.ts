import { type Field, markOf, nextAttempt } from '#/documents/attempt';
import type { DocumentStore } from '#/documents/documentStore';
import type { Attempt } from '#/services/documents/orderFields';
import { RequestError } from '#/services/http/reply';

/** What the user has pressed. */
export interface Press {
  audit: boolean;
  /** The user was asked already, in words of the screen's own. */
  isAsked?: boolean;
}

/**
 * What a check says. Nothing or true: go on. A text stops the save and is shown, false stops it after the check has said
 * why itself. With a changed document: "goOn" sends it and leaves the one on the screen as it is, "again" writes it back
 * and begins with the first check, "stop" writes it back and ends.
 */
export type Verdict<Doc> = undefined | boolean | string | { doc: Doc; next: 'goOn' | 'again' | 'stop' };
export type Check<Doc, How extends Press = Press> = (doc: Doc, how: How) => Verdict<Doc> | Promise<Verdict<Doc>>;

/** For documents that are sent in parts: an attempt goes on where the last one with the same contents has stopped. */
export interface Progress {
  arrived: number;
  report: (arrived: number) => void;
}

/** How documents of one kind are saved. */
export interface SavedKind<Doc, Reply, How extends Press = Press> {
  /** The document's number. Absent where several documents are saved as one. */
  number?: Field<Doc, string>;
  /** Where the request id is sent; the save alone chooses it. */
  requestId?: Field<Doc, string>;
  attempt: Field<Doc, Attempt>;
  /** Made in their order. Each hands its document to the next, the last one to `send`. */
  checks: readonly Check<Doc, How>[];
  send: (doc: Doc, how: How, progress: Progress) => Promise<Reply>;
  /** Some replies mean that nothing was saved, or ask something. */
  judge?: (reply: Reply, doc: Doc, how: How) => Verdict<Doc> | Promise<Verdict<Doc>>;
  numberIn?: (reply: Reply) => string | undefined;
  /** Asked when a save is refused after an audit without a reply. */
  isAudited?: (doc: Doc) => Promise<boolean>;
  /** Stores what belongs to the document but travels apart, such as pictures. False, or an error, is a failure. */
  follow?: (number: string, doc: Doc) => Promise<unknown>;
  /** The member that `follow` stores. */
  apart?: Pick<Field<Doc, undefined>, 'set'>;
  /** What a saved draft becomes: the initial state of its slice unless given. */
  cleared?: (doc: Doc) => Doc;
}

export interface Saved<Doc, Reply, How extends Press = Press> {
  doc: Doc;
  /** Empty where the document has none. */
  number: string;
  how: How;
  /** Absent when an earlier save turned out to have succeeded, and its reply is lost. */
  reply?: Reply;
  /** Clears the draft. Does nothing where another document has taken its place, or where it was changed since. */
  clear: () => void;
}

/** What a save has to tell or to ask. */
export interface SaveTalk {
  say: (text: string) => void;
  /** The reply of the last save is missing, and a second save might make a second document. */
  saveAgain: () => Promise<boolean>;
  /** The document was audited by an earlier try; what was changed since can't be saved. True drops the changes. */
  dropChanges: (number: string) => Promise<boolean>;
}

/** The document is stored, but not all that belongs to it. */
export class FollowError extends Error {}

/** The reply was lost, or the server broke on the way: the save may have been carried out. */
export const isUnanswered = (error: unknown): boolean =>
  error instanceof RequestError && (!error.response || error.response.status >= 500);

/** "end" leaves the document as it is. */
type Step<Doc> = { doc: Doc; next: 'goOn' | 'again' | 'stop' | 'end' };

/** What a verdict means for the document at hand. */
function stepOf<Doc>(verdict: Verdict<Doc>, doc: Doc, say: SaveTalk['say']): Step<Doc> {
  if (typeof verdict === 'object') return verdict;
  if (typeof verdict === 'string') say(verdict);
  return { doc, next: verdict === undefined || verdict === true ? 'goOn' : 'end' };
}

/** Replies to saves whose pictures are still missing, by the ids of their attempts: they may ask for a payment. */
const replies = new Map<string, unknown>();

/**
 * Saves a document so that there is one of it, whatever happens to the replies and to the app. Resolves to nothing when
 * a check or the user has stopped it, and rejects when it failed; the next press goes on where this one ended.
 */
export async function saveDocument<Doc, Reply, How extends Press = Press>(
  kind: SavedKind<Doc, Reply, How>,
  document: DocumentStore<Doc>,
  how: How,
  talk: SaveTalk,
): Promise<Saved<Doc, Reply, How> | undefined> {
  type Outcome = Step<Doc> | { saved: Saved<Doc, Reply, How> };
  const numberOf = (doc: Doc): string => kind.number?.get(doc) ?? '';
  const lastAttempt = () => kind.attempt.get(document.get());
  const contentsOf = (doc: Doc): string =>
    markOf(
      [kind.number, kind.requestId, kind.attempt, kind.apart].reduce(
        (rest, field) => (field ? field.set(rest, undefined) : rest),
        doc,
      ),
    );
  /** Writes only while the document still holds the note: somebody may have begun another one meanwhile. */
  const update = (note: Attempt, change: (doc: Doc) => Doc) => {
    if (lastAttempt()?.id === note.id) document.set(change(document.get()));
  };

  async function finish(doc: Doc, reply?: Reply): Promise<Saved<Doc, Reply, How>> {
    const number = numberOf(doc);
    if (kind.follow && (await kind.follow(number, doc)) === false) throw new FollowError();
    const stored = lastAttempt();
    if (stored) replies.delete(stored.id);
    const clear = () => {
      const now = document.get();
      const isSame = stored && lastAttempt()?.id === stored.id && contentsOf(now) === stored.contents;
      if (isSame) document.set(kind.cleared?.(now) ?? document.slice.initialState);
    };
    return { doc, number, how, reply, clear };
  }
  /** An earlier try has stored the document. */
  const finishStored = (doc: Doc, contents: string) => {
    const note = lastAttempt();
    if (note) update(note, (now) => kind.attempt.set(now, { ...note, contents, audit: how.audit, state: 'saved' }));
    return finish(doc);
  };

  /** Sends the document once. Resolves to the judged reply, or to "audited" when an earlier try had audited it. */
  async function post(doc: Doc, contents: string, given: How): Promise<(Step<Doc> & { reply: Reply }) | 'audited'> {
    const before = lastAttempt();
    const note = nextAttempt(before, { contents, audit: given.audit, hasNumber: !!numberOf(doc) });
    // On the device before it is on its way: the app may end at any moment. A refusal was shown by then.
    document.set(kind.attempt.set(document.get(), note));
    await document.flush().catch(() => {});
    const refused = () => {
      const isOpen = before?.state === 'sent';
      update(note, (now) => kind.attempt.set(now, isOpen ? before : { ...note, state: 'refused' }));
    };
    let reply: Reply;
    try {
      reply = await kind.send(kind.requestId ? kind.requestId.set(doc, note.id) : doc, given, {
        arrived: note.arrived ?? 0,
        report: (arrived) => update(note, (now) => kind.attempt.set(now, { ...note, arrived })),
      });
    } catch (error) {
      if (isUnanswered(error)) throw error;
      if (note.mayBeAudited && numberOf(doc) && (await kind.isAudited?.(doc).catch(() => false))) return 'audited';
      refused();
      throw error;
    }
    const verdict = await kind.judge?.(reply, doc, given);
    const step = stepOf(verdict, doc, talk.say);
    if (step.next !== 'goOn') {
      refused();
      return { ...step, reply };
    }
    const number = kind.numberIn?.(reply) || numberOf(doc);
    const numbered = (one: Doc) => (number && kind.number ? kind.number.set(one, number) : one);
    update(note, (now) => numbered(kind.attempt.set(now, { ...note, state: 'saved' })));
    replies.set(note.id, reply);
    return { doc: numbered(step.doc), next: 'goOn', reply };
  }

  /** Sends the document as it has to be after the last try. Resolves to the result, or to what a reply has asked for. */
  async function sendAll(checked: Doc, contents: string, last: Attempt | undefined): Promise<Outcome> {
    let doc = checked;
    const isOpen = last?.state === 'sent' && !numberOf(doc);
    const isRetry = isOpen && last.contents === contents && last.audit === how.audit;
    if (isOpen && (!kind.requestId || (!isRetry && !kind.numberIn))) {
      if (!(await talk.saveAgain())) return { doc, next: 'end' };
      document.set(kind.attempt.set(document.get(), undefined));
    } else if (isOpen && !isRetry) {
      // The old request id brings the number back. The old contents must not be audited.
      const found = await post(doc, contents, { ...how, audit: false });
      if (found === 'audited') return { saved: await finishStored(doc, contents) };
      if (found.next !== 'goOn') return found;
      doc = found.doc;
      if (last.contents === contents && !how.audit) return { saved: await finish(doc, found.reply) };
    }

    const outcome = await post(doc, contents, how);
    if (outcome === 'audited') {
      const isSame = last?.contents === contents;
      if (!isSame && !(await talk.dropChanges(numberOf(doc)))) return { doc, next: 'end' };
      return { saved: await finishStored(doc, contents) };
    }
    return outcome.next === 'goOn' ? { saved: await finish(outcome.doc, outcome.reply) } : outcome;
  }

  for (;;) {
    // What the user sees, not what the checks fill in.
    const seen = document.get();
    const contents = contentsOf(seen);
    const last = lastAttempt();
    if (last?.state === 'saved' && last.contents === contents && last.audit === how.audit)
      return finish(seen, replies.get(last.id) as Reply | undefined);

    let step: Step<Doc> = { doc: seen, next: 'goOn' };
    for (const check of kind.checks) {
      step = stepOf(await check(step.doc, how), step.doc, talk.say);
      if (step.next !== 'goOn') break;
    }
    const outcome: Outcome = step.next === 'goOn' ? await sendAll(step.doc, contents, last) : step;
    if ('saved' in outcome) return outcome.saved;
    if (outcome.next === 'end') return undefined;
    document.set(kind.attempt.set(outcome.doc, lastAttempt()));
    if (outcome.next === 'stop') return undefined;
  }
}
