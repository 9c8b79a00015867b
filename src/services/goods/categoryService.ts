import { type CategoryTreeNode, categoryTree, extendedCategoryTree } from '#/services/goods/categoryTree';
import { type GoodsQuery, getAllCategories, getGoodsCategories } from '#/services/goods/goodsService';

/** Returns the tree for choosing goods. The key of a category covers its whole subtree. */
export const getGoodsCategoryTree = async (query?: GoodsQuery): Promise<CategoryTreeNode[]> =>
  extendedCategoryTree(await getGoodsCategories(query));

/** Returns the tree for choosing goods, and the records that it was made from. */
export async function getOriginCategories(query?: GoodsQuery) {
  const data = await getGoodsCategories(query);
  return { categories: extendedCategoryTree(data), data };
}

/** Returns the tree for maintaining categories, where every key is the category's own code. @public */
export const getCategoryTree = async (): Promise<CategoryTreeNode[]> => categoryTree(await getAllCategories());
