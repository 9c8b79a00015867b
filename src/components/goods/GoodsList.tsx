import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, type Ref, use, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { type CountEntry, GoodsCategories } from '#/components/goods/GoodsCategories';
import { whenInFront } from '#/components/hooks/whenInFront';
import { ListView, type ListViewProps, type ListViewRef } from '#/components/list/ListView';
import type { PageQuery } from '#/components/list/loadedPages';
import type { VirtualRow } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Spin } from '#/components/page/Spin';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { keyNow } from '#/services/goods/categoryMenu';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import { $t } from '#/services/text/intl';

const PAGE = 30;

/** The default key. Rows without `itemNum`, such as variants of mall goods, need a `keyExtractor`. */
const byItemNum = (goods: { itemNum?: number }): string => String(goods.itemNum);

interface GoodsPageQuery extends PageQuery {
  /** The key of the chosen category. */
  activeCategory: string;
}

interface Props<Goods> extends Omit<ListViewProps<Goods>, 'ref' | 'fetch' | 'renderItem' | 'disabled' | 'preFetch'> {
  categories: CategoryTreeNode[];
  fetch: (query: GoodsPageQuery) => Promise<readonly Goods[] | undefined>;
  renderItem: (row: VirtualRow<Goods>) => ReactNode;
  /** Draws the rows without padding. */
  noItemWrapper?: boolean;
  /** The lines of the document. The menu shows their number beside each category. */
  goods?: readonly CountEntry[];
  listRef?: Ref<ListViewRef<Goods>>;
  /** Plain data that the goods depend on. The goods are loaded again when its contents change. */
  extraDeps?: unknown;
  /** Selects the first category when `extraDeps` changes. */
  renderCategory?: boolean;
}

/** Goods by category: the menu at the side, the goods of the chosen category beside it. */
export const GoodsList = <Goods extends object>(props: Props<Goods>) =>
  props.categories.length > 0 ? <Shelves {...props} /> : <ScrollView style={styles.nothing} />;

function Shelves<Goods extends object>({
  categories,
  fetch,
  renderItem,
  noItemWrapper = false,
  goods,
  listRef,
  extraDeps,
  renderCategory = false,
  ListEmptyComponent = <NoData type="goods" text={$t({ defaultMessage: '加速备货中，敬请期待~' })} />,
  ...list
}: Props<Goods>) {
  const first = { key: categories[0]!.key };
  // Setting a new object reloads the goods, even with the same key.
  const [active, setActive] = useState(first);
  const key = keyNow(categories, active.key) ?? first.key;
  if (key !== active.key) setActive({ key });
  const contents = JSON.stringify(extraDeps);
  const [heldContents, setHeldContents] = useState(contents);
  if (contents !== heldContents) {
    setHeldContents(contents);
    setActive(renderCategory ? first : { ...active });
  }

  const view = useRef<ListViewRef<Goods>>(null);
  useImperativeHandle(listRef, () => view.current!, []);
  const navigation = use(NavigationContext);
  useEffect(() => whenInFront(navigation, () => void view.current?.fetch()), [active, navigation]);

  const [hasFailed, setHasFailed] = useState(false);
  const latest = useRef(0);
  const load = (query: PageQuery) => {
    latest.current += 1;
    const number = latest.current;
    const settle = (failed: boolean) => () => {
      if (number === latest.current) setHasFailed(failed);
    };
    const answer = fetch({ ...query, activeCategory: active.key });
    answer.then(settle(false), settle(true));
    return answer;
  };

  return (
    <View style={styles.shelves}>
      <GoodsCategories data={categories} activeKey={active.key} onClick={(key) => setActive({ key })} goods={goods} />
      <ListView<Goods>
        white
        limit={PAGE}
        keyExtractor={byItemNum}
        renews={!goods}
        {...list}
        ref={view}
        fetch={load}
        renderItem={noItemWrapper ? renderItem : (row) => <View style={styles.item}>{renderItem(row)}</View>}
        // After a failure the list shows the error in place of the empty state.
        ListEmptyComponent={hasFailed ? undefined : ListEmptyComponent}
      />
      <OpeningCover />
    </View>
  );
}

/** Fades out once the first goods are requested. On its own, so that menu and list aren't drawn again for it. */
function OpeningCover() {
  const [isOpening, setIsOpening] = useState(true);
  useEffect(() => setIsOpening(false), []);
  return <Spin loading={isOpening} />;
}

const styles = StyleSheet.create({
  nothing: { flex: 1 },
  shelves: { flex: 1, flexDirection: 'row', overflow: 'hidden', backgroundColor: '#fff' },
  item: { paddingVertical: whitespace, paddingLeft: whitespace, paddingRight: whitespace_lg },
});
