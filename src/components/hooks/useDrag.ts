import { useEffect, useState } from 'react';
import { PanResponder, type PanResponderGestureState, Platform } from 'react-native';
import { useLatest } from '#/components/hooks/useLatest';

interface Actions {
  move: (gesture: PanResponderGestureState) => void;
  /** Gets no gesture when the drag was broken off, or ended where it began. */
  drop: (gesture?: PanResponderGestureState) => void;
  /** False while nothing can be dragged. */
  isEnabled?: boolean;
}

/** Lets the user drag an element after a long press. `letGo` must be called when that press ends. */
export function useDrag({ move, drop, isEnabled = true }: Actions) {
  const [hand] = useState(() => ({ isHeld: false, isMoving: false }));
  const putDown = (gesture?: PanResponderGestureState) => {
    Object.assign(hand, { isHeld: false, isMoving: false });
    drop(gesture);
  };
  const latest = useLatest({ move, putDown });
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: () => hand.isHeld,
      onPanResponderGrant: () => {
        hand.isMoving = true;
      },
      onPanResponderMove: (_, gesture) => latest.current.move(gesture),
      onPanResponderRelease: (_, gesture) => latest.current.putDown(gesture),
      onPanResponderTerminate: () => latest.current.putDown(),
      onPanResponderTerminationRequest: () => false,
    }),
  );
  // Browsers scroll a touched page unless `touchmove` is cancelled.
  useEffect(() => {
    if (Platform.OS !== 'web' || !isEnabled) return;
    const hold = (event: TouchEvent) => hand.isHeld && event.cancelable && event.preventDefault();
    document.addEventListener('touchmove', hold, { passive: false });
    return () => document.removeEventListener('touchmove', hold);
  }, [hand, isEnabled]);

  return {
    panHandlers,
    hold: () => Object.assign(hand, { isHeld: true, isMoving: false }),
    /** Without a move the gesture never starts, so the end of the press drops. The timer runs after its start. */
    letGo: () => setTimeout(() => hand.isHeld && !hand.isMoving && latest.current.putDown()),
    /** Changes without a render. */
    gesture: hand as Readonly<typeof hand>,
  };
}
