import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

/** Both in points: how close to the edge a swipe begins, and how far it goes. */
const [EDGE, DISTANCE] = [50, 50];

export interface EdgeSwipeProps {
  onSwipe: () => void;
  children: ReactNode;
}

/** Hears a swipe from the left edge to the right, which the page inside keeps from the navigator. */
export const EdgeSwipe = ({ onSwipe, children }: EdgeSwipeProps) => (
  <GestureDetector
    gesture={Gesture.Pan().hitSlop({ left: 0, width: EDGE }).activeOffsetX(DISTANCE).runOnJS(true).onStart(onSwipe)}
  >
    <View style={styles.whole}>{children}</View>
  </GestureDetector>
);

const styles = StyleSheet.create({ whole: { flex: 1 } });
