import { useEffect, useEffectEvent } from 'react';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { draftOf, type SliceOf } from '#/documents/documentStore';
import { getStatePersistAt } from '#/services/session/session';
import { describeWork, holdsWork, type Work } from '#/services/session/work';
import { $t } from '#/services/text/intl';

/** The unfinished document of a kind. What counts as work is declared with its slice. */
export interface Unfinished<State> {
  slice: SliceOf<State>;
  /** Leads to where the user left off. */
  goOn: (draft: State) => unknown;
}

/** What would be missed of a draft. */
export function workIn<State>(slice: SliceOf<State>, state: State): Work | undefined {
  const work = slice.work?.(state as never);
  return work && holdsWork(work) ? work : undefined;
}

/**
 * Asked before another document takes the place of the unfinished one of its kind: "goOn" with what is there, or "anew".
 * Undefined leaves everything as it is. Where nobody would miss anything, the answer is "anew" without a question.
 */
export function askAboutDraft<State>(slice: SliceOf<State>): Promise<'goOn' | 'anew' | undefined> {
  const work = workIn(slice, draftOf(slice).get());
  if (!work) return Promise.resolve('anew');
  return new Promise((resolve) =>
    Modal.alert(
      $t({ defaultMessage: '有未完成单据' }),
      $t({ defaultMessage: '开始新单据会清除未完成的{work}。' }, { work: describeWork(work) }),
      [
        { text: $t({ defaultMessage: '取消' }), onPress: () => resolve(undefined) },
        { text: $t({ defaultMessage: '放弃旧单' }), type: 'error', onPress: () => resolve('anew') },
        { text: $t({ defaultMessage: '继续旧单' }), onPress: () => resolve('goOn') },
      ],
      'warning',
      { onClose: () => resolve(undefined) },
    ),
  );
}

/** Begins another document, unless the user would rather go on with the unfinished one. */
export async function startAnew<State>({ slice, goOn }: Unfinished<State>, begin: () => unknown): Promise<void> {
  const answer = await askAboutDraft(slice);
  if (answer === 'anew') await begin();
  else if (answer) await goOn(draftOf(slice).get());
}

/** Older documents are not offered on entering any more; they stay above their list. */
const EIGHT_HOURS = 28_800_000;

/** Offers the unfinished document when its screen is opened. */
export function useOfferDraft<State>({ slice, goOn }: Unfinished<State>): void {
  const offer = useEffectEvent(async () => {
    const changedAt = getStatePersistAt(slice);
    const draft = draftOf(slice).get();
    const work = workIn(slice, draft);
    if (!work || (changedAt && Date.now() - changedAt > EIGHT_HOURS)) return;
    const goesOn = await confirm($t({ defaultMessage: '有未完成单据，是否前往' }), {
      title: work.name,
      cancel: $t({ defaultMessage: '以后再说' }),
      ok: $t({ defaultMessage: '继续旧单' }),
    });
    if (goesOn) await goOn(draft);
  });
  useEffect(() => void offer(), []);
}
