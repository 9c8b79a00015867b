import type { ReactNode, Ref } from 'react';
import type { ListViewRef } from '#/components/list/ListView';
import { type GroupQuery, GroupShelves } from '#/trade/mall/goods/GroupShelves';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';

interface Props {
  fetch: (query: GroupQuery) => Promise<MallProductRow[]>;
  renderItem: (goods: MallProductRow) => ReactNode;
  ref?: Ref<ListViewRef<MallProductRow>>;
}

/** Goods of the library or mixed goods, by group. */
export const ProductShelves = ({ fetch, renderItem, ref }: Props) => (
  <GroupShelves<MallProductRow>
    listRef={ref}
    keyExtractor={({ id }) => String(id)}
    fetch={fetch}
    renderItem={({ item }) => renderItem(item)}
  />
);
