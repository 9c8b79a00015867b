import { useEffect, useRef, useState } from 'react';

/** How long after something has gone under the finger the next tap still belongs to the same row of taps. */
const SAME_TAPS = 600;
/** For what many are pressed of, one after the other: only the second tap of a double tap isn't meant. */
export const DOUBLE_TAP = 300;
/** When something has last gone after it was pressed: the next one has slid under the finger. */
let vanishedAt = Number.NEGATIVE_INFINITY;

/** For what disappears when it is pressed, such as a line or a card: tells whether a press is meant for this one. */
export function useSlideGuard(sameTaps = SAME_TAPS): () => boolean {
  const pressedAt = useRef(Number.NEGATIVE_INFINITY);
  const [shownAt] = useState(() => performance.now());
  useEffect(
    () => () => {
      const now = performance.now();
      if (now - pressedAt.current < sameTaps) vanishedAt = now;
    },
    [sameTaps],
  );
  return () => {
    const now = performance.now();
    const hasSlid = shownAt < vanishedAt && now - vanishedAt < sameTaps;
    if (hasSlid) vanishedAt = now;
    else pressedAt.current = now;
    return !hasSlid;
  };
}
