import { pickFrom } from '#/components/picker/pickFrom';
import type { GroupOption } from '#/trade/mall/goods/zorvaneProductService';

/** Groups of the mall's goods, one of each family at most. */
export const pickProductGroups = async (value: readonly number[]): Promise<GroupOption[] | undefined> =>
  (await pickFrom<[GroupOption[]]>('zorvane/zorvane-goods-manage2/groups', { value }))?.[0];

export interface GroupNode extends GroupOption {
  children: GroupNode[];
}

/** A group and those above it, up to the top. */
function lineOf(options: readonly GroupOption[], id: number): number[] {
  const line = [id];
  for (;;) {
    const parent = options.find(({ value }) => value === line.at(-1))?.parent_id;
    if (!parent || line.includes(parent)) return line;
    line.push(parent);
  }
}

/** Returns the groups whose rows are open at first: they have a chosen group below them. */
export const openGroups = (options: readonly GroupOption[], chosen: readonly number[]): Set<number> =>
  new Set(chosen.flatMap((id) => lineOf(options, id)));

/** Goods lie in one group of a family: a choice takes the place of the others under the same top group. */
export function toggleGroup(options: readonly GroupOption[], chosen: readonly number[], pressed: number): number[] {
  const top = lineOf(options, pressed).at(-1);
  const others = chosen.filter((id) => id !== pressed && lineOf(options, id).at(-1) !== top);
  return chosen.includes(pressed) ? others : [...others, pressed];
}

/** The groups whose names hold the text. Where no top group is among them they stand in a plain list. */
export function searchGroups(options: readonly GroupOption[], text: string): GroupNode[] {
  const kept = options.filter(({ label }) => label?.includes(text));
  const below = (parent: number): GroupNode[] =>
    kept
      .filter(({ parent_id }) => (parent_id || 0) === parent)
      .map((each) => ({ ...each, children: below(each.value) }));
  const tree = below(0);
  return tree.length ? tree : kept.map((each) => ({ ...each, children: [] }));
}
