import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Platform, type StyleProp, View, type ViewStyle } from 'react-native';

interface Props {
  opacity: number;
  /** How long a change of the opacity takes, in milliseconds. */
  duration: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

function CssFade({ opacity, duration, style, children }: Props) {
  const transition = { transitionProperty: 'opacity', transitionDuration: `${duration}ms` };
  return <View style={[style, { opacity }, transition as ViewStyle]}>{children}</View>;
}

function DrivenFade({ opacity, duration, style, children }: Props) {
  const [value] = useState(() => new Animated.Value(opacity));
  useEffect(() => {
    const animation = Animated.timing(value, { toValue: opacity, duration, useNativeDriver: true });
    animation.start();
    return () => animation.stop();
  }, [opacity, duration, value]);
  return <Animated.View style={[style, { opacity: value }]}>{children}</Animated.View>;
}

/** A view with animated opacity. The animation doesn't depend on the JavaScript thread. */
export const Fade = Platform.OS === 'web' ? CssFade : DrivenFade;
