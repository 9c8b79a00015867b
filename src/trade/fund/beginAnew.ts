import { Toast } from '#/components/overlay/Toast';
import { draftOf, type SliceOf } from '#/documents/documentStore';
import { nextMove, noteTry } from '#/documents/lostReply';
import { madeBy, tryName } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import { isUnsure, type MadeOnce } from '#/trade/fund/requestDrafts';

/**
 * Begins another request of a kind that the fund server would carry out a second time. One that nobody knows the outcome of
 * comes first, and is returned. The next press in its form looks for it; before a request that isn't the same, this does.
 */
export async function beginAnew<Wish, Reply>(
  kind: SavedKind<MadeOnce<Wish>, Reply>,
  slice: SliceOf<MadeOnce<Wish>>,
  record: Wish,
  isSame: (last: Wish) => boolean,
): Promise<Wish | undefined> {
  const draft = draftOf(slice);
  const last = draft.get();
  if (isUnsure(last)) {
    if (isSame(last.record)) return last.record;
    const made = await madeBy(kind, draft, last.attempt!, last);
    const isSeen = made === undefined ? undefined : !!made;
    const move = nextMove({ last: 'sent', age: serverNow() - last.attempt!.at, isSeen });
    if (move === 'take') Toast.success($t({ defaultMessage: '上次操作已成功，请核对后再继续' }));
    // It can't be under way any more.
    else if (move === 'check') Toast.info($t({ defaultMessage: '上次操作没有成功，请核对后再继续' }));
    else return last.record;
    // An equal request is a second one from here on.
    noteTry(tryName(draft, last.attempt!.contents), undefined);
  }
  draft.set({ record });
  return undefined;
}
