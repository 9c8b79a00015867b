import { changedByBoth } from '#/documents/changedByBoth';
import type { DocumentStore } from '#/documents/documentStore';
import { type Facts, isOver, lookSoon, nextMove, noteTry, openTry, tryName } from '#/documents/lostReply';
import { madeBy } from '#/documents/madeBy';
import { changedBy, isOpened, markStored, readOpened } from '#/documents/openDocument';
import { passChecks } from '#/documents/passChecks';
import { holdsTyped, markOfTyped } from '#/documents/readings';
import { auditFound, contentsOf, hasAudited, newSave, note, numberOf, type Save, sentBy } from '#/documents/save';
import type { Press, Saved, SavedKind } from '#/documents/savedKind';
import { replies, sendDocument } from '#/documents/sendDocument';
import { isMissing, takeOnce } from '#/documents/takeOnce';
import type { Attempt } from '#/services/documents/orderFields';
import { isUnanswered } from '#/services/http/reply';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';

/** The messages and questions of a save. */
export interface SaveTalk {
  say: (text: string) => void;
  /** A second save might make a second document: an equal one `isSaved`, or the reply of the last save is missing. */
  saveAgain: (isSaved: boolean) => Promise<boolean>;
  /** Asks whether to drop the changes: an earlier try has stored the document, and they can't be saved any more. */
  dropChanges: (number: string) => Promise<boolean>;
  /** Asks whether to replace `changes`, which others seem to have made since an earlier press stored the document. */
  replace: (number: string, changes: (string | false)[]) => Promise<boolean>;
}

/** The document is stored, but not all that belongs to it. */
export class FollowError extends Error {}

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
  let save = await begin(newSave(kind as SavedKind<Doc, unknown>, document, how), talk);
  while (save) {
    const facts = await factsOf(save);
    const move = nextMove(facts);
    if (move === 'finish') return finish(save) as Promise<Saved<Doc, Reply, How>>;
    if (move === 'take') save = await noteArrived(save, facts.made);
    else if (move === 'wait') await lookSoon();
    else if (move === 'ask') {
      if (!(await talk.saveAgain(false))) return undefined;
      save = { ...save, isAgreed: true };
    } else if (move === 'drop') {
      if (!(await talk.dropChanges(numberOf(save)))) return undefined;
      save = note(save, { ...save.last, contents: save.contents });
    } else if (move === 'check') save = await meetObjection(await check(save), talk);
    else if (move === 'recall') save = await meetObjection(await sendDocument(save, true), talk);
    else {
      const now = await readRecord(save);
      if (now && isCorrected(save, now)) {
        const changes = changedByBoth({ opened: sentBy(save) ?? save.doc, held: save.doc, now });
        if (!(await talk.replace(numberOf(save), changes))) return undefined;
      }
      save = await meetObjection(await sendDocument({ ...save, seen: now && markOfTyped(now) }, false), talk);
    }
  }
  return undefined;
}

/** Whether somebody has deleted the document that an earlier press made. Not asked where only pictures are missing. */
async function isDeleted<Doc>({ kind, doc, last }: Save<Doc>): Promise<boolean> {
  const isSent = last.state !== 'saved' || !!kind.audit;
  return !!last.made && isSent && !!kind.isAudited && kind.isAudited(doc).then(() => false, isMissing);
}

/** Takes up what earlier presses have left. Undefined where the user is told something first, or declines. */
async function begin<Doc>(save: Save<Doc>, talk: SaveTalk): Promise<Save<Doc> | undefined> {
  const { kind, document, attempt, contents, doc, last } = save;
  if (await isDeleted(save)) {
    talk.say($t({ defaultMessage: '单据{number}已被删除，再次保存会生成新单据' }, { number: last.made! }));
    document.set(attempt.set(kind.number!.set(document.get(), undefined), undefined));
    return undefined;
  }
  // An equal one was sent from an editor that has closed since.
  const name = tryName(document, contents);
  const equal = openTry<Attempt>(name);
  if (!equal || last.state !== 'refused' || numberOf(save)) return save;
  const made = await madeBy(kind, document, equal, doc);
  // The clock is exact after this request. An equal document that is begun after so long may be meant as a second one.
  if (!isOver(equal)) return note(save, equal);
  if (made !== '' && !(await talk.saveAgain(!!made))) return undefined;
  noteTry(name, undefined);
  return save;
}

/** Whether a try under a number has worked, although its reply is missing. Undefined where that can't be told. */
async function hasArrived<Doc>(save: Save<Doc>): Promise<boolean | undefined> {
  if (save.last.audit) return !!(await auditFound(save));
  const by = await changedBy(save.document, sentBy(save));
  return by && by === 'us';
}

/** Collects what `nextMove` decides by. Looks for the record of a try that no request id brings back. */
async function factsOf<Doc>(save: Save<Doc>): Promise<Facts & { made?: string }> {
  const { kind, document, how, sentHow, contents, pieces, doc, last, isChecked, isAgreed } = save;
  const isSame = last.contents === contents;
  const hasNumber = !!numberOf(save);
  const hasId = !hasNumber && !!kind.requestId && (!!kind.numberIn || (isSame && last.audit === sentHow.audit));
  const isLost = last.state === 'sent' && !hasId;
  const made = isLost && !hasNumber ? await madeBy(kind, document, last, doc) : undefined;
  const isSeen = made === undefined ? undefined : !!made;
  return {
    last: last.state,
    age: serverNow() - last.at,
    isSeen: isLost && hasNumber ? await hasArrived(save) : isSeen,
    // Several records have no number in common.
    made: pieces > 1 ? '' : made,
    isSame,
    wasAudit: last.audit,
    // An audit that is a call of its own follows once the checks have let it pass.
    audit: isChecked ? sentHow.audit : how.audit,
    hasNumber,
    hasId,
    isFinal: kind.savesOnce || pieces > 1,
    isChecked,
    isAgreed,
  };
}

/** Notes that a try has worked. The record `made` may be an equal one of another device that isn't audited yet. */
async function noteArrived<Doc>(save: Save<Doc>, made?: string): Promise<Save<Doc>> {
  const { last } = save;
  const audit = made ? ((await hasAudited(save, made)) ?? last.audit) : last.audit;
  return note(save, { ...last, state: 'saved', audit, made: made ?? last.made }, made);
}

/** Reads the record that the save is about to change: colleagues find it in the list, and may have corrected it. */
async function readRecord<Doc>(save: Save<Doc>): Promise<Doc | undefined> {
  const { kind, document, doc, last } = save;
  // `check` compares opened documents, unless they were saved from here.
  const isLookedAt = isOpened(document) && last.state !== 'saved';
  if (!numberOf(save) || isLookedAt) return undefined;
  const reading = kind.read ? kind.read(doc) : readOpened(document);
  return reading.catch((error) => {
    if (isUnanswered(error)) throw error;
    return undefined;
  });
}

/**
 * Whether somebody else has changed the record since the last try. False where it is as it was before that try, as the
 * try has sent it, or as this save would make it.
 */
function isCorrected<Doc>(save: Save<Doc>, now: Doc): boolean {
  const { doc, last } = save;
  if (!last.tried && !last.seen) return false;
  // Compares two readings as a whole: services leave out empty texts, and a remark may be new.
  if (last.state !== 'saved' && markOfTyped(now) === last.seen) return false;
  const sent = [last.tried, ...Object.values(last.retried ?? {})].map((tried) => sentBy(save, tried));
  return ![...sent, doc].some((known) => known && holdsTyped(now, known));
}

async function check<Doc>(save: Save<Doc>): Promise<Save<Doc>> {
  const { kind, document, how, doc, last } = save;
  const checked = await passChecks(kind.checks, doc, how);
  if (checked.next !== 'goOn') {
    const audited = checked.says ? await auditFound(save) : undefined;
    return audited ? note(save, audited) : { ...save, objection: checked };
  }
  // After a save from here, changes of others can't be told from those of that save.
  if (last.state !== 'saved' && (await changedBy(document, sentBy(save))) === 'others')
    throw new Error($t({ defaultMessage: '单据已在别处修改，请核对后再提交' }));
  return { ...save, doc: checked.doc, isChecked: true };
}

/** Does what an objection of a check or the reply asks for: tells the user, changes the document, begins again or ends. */
async function meetObjection<Doc>(save: Save<Doc>, talk: SaveTalk): Promise<Save<Doc> | undefined> {
  const { kind, document, how, attempt, objection } = save;
  if (!objection) return save;
  if (objection.says) talk.say(objection.says);
  if (objection.next === 'end') return undefined;
  document.set(attempt.set(objection.doc, attempt.get(document.get())));
  return objection.next === 'again' ? begin(newSave(kind, document, how), talk) : undefined;
}

/** Stores what belongs to the saved document, such as pictures, and audits it where that is a call of its own. */
async function finish<Doc>(save: Save<Doc>): Promise<Saved<Doc, unknown>> {
  const { kind, document, how, contents, doc, attempt, last } = save;
  const { id, audit: wasAudit } = last;
  const number = numberOf(save);
  const said = replies.get(id);
  const isRefused = !!said && !!kind.isAuditRefused?.(said);
  // Makes the next press audit again.
  if (isRefused) note(save, { ...last, audit: false });
  if (kind.follow && (await kind.follow(number, doc)) === false) throw new FollowError();
  const audit = !!kind.audit && how.audit && !wasAudit;
  if (audit) {
    // The document is stored, so leaving the screen loses nothing, even if the audit fails.
    markStored(document);
    await takeOnce(kind.audit!(number, doc, said), async () => !!(await kind.isAudited?.(doc)));
  }
  const reply = said ?? (await kind.recall?.(number, doc).catch(() => undefined));
  replies.delete(id);
  const clear = () => {
    const now = document.get();
    if (attempt.get(now)?.id === id && contentsOf(kind, document) === contents)
      document.set(kind.cleared?.(now) ?? document.slice.initialState);
  };
  return { doc, number, how: { ...how, audit: !isRefused && (wasAudit || audit) }, reply, clear };
}
