import { useEffect, useRef, useState } from 'react';

/** The second tap of a double tap follows within this time. */
const DOUBLE_TAP = 250;
/** Who presses one thing again and again, such as a minus, goes on for a moment when it has gone. */
const ROW_OF_TAPS = 600;

/** The last tap on something, and until when the next one is meant for it, too. */
const NEVER = { at: Number.NEGATIVE_INFINITY, until: Number.NEGATIVE_INFINITY };
/** The tap on what has gone last: the next one has slid under the finger. */
let gone = NEVER;

/**
 * For what may disappear when it is pressed, such as a line or a card: tells whether a press is meant for this one. It goes
 * by the times of the taps, as a slow device gets to them later.
 */
export function useSlideGuard(): (press: { timeStamp: number }) => boolean {
  const last = useRef(NEVER);
  const [goneBefore] = useState(() => gone);
  useEffect(
    () => () => {
      if (last.current.until > gone.until) gone = last.current;
    },
    [],
  );
  return ({ timeStamp: at }) => {
    if (gone !== goneBefore && at < gone.until) return false;
    last.current = { at, until: at + (at - last.current.at < ROW_OF_TAPS ? ROW_OF_TAPS : DOUBLE_TAP) };
    return true;
  };
}
