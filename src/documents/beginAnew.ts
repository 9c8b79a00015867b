import { draftOf, type SliceOf } from '#/documents/documentStore';
import type { Attempt } from '#/services/documents/orderFields';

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
 * the next press looks for it, and is returned.
 */
export function beginAnew<Wish>(slice: SliceOf<MadeOnce<Wish>>, record: Wish): Wish | undefined {
  const draft = draftOf(slice);
  const last = draft.get();
  if (isUnsure(last)) return last.record;
  draft.set({ record });
  return undefined;
}
