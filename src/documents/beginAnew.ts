import { draftOf, type SliceOf } from '#/documents/documentStore';
import { UNDER_WAY } from '#/documents/lostReply';
import type { Attempt } from '#/services/documents/orderFields';
import { serverNow } from '#/services/http/serverClock';

/** What is made once, such as a withdrawal: what is asked for, and how the last try went. */
export interface MadeOnce<Wish> {
  record: Wish;
  number?: string;
  attempt?: Attempt;
}

/** Whether nobody knows yet what has become of the last try. */
export const isUnsure = ({ attempt }: Pick<MadeOnce<unknown>, 'attempt'>): boolean => attempt?.state === 'sent';

/**
 * Begins another record of a kind that is made once. One that nobody knows the outcome of comes first: it stays, so that
 * the next press looks for it, and is returned. One that is about something else, as `isSame` says, gives way when it is
 * too old to be under way.
 */
export function beginAnew<Wish>(
  slice: SliceOf<MadeOnce<Wish>>,
  record: Wish,
  isSame: (last: Wish) => boolean = () => true,
): Wish | undefined {
  const draft = draftOf(slice);
  const last = draft.get();
  const isUnderWay = serverNow() - (last.attempt?.at ?? 0) < UNDER_WAY;
  if (isUnsure(last) && (isUnderWay || isSame(last.record))) return last.record;
  draft.set({ record });
  return undefined;
}
