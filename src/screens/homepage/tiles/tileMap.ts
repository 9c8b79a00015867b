import type { AppTile } from '#/screens/homepage/tiles/tile';

/** The tiles that the signed-in user has, by their keys. */
export const appMap = new Map<string, AppTile>();
