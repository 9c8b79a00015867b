import { useEffect, useEffectEvent } from 'react';
import { confirm } from '#/components/overlay/ask';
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

/** Opens the unfinished document again, and shows the error where that fails. */
export async function resume<State>({ slice, goOn }: Unfinished<State>): Promise<void> {
  try {
    await goOn(draftOf(slice).get());
  } catch (error) {
    tellFailure(error);
  }
}

interface Replacing {
  /** Number of the existing document that the new one is about. An unfinished one about the same goes on instead. */
  about?: string;
  /** Asks where nothing would be lost, for steps that always ask. */
  otherwise?: () => Promise<boolean>;
}

/**
 * Asks before another document replaces the unfinished one of its kind, if that holds any work. Without `goOn` the
 * question names that one, as the screen may not show it.
 */
export async function mayReplace<State>(
  { slice, goOn }: { slice: SliceOf<State>; goOn?: Unfinished<State>['goOn'] },
  { about, otherwise }: Replacing = {},
): Promise<boolean> {
  const draft = draftOf(slice).get();
  const work = workIn(slice, draft);
  if (!work) return otherwise?.() ?? true;
  if (goOn && about && work.about === about) {
    await resume({ slice, goOn });
    return false;
  }
  const lines = [
    $t({ defaultMessage: '新建单据会清除未完成单据，请确认是否继续?' }),
    !goOn && describeWork(work),
    attemptIn(draft).get(draft)?.state === 'sent' && $t({ defaultMessage: '上次提交未收到回复，单据可能已经保存。' }),
  ];
  return confirm(lines.filter(Boolean).join('\n'), { title: $t({ defaultMessage: '注意' }), type: 'error' });
}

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
