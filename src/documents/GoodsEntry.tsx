import type { ReactNode } from 'react';
import { GoodsList } from '#/components/GoodsList';
import { useCategories } from '#/components/hooks/useCategories';
import { Page } from '#/components/Page';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import type { GoodsQuery } from '#/services/commonService/goods';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';

/** How a kind of document finds its goods. */
export interface GoodsLookups {
  getItems: (categoryCode: string, page: number, limit: number, asked?: GoodsQuery) => Promise<GoodsRecord[]>;
  getItemByScan: (code: string, asked?: GoodsQuery) => Promise<GoodsRecord[]>;
}

interface Props extends GoodsLookups {
  /** Asked for beside the usual: what the user has chosen to see in the rows. */
  query?: GoodsQuery;
  /** The document's lines, counted beside their categories. */
  lines: readonly OrderLine[];
  renderItem: (goods: GoodsRecord) => ReactNode;
  /** A goods was scanned. */
  onScan: (goods: GoodsRecord) => unknown;
  footer?: ReactNode;
}

/** Goods by category, for a document that is being made. It hears scans from the search that lies above it too. */
export function GoodsEntry({ getItems, getItemByScan, query, lines, renderItem, onScan, footer }: Props) {
  const categories = useCategories();
  return (
    <Page>
      <Scanner everywhere onSuccess={(code) => scanItem(getItemByScan(code), onScan, code, { multiple: true })} />
      <GoodsList<GoodsRecord>
        noItemWrapper
        categories={categories}
        goods={lines.map(({ itemCategoryCode: code }) => ({ code }))}
        fetch={({ activeCategory, page, limit }) => getItems(activeCategory, page, limit, query)}
        renderItem={({ item }) => renderItem(item)}
      />
      {footer}
    </Page>
  );
}
