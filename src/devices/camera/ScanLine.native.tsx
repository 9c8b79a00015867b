import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { PERIOD, SPAN, scanLine } from '#/devices/camera/scanLineLook';
import picture from '#assets/img/scanner.png';

/** A line that moves over the preview, also while the script is busy. */
export function ScanLine() {
  const [place] = useState(() => new Animated.Value(SPAN.from));
  useEffect(() => {
    const slide = Animated.timing(place, {
      toValue: SPAN.to,
      duration: PERIOD,
      easing: Easing.linear,
      useNativeDriver: true,
    });
    const animation = Animated.loop(slide);
    animation.start();
    return () => animation.stop();
  }, [place]);
  return <Animated.Image source={picture} style={[scanLine, { transform: [{ translateY: place }] }]} />;
}
