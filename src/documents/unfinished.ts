import { useEffect, useEffectEvent } from 'react';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { attemptIn } from '#/documents/attempt';
import { draftOf, type SliceOf } from '#/documents/documentStore';
import { getStatePersistAt } from '#/services/session/session';
import { describeWork, holdsWork, type Work } from '#/services/session/work';
import { $t } from '#/services/text/intl';

/** The unfinished document of a kind. Its slice declares what counts as work. */
export interface Unfinished<State> {
  slice: SliceOf<State>;
  /** Opens the screen where the user left off. */
  goOn: (draft: State) => unknown;
}

/** Returns what was entered in a draft. Undefined where nothing is worth keeping. */
export function workIn<State>(slice: SliceOf<State>, state: State): Work | undefined {
  const work = slice.work?.(state as never);
  return work && holdsWork(work) ? work : undefined;
}

interface Choice {
  text: string;
  /** The texts of the buttons. */
  goOn: string;
  anew: string;
}

/** Asks whether to go on with the unfinished document or to drop it. Resolves to undefined when the user cancels. */
export const askAboutWork = ({ text, goOn, anew }: Choice): Promise<'goOn' | 'anew' | undefined> =>
  new Promise((resolve) =>
    Modal.alert(
      $t({ defaultMessage: '有未完成单据' }),
      text,
      [
        { text: $t({ defaultMessage: '取消' }), onPress: () => resolve(undefined) },
        { text: anew, type: 'error', onPress: () => resolve('anew') },
        { text: goOn, onPress: () => resolve('goOn') },
      ],
      'warning',
      { onClose: () => resolve(undefined) },
    ),
  );

/** Adds to a question that the draft may be stored already, where its last save got no reply. */
const withDoubt = <State>(question: string, draft: State): string =>
  attemptIn(draft).get(draft)?.state === 'sent'
    ? `${question}\n${$t({ defaultMessage: '上次提交未收到回复，单据可能已经保存。' })}`
    : question;

/**
 * Says what the user would lose with the unfinished document of a kind. Undefined where nothing worth keeping was
 * entered.
 */
export function lossOf<State>(slice: SliceOf<State>): string | undefined {
  const draft = draftOf(slice).get();
  const work = workIn(slice, draft);
  if (!work) return undefined;
  return withDoubt($t({ defaultMessage: '开始新单据会清除未完成的{work}。' }, { work: describeWork(work) }), draft);
}

/**
 * Asks before the new document of a form replaces the unfinished one, which the form offers below its button. One that
 * is `about` the same goes on.
 */
export async function mayReplace<State>(unfinished: Unfinished<State>, about?: string): Promise<boolean> {
  const draft = draftOf(unfinished.slice).get();
  const work = workIn(unfinished.slice, draft);
  if (!work) return true;
  if (about && work.about === about) {
    await resume(unfinished);
    return false;
  }
  return confirm(withDoubt($t({ defaultMessage: '新建单据会清除未完成单据，请确认是否继续?' }), draft), {
    title: $t({ defaultMessage: '注意' }),
    type: 'error',
  });
}

/**
 * Asks before another document replaces the unfinished one of its kind. Resolves to "anew" without a question where
 * nothing would be lost, and to "goOn" where the unfinished one is `about` the same.
 */
export async function askAboutDraft<State>(slice: SliceOf<State>, about?: string): ReturnType<typeof askAboutWork> {
  if (about && workIn(slice, draftOf(slice).get())?.about === about) return 'goOn';
  const text = lossOf(slice);
  if (!text) return 'anew';
  return askAboutWork({
    text,
    anew: $t({ defaultMessage: '放弃旧单' }),
    goOn: $t({ defaultMessage: '继续旧单' }),
  });
}

/** Opens the unfinished document again, and shows the error where that fails. */
export async function resume<State>({ slice, goOn }: Unfinished<State>): Promise<void> {
  try {
    await goOn(draftOf(slice).get());
  } catch (error) {
    tellFailure(error);
  }
}

/** Returns whether another document may begin. Opens the unfinished one when the user would rather go on with it. */
export async function askToStartAnew<State>(unfinished: Unfinished<State>, about?: string): Promise<boolean> {
  const answer = await askAboutDraft(unfinished.slice, about);
  if (answer === 'goOn') await resume(unfinished);
  return answer === 'anew';
}

/** Asks before a copy becomes the unfinished document: whether to drop the present one, or else the `question`. */
export const askToCopy = <State>(unfinished: Unfinished<State>, question: string, title?: string): Promise<boolean> =>
  lossOf(unfinished.slice) ? askToStartAnew(unfinished) : confirm(question, { title });

/** Older documents are not offered on entering any more; they stay above their list. */
const EIGHT_HOURS = 28_800_000;

/** Offers the unfinished document when its screen is opened. */
export function useOfferDraft<State>(unfinished: Unfinished<State>): void {
  const offer = useEffectEvent(async () => {
    const { slice } = unfinished;
    const changedAt = getStatePersistAt(slice);
    const hasWork = workIn(slice, draftOf(slice).get());
    if (!hasWork || (changedAt && Date.now() - changedAt > EIGHT_HOURS)) return;
    const goesOn = await confirm($t({ defaultMessage: '有未完成单据，是否前往' }));
    if (goesOn) await resume(unfinished);
  });
  useEffect(() => void offer(), []);
}
