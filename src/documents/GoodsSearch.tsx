import type { ComponentProps, ReactNode } from 'react';
import { Search } from '#/components/list/Search';
import { lineKey } from '#/services/documents/lineKey';
import type { GoodsQuery } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props extends Pick<ComponentProps<typeof Search<GoodsRecord>>, 'note'> {
  searchItems: (keywords: string, page: number, limit: number, asked?: GoodsQuery) => Promise<GoodsRecord[]>;
  query?: GoodsQuery;
  limit?: number;
  renderItem: (goods: GoodsRecord) => ReactNode;
}

/** Searches goods for a document that is being made. */
export const GoodsSearch = ({ searchItems, query, limit = 20, note, renderItem }: Props) => (
  <Search<GoodsRecord>
    autoFocus
    noFetchWhenNoKeywords
    renews={false}
    limit={limit}
    note={note}
    placeholder={$t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' })}
    fetch={({ keywords, page, limit: size }) => searchItems(keywords, page, size, query)}
    keyExtractor={lineKey}
    renderItem={({ item }) => renderItem(item)}
  />
);
