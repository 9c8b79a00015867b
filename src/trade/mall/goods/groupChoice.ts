import { pickFrom } from '#/components/picker/pickFrom';
import { mentions } from '#/services/text/mentions';
import type { GroupOption } from '#/trade/mall/goods/zorvaneProductService';

/** Groups of the mall's goods, one of each family at most. */
export const pickProductGroups = async (value: readonly number[]): Promise<GroupOption[] | undefined> =>
  (await pickFrom<[GroupOption[]]>('zorvane/zorvane-goods-manage2/groups', { value }))?.[0];

export interface GroupNode extends GroupOption {
  children: GroupNode[];
}

/** The ids of a group and of all groups above it. */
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

/** Chooses or removes a group. A choice replaces others under the same top group, as goods lie in only one of them. */
export function toggleGroup(options: readonly GroupOption[], chosen: readonly number[], pressed: number): number[] {
  const top = lineOf(options, pressed).at(-1);
  const others = chosen.filter((id) => id !== pressed && lineOf(options, id).at(-1) !== top);
  return chosen.includes(pressed) ? others : [...others, pressed];
}

/** Returns the groups whose names hold the text, as a plain list where no top group is among them. */
export function searchGroups(options: readonly GroupOption[], text: string): GroupNode[] {
  const kept = options.filter(({ label }) => mentions(text, label));
  const below = (parent: number): GroupNode[] =>
    kept
      .filter(({ parent_id }) => (parent_id || 0) === parent)
      .map((each) => ({ ...each, children: below(each.value) }));
  const tree = below(0);
  return tree.length ? tree : kept.map((each) => ({ ...each, children: [] }));
}
