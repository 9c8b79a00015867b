import { useRoute } from '@react-navigation/native';
import type { ComponentProps, ReactElement, ReactNode } from 'react';
import { GoodsList } from '#/components/goods/GoodsList';
import { useCategories } from '#/components/hooks/useCategories';
import { ListView } from '#/components/list/ListView';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { lineKey } from '#/services/documents/lineKey';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { GoodsQuery } from '#/services/goods/goodsService';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

/** How a kind of document finds its goods. */
interface GoodsLookups {
  getItems: (categoryCode: string, page: number, limit: number, asked?: GoodsQuery) => Promise<GoodsRecord[]>;
  getItemByScan: (code: string) => Promise<GoodsRecord[]>;
}

/** A second tab with the most used goods. Without `onOpen` there are no tabs. */
interface UsualGoods {
  getItems: (page: number, limit: number) => Promise<GoodsRecord[]>;
  isOpen: boolean;
  onOpen?: (isOpen: boolean) => void;
}

interface Props extends GoodsLookups {
  /** Categories of a catalogue on the device; those of the back office unless given. */
  categories?: CategoryTreeNode[];

  /** Further data to load for the rows, as chosen by the user. */
  query?: GoodsQuery;
  /** The document's lines, counted beside their categories. */
  lines: readonly Pick<OrderLine, 'itemCategoryCode'>[];
  renderItem: (goods: GoodsRecord) => ReactNode;
  usual?: UsualGoods;
  /** Called with a scanned product. The code may belong to one of its grades. */
  onScan: (goods: GoodsRecord, code: string) => unknown;
  /** Takes the first product where a code has found several, in place of a question. */
  takesFirst?: boolean;
  /** Stands beside each product where a code has found several. */
  renderPrice?: (goods: GoodsRecord) => ReactNode;
  /** Plain data that the goods depend on, such as a filter. They are loaded again when it changes. */
  inputs?: unknown;
  /** Screens above the list, such as its search, whose scans the list handles. */
  hearsFor: readonly string[];
  /** Stands above the goods. */
  head?: ReactElement;
  footer?: ReactNode;
}

/** The camera passes its code on before it closes, so its screen is skipped here. */
const frontScreen = () =>
  navigationRef
    .getRootState()
    ?.routes.filter(({ name }) => name !== 'common/scan')
    .at(-1)?.name;

const UsualShelves = (props: ComponentProps<typeof GoodsList<GoodsRecord>>) => (
  <GoodsList {...props} categories={useCategories()} />
);

/** Goods by category, for a document that is being made. */
export function GoodsEntry({
  categories,
  getItems,
  getItemByScan,
  query,
  lines,
  renderItem,
  usual,
  onScan,
  takesFirst = false,
  renderPrice,
  inputs,
  hearsFor,
  head,
  footer,
}: Props) {
  const Shelves = categories ? GoodsList : UsualShelves;
  const { name } = useRoute();
  const scan = (code: string) =>
    scanItem(getItemByScan(code), (goods) => onScan(goods, code), code, { multiple: !takesFirst, renderPrice });
  return (
    <Page>
      <Scanner hears={() => [name, ...hearsFor].includes(frontScreen() ?? name)} onSuccess={scan} />
      {usual?.isOpen ? (
        <ListView<GoodsRecord>
          preFetch
          renews={false}
          fetch={({ page, limit }) => usual.getItems(page, limit)}
          keyExtractor={lineKey}
          renderItem={({ item }) => renderItem(item)}
        />
      ) : (
        <Shelves
          categories={categories ?? []}
          noItemWrapper
          ListHeaderComponent={head}
          extraDeps={[query, inputs]}
          goods={lines.map(({ itemCategoryCode: code }) => ({ code }))}
          fetch={({ activeCategory, page, limit }) => getItems(activeCategory, page, limit, query)}
          renderItem={({ item }) => renderItem(item)}
        />
      )}
      {usual?.onOpen && (
        <TabBar
          tabs={[{ title: $t({ defaultMessage: '全部' }) }, { title: $t({ defaultMessage: '常用' }) }]}
          activeTab={usual.isOpen ? 1 : 0}
          onChange={(_, index) => usual.onOpen?.(index === 1)}
        />
      )}
      {footer}
    </Page>
  );
}
