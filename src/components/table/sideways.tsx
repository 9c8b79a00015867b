import type { ReactNode } from 'react';
import { View, type ViewProps, type ViewStyle } from 'react-native';

interface Props {
  /** The width of the whole table. */
  width: number;
  /** The width of a column. */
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

const held = { position: 'sticky', left: 0, zIndex: 1 } as unknown as ViewStyle;

/** Stays in place while its row scrolls sideways. */
export const Held = ({ style, ...rest }: ViewProps) => <View {...rest} style={[style, held]} />;
