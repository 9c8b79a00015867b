import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { MallOption } from '#/services/mall/mall';
import { buildTree } from '#/services/platform/tree';
import type { ZorvaneProductGroup } from '#/trade/mall/goods/zorvaneProduct';

/** The menu beside a list of goods, of any depth. A group whose parent isn't in the list is left out. */
export const changeToTreeData = (groups: ZorvaneProductGroup[]): CategoryTreeNode[] =>
  buildTree<ZorvaneProductGroup, CategoryTreeNode>(groups, {
    id: ({ id }) => id,
    parent: ({ parent_id }) => parent_id || undefined,
    node: ({ id, name }, children) => ({ key: String(id), label: name, children }),
  });

/** Groups to choose from in a flat list: each at the top, followed by those right below it as "水果-苹果". */
export const groupOptions = (groups: readonly ZorvaneProductGroup[]): MallOption[] =>
  groups
    .filter(({ parent_id }) => !parent_id)
    .flatMap((top) => [
      { value: top.id, label: top.name },
      ...groups
        .filter(({ parent_id }) => parent_id === top.id)
        .map(({ id, name }) => ({ value: id, label: `${top.name}-${name}` })),
    ]);
