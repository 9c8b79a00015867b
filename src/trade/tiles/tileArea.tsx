import type { GlyphName } from '#/components/text/glyphs';
import type { RouteName } from '#/services/navigation/routes';
import { rightFor } from '#/trade/tiles/screenRights';
import { TileIcon } from '#/trade/tiles/TileIcon';
import type { AppTile } from '#/trade/tiles/tile';

interface MakeTile {
  (key: RouteName, name: string, glyph: GlyphName, more?: Partial<AppTile>): AppTile;
  /** A key that is no route needs a path. */
  (key: string, name: string, glyph: GlyphName, more: Partial<AppTile> & Pick<Required<AppTile>, 'path'>): AppTile;
}

/** Tiles of one area share a colour. What the user needs for one is what its screen asks for. */
export const tileArea =
  (color: string): MakeTile =>
  (key: string, name: string, glyph: GlyphName, more: Partial<AppTile> = {}) => ({
    key,
    name,
    icon: <TileIcon glyph={glyph} color={color} />,
    control: rightFor(key),
    ...more,
  });
