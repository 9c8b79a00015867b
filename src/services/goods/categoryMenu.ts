import type { CategoryTreeNode } from '#/services/goods/categoryTree';

/** Returns the nodes from the top to the one with the key, or an empty list if no node has it. */
export function pathTo(nodes: readonly CategoryTreeNode[], key: string): CategoryTreeNode[] {
  for (const node of nodes) {
    if (node.key === key) return [node];
    const below = pathTo(node.children, key);
    if (below.length) return [node, ...below];
  }
  return [];
}

const withAllBelow = (nodes: readonly CategoryTreeNode[]): CategoryTreeNode[] =>
  nodes.flatMap((node) => [node, ...withAllBelow(node.children)]);

/**
 * Returns the present key of a category, or undefined if the category is gone. The key begins with the category's own
 * code, and changes when another category comes below it.
 */
export function keyNow(nodes: readonly CategoryTreeNode[], key: string): string | undefined {
  if (pathTo(nodes, key).length) return key;
  const [code] = key.split(',');
  return withAllBelow(nodes).find((node) => node.key.split(',')[0] === code)?.key;
}

/** The prefix for the categories of goods that weren't ordered for long. */
const OVERDUE = '__month__';

/**
 * Returns the function that counts a document's lines in a category. The key of a category joins the codes of its
 * subtree.
 */
export function lineCounter(lines: readonly { code?: string }[]): (node: CategoryTreeNode) => number {
  const counts = new Map<string, number>();
  for (const { code } of lines) if (code) counts.set(code, (counts.get(code) ?? 0) + 1);
  return ({ key }) => {
    const codes = new Set(key.split(',').map((code) => code.replace(OVERDUE, '')));
    return [...codes].reduce((total, code) => total + (counts.get(code) ?? 0), 0);
  };
}
