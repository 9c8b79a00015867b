import { useLoad } from '#/components/hooks/useLoad';
import { confirm } from '#/components/overlay/ask';
import { getGoodsCategoryTree } from '#/services/goods/categoryService';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

const none: CategoryTreeNode[] = [];

/** The tree of goods categories. Empty while loading. Goods lists are empty without it, so a failure offers another try. */
export function useCategories(query?: GoodsQuery): CategoryTreeNode[] {
  const asked = JSON.stringify(query);
  const { data, reload } = useLoad(() => getGoodsCategoryTree(asked && JSON.parse(asked)), [asked], {
    memory: 'categories',
    async onError(error) {
      if (await confirm(messageOf(error), { type: 'error', ok: $t({ defaultMessage: '重试' }) })) void reload();
    },
  });
  return data ?? none;
}
