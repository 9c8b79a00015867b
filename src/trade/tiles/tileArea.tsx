import type { GlyphName } from '#/components/text/glyphs';
import type { RouteName } from '#/services/navigation/routes';
import { rightFor } from '#/trade/tiles/screenRights';
import { TileIcon } from '#/trade/tiles/TileIcon';
import type { AppTile } from '#/trade/tiles/tile';

interface MakeTile {
  (key: RouteName, name: string, glyph: GlyphName, more?: Partial<AppTile>): AppTile;
  /** A key that isn't a route needs a path. */
  (key: string, name: string, glyph: GlyphName, more: Partial<AppTile> & Pick<Required<AppTile>, 'path'>): AppTile;
}

/** Returns a function that creates tiles in one colour. The rights of a tile are those of its screen. */
export const tileArea =
  (color: string): MakeTile =>
  (key: string, name: string, glyph: GlyphName, more: Partial<AppTile> = {}) => ({
    key,
    name,
    icon: <TileIcon glyph={glyph} color={color} />,
    control: rightFor(key),
    ...more,
  });
