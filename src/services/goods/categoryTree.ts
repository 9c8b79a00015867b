import { buildTree } from '#/services/platform/tree';

/** A product category; `categoryParentCode` is absent for one at the top. */
export interface CategoryRecord {
  categoryCode: string;
  categoryName: string;
  parentCategoryCode?: string;
  categorySequence?: number;
  /** Goods of the category may be received above the usual price limit. */
  enableExceedPrice?: boolean;
}

export interface CategoryTreeNode {
  key: string;
  label: string;
  children: CategoryTreeNode[];
}

/** The plain tree: every key is the category's own code. */
export const categoryTree = (categories: CategoryRecord[]): CategoryTreeNode[] =>
  buildTree<CategoryRecord, CategoryTreeNode>(categories, {
    id: ({ categoryCode }) => categoryCode,
    parent: ({ parentCategoryCode }) => parentCategoryCode,
    node: ({ categoryCode, categoryName }, children) => ({ key: categoryCode, label: categoryName, children }),
  });

/**
 * Returns the codes of a category and of all below it, parents first. A category that isn't in the list is returned
 * alone.
 */
export function findCategoriesAndSubcategories(categories: readonly CategoryRecord[], code: string): string[] {
  const found = new Set<string>();
  const visit = (visited: string) => {
    // A category that is its own ancestor would cause an endless loop.
    if (found.has(visited)) return;
    found.add(visited);
    for (const { categoryCode, parentCategoryCode } of categories)
      if (parentCategoryCode === visited) visit(categoryCode);
  };
  visit(code);
  return [...found];
}

/** Returns those of the codes whose categories lie above a level of the tree; the top has level 0. */
export function categoriesAbove(
  categories: readonly CategoryRecord[],
  level: number,
  codes: readonly string[],
): string[] {
  const parents = new Map(categories.map((category) => [category.categoryCode, category.parentCategoryCode]));
  const isAbove = (code: string, below: number): boolean => {
    const parent = parents.get(code);
    return below > 0 && (!parent || isAbove(parent, below - 1));
  };
  return codes.filter((code) => isAbove(code, level));
}

/** The keys of the nodes and of all below them, each after a ",". */
export const flattern = (nodes: CategoryTreeNode[]): string =>
  nodes.map(({ key, children }) => `,${key}${flattern(children)}`).join('');

/**
 * Returns the tree for queries of goods. The keys of its two upper levels hold the codes of their subtree, so choosing
 * a category requests the whole subtree.
 */
export const extendedCategoryTree = (categories: CategoryRecord[]): CategoryTreeNode[] =>
  categoryTree(categories).map((top) => {
    const children = top.children.map((child) => ({ ...child, key: child.key + flattern(child.children) }));
    return { ...top, children, key: [top.key, ...children.map(({ key }) => key).filter(Boolean)].join(',') };
  });

const subtreeKey = ({ key, children }: CategoryTreeNode): string => key + flattern(children);

/**
 * The categories of one level, each with those directly below it. A key holds the codes of the whole subtree.
 * Branches that end above the level are left out.
 */
export function categoriesAtLevel(nodes: CategoryTreeNode[], level: number): CategoryTreeNode[] {
  if (level > 1) return nodes.flatMap(({ children }) => categoriesAtLevel(children, level - 1));
  if (level < 1) return [];
  return nodes.map((node) =>
    node.children.length > 0
      ? {
          key: subtreeKey(node),
          label: node.label,
          children: node.children.map((child) => ({ key: subtreeKey(child), label: child.label, children: [] })),
        }
      : node,
  );
}
