import {
  type ComponentType,
  createElement,
  isValidElement,
  memo,
  type ReactElement,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
} from 'react';
import {
  ActivityIndicator,
  type FlatList,
  type FlatListProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { useSteady } from '#/components/hooks/useSteady';
import { ListFooter } from '#/components/list/ListFooter';
import { PullToRefresh } from '#/components/list/PullToRefresh';
import { ReloadButton } from '#/components/list/ReloadButton';
import { type PageQuery, usePages } from '#/components/list/usePages';
import { type ListRow, type RowGroups, VirtualList } from '#/components/list/VirtualList';
import { LoadFailure } from '#/components/page/LoadFailure';
import { NoData } from '#/components/page/NoData';
import { useFilling } from '#/components/page/useFilling';
import { dark_color, grey_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** What the owner of a list can do with it. */
export interface ListViewRef<Item> {
  /** Loads anew from the first page: under a cover and back to the top, or with any other mode than 0 as after a pull. */
  fetch: (mode?: number) => Promise<void>;
  remove: (item: Item) => void;
  update: (index: number, item: Item) => void;
  /** Replaces the records that have the same value at the path, and adds the others at the end. */
  updateByKey: (items: readonly Item[], path: string) => void;
  /** The records shown. */
  readonly data: readonly Item[] | undefined;
}

export interface ListViewProps<Item, Query extends PageQuery = PageQuery>
  extends Pick<
    FlatListProps<Item>,
    'initialNumToRender' | 'keyboardShouldPersistTaps' | 'onEndReachedThreshold' | 'removeClippedSubviews'
  > {
  ref?: Ref<ListViewRef<Item>>;
  /** Loads one page. One with fewer records than `limit` is the last. */
  fetch: (query: Query) => Promise<readonly Item[] | undefined>;
  renderItem: (row: ListRow<Item>) => ReactNode;
  keyExtractor?: (item: Item, index: number) => string;
  limit?: number;
  refreshable?: boolean;
  /** Loads as soon as the list is there. */
  preFetch?: boolean;
  /** No white background. */
  transparent?: boolean;
  /** Reloads are ignored. */
  disabled?: boolean;
  /** The owner keeps the records: it gets all of them after each page and hands them back as `data`. */
  onChange?: (records: Item[]) => void;
  data?: readonly Item[];
  /** The first page has arrived, or failed. */
  onLoadEnd?: () => void;
  /** Gets the records whenever they have changed. */
  onRecords?: (records: readonly Item[]) => void;
  /** Rows of the same group stand together, under a heading. */
  groups?: RowGroups<Item>;
  /** Only records for which it holds are drawn. */
  filter?: (item: Item) => boolean;
  /** What rows and filter depend on besides the records: a value, or a list of values. */
  extraData?: unknown;
  ListEmptyComponent?: ReactElement | ComponentType;
  ListHeaderComponent?: ReactElement | null;
  /** The header is drawn only above rows. */
  noDataCheckHeader?: boolean;
  contentContainerStyle?: StyleProp<ViewStyle>;
}

/** `extraData` is here because a filter may read what it stands for. */
const filterRows = <Item,>(
  records: readonly Item[] | undefined,
  filter: ((item: Item) => boolean) | undefined,
  _extraData: unknown,
): readonly Item[] => (filter ? records?.filter((item) => filter(item)) : records) ?? [];

const generatedKey = (item: unknown, index: number): string => (item as { _id?: string })._id ?? String(index);

function PagedList<Item>({
  ref,
  fetch,
  renderItem,
  keyExtractor,
  limit = 20,
  refreshable = true,
  preFetch = false,
  transparent = false,
  disabled = false,
  onChange,
  data,
  onLoadEnd,
  onRecords,
  filter,
  extraData,
  ListEmptyComponent,
  ListHeaderComponent,
  noDataCheckHeader = false,
  contentContainerStyle,
  onEndReachedThreshold = 0.1,
  removeClippedSubviews = true,
  ...platformOptions
}: ListViewProps<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const { pages, state } = usePages({ fetch, limit, disabled, data, onChange, onLoadEnd, keyOf: keyExtractor });
  const extra = useSteady(extraData);
  const records = data ?? state.data;
  const rows = filterRows(records, filter, extra);
  const filling = useFilling(records, pages.reachEnd);

  useImperativeHandle(
    ref,
    () => ({
      fetch: pages.reload,
      remove: pages.remove,
      update: pages.replace,
      updateByKey: pages.merge,
      get data() {
        return pages.shown();
      },
    }),
    [pages],
  );
  useEffect(() => {
    if (preFetch) pages.reload();
  }, [pages, preFetch]);
  useEffect(() => {
    if (state.starts) list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [state.starts]);

  useEffect(() => onRecords?.(records ?? []), [records, onRecords]);

  const refresh = () => void pages.reload(1);

  const drawEmpty = () => {
    if (!records || state.loading) return null;
    if (!state.network)
      return <LoadFailure message={$t({ defaultMessage: '网络找不到了~' })} onRetry={() => void pages.reload()} />;
    if (ListEmptyComponent) {
      return isValidElement(ListEmptyComponent)
        ? ListEmptyComponent
        : createElement(ListEmptyComponent as ComponentType);
    }
    if (state.errorMessage) return <LoadFailure message={state.errorMessage} onRetry={() => void pages.reload()} />;
    return <NoData text={$t({ defaultMessage: '暂无数据~' })} />;
  };

  return (
    <View style={[styles.list, !transparent && styles.white]}>
      <VirtualList
        {...platformOptions}
        {...filling}
        ref={list}
        aria-busy={state.loading || state.refreshing}
        data={rows}
        renderItem={renderItem}
        keyExtractor={keyExtractor ?? generatedKey}
        extraData={extra}
        removeClippedSubviews={removeClippedSubviews}
        onEndReached={pages.reachEnd}
        onEndReachedThreshold={onEndReachedThreshold}
        refreshControl={refreshable ? <PullToRefresh refreshing={state.refreshing} onRefresh={refresh} /> : undefined}
        contentContainerStyle={[styles.content, !rows.length && styles.whole, contentContainerStyle]}
        ListHeaderComponent={
          <>
            {refreshable && !disabled && records && <ReloadButton onPress={refresh} />}
            {noDataCheckHeader && !rows.length ? null : ListHeaderComponent}
          </>
        }
        ListEmptyComponent={<View style={styles.empty}>{drawEmpty()}</View>}
        ListFooterComponent={
          <ListFooter state={state.loadMore} hasRecords={!!records?.length} onRetry={pages.loadNext} />
        }
      />
      {state.loading && (
        <View style={[styles.cover, transparent ? styles.translucent : styles.white]}>
          <ActivityIndicator
            size="large"
            color={transparent ? dark_color : grey_color}
            aria-label={$t({ defaultMessage: '正在努力加载中...' })}
          />
        </View>
      )}
    </View>
  );
}

/** The list of nearly every screen: it loads page by page as it is scrolled, and anew when it is pulled. */
export const ListView = memo(PagedList) as typeof PagedList;

const styles = StyleSheet.create({
  list: { flex: 1 },
  white: { backgroundColor: '#fff' },
  translucent: { backgroundColor: 'rgba(255,255,255,0.3)' },
  content: { paddingBottom: 34 },
  whole: { flexGrow: 1 },
  empty: { flexGrow: 1, justifyContent: 'center' },
  cover: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
});
