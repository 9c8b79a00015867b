import { type CategoryRecord, type CategoryTreeNode, categoryTree, flattern } from '#/services/goods/categoryTree';

const depthOf = (nodes: readonly CategoryTreeNode[]): number =>
  nodes.length ? 1 + Math.max(...nodes.map(({ children }) => depthOf(children))) : 0;

/** Returns an entry whose key holds the codes of the whole subtree, so that the list shows all its goods. */
const entryOf = ({ key, label, children }: CategoryTreeNode): CategoryTreeNode => ({
  key: key + flattern(children),
  label,
  children: children.map((child) => ({ key: child.key + flattern(child.children), label: child.label, children: [] })),
});

/** Returns the categories of one level. A branch that ends above it is listed with its last category. */
const atLevel = (nodes: readonly CategoryTreeNode[], level: number): CategoryTreeNode[] =>
  nodes.flatMap((node) => (level > 1 && node.children.length ? atLevel(node.children, level - 1) : entryOf(node)));

/**
 * Returns the menu of the goods archive: the categories of one level with those below them. If no branch reaches the
 * level, it uses the last one with categories below.
 */
export function archiveMenu(categories: CategoryRecord[], level: number): CategoryTreeNode[] {
  const tree = categoryTree(categories);
  const depth = depthOf(tree);
  return atLevel(tree, level <= depth ? level : Math.max(depth - 1, 1));
}
