import { hasRoute, navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { check, enter } from '#/trade/tiles/gate';
import type { AppState, AppTile } from '#/trade/tiles/tile';
import { appMap } from '#/trade/tiles/tileMap';

/** The tile as the user has it; nothing where it isn't theirs. */
export function ownTile(tile: AppTile, state: AppState): AppTile | undefined {
  if (!(tile.filter?.(state) ?? true)) return undefined;
  const { visible, error } = check(tile, state);
  if (!visible) return undefined;
  return { ...tile, disabled: error !== '', beforeEnter: (now: AppState) => enter(tile, now) };
}

/** Opens what a tile stands for, if its gate lets the user through. */
export function openTile(tile: AppTile, params?: object): void {
  const state = getSession();
  if (tile.beforeEnter?.(state) === false) return;
  // The operation log looks its name up there. The home page, which fills the map, is none of a client's screens.
  appMap.set(tile.key, tile);
  const target = tile.path?.(state) ?? { name: tile.key, params };
  if (hasRoute(target.name)) navigate(target.name, target.params);
}
