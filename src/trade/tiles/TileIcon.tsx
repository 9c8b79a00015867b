import { StyleSheet, View } from 'react-native';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';

/** A white symbol on a coloured background, with the size of the pictures for companies' own apps. */
export const TileIcon = ({ glyph, color }: { glyph: GlyphName; color: string }) => (
  <View style={[styles.ground, { backgroundColor: color }]}>
    <Icon name={glyph} size={scaleSize(54)} color="#fff" />
  </View>
);

const styles = StyleSheet.create({
  ground: {
    width: scaleSize(90),
    height: scaleSize(90),
    borderRadius: scaleSize(26),
    alignItems: 'center',
    justifyContent: 'center',
  },
});
