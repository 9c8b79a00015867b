import { StyleSheet, Text } from 'react-native';
import { bottom_border_color, font_color_dark, whitespace_xs } from '#/components/theme/themeTokens';

interface Props {
  width: number;
  height: number;
  fontSize: number;
  children: string;
}

/** A cell of a table. */
export const Figure = ({ width, height, fontSize, children }: Props) => (
  <Text role="cell" numberOfLines={1} style={[styles.cell, { width, lineHeight: height, fontSize }]}>
    {children}
  </Text>
);

const styles = StyleSheet.create({
  cell: {
    paddingHorizontal: whitespace_xs,
    borderRightWidth: StyleSheet.hairlineWidth,
    borderColor: bottom_border_color,
    color: font_color_dark,
    textAlign: 'right',
  },
});
