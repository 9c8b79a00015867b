import { confirm } from '#/components/overlay/ask';
import { isUnanswered, Stopped } from '#/documents/saveDocument';
import { unsureSaves } from '#/documents/useLostReply';
import { isTimedOut } from '#/services/http/isTimedOut';
import { RequestError } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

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

/** Whether a record that was to be made is in its list: one that has the same in all of these fields. */
export const isListed =
  <Sent extends object, Row extends object>(
    find: (sent: Sent) => Promise<readonly Row[]>,
    ...fields: (keyof Sent & keyof Row)[]
  ) =>
  async (sent: Sent): Promise<boolean> => {
    const named = (record: Sent | Row) => JSON.stringify(fields.map((field) => record[field as never]));
    return (await find(sent)).some((row) => named(row) === named(sent));
  };

/**
 * Declares a call that a record takes once:
 *
 *     export const deleteReceipt = once(receipts.post<void, string>((orderFid) => `/delete/${orderFid}`), isGone(readReceipt));
 *
 * After a try without a reply, open lists load again, and `isDone` looks before the next try, and once more when that is
 * refused. Without such a try every refusal stands: somebody else may have taken the step.
 */
export function once<Sent, Reply>(
  call: (sent: Sent) => Promise<Reply>,
  isDone: (sent: Sent) => Promise<boolean> = async () => false,
): (sent: Sent) => Promise<Reply | undefined> {
  const unsure = new Set<string>();
  return async (sent) => {
    const key = JSON.stringify(sent);
    // Some records would be made a second time.
    if (unsure.has(key) && (await isDone(sent).catch(() => false))) return undefined;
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

interface Look<Sent, Reply, Seen> {
  /** Names what the step is about. A second try may send other values, and is the same step all the same. */
  key: (sent: Sent) => string;
  call: (sent: Sent) => Promise<Reply>;
  /** Reads what the step changes. */
  look: (sent: Sent) => Promise<Seen>;
  /** Whether `tried` has been carried out. Undefined where nothing tells: the user decides. */
  isDone: (now: Seen, before: Seen, tried: Sent) => boolean | undefined;
}

/**
 * Declares a call that the back office would carry out a second time, such as a refund:
 *
 *     export const refund = afterLook({
 *       key: ({ orderId }) => orderId,
 *       call: createRefund,
 *       look: ({ orderId }) => readRefunds(orderId),
 *       isDone: (now, before) => now.length > before.length,
 *     });
 *
 * It looks before each try. A step that turns out to be taken is `Stopped`, so that the user sees the record as it is.
 */
export function afterLook<Sent, Reply, Seen>({
  key,
  call,
  look,
  isDone,
}: Look<Sent, Reply, Seen>): (sent: Sent) => Promise<Reply> {
  const lost = new Map<string, { before: Seen; sent: Sent; isSlow: boolean }>();
  const question = () => confirm($t({ defaultMessage: '上次操作未收到回复，可能已经完成。是否再次操作？' }));
  return async (sent) => {
    const name = key(sent);
    const before = await look(sent);
    const last = lost.get(name);
    const isSeen = last ? isDone(before, last.before, last.sent) : false;
    // After a timeout the back office may still be at work: that nothing has changed proves nothing.
    const done = last?.isSlow && !isSeen ? undefined : isSeen;
    if (done === undefined && !(await question())) throw new Stopped();
    lost.delete(name);
    if (done) throw new Stopped();
    try {
      return await call(sent);
    } catch (error) {
      if (isUnanswered(error)) {
        lost.set(name, { before, sent, isSlow: isTimedOut(error) });
        unsureSaves.next();
      }
      throw error;
    }
  };
}
