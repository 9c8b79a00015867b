import type { NavigationState } from '@react-navigation/native';
import { sentryLog } from '#/services/diagnostics/crashReport';
import { log } from '#/services/diagnostics/log';
import { trackScreenView } from '#/services/diagnostics/usageTracking';
import { PAGE_ADDRESS_PREFIX } from '#/services/platform/buildConfig';
import { getSession } from '#/services/session/session';
import { keepsShops } from '#/services/session/unionUser';
import type { AppTile } from '#/trade/tiles/tile';
import { appMap } from '#/trade/tiles/tileMap';

/** Returns the tile that opens the route. Most tiles are listed under the route, a few under a shorter key. */
function tileOf(route: string) {
  const leadsHere = ({ path }: AppTile) => {
    const target = path?.(getSession());
    return target?.name === route && !target.params;
  };
  return appMap.get(route) ?? [...appMap.values()].find(leadsHere);
}

const HOME = 'home';
let lastTracked = '';

/** Records which function the user has opened. Screens without a tile belong to the function before. */
export function trackScreens(state: NavigationState | undefined): void {
  const route = state?.routes[state.index]?.name;
  if (!route) return;
  sentryLog(route);
  const tile = tileOf(route);
  const name = tile?.logName ?? tile?.name ?? (route.split('/')[0] === HOME ? HOME : '');
  if (!name || name === lastTracked) return;
  lastTracked = name;
  if (name === HOME) return;
  void trackScreenView({ name, userInfo: { url: PAGE_ADDRESS_PREFIX + route } });
  if (keepsShops(getSession().unionUser)) log({ action: '查看', module: name }).catch(console.warn);
}
