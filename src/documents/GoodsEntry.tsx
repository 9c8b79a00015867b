import { useRoute } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { GoodsList } from '#/components/goods/GoodsList';
import { useCategories } from '#/components/hooks/useCategories';
import { isCovered } from '#/components/overlay/Layer';
import { Page } from '#/components/page/Page';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import type { GoodsQuery } from '#/services/commonService/goods';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { navigationRef } from '#/services/navigation/rootNavigation';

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
  /** Screens that lie above the list and leave their scans to it, such as its search. */
  hearsFor: readonly string[];
  footer?: ReactNode;
}

/** The camera hands its code over before it leaves. */
const frontScreen = () =>
  navigationRef
    .getRootState()
    ?.routes.filter(({ name }) => name !== 'common/scan')
    .at(-1)?.name;

/** Goods by category, for a document that is being made. */
export function GoodsEntry({ getItems, getItemByScan, query, lines, renderItem, onScan, hearsFor, footer }: Props) {
  const categories = useCategories();
  const { name } = useRoute();
  const scan = async (code: string) => {
    if (![name, ...hearsFor].includes(frontScreen() ?? name)) return;
    // A question is answered first: the goods would open behind it.
    if (isCovered()) await Scanner.error();
    else await scanItem(getItemByScan(code), onScan, code, { multiple: true });
  };
  return (
    <Page>
      <Scanner everywhere onSuccess={scan} />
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
