import type { OrderHead } from '#/services/goods/orderFields';
import { RequestError } from '#/services/http/reply';
import { uuid } from '#/services/platform/runtime';

interface Steps<Order extends OrderHead> {
  /** Answers the document's number, where the back office tells it. */
  save: (order: Order, audit: boolean) => Promise<unknown>;
  /** Writes into the draft what has become of it. */
  keep: (order: Order) => void;
  /** Asked when a save got no answer and can't be told from a second one. */
  saveAgain: () => Promise<boolean>;
}

/** Nobody knows whether it was carried out: the answer was lost, or the server broke on the way. */
const isUnanswered = (error: unknown): boolean =>
  error instanceof RequestError && (!error.response || error.response.status >= 500);

const withoutAttempt = <Order extends OrderHead>({ unanswered: _, ...order }: Order): Order => order as Order;
const isSame = (one: OrderHead, other: OrderHead): boolean => JSON.stringify(one) === JSON.stringify(other);

/**
 * Saves a document so that there is one of it, whatever happens to the answers. What was sent without an answer is sent
 * once more as it was, under its old name; changes made since then are saved under the number that comes back.
 * Answers the number, or nothing when the user has thought better of it.
 */
export async function saveOnce<Order extends OrderHead>(
  draft: Order,
  audit: boolean,
  { save, keep, saveAgain }: Steps<Order>,
): Promise<string | undefined> {
  const { unanswered } = draft;
  let order = withoutAttempt(draft);

  const attempt = async (sent: Order, audits: boolean): Promise<string> => {
    try {
      return String((await save(sent, audits)) || sent.orderFid);
    } catch (error) {
      if (isUnanswered(error)) keep({ ...order, unanswered: { order: sent, audit: audits } });
      throw error;
    }
  };

  if (unanswered && !unanswered.order.orderFid) {
    const sent = unanswered.order as Order;
    const isRetry = isSame(sent, order) && audit === unanswered.audit;
    if (!sent.orderUuid) {
      if (!(await saveAgain())) return undefined;
    } else if (isRetry) return attempt(sent, audit);
    else {
      // Changed since: the old contents must not be audited.
      const orderFid = await attempt(sent, false);
      order = { ...order, orderFid, orderUuid: uuid() };
      keep(order);
    }
  }
  return attempt(order, audit);
}
