import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { lend } from '#/documents/lending';
import { getStatePersistAt, stateOf } from '#/services/session/session';
import type { AnySlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

type SliceOf<State> = AnySlice & { initialState: State };

/** How long somebody is reminded of what they have left unfinished. */
const EIGHT_HOURS = 28_800_000;

/** Offers to go on with an unfinished document of the kind that the screen is about. */
export function usePersistAlert<State>(
  slice: SliceOf<State>,
  hasDraft: (draft: State) => boolean,
  goOn: (draft: State) => void,
): void {
  const remind = useEffectEvent(() => {
    const changedAt = getStatePersistAt(slice);
    const draft = stateOf(slice);
    if ((changedAt && Date.now() - changedAt > EIGHT_HOURS) || !hasDraft(draft)) return;
    Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '有未完成单据，是否前往' }), [
      { text: $t({ defaultMessage: '取消' }) },
      { text: $t({ defaultMessage: '确定' }), onPress: () => goOn(draft) },
    ]);
  });
  useEffect(() => remind(), []);
}

/** The slice belongs to the screen's document for as long as the screen is open. */
export function usePersistPause(slice: AnySlice): void {
  useLayoutEffect(() => lend(slice), [slice]);
}

/** The same with the document at hand; true once the slice holds it, so that nobody sees the draft in its place. */
export function useReduxPersistPause<State extends object>(slice: SliceOf<State>, document?: Partial<State>): boolean {
  const [isReady, setIsReady] = useState(false);
  const start = useEffectEvent(() => {
    const giveBack = lend(slice, document);
    setIsReady(true);
    return giveBack;
  });
  useLayoutEffect(() => start(), []);
  return isReady;
}

interface Focusable {
  addListener: (event: 'focus', listener: () => void) => () => void;
}

/** For a list: call the result just before a stored document is loaded into the slice. The draft is back with the list. */
export function usePersistOnFocus(navigation: Focusable, slice: AnySlice): () => void {
  const { pause, persist } = useStatePersist(slice);
  useEffect(() => {
    const unfollow = navigation.addListener('focus', persist);
    return () => {
      unfollow();
      persist();
    };
  }, [navigation, persist]);
  return pause;
}

/** For screens that know themselves when the slice is lent and when it is given back. */
export function useStatePersist(slice: AnySlice): { pause: () => void; persist: () => void } {
  const giveBack = useRef<() => void>(undefined);
  const [calls] = useState(() => ({
    pause() {
      giveBack.current ??= lend(slice);
    },
    persist() {
      giveBack.current?.();
      giveBack.current = undefined;
    },
  }));
  return calls;
}
