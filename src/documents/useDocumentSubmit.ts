import { confirm, Stopped } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { changedByBoth } from '#/documents/changedByBoth';
import type { DocumentStore } from '#/documents/documentStore';
import { askToRepeat } from '#/documents/lostReply';
import { markStored, renewOpened } from '#/documents/openDocument';
import { FollowError, type SaveTalk, saveDocument } from '#/documents/saveDocument';
import type { Press, Saved, SavedKind } from '#/documents/savedKind';
import { unsureSaves } from '#/documents/unsureSaves';
import { useCover } from '#/documents/useCover';
import type { Moments } from '#/services/documents/changes';
import { isUnanswered, messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

/** "审核调出单" and "保存调出单". */
export const actionName = (noun: string, audit: boolean): string =>
  audit ? $t({ defaultMessage: '审核{noun}' }, { noun }) : $t({ defaultMessage: '保存{noun}' }, { noun });

/**
 * A check that asks before a save. Before an audit, which can't be taken back, it names what is booked, or what else
 * follows. `titleOf` heads the question; with the action unless given.
 */
export const asksFirst =
  <Doc>(noun: () => string, bookedOf?: (doc: Doc) => Booked | Promise<Booked>, titleOf?: (audit: boolean) => string) =>
  async (doc: Doc, { audit, isAsked }: Press): Promise<boolean> => {
    if (isAsked) return true;
    const action = actionName(noun(), audit);
    const question = $t({ defaultMessage: '请确认是否{action}?' }, { action });
    const booked = audit ? await bookedOf?.(doc) : undefined;
    const title = titleOf?.(audit) ?? action;
    return booked ? confirmKnowing(question, booked, { title }) : confirm(question, { title });
  };

/** The dialogs of a save. */
export const talk: SaveTalk = {
  say: (text) => Modal.error(text),
  saveAgain: (isSaved) =>
    isSaved ? confirm($t({ defaultMessage: '相同内容的单据已经保存过，是否再保存一张？' })) : askToRepeat(),
  dropChanges: (number) =>
    confirm($t({ defaultMessage: '单据{number}已经提交，之后的修改无法保存。是否放弃这些修改？' }, { number }), {
      ok: $t({ defaultMessage: '放弃修改' }),
    }),
  replace: (number, warnings) =>
    confirmKnowing(
      $t({ defaultMessage: '单据{number}保存后可能已在别处修改，再次保存会覆盖那些修改。是否继续？' }, { number }),
      { warnings },
    ),
};

const wordsOf = (error: unknown): string =>
  error instanceof FollowError
    ? $t({ defaultMessage: '单据已保存，但图片上传失败，请重试，或移除图片后重新添加' })
    : messageOf(error);

/**
 * Shows a document that others have changed, after a refusal. The typed changes lie over theirs, and the user decides
 * whether to keep them. Where the document can't be changed any more, the typed changes are gone already.
 */
async function offerLatest<Doc>(
  document: DocumentStore<Doc>,
  moments: Moments<Doc>,
  refusal: string,
  conflicts: (string | false)[],
): Promise<void> {
  const { held, now } = moments;
  if (held === now) return Modal.error(`${refusal}\n${$t({ defaultMessage: '您的修改未能保存。' })}`);
  const merged = $t({ defaultMessage: '您的修改已并入最新单据，尚未保存。' });
  const options = {
    ok: $t({ defaultMessage: '放弃我的修改' }),
    cancel: $t({ defaultMessage: '保留我的修改' }),
    isRisky: true,
  };
  if (!(await confirmKnowing(`${refusal}\n${merged}`, { warnings: conflicts }, options))) return;
  document.set(now);
  markStored(document);
}

/**
 * Checks a document, asks, and stores it. "请稍等" covers the screen from the first check to the last picture. Whatever
 * fails on the way, the next press goes on where this one stopped.
 */
export function useDocumentSubmit<Doc, Reply, How extends Press = Press>(
  kind: SavedKind<Doc, Reply, How>,
  document: DocumentStore<Doc>,
  onSaved: (saved: Saved<Doc, Reply, How>) => void,
  /** Gets a failure first. Returns true when it has shown it. */
  onFailed: (error: unknown) => boolean = () => false,
  /** Names what others and the user have both changed. */
  conflictsIn: (moments: Moments<Doc>) => (string | false)[] = changedByBoth,
): (how: How) => Promise<void> {
  const { cover, isGone } = useCover();

  return (how) =>
    cover(async () => {
      try {
        const saved = await saveDocument(kind, document, how, talk);
        return () => {
          if (!saved) return;
          markStored(document);
          if (how.audit && !saved.how.audit) Toast.info($t({ defaultMessage: '单据已保存，尚未审核' }));
          if (!isGone()) return onSaved(saved);
          // The user has left while it was saved: no result page follows, and the list may be open already.
          saved.clear();
          unsureSaves.next();
          if (!kind.onLeft?.(saved)) Toast.success($t({ defaultMessage: '单据已保存' }));
        };
      } catch (error) {
        // A refused document may have been changed by a colleague, a stored one only by this save.
        const isRefused = !isUnanswered(error) && !(error instanceof FollowError);
        const moments = isRefused ? await renewOpened(document) : undefined;
        return () => {
          if (isUnanswered(error) || error instanceof FollowError || error instanceof Stopped) unsureSaves.next();
          if (error instanceof Stopped || (!isGone() && onFailed(error))) return;
          if (!moments || isGone()) Modal.error(wordsOf(error));
          else void offerLatest(document, moments, wordsOf(error), conflictsIn(moments));
        };
      }
    });
}
