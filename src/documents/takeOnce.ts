import { isUnanswered } from '#/documents/saveDocument';
import { unsureSaves } from '#/documents/useLostReply';
import { RequestError } from '#/services/http/reply';

/**
 * Takes a step that can be taken once, such as making a document void. When it is refused, an earlier try whose reply was
 * lost may have taken it already: `isDone` looks.
 */
export async function takeOnce<Reply>(
  step: Promise<Reply>,
  isDone: () => Promise<boolean>,
): Promise<Reply | undefined> {
  try {
    return await step;
  } catch (error) {
    if (!isUnanswered(error) && (await isDone().catch(() => false))) return undefined;
    throw error;
  }
}

/** An answer in the negative. A record that the user may not see is there all the same. */
const isMissing = (error: unknown): boolean =>
  !isUnanswered(error) && !(error instanceof RequestError && [401, 403].includes(error.response!.status));
const isNothing = (found: unknown): boolean => !found || (Array.isArray(found) && !found.length);

/** Whether a record, or the lines that it always has, can't be read any more. */
export const isGone =
  <Sent>(read: (sent: Sent) => Promise<unknown>) =>
  (sent: Sent): Promise<boolean> =>
    read(sent).then(isNothing, isMissing);

/**
 * Declares a call that a record takes once:
 *
 *     export const deleteReceipt = once(receipts.post<void, string>((orderFid) => `/delete/${orderFid}`), isGone(readReceipt));
 *
 * After a try without a reply, open lists load again, and `isDone` looks when the next try is refused. Without such a try
 * every refusal stands: somebody else may have taken the step.
 */
export function once<Sent, Reply>(
  call: (sent: Sent) => Promise<Reply>,
  isDone: (sent: Sent) => Promise<boolean> = async () => false,
): (sent: Sent) => Promise<Reply | undefined> {
  const unsure = new Set<string>();
  return (sent) => {
    const key = JSON.stringify(sent);
    const step = call(sent).catch((error) => {
      if (isUnanswered(error)) {
        unsure.add(key);
        unsureSaves.next();
      }
      throw error;
    });
    return takeOnce(step, async () => unsure.has(key) && isDone(sent));
  };
}
