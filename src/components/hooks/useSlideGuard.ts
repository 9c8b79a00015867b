import { useEffect, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** The second tap of a double tap follows within this time. */
const DOUBLE_TAP = 250;
/** Who presses one thing again and again, such as a minus, goes on for a moment when it has gone. */
export const ROW_OF_TAPS = 600;

/** When something was pressed last, and until when the next press is meant for it, too. */
const NEVER = { at: Number.NEGATIVE_INFINITY, until: Number.NEGATIVE_INFINITY };
/** The press on what has gone last: the next thing has slid under the finger. */
let gone = NEVER;

/** The time of the tap, however late a slow device gets to it. Only phones have a `timestamp`; their `timeStamp` is later. */
const timeOf = ({ nativeEvent, timeStamp }: GestureResponderEvent): number => nativeEvent.timestamp ?? timeStamp;

/** For what may disappear when it is pressed, such as a line or a card: tells whether a press is meant for this one. */
export function useSlideGuard(): (press: GestureResponderEvent) => boolean {
  const last = useRef(NEVER);
  const [goneBefore] = useState(() => gone);
  useEffect(
    () => () => {
      if (last.current.until > gone.until) gone = last.current;
    },
    [],
  );
  return (press) => {
    const at = timeOf(press);
    if (gone !== goneBefore && at < gone.until) return false;
    last.current = { at, until: at + (at - last.current.at < ROW_OF_TAPS ? ROW_OF_TAPS : DOUBLE_TAP) };
    return true;
  };
}
