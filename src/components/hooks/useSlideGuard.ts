import { useEffect, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** The second tap of a double tap follows within this time. */
export const DOUBLE_TAP = 200;
/** A finger that trembles taps twice within this time. Nobody ticks one line after another as fast. */
export const TREMBLING = 120;
/** Repeated taps, such as on a minus, follow each other within this time. */
export const ROW_OF_TAPS = 500;

/** The element that has gone last, and until when presses belong to it. The next element has slid under the finger. */
let gone = { until: Number.NEGATIVE_INFINITY };

/** The time of the tap, however late a slow device handles it. On phones `timestamp` is earlier than `timeStamp`. */
export const timeOf = ({ nativeEvent, timeStamp }: GestureResponderEvent): number => nativeEvent.timestamp ?? timeStamp;

/**
 * For elements that may disappear when pressed, such as a line: tells whether a press is meant for this one. Presses that
 * follow each other within `pause` belong to the same element, also when it has gone.
 */
export function useSlideGuard(pause = DOUBLE_TAP): (press: GestureResponderEvent) => boolean {
  const own = useRef({ until: Number.NEGATIVE_INFINITY });
  const [goneBefore] = useState(() => gone);
  useEffect(
    () => () => {
      if (own.current.until > gone.until) gone = own.current;
    },
    [],
  );
  return (press) => {
    const at = timeOf(press);
    const isMeant = gone === goneBefore || at >= gone.until;
    const pressed = isMeant ? own.current : gone;
    pressed.until = at + pause;
    return isMeant;
  };
}
