import type { World } from './world';

/** Returns a list that begins with `seed` and is then changed by calls. */
export function keptList<Row>(world: World, key: string, seed: () => Row[] = () => []): Row[] {
  if (!world.kept.has(key)) world.kept.set(key, JSON.parse(JSON.stringify(seed())));
  return world.kept.get(key) as Row[];
}
