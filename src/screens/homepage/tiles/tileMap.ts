import type { AppTile } from '#/trade/tiles/tile';

/** The tiles that the signed-in user has, by their keys. */
export const appMap = new Map<string, AppTile>();
