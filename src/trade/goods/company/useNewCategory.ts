import { useRequest } from '#/components/hooks/useRequest';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import { codeAfter } from '#/trade/goods/company/codeAfter';
import { getCategoryMaxCode } from '#/trade/goods/company/newGoodsInfoService';

/**
 * Opens the editor of a new category with the next code. With `backPatch` the editor returns to that screen after the
 * save.
 */
export function useNewCategory(backPatch?: RouteName): () => void {
  const { run } = useRequest(getCategoryMaxCode, {
    onSuccess: (largest) =>
      navigate('setting-center/goods-category/edit', {
        category: { category_code: codeAfter(largest) },
        backPatch,
      }),
  });
  return () => void run();
}
