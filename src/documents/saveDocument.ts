import { type Field, markOf, nextAttempt } from '#/documents/attempt';
import type { DocumentStore } from '#/documents/documentStore';
import { markStored } from '#/documents/openDocument';
import type { Attempt } from '#/services/documents/orderFields';
import { isTimedOut } from '#/services/http/isTimedOut';
import { RequestError } from '#/services/http/reply';
import { toState, toStored } from '#/services/session/slice';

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
export type DocumentCheck<Doc, How = Press> = (doc: Doc, how: How) => Verdict<Doc> | Promise<Verdict<Doc>>;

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
  checks: readonly DocumentCheck<Doc, How>[];
  send: (doc: Doc, how: How, progress: Progress) => Promise<Reply>;
  /** Some replies mean that nothing was saved, or ask something. */
  judge?: (reply: Reply, doc: Doc, how: How) => Verdict<Doc> | Promise<Verdict<Doc>>;
  numberIn?: (reply: Reply) => string | undefined;
  /**
   * For kinds without a request id: the numbers of all records that look like this new one, as it is sent. Called before a
   * try, and again after one without a reply: what has come in between was made by it. Rejects where that can't be told,
   * and the user is asked.
   */
  find?: (sent: Doc) => Promise<readonly string[]>;
  /**
   * Reads whether a record that has come in between holds what was sent, for kinds whose lists don't tell: a colleague may
   * have made a similar one. Where none does, the user is asked.
   */
  holds?: (number: string, sent: Doc) => Promise<boolean>;
  /** For kinds whose audit is a call of its own: `send` only saves, and the number stays when the audit is refused. */
  audit?: (number: string, doc: Doc) => Promise<unknown>;
  /** What was saved can't be changed: a second save would make a second document. */
  savesOnce?: boolean;
  /** Asked when a save or an audit is refused after an audit without a reply. */
  isAudited?: (doc: Doc) => Promise<boolean>;
  /** Stores what belongs to the document but travels apart, such as pictures. False, or an error, is a failure. */
  follow?: (number: string, doc: Doc) => Promise<unknown>;
  /** Reads what a lost reply has said, for kinds whose reply asks for something, such as a payment. */
  recall?: (number: string, doc: Doc) => Promise<Reply | undefined>;
  /** What somebody must hear who has left while it was saved. False where "单据已保存" says it all. */
  onLeft?: (saved: Saved<Doc, Reply, How>) => boolean;
  /** The member that `follow` stores. */
  apart?: Pick<Field<Doc, undefined>, 'set'>;
  /** What a saved draft becomes: the initial state of its slice unless given. */
  cleared?: (doc: Doc) => Doc;
}

export interface Saved<Doc, Reply, How extends Press = Press> {
  doc: Doc;
  /** Empty where the document has none. */
  number: string;
  /**
   * `audit` says whether the document is audited now: also where an earlier press has done it, and not where an earlier
   * save can't be changed any more.
   */
  how: How;
  /** Absent when an earlier save turned out to have succeeded, its reply is lost, and the kind can't recall it. */
  reply?: Reply;
  /** Clears the draft. Does nothing where another document has taken its place, or where it was changed since. */
  clear: () => void;
}

/** What a save has to tell or to ask. */
export interface SaveTalk {
  say: (text: string) => void;
  /** The reply of the last save is missing, and a second save might make a second document. */
  saveAgain: () => Promise<boolean>;
  /** An earlier try has stored the document for good; what was changed since can't be saved. True drops the changes. */
  dropChanges: (number: string) => Promise<boolean>;
}

/** The document is stored, but not all that belongs to it. */
export class FollowError extends Error {}

/**
 * Ends a save or a step without a word: the user has thought better of it, or an earlier try has taken it already. What
 * has become of the record is there to see.
 */
export class Stopped extends Error {}

/** The reply was lost, or the server broke on the way: the save may have been carried out. */
export const isUnanswered = (error: unknown): boolean =>
  error instanceof RequestError && (!error.response || error.response.status >= 500);

/** "end" leaves the document as it is. */
type Checked<Doc> = { doc: Doc; next: 'goOn' | 'again' | 'stop' | 'end' };

/** What a verdict means for the document at hand. */
function resultOf<Doc>(verdict: Verdict<Doc>, doc: Doc, say: SaveTalk['say']): Checked<Doc> {
  if (typeof verdict === 'object') return verdict;
  if (typeof verdict === 'string') say(verdict);
  return { doc, next: verdict === undefined || verdict === true ? 'goOn' : 'end' };
}

/** Makes the checks in their order, until one doesn't let the document pass. */
export async function passChecks<Doc, How>(
  checks: readonly DocumentCheck<Doc, How>[],
  doc: Doc,
  how: How,
  say: SaveTalk['say'],
): Promise<Checked<Doc>> {
  let checked: Checked<Doc> = { doc, next: 'goOn' };
  for (const check of checks) {
    checked = resultOf(await check(checked.doc, how), checked.doc, say);
    if (checked.next !== 'goOn') break;
  }
  return checked;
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
  type Outcome = Checked<Doc> | { saved: Saved<Doc, Reply, How> };
  /** How the document itself is sent. */
  const sent: How = kind.audit ? { ...how, audit: false } : how;
  const numberOf = (doc: Doc): string => kind.number?.get(doc) ?? '';
  const numbered = (doc: Doc, number: string | undefined): Doc =>
    number && kind.number ? kind.number.set(doc, number) : doc;
  const lastAttempt = () => kind.attempt.get(document.get());
  /** As the device keeps them: what it doesn't keep is no change when it is gone after a restart. */
  const contentsOf = (doc: Doc): string => {
    const contents = [kind.number, kind.requestId, kind.attempt, kind.apart].reduce(
      (rest, field) => (field ? field.set(rest, undefined) : rest),
      doc,
    );
    return markOf(toStored(document.slice, contents));
  };
  /** Writes only while the document still holds the note: somebody may have begun another one meanwhile. */
  const update = (note: Attempt, change: (doc: Doc) => Doc) => {
    if (lastAttempt()?.id === note.id) document.set(change(document.get()));
  };

  /** The records that have come since a try, and those of them that hold what was sent. */
  async function comeSince({ doc, others }: NonNullable<Attempt['sought']>) {
    const tried = toState(document.slice, doc) as Doc;
    const since = (await kind.find?.(tried))?.filter((number) => !others.includes(number)) ?? [];
    const holds = await Promise.all(since.map((number) => kind.holds?.(number, tried).catch(() => false) ?? true));
    return { since, made: since.filter((_, i) => holds[i]) };
  }
  /** Finds out what a try without a reply has made, where the kind can look for it. */
  async function lookBack(): Promise<void> {
    const last = lastAttempt();
    if (!kind.find || last?.state !== 'sent' || !last.sought || numberOf(document.get())) return;
    const found = await comeSince(last.sought).catch(() => undefined);
    if (!found || (!found.since.length && last.isSlow)) return;
    const { since, made } = found;
    if (since.length && made.length !== 1) return;
    const state = made.length ? 'saved' : 'refused';
    update(last, (now) => kind.attempt.set(numbered(now, made[0]), { ...last, state }));
  }

  async function finish(doc: Doc, reply?: Reply, isAudited = sent.audit): Promise<Saved<Doc, Reply, How>> {
    const number = numberOf(doc);
    if (kind.follow && (await kind.follow(number, doc)) === false) throw new FollowError();
    if (kind.audit && how.audit && !isAudited) {
      // Whatever becomes of the audit, there is nothing to lose any more.
      markStored(document);
      await auditSaved(number, doc);
    }
    const stored = lastAttempt();
    if (stored) replies.delete(stored.id);
    const clear = () => {
      const now = document.get();
      const isSame = stored && lastAttempt()?.id === stored.id && contentsOf(now) === stored.contents;
      if (isSame) document.set(kind.cleared?.(now) ?? document.slice.initialState);
    };
    const said = reply ?? (await kind.recall?.(number, doc).catch(() => undefined));
    return { doc, number, how: { ...how, audit: isAudited || (!!kind.audit && how.audit) }, reply: said, clear };
  }
  /** The audit that is a call of its own. One without a reply counts as soon as the next is refused. */
  async function auditSaved(number: string, doc: Doc): Promise<void> {
    const note = lastAttempt();
    if (note) update(note, (now) => kind.attempt.set(now, { ...note, mayBeAudited: true }));
    await document.flush().catch(() => {});
    try {
      await kind.audit?.(number, doc);
    } catch (error) {
      if (isUnanswered(error)) throw error;
      if (note?.mayBeAudited && (await kind.isAudited?.(doc).catch(() => false))) return;
      if (note) update(note, (now) => kind.attempt.set(now, note));
      throw error;
    }
  }
  /** An earlier try has audited the document. */
  const finishAudited = (doc: Doc, contents: string) => {
    const note = lastAttempt();
    if (note) update(note, (now) => kind.attempt.set(now, { ...note, contents, audit: true, state: 'saved' }));
    return finish(doc, undefined, true);
  };

  /** Sends the document once. Resolves to the judged reply, or to "audited" when an earlier try had audited it. */
  async function post(doc: Doc, contents: string, given: How): Promise<(Checked<Doc> & { reply: Reply }) | 'audited'> {
    const before = lastAttempt();
    const others = numberOf(doc) ? undefined : await kind.find?.(doc).catch(() => undefined);
    const tried = toStored(document.slice, kind.attempt.set(doc, undefined));
    const note: Attempt = {
      ...nextAttempt(before, { contents, audit: given.audit, hasNumber: !!numberOf(doc) }),
      sought: others && { doc: tried, others: [...others] },
    };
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
      if (isTimedOut(error)) update(note, (now) => kind.attempt.set(now, { ...note, isSlow: true }));
      if (isUnanswered(error)) throw error;
      if (note.mayBeAudited && numberOf(doc) && (await kind.isAudited?.(doc).catch(() => false))) return 'audited';
      refused();
      throw error;
    }
    const verdict = await kind.judge?.(reply, doc, given);
    const judged = resultOf(verdict, doc, talk.say);
    if (judged.next !== 'goOn') {
      refused();
      return { ...judged, reply };
    }
    const number = kind.numberIn?.(reply) || numberOf(doc);
    update(note, (now) => numbered(kind.attempt.set(now, { ...note, state: 'saved' }), number));
    replies.set(note.id, reply);
    return { doc: numbered(judged.doc, number), next: 'goOn', reply };
  }

  /** Sends the document as it has to be after the last try. Resolves to the result, or to what a reply has asked for. */
  async function sendAll(checked: Doc, contents: string, last: Attempt | undefined): Promise<Outcome> {
    let doc = checked;
    if (kind.savesOnce && last?.state === 'saved') {
      if (last.contents !== contents && !(await talk.dropChanges(numberOf(doc)))) return { doc, next: 'end' };
      update(last, (now) => kind.attempt.set(now, { ...last, contents }));
      return { saved: await finish(doc, replies.get(last.id) as Reply | undefined, last.audit) };
    }
    const isOpen = last?.state === 'sent' && !numberOf(doc);
    const isRetry = isOpen && last.contents === contents && last.audit === sent.audit;
    if (isOpen && (!kind.requestId || (!isRetry && !kind.numberIn))) {
      if (!(await talk.saveAgain())) return { doc, next: 'end' };
      document.set(kind.attempt.set(document.get(), undefined));
    } else if (isOpen && !isRetry) {
      // The old request id brings the number back. The old contents must not be audited.
      const found = await post(doc, contents, { ...sent, audit: false });
      if (found === 'audited') return { saved: await finishAudited(doc, contents) };
      if (found.next !== 'goOn') return found;
      doc = found.doc;
      if (last.contents === contents && !sent.audit) return { saved: await finish(doc, found.reply) };
    }

    const outcome = await post(doc, contents, sent);
    if (outcome === 'audited') {
      const isSame = last?.contents === contents;
      if (!isSame && !(await talk.dropChanges(numberOf(doc)))) return { doc, next: 'end' };
      return { saved: await finishAudited(doc, contents) };
    }
    return outcome.next === 'goOn' ? { saved: await finish(outcome.doc, outcome.reply) } : outcome;
  }

  for (;;) {
    await lookBack();
    // What the user sees, not what the checks fill in.
    const seen = document.get();
    const contents = contentsOf(seen);
    const last = lastAttempt();
    if (last?.state === 'saved' && last.contents === contents && (last.audit || !how.audit))
      return finish(seen, replies.get(last.id) as Reply | undefined, last.audit);

    const checked = await passChecks(kind.checks, seen, how, talk.say);
    const outcome: Outcome = checked.next === 'goOn' ? await sendAll(checked.doc, contents, last) : checked;
    if ('saved' in outcome) return outcome.saved;
    if (outcome.next === 'end') return undefined;
    document.set(kind.attempt.set(outcome.doc, lastAttempt()));
    if (outcome.next === 'stop') return undefined;
  }
}
