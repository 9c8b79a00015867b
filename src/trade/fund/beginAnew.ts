import { Modal } from '#/components/overlay/Modal';
import { draftOf, type SliceOf } from '#/documents/documentStore';
import { isOver, noteTry, tryName } from '#/documents/lostReply';
import { madeBy } from '#/documents/madeBy';
import type { SavedKind } from '#/documents/savedKind';
import { workIn } from '#/documents/unfinished';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { isUnsure, type MadeOnce } from '#/trade/fund/requestDrafts';

/**
 * Begins another request of a kind that the fund server would carry out twice. While the outcome of the last one is
 * unknown, it is returned instead, and the next press in its form looks for it. Where the new request differs, it is
 * looked for here.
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
    const made = isSame(last.record) ? undefined : await madeBy(kind, draft, last.attempt!, last);
    if (made === undefined || !(made || isOver(last.attempt!))) return last.record;
    const { name, facts = [], more } = workIn(slice, last)!;
    Modal.alert(
      joined(' ', name, ...facts.map(([, value]) => value), more),
      made
        ? $t({ defaultMessage: '上次操作已成功，请核对后再继续' })
        : $t({ defaultMessage: '上次操作没有成功，请核对后再继续' }),
    );
    // The user has been told of the last request, so an equal one is meant as a second.
    noteTry(tryName(draft, last.attempt!.contents), undefined);
  }
  draft.set({ record });
  return undefined;
}
