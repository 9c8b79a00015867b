import type { GoodsRecord } from '#/services/goods/records';

const KIT = 4;

/**
 * Replaces kits by their members, as suppliers deliver and take back members. `find` receives the numbers of the
 * members.
 */
export async function unpackKits<Goods extends GoodsRecord>(
  found: Goods[],
  find: (itemNumString: string) => Promise<Goods[]>,
): Promise<Goods[]> {
  const members = found.flatMap(({ itemType, posItemKits }) => (itemType === KIT && posItemKits) || []);
  if (!members.length) return found;
  const parts = await find(members.map(({ kitItemNum }) => kitItemNum).join(','));
  return [...found.filter(({ itemType }) => itemType !== KIT), ...parts];
}
