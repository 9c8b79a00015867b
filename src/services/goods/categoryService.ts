import { type CategoryTreeNode, categoryTree, extendedCategoryTree } from '#/services/goods/categoryTree';
import { type GoodsQuery, getAllCategories, getGoodsCategories } from '#/services/goods/goodsService';

/** The tree to choose goods by: a category's key asks for its whole subtree. */
export const getGoodsCategoryTree = async (query?: GoodsQuery): Promise<CategoryTreeNode[]> =>
  extendedCategoryTree(await getGoodsCategories(query));

/** The tree to choose goods by, with the records that it was made from. */
export async function getOriginCategories(query?: GoodsQuery) {
  const data = await getGoodsCategories(query);
  return { categories: extendedCategoryTree(data), data };
}

/** The tree to keep categories in order by: every key is one category's own. @public */
export const getCategoryTree = async (): Promise<CategoryTreeNode[]> => categoryTree(await getAllCategories());
