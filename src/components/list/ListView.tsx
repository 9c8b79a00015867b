import { NavigationContext } from '@react-navigation/native';
import {
  type ComponentType,
  createElement,
  isValidElement,
  memo,
  type ReactElement,
  type ReactNode,
  type Ref,
  use,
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
import { useAppReturn } from '#/components/hooks/useAppReturn';
import { useLatest } from '#/components/hooks/useLatest';
import { useReturn } from '#/components/hooks/useReturn';
import { useSteady } from '#/components/hooks/useSteady';
import { ListFooter } from '#/components/list/ListFooter';
import type { PageQuery } from '#/components/list/loadedPages';
import { PullToRefresh } from '#/components/list/PullToRefresh';
import { ReloadButton } from '#/components/list/ReloadButton';
import { usePages } from '#/components/list/usePages';
import { type RowGroups, VirtualList, type VirtualRow } from '#/components/list/VirtualList';
import { LoadAgain } from '#/components/page/LoadAgain';
import { LoadFailure } from '#/components/page/LoadFailure';
import { NoData } from '#/components/page/NoData';
import { useFilling } from '#/components/page/useFilling';
import { dark_color, grey_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** The functions of a list for its owner. */
export interface ListViewRef<Item> {
  /** Reloads from the first page. Mode 0 shows a cover and scrolls to the top; others refresh as after a pull. */
  fetch: (mode?: number) => Promise<void>;
  /** Renews the rows as when the user returns, such as after a step that has ended behind the list. */
  renew: () => Promise<void>;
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
    'initialNumToRender' | 'numColumns' | 'onEndReachedThreshold' | 'removeClippedSubviews'
  > {
  ref?: Ref<ListViewRef<Item>>;
  /** Loads one page. A page with fewer records than `limit` is the last. A renewal repeats the last query. */
  fetch: (query: Query, isRenewal?: true) => Promise<readonly Item[] | undefined>;
  /** False for rows that no other screen changes, such as goods to choose from, and reports. */
  renews?: boolean;
  renderItem: (row: VirtualRow<Item>) => ReactNode;
  keyExtractor?: (item: Item, index: number) => string;
  limit?: number;
  refreshable?: boolean;
  /** Loads the first page on mount. */
  preFetch?: boolean;
  /** A white background, for rows without their own. */
  white?: boolean;
  /** Reloads are ignored. */
  disabled?: boolean;
  /** Receives all records after each page, for owners that store them and pass them back as `data`. */
  onChange?: (records: Item[]) => void;
  data?: readonly Item[];
  /** Called when the first page has loaded or failed, and when a renewal replaces it. */
  onLoadEnd?: () => void;
  /** Receives the records after each change. */
  onRecords?: (records: readonly Item[]) => void;
  /** Draws a heading above each group of rows. */
  groups?: RowGroups<Item>;
  /** Draws only records for which it returns true. */
  filter?: (item: Item) => boolean;
  /** Other values that the rows and `filter` depend on: a value or a list of values. */
  extraData?: unknown;
  ListEmptyComponent?: ReactElement | ComponentType;
  ListHeaderComponent?: ReactElement | null;
  /** Hides the header while there are no rows. */
  noDataCheckHeader?: boolean;
  contentContainerStyle?: StyleProp<ViewStyle>;
  /** The record to scroll to at first, such as that of today; the first one unless given. */
  startsAt?: (item: Item) => boolean;
}

/** `extraData` is a parameter because `filter` may depend on it. */
const filterRows = <Item,>(
  records: readonly Item[] | undefined,
  filter: ((item: Item) => boolean) | undefined,
  _extraData: unknown,
): readonly Item[] => (filter ? records?.filter((item) => filter(item)) : records) ?? [];

/** The time until rows that come into view have a height, in milliseconds. */
const DRAWN = 100;
const MOST_APPROACHES = 5;

const generatedKey = (item: unknown, index: number): string => (item as { _id?: string })._id ?? String(index);

function PagedList<Item>({
  ref,
  fetch,
  renews = true,
  renderItem,
  keyExtractor,
  limit = 20,
  refreshable = true,
  preFetch = false,
  white = false,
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
  startsAt,
  ...platformOptions
}: ListViewProps<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const { pages, state } = usePages({ fetch, limit, disabled, data, onChange, onLoadEnd, keyOf: keyExtractor });
  const extra = useSteady(extraData);
  const records = data ?? state.data;
  const rows = filterRows(records, filter, extra);
  const filling = useFilling(useSteady([records, rows.length]), pages.reachEnd);
  // The next page is loaded when the filter hides all rows, as later pages may have matching ones.
  const isSeeking = !!filter && !rows.length && !state.loading && state.loadMore === 'possible';
  useEffect(() => {
    if (isSeeking) pages.reachEnd();
  }, [isSeeking, pages]);

  useImperativeHandle(
    ref,
    () => ({
      fetch: pages.reload,
      renew: pages.renew,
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
  const navigation = use(NavigationContext);
  useReturn(renews ? navigation : undefined, pages.renew);
  useAppReturn(renews ? navigation : undefined, pages.renew);
  const approaches = useRef(0);
  const goTo = (index: number) => {
    if (index > 0) list.current?.scrollToIndex({ index, animated: false });
    else list.current?.scrollToOffset({ offset: 0, animated: false });
  };
  // An effect event would keep the first rows, as React doesn't update those of components in `memo`.
  const start = useLatest(() => {
    approaches.current = 0;
    goTo(startsAt ? rows.findIndex(startsAt) : 0);
  });
  const lastStart = useRef(0);
  useEffect(() => {
    // Effects also run when a hidden tab is shown again.
    if (state.starts === lastStart.current) return;
    lastStart.current = state.starts;
    start.current();
  }, [state.starts, start]);
  /** Rows further down have no height yet: the list scrolls to their estimated place, and from there to the record. */
  const goNear = ({ index, averageItemLength }: { index: number; averageItemLength: number }) => {
    approaches.current += 1;
    if (approaches.current > MOST_APPROACHES) return;
    list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
    setTimeout(() => goTo(index), DRAWN);
  };

  useEffect(() => onRecords?.(records ?? []), [records, onRecords]);

  const refresh = () => void pages.reload(1);

  const drawEmpty = () => {
    if (!records || state.loading || isSeeking || (filter && state.loadMore === 'running')) return null;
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
    <View style={[styles.list, white && styles.white]}>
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
        onScrollToIndexFailed={goNear}
        refreshControl={refreshable ? <PullToRefresh refreshing={state.refreshing} onRefresh={refresh} /> : undefined}
        contentContainerStyle={[styles.content, !rows.length && styles.whole, contentContainerStyle]}
        ListHeaderComponent={
          <>
            {refreshable && !disabled && records && <ReloadButton onPress={refresh} />}
            {state.isOld && state.network && !state.errorMessage && <LoadAgain onPress={pages.renewOld} />}
            {noDataCheckHeader && !rows.length ? null : ListHeaderComponent}
          </>
        }
        ListEmptyComponent={<View style={styles.empty}>{drawEmpty()}</View>}
        ListFooterComponent={
          <ListFooter state={state.loadMore} hasRecords={!!records?.length} onRetry={pages.loadNext} />
        }
      />
      {state.loading && (
        <View style={[styles.cover, white ? styles.white : styles.translucent]}>
          <ActivityIndicator
            size="large"
            color={white ? grey_color : dark_color}
            aria-label={$t({ defaultMessage: '正在努力加载中...' })}
          />
        </View>
      )}
    </View>
  );
}

/**
 * The paged list of nearly every screen. Scrolling loads further pages, pulling reloads the list. It renews itself
 * whenever the user returns to its screen or to the app: the old rows stay until all loaded pages have arrived again.
 * When one fails, a line above them says so.
 */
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
