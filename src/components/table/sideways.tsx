import type { ReactNode } from 'react';
import { View, type ViewProps, type ViewStyle } from 'react-native';

/** In a browser the list itself scrolls both ways, and the browser keeps the first column in its place. */
export const Sideways = ({ children }: { width: number; children: ReactNode }) => children;

export const listStyle = { overflowX: 'auto' } as ViewStyle;

const held = { position: 'sticky', left: 0, zIndex: 1 } as unknown as ViewStyle;

/** Stays in place while its row scrolls sideways. */
export const Held = ({ style, ...rest }: ViewProps) => <View {...rest} style={[style, held]} />;
