import { type ReactNode, type Ref, useState } from 'react';
import type { ListViewRef } from '#/components/list/ListView';
import { DocumentSearchBar } from '#/documents/list/DocumentSearchBar';
import type { MallPaging } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { GroupShelves } from '#/trade/mall/goods/GroupShelves';

const ALL = 'all';

const allGoods = () => ({ key: ALL, label: $t({ defaultMessage: '全部商品' }), children: [] });

export interface ShelfQuery extends MallPaging {
  product_name: string;
  /** Absent for all goods. A search by name looks at all groups. */
  product_group_ids?: number[];
}
/** Returns the query for the search text and the open group. */
export const shelfQuery = (product_name: string, group: string): Omit<ShelfQuery, keyof MallPaging> => ({
  product_name,
  product_group_ids: product_name ? [] : group === ALL ? undefined : [Number(group)],
});

interface Props<Goods extends { variant_id: number }> {
  fetch: (query: ShelfQuery) => Promise<Goods[]>;
  renderItem: (goods: Goods) => ReactNode;
  /** Further values that `fetch` depends on. */
  inputs?: unknown;
  /** What the rows depend on besides their goods. */
  extraData?: unknown;
  onFilter?: () => void;
  /** Stands between the search and the goods, such as tabs. */
  bar?: ReactNode;
  ref?: Ref<ListViewRef<Goods>>;
}

/** The goods of one store, by group and by name. */
export function StoreShelves<Goods extends { variant_id: number }>(props: Props<Goods>) {
  const { fetch, renderItem, inputs, extraData, onFilter, bar, ref } = props;
  const [name, setName] = useState('');
  return (
    <>
      <DocumentSearchBar
        placeholder={$t({ defaultMessage: '输入商品名称查询' })}
        onSearch={setName}
        onFilter={onFilter}
      />
      {bar}
      <GroupShelves<Goods>
        listRef={ref}
        first={allGoods()}
        extraDeps={[name, inputs]}
        extraData={extraData}
        limit={20}
        keyExtractor={({ variant_id }) => String(variant_id)}
        fetch={({ group_id, ...paging }) => fetch({ ...shelfQuery(name, group_id), ...paging })}
        renderItem={({ item }) => renderItem(item)}
      />
    </>
  );
}
