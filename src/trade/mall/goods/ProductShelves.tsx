import type { ReactNode, Ref } from 'react';
import { GoodsList } from '#/components/goods/GoodsList';
import { useLoad } from '#/components/hooks/useLoad';
import type { ListViewRef } from '#/components/list/ListView';
import { Loaded } from '#/components/page/Loaded';
import type { MallPaging } from '#/services/mall/mall';
import { changeToTreeData } from '#/trade/mall/goods/productGroups';
import type { ProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { getProductGroups } from '#/trade/mall/goods/zorvaneProductService';

interface Props {
  fetch: (query: MallPaging & { group_id: string }) => Promise<ProductRow[]>;
  renderItem: (goods: ProductRow) => ReactNode;
  ref?: Ref<ListViewRef<ProductRow>>;
}

/** Goods by the groups of the mall. */
export const ProductShelves = ({ fetch, renderItem, ref }: Props) => (
  <Loaded from={useLoad(async () => changeToTreeData(await getProductGroups()))}>
    {(categories) => (
      <GoodsList<ProductRow>
        listRef={ref}
        noItemWrapper
        categories={categories}
        keyExtractor={({ id }) => String(id)}
        fetch={({ activeCategory, page, limit }) =>
          fetch({ group_id: activeCategory, page_number: page, page_size: limit })
        }
        renderItem={({ item }) => renderItem(item)}
      />
    )}
  </Loaded>
);
