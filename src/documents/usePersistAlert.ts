import { useEffect, useEffectEvent } from 'react';
import { confirm } from '#/components/overlay/ask';
import { draftOf, type SliceOf } from '#/documents/documentStore';
import { getStatePersistAt } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Older documents are not offered any more. */
const EIGHT_HOURS = 28_800_000;

/** Offers to go on with the unfinished document of the kind that the screen is about. */
export function usePersistAlert<State>(
  slice: SliceOf<State>,
  hasDraft: (draft: State) => boolean,
  goOn: (draft: State) => void,
): void {
  const remind = useEffectEvent(async () => {
    const changedAt = getStatePersistAt(slice);
    const draft = draftOf(slice).get();
    if ((changedAt && Date.now() - changedAt > EIGHT_HOURS) || !hasDraft(draft)) return;
    if (await confirm($t({ defaultMessage: '有未完成单据，是否前往' }))) goOn(draft);
  });
  useEffect(() => void remind(), []);
}
