import { Stopped } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { isNothing } from '#/documents/alike';
import { markOf } from '#/documents/attempt';
import { errorOfChange, lookOrAsk, noteTry, openTry, sendNoted } from '#/documents/lostReply';
import { unsureSaves } from '#/documents/unsureSaves';
import { isUnanswered, RequestError } from '#/services/http/reply';
import type { OpenTry } from '#/services/session/openTries';
import { $t } from '#/services/text/intl';
import { trimmed } from '#/services/text/trimmed';

/**
 * Takes a step that can be taken once, such as making a document void. Without a reply it may have been taken all the same, and
 * when it is refused an earlier try may have done it: `isDone` looks.
 */
export async function takeOnce<Reply>(
  step: Promise<Reply>,
  isDone: () => Promise<boolean>,
): Promise<Reply | undefined> {
  try {
    return await step;
  } catch (error) {
    if (await isDone().catch(() => false)) return undefined;
    throw error;
  }
}

/**
 * Whether an error means that a record is gone. Other refusals of the back office, such as that it is busy, have the
 * same codes, so only its words tell.
 */
export const isMissing = (error: unknown): boolean =>
  !(error instanceof RequestError) || /不存在|已(被)?删除|未找到|找不到/.test(error.message);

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
  async (typed: Sent): Promise<boolean> => {
    // Services trim texts.
    const sent = trimmed(typed);
    const named = (record: Sent | Row) => JSON.stringify(fields.map((field) => record[field as never]));
    return (await find(sent)).some((row) => named(trimmed(row)) === named(sent));
  };

/**
 * Declares a call that the back office refuses a second time:
 *
 *     export const deleteReceipt = once(receipts.post<void, string>((orderFid) => `/delete/${orderFid}`), isGone(readReceipt));
 *
 * After a try without a reply, open lists load again, and `isDone` looks whether it is taken: at once, and when the next try is
 * refused. Without such a try every refusal stands: somebody else may have taken the step.
 */
export function once<Sent, Reply>(
  call: (sent: Sent) => Promise<Reply>,
  isDone: (sent: Sent) => Promise<boolean> = async () => false,
): (sent: Sent) => Promise<Reply | undefined> {
  const unsure = new Set<string>();
  return async (sent) => {
    const key = JSON.stringify(sent);
    const step = call(sent).catch((error) => {
      if (isUnanswered(error)) {
        unsure.add(key);
        unsureSaves.next();
      }
      throw errorOfChange(error);
    });
    return takeOnce(step, async () => unsure.has(key) && isDone(sent));
  };
}

interface Look<Sent, Reply, Seen> {
  /** Begins the names of its tries on the device. */
  name: string;
  /**
   * Identifies the step. Two tries with the same value are the same step, even if they send different contents.
   * Default: only equal contents are the same step.
   */
  about?: (sent: Sent) => string | number;
  call: (sent: Sent) => Promise<Reply>;
  /**
   * Reads the record that the step changes, or returns true if the step is already taken. Without `look` the user is
   * asked whether to try again. After a try without a reply `before` is the reading from before that try, which
   * separates the work of the try from changes of others.
   */
  look?: (sent: Sent, before?: Seen) => Promise<Seen | true>;
}

/**
 * Declares a call that the back office would carry out a second time, such as a refund:
 *
 *     export const refund = afterLook({
 *       name: 'refund',
 *       about: ({ orderId }) => orderId,
 *       call: createRefund,
 *       look: async ({ orderId }) => (await readRefunds(orderId)).length,
 *     });
 *
 * It looks before each try, and once more when a reply is missing. A step that an earlier press has taken is `Stopped` where
 * this one may have said something else, so that the user sees the record as it is.
 */
export function afterLook<Sent, Reply, Seen>({
  name,
  about,
  call,
  look,
}: Look<Sent, Reply, Seen>): (sent: Sent) => Promise<Reply | undefined> {
  return async (sent) => {
    const key = `${name}/${about?.(sent) ?? markOf(sent)}`;
    const isTakenSince = async ({ before }: { before?: Seen | true }) => {
      const now = await look?.(sent, before === true ? undefined : before);
      return look && (now === true || markOf(now) !== markOf(before));
    };
    const last = openTry<OpenTry & { before: Seen }>(key);
    if (last && (await lookOrAsk(last, () => isTakenSince(last)))) {
      noteTry(key, undefined);
      if (!about) return undefined;
      Toast.success($t({ defaultMessage: '上次操作已成功，请核对后再继续' }));
      throw new Stopped();
    }
    const known = { before: await look?.(sent) };
    try {
      return await sendNoted(key, known, () => call(sent));
    } catch (error) {
      if (!isUnanswered(error) || !(await isTakenSince(known).catch(() => false))) throw error;
      noteTry(key, undefined);
      return undefined;
    }
  };
}
