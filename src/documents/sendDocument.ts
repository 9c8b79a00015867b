import { nextAttempt } from '#/documents/attempt';
import { errorOfChange } from '#/documents/lostReply';
import { madeBy, undefinedIfHidden } from '#/documents/madeBy';
import { resultOf } from '#/documents/passChecks';
import { auditFound, hasAudited, isAuditOpen, note, numberOf, type Save } from '#/documents/save';
import type { Press } from '#/documents/savedKind';
import type { Attempt } from '#/services/documents/orderFields';
import { isUnanswered, unreadable } from '#/services/http/reply';
import { serverNow } from '#/services/http/serverClock';
import { flushState } from '#/services/session/session';
import { toStored } from '#/services/session/slice';

/** Replies to saves whose pictures are still missing, by the ids of their attempts: they may ask for a payment. */
export const replies = new Map<string, unknown>();

/** The note after a refusal. An earlier try without a reply stays open. */
const refused = (last: Attempt, before: Attempt): Attempt =>
  before.state === 'sent' ? { ...before, seen: last.seen } : { ...last, state: 'refused', tried: before.tried };

/**
 * Sends the document once. `recalls` only gets the number of a try without a reply, by its request id, and doesn't
 * audit what that try has sent.
 */
export async function sendDocument<Doc>(save: Save<Doc>, recalls: boolean): Promise<Save<Doc>> {
  const { kind, document, attempt, contents, sentHow, doc, last: before } = save;
  const how: Press = recalls ? { ...sentHow, audit: false } : sentHow;
  // After a lost reply the new record is told from these older ones, so nothing is sent while they can't be read.
  const alike = numberOf(save) ? undefined : await kind.find?.(doc).catch(undefinedIfHidden);
  const others = alike?.map(({ number }) => number);
  const stored = toStored(document.slice, attempt.set(kind.withoutSecrets?.(doc) ?? doc, undefined));
  const { tried, seen, retried } = recalls
    ? { ...before, retried: { ...before.retried, [contents]: stored } }
    : { tried: stored, seen: save.seen };
  // After two different audits without a reply it is unknown which one was booked.
  const isOtherAudit = isAuditOpen(save) && before.contents !== contents;
  const next = nextAttempt(before, { contents: isOtherAudit ? '' : contents, audit: sentHow.audit, recalls });
  let sent = note(save, { ...next, others, tried, retried, seen, made: before.made });
  // Stores the note on the device before the request leaves: the app may end at any moment.
  await flushState().catch(() => {});
  let reply: unknown;
  try {
    reply = await kind.send(kind.requestId ? kind.requestId.set(doc, next.id) : doc, how, {
      arrived: next.arrived ?? 0,
      report(arrived) {
        sent = note(sent, { ...sent.last, arrived });
      },
    });
  } catch (error) {
    const isLost = isUnanswered(error);
    const audited = isLost ? undefined : await auditFound(save);
    if (audited) return note(sent, audited);
    if (isLost) note(sent, { ...sent.last, at: serverNow() });
    else note(sent, refused(sent.last, before));
    throw errorOfChange(error);
  }
  const judged = resultOf(await kind.judge?.(reply, doc, how), doc);
  if (judged.next !== 'goOn') {
    // A reply that names no record isn't proof that there is none: the next press looks for it.
    if (!kind.find) note(sent, refused(sent.last, before));
    return { ...sent, objection: judged };
  }
  replies.set(next.id, reply);
  return noteStored({ ...sent, doc: judged.doc }, reply, recalls ? before : undefined);
}

/** Notes that the document is stored. `recalled` is the earlier try whose number was brought back. */
async function noteStored<Doc>(sent: Save<Doc>, reply: unknown, recalled?: Attempt): Promise<Save<Doc>> {
  const { kind, document, pieces, contents, doc, last } = sent;
  // Looks for the record where the reply has no number: the user wants to open it, and may save it again.
  const find = async () => (kind.number && pieces === 1 ? madeBy(kind, document, last, doc) : undefined);
  const named = reply && kind.numberIn?.(reply);
  const number = String(named || numberOf(sent) || (await find().catch(() => '')) || '');
  // The record may not exist at all: the next press looks again.
  if (!reply && !number && kind.numberIn && kind.find) throw new Error(unreadable());
  const saved: Attempt = { ...last, contents, state: 'saved', made: numberOf(sent) ? last.made : number };
  if (!recalled) return note(sent, saved, number);
  const audit = !!(await hasAudited(sent, number));
  return note(sent, { ...saved, contents: recalled.contents, audit }, number);
}
