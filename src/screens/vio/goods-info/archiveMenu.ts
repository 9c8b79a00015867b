import { type CategoryRecord, type CategoryTreeNode, categoryTree, flattern } from '#/services/goods/categoryTree';

const depthOf = (nodes: readonly CategoryTreeNode[]): number =>
  nodes.length ? 1 + Math.max(...nodes.map(({ children }) => depthOf(children))) : 0;

/** The key holds the codes of the whole subtree, so that the list shows all its goods. */
const entryOf = ({ key, label, children }: CategoryTreeNode): CategoryTreeNode => ({
  key: key + flattern(children),
  label,
  children: children.map((child) => ({ key: child.key + flattern(child.children), label: child.label, children: [] })),
});

/** The categories of one level. A branch that ends above it is listed with its last category. */
const atLevel = (nodes: readonly CategoryTreeNode[], level: number): CategoryTreeNode[] =>
  nodes.flatMap((node) => (level > 1 && node.children.length ? atLevel(node.children, level - 1) : entryOf(node)));

/**
 * The menu of the goods archive: the categories of one level, each with those below it. A level that no branch reaches
 * gives way to the last one that has something below it.
 */
export function archiveMenu(categories: CategoryRecord[], level: number): CategoryTreeNode[] {
  const tree = categoryTree(categories);
  const depth = depthOf(tree);
  return atLevel(tree, level <= depth ? level : Math.max(depth - 1, 1));
}
