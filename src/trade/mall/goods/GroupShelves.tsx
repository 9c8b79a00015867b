import type { ComponentProps } from 'react';
import { GoodsList } from '#/components/goods/GoodsList';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { MallPaging } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { changeToTreeData } from '#/trade/mall/goods/productGroups';
import { getProductGroups } from '#/trade/mall/goods/zorvaneProductService';

/** The query for one page of the open group. */
interface GroupQuery extends MallPaging {
  group_id: string;
}

interface Props<Goods extends object>
  extends Omit<ComponentProps<typeof GoodsList<Goods>>, 'categories' | 'fetch' | 'noItemWrapper'> {
  fetch: (query: GroupQuery) => Promise<Goods[]>;
  /** Stands above the groups, such as an entry for all goods. */
  first?: CategoryTreeNode;
}

/** Goods by the groups of the mall. */
export function GroupShelves<Goods extends object>({ fetch, first, ...list }: Props<Goods>) {
  const found = useLoad(async () => changeToTreeData(await getProductGroups()), [], {
    onError: first && tellFailure,
  });
  // When the groups can't be read, the list still shows the entry above them.
  const groups = first && found.error !== undefined ? { ...found, data: [] } : found;
  return (
    <Loaded
      from={groups}
      empty={first ? undefined : <NoData text={$t({ defaultMessage: '没有商品分组，请搜索商品' })} />}
    >
      {(categories) => (
        <GoodsList<Goods>
          {...list}
          noItemWrapper
          categories={first ? [first, ...categories] : categories}
          fetch={({ activeCategory, page, limit }) =>
            fetch({ group_id: activeCategory, page_number: page, page_size: limit })
          }
        />
      )}
    </Loaded>
  );
}
