import { lineKey } from '#/services/documents/lineKey';
import { navigate, navigationRef, push } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';

type Identity = Parameters<typeof lineKey>[0];

interface Params {
  goods?: Identity;
  item?: Identity;
}

const keyOf = ({ goods, item }: Params = {}): string | undefined => {
  const shown = item ?? goods;
  return shown && lineKey(shown);
};

/**
 * Opens the editor of a line. Goods may be scanned while another line is being edited: its editor stays below with all
 * that was typed in it.
 */
export function openLine<Given extends Params>(route: RouteName, params: Given): void {
  const front = navigationRef.getCurrentRoute();
  if (front?.name !== route) navigate(route, params);
  else if (keyOf(front.params) !== keyOf(params)) push(route, params);
}
