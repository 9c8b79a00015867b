import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

interface Props {
  /** That of the whole table. */
  width: number;
  /** That of a column. */
  step: number;
  /** Gets the distance from the left edge. */
  onMove: (x: number) => void;
  children: ReactNode;
}

/** In a browser the list itself scrolls both ways, and the browser keeps the first column in its place. */
export const Sideways = ({ children }: Props) => children;

/** `held` is the width of the first column. */
export const listStyle = (held: number) =>
  ({ flex: 1, overflowX: 'auto', scrollSnapType: 'x mandatory', scrollPaddingLeft: `${held}px` }) as ViewStyle;

/** The places where the table stops, each at a whole column: an amount that is cut off reads as another amount. */
export const Stops = ({ held, step, count }: { held: number; step: number; count: number }) => (
  <View aria-hidden style={[styles.stops, { left: held }]}>
    {Array.from({ length: count }, (_, column) => (
      <View key={column} style={[styles.stop, { width: step }]} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  stops: { position: 'absolute', top: 0, bottom: 0, flexDirection: 'row', pointerEvents: 'none' },
  stop: { scrollSnapAlign: 'start' } as ViewStyle,
});

const held = { position: 'sticky', left: 0, zIndex: 1 } as unknown as ViewStyle;

/** Stays in place while its row scrolls sideways. */
export const Held = ({ style, ...rest }: ViewProps) => <View {...rest} style={[style, held]} />;
