import { navigate } from '#/services/navigation/rootNavigation';

/** What the promise of a picker fails with when the user leaves it without a choice. */
export class NothingPicked extends Error {}

/**
 * Opens a picker and answers what was picked there. Where a picker tells that it was left, the promise fails; with the
 * others it stays open, which costs nothing.
 */
export const pickFrom = <Picked>(route: string, params: object = {}): Promise<Picked> =>
  new Promise((resolve, reject) => {
    const onBack = (item?: Picked) => (item === undefined ? reject(new NothingPicked()) : resolve(item));
    navigate(route, { ...params, onChange: resolve, onBack });
  });
