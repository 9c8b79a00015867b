import { useEffect, useRef, useState } from 'react';
import type { GestureResponderEvent, GestureResponderHandlers } from 'react-native';

interface Placement {
  scale: number;
  x: number;
  y: number;
}
interface Point {
  pageX: number;
  pageY: number;
}

const LARGEST = 5;
const WHOLE: Placement = { scale: 1, x: 0, y: 0 };
/** The scale after a double tap. */
const CLOSER: Placement = { scale: 2.5, x: 0, y: 0 };
/** The longest time between the taps of a double tap, in milliseconds. */
const DOUBLE_TAP = 250;
/** A touch that moves less than this is a tap, in points. */
const STEADY = 8;

const middle = (points: readonly Point[]) => ({
  x: points.reduce((sum, { pageX }) => sum + pageX, 0) / points.length,
  y: points.reduce((sum, { pageY }) => sum + pageY, 0) / points.length,
});
const span = ([a, b]: readonly Point[]) => (a && b ? Math.hypot(a.pageX - b.pageX, a.pageY - b.pageY) : 1);

/** Returns the position and scale of the picture after a movement of the fingers. */
function movedBy(from: Placement, start: readonly Point[], now: readonly Point[]): Placement {
  const scale = Math.min(LARGEST, Math.max(1, (from.scale * span(now)) / span(start)));
  if (scale === 1) return WHOLE;
  const [before, after] = [middle(start), middle(now)];
  return { scale, x: from.x + after.x - before.x, y: from.y + after.y - before.y };
}

interface Options {
  onTap: () => void;
  /** Called with true while gestures move the picture and must not scroll to the next one. */
  onZoom: (zooming: boolean) => void;
}

/** Two fingers or a double tap enlarge a picture. One finger moves an enlarged picture. */
export function useZoom({ onTap, onZoom }: Options) {
  const [placement, setPlacement] = useState(WHOLE);
  const gesture = useRef<{ from: Placement; start: Point[]; steady: boolean }>(undefined);
  const tap = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(tap.current), []);

  const place = (next: Placement) => {
    setPlacement(next);
    onZoom(next.scale > 1);
  };
  const pointsOf = ({ nativeEvent }: GestureResponderEvent): Point[] =>
    nativeEvent.touches.length ? nativeEvent.touches.slice(0, 2) : [nativeEvent];
  const begin = (start: Point[], steady: boolean) => {
    gesture.current = { from: placement, start, steady };
    if (start.length > 1) onZoom(true);
  };
  const release = () => {
    const isTap = gesture.current?.steady;
    gesture.current = undefined;
    if (!isTap) return onZoom(placement.scale > 1);
    if (tap.current) {
      clearTimeout(tap.current);
      tap.current = undefined;
      place(placement.scale > 1 ? WHOLE : CLOSER);
    } else {
      tap.current = setTimeout(() => {
        tap.current = undefined;
        onTap();
      }, DOUBLE_TAP);
    }
  };

  const touches: GestureResponderHandlers = {
    onStartShouldSetResponder: () => true,
    onResponderGrant: (event) => begin(pointsOf(event), true),
    onResponderStart: (event) => gesture.current && begin(pointsOf(event), pointsOf(event).length === 1),
    onResponderMove: (event) => {
      const now = pointsOf(event);
      const { current } = gesture;
      if (!current) return;
      // The number of fingers has changed, so the movement is measured from here.
      if (now.length !== current.start.length) return begin(now, false);
      const [a, b] = [middle(current.start), middle(now)];
      if (Math.hypot(a.x - b.x, a.y - b.y) > STEADY || now.length > 1) current.steady = false;
      if (!current.steady && (now.length > 1 || current.from.scale > 1))
        place(movedBy(current.from, current.start, now));
    },
    onResponderRelease: release,
    onResponderTerminationRequest: () => placement.scale === 1,
    onResponderTerminate: () => {
      gesture.current = undefined;
    },
  };

  const { scale, x, y } = placement;
  return { touches, isLarge: scale > 1, transform: [{ translateX: x }, { translateY: y }, { scale }] };
}
