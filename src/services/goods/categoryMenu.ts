import type { CategoryTreeNode } from '#/services/goods/categoryTree';

/** The nodes from the top down to the one with the key; none when no node has it. */
export function pathTo(nodes: readonly CategoryTreeNode[], key: string): CategoryTreeNode[] {
  for (const node of nodes) {
    if (node.key === key) return [node];
    const below = pathTo(node.children, key);
    if (below.length) return [node, ...below];
  }
  return [];
}

/** Requisitions put this before the keys of goods that weren't ordered for long. */
const OVERDUE = '__month__';

/** Tells how many of a document's lines lie in a category, whose key joins the codes of everything below it. */
export function lineCounter(lines: readonly { code?: string }[]): (node: CategoryTreeNode) => number {
  const counts = new Map<string, number>();
  for (const { code } of lines) if (code) counts.set(code, (counts.get(code) ?? 0) + 1);
  return ({ key }) => {
    const codes = new Set(key.split(',').map((code) => code.replace(OVERDUE, '')));
    return [...codes].reduce((total, code) => total + (counts.get(code) ?? 0), 0);
  };
}
