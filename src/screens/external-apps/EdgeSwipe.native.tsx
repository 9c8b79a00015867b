import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

/** The largest distance of a swipe's start from the edge, and its length, in points. */
const [EDGE, DISTANCE] = [50, 50];

export interface EdgeSwipeProps {
  onSwipe: () => void;
  children: ReactNode;
}

/** Detects a swipe from the left edge, as the page inside keeps touches from the navigator. */
export const EdgeSwipe = ({ onSwipe, children }: EdgeSwipeProps) => (
  <GestureDetector
    gesture={Gesture.Pan().hitSlop({ left: 0, width: EDGE }).activeOffsetX(DISTANCE).runOnJS(true).onStart(onSwipe)}
  >
    <View style={styles.whole}>{children}</View>
  </GestureDetector>
);

const styles = StyleSheet.create({ whole: { flex: 1 } });
