import { appSections } from '#/screens/homepage/tiles/appSections';
import { reportSections } from '#/screens/homepage/tiles/reportSections';
import type { CustomApp } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';
import { getLookup } from '#/services/text/intl';
import { ownTile } from '#/trade/tiles/openTile';
import { TileIcon } from '#/trade/tiles/TileIcon';
import type { AppSection, AppState, AppTile } from '#/trade/tiles/tile';
import { appMap, withLogNames } from '#/trade/tiles/tileMap';

const sections = { app: appSections, report: reportSections };
export type TileKind = keyof typeof sections;

const customTile = ({ name, url, icon, appType, authority }: CustomApp): AppTile => ({
  key: name,
  name,
  icon: icon ? { uri: icon } : <TileIcon glyph="link" color="#8A94A6" />,
  // Lists written by hand leave fields empty.
  control: { module: appType || undefined, authorities: authority || undefined },
  path: () => ({ name: 'external-apps/index', params: { name, url } }),
});

function processModule(kind: TileKind, state: AppState): AppSection[] {
  const shown = (tile: AppTile): AppTile[] => {
    const processed = ownTile(tile, state);
    if (!processed) return [];
    appMap.set(tile.key, processed);
    return [processed];
  };
  return withLogNames(sections[kind])
    .filter((section) => section.filter?.(state) ?? true)
    .map((section) => {
      const own = state.basicData.customApps.filter(({ category }) => category === section.category).map(customTile);
      const tiles = [...section.content, ...(section.shortcuts?.(state) ?? []), ...own];
      return { ...section, content: tiles.flatMap(shown) };
    })
    .filter(({ content }) => content.length > 0);
}

const DECISIVE = ['user', 'unionUser', 'setting', 'basicData'] as const;
let builtFor: AppState | undefined;
let builtIn: ReturnType<typeof getLookup>;
let built: Record<TileKind, AppSection[]> = { app: [], report: [] };

/** Returns the sections of a page. They are built again after a change of the language or of data that they use. */
export function getApps(kind: TileKind): AppSection[] {
  const state = getSession();
  if (builtIn !== getLookup() || DECISIVE.some((key) => state[key] !== builtFor?.[key])) {
    builtFor = state;
    builtIn = getLookup();
    appMap.clear();
    built = { app: processModule('app', state), report: processModule('report', state) };
  }
  return built[kind];
}

function chosen(kind: TileKind, keys: string[], state: AppState): AppTile[] {
  const byKey = new Map(getApps(kind).flatMap(({ content }) => content.map((tile) => [tile.key, tile] as const)));
  return keys.flatMap((key) => byKey.get(key) ?? []).filter((tile) => tile.filter?.(state) ?? true);
}

/** Returns the frequent tiles in the user's order. */
export const getUsalApps = (state: AppState): AppTile[] => chosen('app', state.preferences.usalApps, state);
export const getUsalReports = (state: AppState): AppTile[] => chosen('report', state.preferences.usalReports, state);
