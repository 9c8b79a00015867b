import { inChinese } from '#/services/text/intl';
import type { AppSection, AppTile } from '#/trade/tiles/tile';

/** The tiles of the signed-in user by key. */
export const appMap = new Map<string, AppTile>();

/** Returns the sections and adds the Chinese names to their tiles. */
export function withLogNames(make: () => AppSection[]): AppSection[] {
  const tiles = inChinese(make).flatMap(({ content }) => content);
  const names = new Map(tiles.map(({ key, name }) => [key, name]));
  return make().map((section) => ({
    ...section,
    content: section.content.map((tile) => ({ ...tile, logName: names.get(tile.key) })),
  }));
}
