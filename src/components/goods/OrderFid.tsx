import type { ReactNode } from 'react';
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text, type TextColor } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import decorator from '#assets/img/decorator.png';

interface Props {
  /** The document's number. */
  children?: ReactNode;
  color?: TextColor;
  style?: StyleProp<ViewStyle>;
}

/** The line at the head of a document's card. Numbers differ at their end, so a long one goes on in a second line. */
export const OrderFid = ({ children, color = 'dark', style }: Props) => (
  <View style={[styles.row, style]}>
    <Image source={decorator} style={styles.picture} />
    <Text size="h3" color={color} style={styles.text}>
      {children}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  row: { minHeight: scaleSize(30), flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  picture: { width: scaleSize(30), height: scaleSize(30) },
  text: { flexShrink: 1 },
});
