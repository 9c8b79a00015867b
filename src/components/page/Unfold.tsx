import { type ReactNode, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

/** In milliseconds. */
export const UNFOLDING = 250;

interface Props {
  /** Whether the content is animated when it first appears. Later changes have no effect. */
  isNew: boolean;
  children: ReactNode;
}

/** New content grows to its height and fades in. */
export function Unfold({ isNew, children }: Props) {
  const [progress] = useState(() => new Animated.Value(isNew ? 0 : 1));
  const [isGrowing, setGrowing] = useState(isNew);
  const [height, setHeight] = useState(0);

  useEffect(() => {
    if (!isGrowing) return;
    const growth = Animated.timing(progress, { toValue: 1, duration: UNFOLDING, useNativeDriver: false });
    growth.start(({ finished }) => finished && setGrowing(false));
    return () => growth.stop();
  }, [isGrowing, progress]);

  const growing = isGrowing && [styles.clipped, { opacity: progress, height: Animated.multiply(progress, height) }];
  return (
    <Animated.View style={growing}>
      <View onLayout={isGrowing ? ({ nativeEvent }) => setHeight(nativeEvent.layout.height) : undefined}>
        {children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ clipped: { overflow: 'hidden' } });
