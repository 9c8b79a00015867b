import { useEffect, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** The second tap of a double tap follows within this time. */
const DOUBLE_TAP = 250;
/** Repeated taps, such as on a minus, go on for a moment after their target has gone. */
export const ROW_OF_TAPS = 600;

/** The time of the last press, and until when further presses belong to it. */
const NEVER = { at: Number.NEGATIVE_INFINITY, until: Number.NEGATIVE_INFINITY };
/** The press that removed its target last. The next element has slid under the finger since. */
let gone = NEVER;

/** The time of the tap, however late a slow device handles it. On phones `timestamp` is earlier than `timeStamp`. */
const timeOf = ({ nativeEvent, timeStamp }: GestureResponderEvent): number => nativeEvent.timestamp ?? timeStamp;

/** For elements that may disappear when pressed, such as a line: tells whether a press is meant for this one. */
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
