import { useEffect, useRef, useState } from 'react';

/** How long after something has gone under the finger the next tap still belongs to the same row of taps. */
const SAME_TAPS = 600;
/** When something has last gone after it was pressed: the next one has slid under the finger. */
let vanishedAt = Number.NEGATIVE_INFINITY;

/** For what disappears when it is pressed, such as a line or a card: tells whether a press is meant for this one. */
export function useSlideGuard(): () => boolean {
  const pressedAt = useRef(Number.NEGATIVE_INFINITY);
  const [shownAt] = useState(() => performance.now());
  useEffect(
    () => () => {
      const now = performance.now();
      if (now - pressedAt.current < SAME_TAPS) vanishedAt = now;
    },
    [],
  );
  return () => {
    const now = performance.now();
    const hasSlid = shownAt < vanishedAt && now - vanishedAt < SAME_TAPS;
    if (hasSlid) vanishedAt = now;
    else pressedAt.current = now;
    return !hasSlid;
  };
}
