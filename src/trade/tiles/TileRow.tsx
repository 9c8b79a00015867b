import { isValidElement } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Text, type TextColor } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { openTile } from '#/trade/tiles/openTile';
import type { AppTile } from '#/trade/tiles/tile';

/** The picture of a tile above its name. */
export const TileFace = ({ tile: { icon, name }, color = 'grey' }: { tile: AppTile; color?: TextColor }) => (
  <>
    {isValidElement(icon) ? icon : <Image source={icon as ImageSourcePropType} style={styles.picture} />}
    <Text size="sm" color={color} numberOfLines={3} style={styles.name}>
      {name}
    </Text>
  </>
);

/** Tiles in as many rows as they need. */
export const TileRow = ({ tiles, perRow }: { tiles: AppTile[]; perRow: number }) => (
  <View style={styles.row}>
    {tiles.map((tile) => (
      <Touchable key={tile.key} onPress={() => openTile(tile)} style={[styles.tile, { width: `${100 / perRow}%` }]}>
        <TileFace tile={tile} />
      </Touchable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: { alignItems: 'center', gap: whitespace_xs, paddingVertical: whitespace_xs },
  // Keeps the names of neighbours apart.
  name: { textAlign: 'center', paddingHorizontal: scaleSize(6) },
  picture: { width: scaleSize(90), height: scaleSize(90), borderRadius: scaleSize(26) },
});
