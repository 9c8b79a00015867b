import { Image, StyleSheet } from 'react-native';
import { PERIOD, SPAN, scanLine } from '#/devices/camera/scanLineLook';
import picture from '#assets/img/scanner.png';

/** Uses the browser's own animation, which needs no script. */
export const ScanLine = () => <Image source={picture} style={[scanLine, styles.sliding]} />;

const at = (place: number) => ({ transform: `translateY(${place}px)` });

const styles = StyleSheet.create({
  sliding: {
    animationKeyframes: [{ '0%': at(SPAN.from), '100%': at(SPAN.to) }],
    animationDuration: `${PERIOD}ms`,
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
  } as object,
});
