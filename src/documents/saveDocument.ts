import { ownAmong } from '#/documents/alike';
import { attemptIn, markOf, nextAttempt } from '#/documents/attempt';
import type { DocumentStore } from '#/documents/documentStore';
import { isOver, lookSoon, nextMove, noteTry, openTry } from '#/documents/lostReply';
import { isChangedSince, markStored } from '#/documents/openDocument';
import type { DocumentCheck, Press, Saved, SavedKind, Verdict } from '#/documents/savedKind';
import { isMissing, takeOnce } from '#/documents/takeOnce';
import type { Attempt } from '#/services/documents/orderFields';
import { isUnanswered, RequestError, unreadable } from '#/services/http/reply';
import { serverNow } from '#/services/http/serverClock';
import { flushState } from '#/services/session/session';
import { toState, toStored } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/** What a save has to tell or to ask. */
export interface SaveTalk {
  say: (text: string) => void;
  /** A second save might make a second document: an equal one `isSaved`, or the reply of the last save is missing. */
  saveAgain: (isSaved: boolean) => Promise<boolean>;
  /** An earlier try has stored the document for good; what was changed since can't be saved. True drops the changes. */
  dropChanges: (number: string) => Promise<boolean>;
}

/** The document is stored, but not all that belongs to it. */
export class FollowError extends Error {}

/** What differs between the lines of two documents with the same goods, although nobody has typed it. */
const UNTYPED = ['orderDetailNum', 'itemInventoryQty'];

/** "end" leaves the document as it is. What a refusal `says` is still to be shown. */
type Checked<Doc> = { doc: Doc; next: 'goOn' | 'again' | 'stop' | 'end'; says?: string };

/** What a verdict means for the document at hand. */
function resultOf<Doc>(verdict: Verdict<Doc>, doc: Doc): Checked<Doc> {
  if (typeof verdict === 'object') return verdict;
  if (typeof verdict === 'string') return { doc, next: 'end', says: verdict };
  return { doc, next: verdict === false ? 'end' : 'goOn' };
}

/** Makes the checks in their order, until one doesn't let the document pass. */
export async function passChecks<Doc, How>(
  checks: readonly DocumentCheck<Doc, How>[],
  doc: Doc,
  how: How,
): Promise<Checked<Doc>> {
  let checked: Checked<Doc> = { doc, next: 'goOn' };
  for (const check of checks) {
    checked = resultOf(await check(checked.doc, how), checked.doc);
    if (checked.next !== 'goOn') break;
  }
  return checked;
}

/** Names a try on the device: equal documents of one kind share it. */
export const tryName = ({ slice }: { slice: { key: string } }, contents: string): string => `${slice.key}/${contents}`;

/** Some records never tell what has made them. A list that can't be read may be read a moment later. */
function untold(error: unknown): undefined {
  if (error instanceof RequestError) throw error;
}

/**
 * The record that a try has made. Empty without one, undefined where nothing tells. `doc` stands for what was sent where the
 * try hasn't kept it.
 */
export async function madeBy<Doc, Reply, How extends Press>(
  { find, pieces }: SavedKind<Doc, Reply, How>,
  { slice }: Pick<DocumentStore<Doc>, 'slice'>,
  { tried, others, at }: Attempt,
  doc: Doc,
): Promise<string | undefined> {
  const sent = tried ? (toState(slice, tried) as Doc) : doc;
  if (!others || !find) return undefined;
  const made = await find(sent, at)
    .then((alike) => ownAmong(alike, others))
    .catch(untold);
  return made && (!made.length || made.length === (pieces?.(sent) ?? 1)) ? made.join() : undefined;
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
  const { attempt = attemptIn(document.get()) } = kind;
  /** How the document itself is sent. */
  const sent: How = kind.audit ? { ...how, audit: false } : how;
  const numberOf = (state: Doc): string => kind.number?.get(state) ?? '';
  const numbered = (state: Doc, number?: string): Doc =>
    number && kind.number ? kind.number.set(state, number) : state;
  /** As the device keeps them: what it doesn't keep is no change when it is gone after a restart. */
  const contentsOf = (state: Doc): string => {
    const contents = [kind.number, kind.requestId, attempt, kind.apart].reduce(
      (rest, field) => (field ? field.set(rest, undefined) : rest),
      state,
    );
    return markOf(toStored(document.slice, contents), UNTYPED);
  };

  const contents = contentsOf(document.get());
  const nameOf = (of: string) => tryName(document, of);
  // A document that takes the place of this one while the checks are made doesn't have its note.
  const unsent: Attempt = {
    ...nextAttempt(undefined, { contents, audit: sent.audit, recalls: false }),
    state: 'refused',
  };
  if (!attempt.get(document.get())) document.set(attempt.set(document.get(), unsent));
  /** What is sent: the checks may fill in more than the user sees. */
  let doc = document.get();
  let last = attempt.get(doc);
  let isChecked = false;
  let isAgreed = false;

  /** Notes how the save stands, unless somebody has begun another document meanwhile. */
  const note = (next: Attempt, number?: string) => {
    const now = document.get();
    if (attempt.get(now)?.id === last?.id) document.set(attempt.set(numbered(now, number), next));
    if (last) noteTry(nameOf(last.contents), undefined);
    doc = numbered(doc, number);
    last = next;
    const isOpen = next.state === 'sent' && !numberOf(doc) && next.contents;
    if (isOpen) noteTry(nameOf(next.contents), { ...next, tried: undefined } as Attempt);
  };
  const noteSaved = (by: Attempt, number: string) =>
    note({ ...by, state: 'saved', made: numberOf(doc) ? by.made : number }, number);
  /** Shows what a check or a reply says, and has made of the document, and begins again where it asks for that. */
  const heed = ({ doc: changed, next, says }: Checked<Doc>) => {
    if (says) talk.say(says);
    if (next === 'end') return undefined;
    document.set(attempt.set(changed, attempt.get(document.get())));
    return next === 'again' ? saveDocument(kind, document, how, talk) : undefined;
  };

  const isAudited = async (number?: string): Promise<boolean> =>
    !!(await kind.isAudited?.(numbered(doc, number)).catch(() => false));
  /** Whether an audit under this number that got no reply has worked. What is refused after it may be its own work. */
  const hasAudited = async (by: Attempt | undefined): Promise<boolean> =>
    !!numberOf(doc) && by?.state === 'sent' && by.audit && (await isAudited());

  /**
   * Sends the document once, or recalls its number: the old contents must not be audited. Resolves to what the reply has
   * asked for, if anything.
   */
  async function send(recalls: boolean): Promise<Checked<Doc> | undefined> {
    const given: How = recalls ? { ...sent, audit: false } : sent;
    const before = attempt.get(document.get());
    // Without this nobody could tell afterwards what was made, so nothing is sent while it can't be read.
    const alike = numberOf(doc) ? undefined : await kind.find?.(doc).catch(untold);
    const others = alike?.map(({ number }) => number);
    const next = nextAttempt(last, { contents, audit: sent.audit, recalls });
    const tried = kind.find && toStored(document.slice, attempt.set(doc, undefined));
    note({ ...next, others, tried, made: last?.made });
    // On the device before it is on its way: the app may end at any moment.
    await flushState().catch(() => {});
    const refused = () =>
      note(before?.state === 'sent' ? before : { ...last!, state: 'refused', tried: before?.tried });
    let reply: Reply;
    try {
      reply = await kind.send(kind.requestId ? kind.requestId.set(doc, next.id) : doc, given, {
        arrived: next.arrived ?? 0,
        report: (arrived) => note({ ...last!, arrived }),
      });
    } catch (error) {
      const isLost = isUnanswered(error);
      if (!isLost && (await hasAudited(before))) return void note({ ...before!, state: 'saved' });
      // Of two audits without a reply nobody knows which one was booked.
      const isMixed = !!numberOf(doc) && before?.state === 'sent' && before.audit && before.contents !== contents;
      if (isLost) note({ ...last!, at: serverNow(), contents: isMixed ? '' : last!.contents });
      else refused();
      throw error;
    }
    const judged = resultOf(await kind.judge?.(reply, doc, given), doc);
    if (judged.next !== 'goOn') {
      // A reply that names no record isn't proof that there is none: the next press looks for it.
      if (!kind.find) refused();
      return judged;
    }
    replies.set(next.id, reply);
    // What some replies don't name is found as after a lost one: the user wants to see it, and may save it again.
    const find = async () => (kind.number && pieces === 1 ? madeBy(kind, document, last!, doc) : undefined);
    const named = reply && kind.numberIn?.(reply);
    const number = String(named || numberOf(judged.doc) || (await find().catch(() => '')) || '');
    // It may not be there at all: the next press looks again.
    if (!reply && !number && kind.numberIn && kind.find) throw new Error(unreadable());
    doc = judged.doc;
    const saved: Attempt = recalls
      ? { ...last!, contents: before!.contents, audit: next.audit && (await isAudited(number)) }
      : last!;
    noteSaved(saved, number);
  }

  /** Somebody may have deleted what an earlier press has made. */
  const isDeleted = async () => !!kind.isAudited && kind.isAudited(doc).then(() => false, isMissing);

  /** The document is stored: what belongs to it follows. */
  async function finish({ id, audit: wasAudit }: Attempt): Promise<Saved<Doc, Reply, How>> {
    const number = numberOf(doc);
    const said = replies.get(id) as Reply | undefined;
    const isRefused = !!said && !!kind.isAuditRefused?.(said);
    // The next press audits.
    if (isRefused) note({ ...last!, audit: false });
    if (kind.follow && (await kind.follow(number, doc)) === false) throw new FollowError();
    const audit = !!kind.audit && how.audit && !wasAudit;
    if (audit) {
      // Whatever becomes of the audit, there is nothing to lose any more.
      markStored(document);
      await takeOnce(kind.audit!(number, doc), async () => !!(await kind.isAudited?.(doc)));
    }
    const reply = said ?? (await kind.recall?.(number, doc).catch(() => undefined));
    replies.delete(id);
    const clear = () => {
      const now = document.get();
      if (attempt.get(now)?.id === id && contentsOf(now) === contents)
        document.set(kind.cleared?.(now) ?? document.slice.initialState);
    };
    return { doc, number, how: { ...how, audit: !isRefused && (wasAudit || audit) }, reply, clear };
  }

  if (last?.made && (last.state === 'refused' || (kind.audit && last.state === 'saved')) && (await isDeleted())) {
    talk.say($t({ defaultMessage: '单据{number}已被删除，再次保存会生成新单据' }, { number: last.made }));
    document.set(attempt.set(kind.number!.set(document.get(), undefined), undefined));
    return undefined;
  }
  // An equal one was sent from an editor that has closed since.
  const asked = openTry<Attempt>(nameOf(contents));
  if (asked && last?.state === 'refused' && !numberOf(doc)) {
    const made = await madeBy(kind, document, asked, doc);
    // The reply has set the clock right. After so long this may be a second one all the same.
    if (!isOver(asked)) note(asked);
    else if (made !== '' && !(await talk.saveAgain(!!made))) return undefined;
    else noteTry(nameOf(contents), undefined);
  }
  const pieces = kind.pieces?.(doc) ?? 1;
  for (;;) {
    const isSame = last?.contents === contents;
    const hasNumber = !!numberOf(doc);
    const hasId = !!kind.requestId && (!!kind.numberIn || (isSame && last?.audit === sent.audit));
    const isLost = last?.state === 'sent' && !hasNumber && !hasId;
    const made = isLost ? await madeBy(kind, document, last!, doc) : undefined;
    const move = nextMove({
      ...{ last: last?.state, age: serverNow() - (last?.at ?? 0), isSame, hasNumber, hasId, isChecked, isAgreed },
      isSeen: made === undefined ? undefined : !!made,
      wasAudit: last?.audit,
      // An audit that is a call of its own follows once the checks have let it pass.
      audit: isChecked ? sent.audit : how.audit,
      isFinal: kind.savesOnce || pieces > 1,
    });
    if (move === 'finish') return finish(last!);
    if (move === 'take') noteSaved(last!, pieces > 1 ? '' : made!);
    else if (move === 'wait') await lookSoon();
    else if (move === 'ask') {
      if (!(await talk.saveAgain(false))) return undefined;
      isAgreed = true;
    } else if (move === 'drop') {
      if (!(await talk.dropChanges(numberOf(doc)))) return undefined;
      note({ ...last!, contents });
    } else if (move === 'check') {
      const checked = await passChecks(kind.checks, doc, how);
      const isPassed = checked.next === 'goOn';
      if ((isPassed ? isSame : checked.says) && (await hasAudited(last))) note({ ...last!, state: 'saved' });
      else if (isPassed) {
        // After a save of one's own nobody can tell whose changes there are.
        if (last?.state === 'refused' && (await isChangedSince(document)))
          throw new Error($t({ defaultMessage: '单据已被他人修改，请核对后再提交' }));
        doc = checked.doc;
        isChecked = true;
      } else return heed(checked);
    } else {
      const asks = await send(move === 'recall');
      if (asks) return heed(asks);
    }
  }
}
