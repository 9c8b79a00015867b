import type { World } from './world';

/** A list that begins with what the seed says, and then changes with the calls. */
export function keptList<Row>(world: World, key: string, seed: () => Row[] = () => []): Row[] {
  if (!world.kept.has(key)) world.kept.set(key, JSON.parse(JSON.stringify(seed())));
  return world.kept.get(key) as Row[];
}
