import { inChinese } from '#/services/text/intl';
import type { AppSection, AppTile } from '#/trade/tiles/tile';

/** The tiles that the signed-in user has, by their keys. */
export const appMap = new Map<string, AppTile>();

/** The sections, with tiles that also know their names in Chinese. */
export function withLogNames(make: () => AppSection[]): AppSection[] {
  const tiles = inChinese(make).flatMap(({ content }) => content);
  const names = new Map(tiles.map(({ key, name }) => [key, name]));
  return make().map((section) => ({
    ...section,
    content: section.content.map((tile) => ({ ...tile, logName: names.get(tile.key) })),
  }));
}
