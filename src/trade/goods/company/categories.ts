import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import { getCategoryList } from '#/trade/goods/company/newGoodsInfoService';

/** A category in the tree. The goods centre sends a flat list. */
export interface CategoryNode {
  category: ProductCategory;
  children: CategoryNode[];
}

type Id = number | string;
const upperOf = ({ parent_id }: ProductCategory): string => (parent_id == null ? '' : String(parent_id));

/** Returns the tree. Categories whose parent is missing are left out. */
export function productCategoryTree(categories: readonly ProductCategory[]): CategoryNode[] {
  const below = new Map<string, ProductCategory[]>();
  for (const category of [...categories].sort((one, other) => (one.sort ?? 0) - (other.sort ?? 0))) {
    const upper = upperOf(category);
    below.set(upper, [...(below.get(upper) ?? []), category]);
  }
  const take = (upper: string): CategoryNode[] => {
    const own = below.get(upper) ?? [];
    // Each category is used once, so that records with circular parents don't loop.
    below.delete(upper);
    return own.map((category) => ({ category, children: take(String(category.id)) }));
  };
  return take('');
}

/** Returns the categories found with their parents, which the tree needs. */
export function withUppers(found: readonly ProductCategory[], all: readonly ProductCategory[]): ProductCategory[] {
  const known = new Map(all.map((category) => [String(category.id), category]));
  const kept = new Set<string>();
  for (const { id } of found)
    for (let key = String(id); known.has(key) && !kept.has(key); key = upperOf(known.get(key)!)) kept.add(key);
  return all.filter(({ id }) => kept.has(String(id)));
}

/** Leaves out all subcategories of a category, as none of them can become its parent. */
export function withoutBelow(id: Id | undefined, all: readonly ProductCategory[]): ProductCategory[] {
  const gone = new Set<Id>();
  const visit = (upper: Id) => {
    for (const category of all)
      if (upperOf(category) === String(upper) && !gone.has(category.id)) {
        gone.add(category.id);
        visit(category.id);
      }
  };
  if (id !== undefined) visit(id);
  return all.filter((category) => category.id === id || !gone.has(category.id));
}

/** Finds categories by name, code or short code. */
export async function findCategories(keyword: string): Promise<ProductCategory[]> {
  if (!keyword) return getCategoryList({ keyword });
  return withUppers(...(await Promise.all([getCategoryList({ keyword }), getCategoryList({ keyword: '' })])));
}
