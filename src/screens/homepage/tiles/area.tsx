import type { GlyphName } from '#/components/text/glyphs';
import { TileIcon } from '#/screens/homepage/tiles/TileIcon';
import type { AppTile, Control } from '#/screens/homepage/tiles/tile';

/** Tiles of one area share a colour, and what the company and the user need for them. */
export const area =
  (color: string, control: Control) =>
  (key: string, name: string, glyph: GlyphName, more: Partial<AppTile> = {}): AppTile => ({
    key,
    name,
    icon: <TileIcon glyph={glyph} color={color} />,
    control,
    ...more,
  });
