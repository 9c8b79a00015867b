import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { getGoodsCategoryTree } from '#/services/goods/categoryService';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { GoodsQuery } from '#/services/goods/goodsService';

const none: CategoryTreeNode[] = [];

/** The tree of goods categories. Empty while loading. */
export function useCategories(query?: GoodsQuery): CategoryTreeNode[] {
  const asked = JSON.stringify(query);
  const { data } = useLoad(() => getGoodsCategoryTree(asked && JSON.parse(asked)), [asked], {
    memory: 'categories',
    onError: tellFailure,
  });
  return data ?? none;
}
