import { attemptIn, type Field } from '#/documents/attempt';
import type { SliceOf } from '#/documents/documentStore';
import { isChangedSince } from '#/documents/openDocument';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Attempt } from '#/services/documents/orderFields';
import { $t } from '#/services/text/intl';

/**
 * The last check of kinds whose documents have no lock, or none that keeps everybody out. Where somebody else has changed
 * an opened one, it fails as if the back office had refused the document, which is then read again: the user sees it before
 * anything is overwritten.
 */
export const isAsOpened =
  <State>(
    slice: SliceOf<State>,
    number: Field<State, string>,
    /** Where the kind keeps its note of the last try, if not in the usual place. */
    attempt?: Field<State, Attempt>,
  ): DocumentCheck<State> =>
  async (state) => {
    const key = number.get(state);
    // A save of one's own has changed it since, or may have where it got no reply.
    const isOwn = ['sent', 'saved'].includes((attempt ?? attemptIn(state)).get(state)?.state ?? '');
    if (key && !isOwn && (await isChangedSince(slice, key)))
      throw new Error($t({ defaultMessage: '单据已被他人修改，请核对后再提交' }));
    return true;
  };
