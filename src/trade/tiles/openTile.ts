import { hasRoute, navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { check, enter } from '#/trade/tiles/gate';
import type { AppState, AppTile } from '#/trade/tiles/tile';
import { appMap } from '#/trade/tiles/tileMap';

/** Returns the tile with its state for the user, or undefined if the user doesn't have it. */
export function ownTile(tile: AppTile, state: AppState): AppTile | undefined {
  if (!(tile.filter?.(state) ?? true)) return undefined;
  const { visible, error } = check(tile, state);
  if (!visible) return undefined;
  return { ...tile, disabled: error !== '', beforeEnter: (now: AppState) => enter(tile, now) };
}

/** Opens the screen of a tile if its conditions are met. */
export function openTile(tile: AppTile, params?: object): void {
  const state = getSession();
  if (tile.beforeEnter?.(state) === false) return;
  // The operation log looks up the name in this map. Only the home page, which clients don't have, fills the map.
  appMap.set(tile.key, tile);
  const target = tile.path?.(state) ?? { name: tile.key, params };
  if (hasRoute(target.name)) navigate(target.name, target.params);
}
