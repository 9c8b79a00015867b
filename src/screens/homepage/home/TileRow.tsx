import { isValidElement } from 'react';
import { Image, type ImageSourcePropType, Pressable, StyleSheet, View } from 'react-native';
import { scaleSize } from '#/components/sizeScale';
import { Text } from '#/components/Text';
import { whitespace_xs } from '#/components/themeTokens';
import { openTile } from '#/store/tiles/appMap';
import type { AppTile } from '#/store/tiles/tile';

/** Tiles side by side, in as many rows as they need. */
export const TileRow = ({ tiles, perRow }: { tiles: AppTile[]; perRow: number }) => (
  <View style={styles.row}>
    {tiles.map((tile) => (
      <Pressable
        key={tile.key}
        role="button"
        onPress={() => openTile(tile)}
        style={({ pressed }) => [styles.tile, { width: `${100 / perRow}%` }, pressed && styles.pressed]}
      >
        {isValidElement(tile.icon) ? (
          tile.icon
        ) : (
          <Image source={tile.icon as ImageSourcePropType} style={styles.picture} />
        )}
        <Text size="sm" color="grey" numberOfLines={1}>
          {tile.name}
        </Text>
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: { alignItems: 'center', gap: whitespace_xs, paddingVertical: whitespace_xs },
  pressed: { opacity: 0.6 },
  picture: { width: scaleSize(90), height: scaleSize(90), borderRadius: scaleSize(26) },
});
