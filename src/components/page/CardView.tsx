import { StyleSheet, View, type ViewProps } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { border_radius } from '#/components/theme/themeTokens';

/** A white block with round corners. */
export const CardView = ({ style, ...rest }: ViewProps) => <View {...rest} style={[styles.card, style]} />;

const styles = StyleSheet.create({
  card: {
    backgroundColor: '#fff',
    borderRadius: border_radius,
    boxShadow: `0 1px ${scaleSize(10)}px rgba(0, 0, 0, 0.06)`,
    overflow: 'hidden',
  },
});
