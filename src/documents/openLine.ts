import { lineKey } from '#/services/documents/lineKey';
import { navigate, navigationRef, push, reset } from '#/services/navigation/rootNavigation';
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
 * that was typed in it, and comes to the front when its goods are scanned again. A second editor would add them twice.
 */
export function openLine<Given extends Params>(route: RouteName, params: Given): void {
  const place = navigationRef.getRootState();
  const front = place?.routes.at(-1);
  const open = place?.routes.find((each) => each.name === route && keyOf(each.params) === keyOf(params));
  if (front?.name !== route) navigate(route, params);
  else if (!open) push(route, params);
  else if (open !== front) reset({ ...place!, routes: [...place!.routes.filter((each) => each !== open), open] });
}
