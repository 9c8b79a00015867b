import { attemptIn, type Field } from '#/documents/attempt';
import type { SliceOf } from '#/documents/documentStore';
import { isChangedSince } from '#/documents/openDocument';
import type { DocumentCheck } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';

/**
 * The last check of kinds whose documents have no lock, or none that keeps everybody out. Where somebody else has changed
 * an opened one, it fails as if the back office had refused the document, which is then read again: the user sees it before
 * anything is overwritten.
 */
export const isAsOpened =
  <State>(slice: SliceOf<State>, number: Field<State, string>): DocumentCheck<State> =>
  async (state) => {
    const key = number.get(state);
    // A try of one's own that got no reply may have changed it.
    const isUnsure = attemptIn(state).get(state)?.state === 'sent';
    if (key && !isUnsure && (await isChangedSince(slice, key)))
      throw new Error($t({ defaultMessage: '单据已被他人修改，请核对后再提交' }));
    return true;
  };
