import { useEffect, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** The second tap of a double tap follows within this time. */
export const DOUBLE_TAP = 200;
/** A finger that trembles taps twice within this time. Nobody ticks one line after another as fast. */
export const TREMBLING = 120;
/** Repeated taps, such as on a minus, follow each other within this time. */
export const ROW_OF_TAPS = 500;

/** Nobody has seen within this time that the rows have moved up. */
const UNSEEN = 400;
/** Taps at one spot are no further apart, in points. */
const SPOT = 22;

/** The last press on an element, also one that was refused after it had gone. */
interface Pressed {
  at: number;
  /** Presses until then belong to the same element. */
  until: number;
  pageY?: number;
}
const never: Pressed = { at: Number.NEGATIVE_INFINITY, until: Number.NEGATIVE_INFINITY };

/** The last press on the element that has gone last. The next element has slid under the finger. */
let gone = never;

/** The time of the tap, however late a slow device handles it. On phones `timestamp` is earlier than `timeStamp`. */
export const timeOf = ({ nativeEvent, timeStamp }: GestureResponderEvent): number => nativeEvent.timestamp ?? timeStamp;

/** Tells whether a tap was aimed at another row, which has moved away since. */
const isAimedBefore = (at: number, pageY: number): boolean =>
  at < gone.at + UNSEEN && Math.abs(pageY - (gone.pageY ?? pageY)) > SPOT;

interface Press {
  /** The press removes the element. Any other leaves no trace, as a row that is only drawn anew must take the next one. */
  removes?: boolean;
  /** The press may go on with the row of presses that has removed another element, as a minus does, but no plus. */
  goesOn?: boolean;
}

/**
 * For elements that may disappear when pressed, such as a line: tells whether a press is meant for this one. Presses that
 * follow each other within `pause` belong to the same element, also when it has gone.
 */
export function useSlideGuard(pause = DOUBLE_TAP): (press: GestureResponderEvent, kind?: Press) => boolean {
  const own = useRef(never);
  const [goneBefore] = useState(() => gone);
  useEffect(
    () => () => {
      if (own.current.until > gone.until) gone = own.current;
    },
    [],
  );
  return (press, { removes = true, goesOn = true } = {}) => {
    const at = timeOf(press);
    const { pageY } = press.nativeEvent;
    const isMeant = gone === goneBefore || (at >= gone.until && !isAimedBefore(at, pageY));
    if (isMeant) own.current = removes ? { at, until: at + pause, pageY } : never;
    // Whoever taps on down the list still hasn't looked, but further taps at this spot are meant.
    else Object.assign(gone, { at, until: goesOn ? at + pause : at, pageY });
    return isMeant;
  };
}
