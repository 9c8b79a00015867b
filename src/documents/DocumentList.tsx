import { type ComponentProps, type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { AppState, StyleSheet, View } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useInterval } from '#/components/hooks/useInterval';
import { useSteady } from '#/components/hooks/useSteady';
import { useNewDay } from '#/components/hooks/useToday';
import { ListView, type ListViewRef } from '#/components/list/ListView';
import type { PageQuery } from '#/components/list/loadedPages';
import type { SwipeAction } from '#/components/list/SwipeRow';
import type { RowGroups } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { type Tab, TabBar } from '#/components/page/TabBar';
import { asText } from '#/components/text/asText';
import { whitespace } from '#/components/theme/themeTokens';
import { BatchFooter, type BatchSelection, useBatch } from '#/documents/list/batch';
import { DocumentSearchBar, type ListSearch } from '#/documents/list/DocumentSearchBar';
import { DocumentTotals, type Total } from '#/documents/list/DocumentTotals';
import { ListRow } from '#/documents/list/ListRow';
import { useUnsureSaves } from '#/documents/unsureSaves';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { delay } from '#/services/platform/delay';
import { $t } from '#/services/text/intl';

export interface DocumentQuery<Filter = object> extends PageQuery {
  /** The typed or scanned text, such as a document number. */
  keywords: string;
  filter: Filter;
  /** The key of the chosen tab. */
  tab: string;
}

interface ListTab extends Tab {
  key: string;
}

interface Props<Row, Filter extends object, Answer> {
  navigation: ScreenNavigation;
  /** Loads one page. `isRenewal` marks a request that repeats the last query. */
  fetch: (query: DocumentQuery<Filter>, isRenewal?: true) => Promise<Answer>;
  /** Takes the rows out of an answer that holds more than them. */
  rowsOf?: (answer: Answer) => readonly Row[];
  keyExtractor: (row: Row) => string;
  renderItem: (row: Row) => ReactNode;
  /** Leaves rows out that the back office can't leave out. */
  shows?: (row: Row) => boolean;
  /** Rows of a page; 20 unless given. */
  limit?: number;
  /** Other values that the query depends on, such as the dates of the bar. */
  inputs?: readonly unknown[];
  search?: ListSearch;
  /** For very long lists: a text in place of the rows until the user searches or filters. */
  hint?: string;
  filter?: Parameters<typeof useFilter<Filter>>[0];
  /** The tab that the filter belongs to; all of them unless given. */
  filterTab?: string;
  /** Their counts (`num`) may come from the newest answer. The first tab opens, unless `openTab` is given. */
  tabs?: readonly ListTab[] | ((answer: Answer | undefined) => readonly ListTab[]);
  /** The tab that is open at first. Another key opens another tab. */
  openTab?: string;
  /** Hears the key of a tab that the user opens. */
  onTab?: (key: string) => void;
  /** Stands to the left of the tabs: a few words, or a small choice. */
  tabsLabel?: ReactNode;
  /** Figures of the whole query, taken from the first page of the newest answer. */
  totals?: readonly Total<Answer>[];
  /** Stands above the rows, such as a bar of dates, or figures of the newest answer. */
  bar?: ReactNode | ((answer: Answer | undefined) => ReactNode);
  /** Puts the rows of one day under its heading, which may tell figures of the newest answer. */
  groups?: RowGroups<Row> | ((answer: Answer | undefined) => RowGroups<Row>);
  /** The actions below a row that is swiped to the left. */
  swipe?: (row: Row) => SwipeAction[];
  /** Lets the user tick rows for a batch action. While it is given, a press on a row ticks it. */
  selection?: BatchSelection<Row>;
  /** Stands at the foot, such as the way to a new document, or figures of the newest answer. */
  footer?: ReactNode | ((answer: Answer | undefined) => ReactNode);
  /** For records that arrive by themselves: the list renews itself every so many milliseconds while it is in front. */
  renewsEvery?: number;
  /** Between the rows: cards stand apart unless 0 is given. */
  gap?: number;
  startsAt?: ComponentProps<typeof ListView<Row>>['startsAt'];
  ref?: Ref<ListViewRef<Row>>;
}

/** More tabs than these don't fit beside each other with their counts. */
const MOST_TABS = 5;

/** A lost connection may leave a request without an answer for minutes. */
const GIVEN_UP = 60_000;

const noFilter = { defaultValue: {}, data: [] };

/** The saved documents of one kind. What a list doesn't declare isn't shown. */
export function DocumentList<Row, Filter extends object = object, Answer = readonly Row[]>({
  navigation,
  fetch,
  rowsOf = (answer) => answer as readonly Row[],
  keyExtractor,
  renderItem,
  shows,
  limit,
  inputs = [],
  search,
  hint,
  filter: filterOptions,
  filterTab,
  tabs,
  openTab,
  onTab,
  tabsLabel,
  totals,
  bar,
  groups,
  swipe,
  selection,
  footer,
  gap = whitespace,
  startsAt,
  renewsEvery,
  ref,
}: Props<Row, Filter, Answer>) {
  const list = useRef<ListViewRef<Row>>(null);
  useImperativeHandle(ref, () => list.current!, []);
  const [keywords, setKeywords] = useState('');
  const filter = useFilter(filterOptions ?? (noFilter as unknown as NonNullable<typeof filterOptions>));
  const [answer, setAnswer] = useState<Answer>();
  const shownTabs = typeof tabs === 'function' ? tabs(answer) : (tabs ?? []);
  const [chosenTab, setChosenTab] = useState(openTab);
  const [lastOpenTab, setLastOpenTab] = useState(openTab);
  if (openTab !== lastOpenTab) {
    setLastOpenTab(openTab);
    setChosenTab(openTab);
  }
  const activeTab = Math.max(
    0,
    shownTabs.findIndex(({ key }) => key === chosenTab),
  );
  const tab = shownTabs[activeTab]?.key ?? '';

  const isIdle = !!hint && !keywords && !Object.values(filter.state).some(Boolean);
  const question = useSteady([keywords, filter.state, tab, ...inputs]);
  const [rows, setRows] = useState<readonly Row[]>([]);
  const boxesIn = selection?.tab;
  const wider = useSteady([filter.state, !boxesIn && tab, ...inputs]);
  const hasBoxes = !!selection && (!boxesIn || boxesIn === tab);
  const batch = useBatch({
    selection,
    isOpen: hasBoxes,
    rows: shows ? rows.filter(shows) : rows,
    keyOf: keyExtractor,
    question: selection?.outlivesSearch ? wider : question,
  });

  /** The newest first page. Its figures are shown when the list shows its rows. */
  const first = useRef<{ answer?: Answer }>({});
  const load = async (query: PageQuery, isRenewal?: true): Promise<readonly Row[]> => {
    if (isIdle) return [];
    const page: typeof first.current = {};
    if (query.page === 1) first.current = page;
    page.answer = await fetch({ ...query, keywords, filter: filter.state, tab }, isRenewal);
    return rowsOf(page.answer) ?? [];
  };
  const asked = useRef<unknown>(undefined);
  useEffect(() => {
    // A tab that is shown again keeps its rows and its place.
    void (asked.current === question ? list.current?.renew() : list.current?.fetch());
    asked.current = question;
  }, [question]);
  useUnsureSaves(() => void list.current?.renew());
  // A hidden browser tab, which may stay open all night, doesn't reload the list.
  const isSeen = () => AppState.currentState === 'active' && navigation.isFocused();
  const isLooking = useRef(false);
  const look = async () => {
    // The next request would drop the answer to the last one, so that a slow line would never bring new rows.
    if (isLooking.current || !isSeen()) return;
    isLooking.current = true;
    await Promise.race([list.current?.renew(), delay(GIVEN_UP)]);
    isLooking.current = false;
  };
  useInterval(() => void look(), renewsEvery);
  // Most lists show the last days. Behind another screen the list renews itself when the user returns.
  useNewDay(() => navigation.isFocused() && void list.current?.renew());
  const isFiltered = !!filterOptions && (!filterTab || filterTab === tab);
  // Lists without a search field always have the way to their filter in the title bar.
  const filtersAbove = !search || search.filtersAbove;
  const filterButton = { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal };
  useHeaderActions(
    navigation,
    filterOptions && filtersAbove ? [{ ...filterButton, disabled: !isFiltered }] : undefined,
  );

  return (
    <Page>
      {search && (
        <DocumentSearchBar
          {...search}
          onSearch={setKeywords}
          onFilter={isFiltered && !filtersAbove ? filter.toggleModal : undefined}
        />
      )}
      {shownTabs.length > 0 && (
        <View style={styles.tabs}>
          {asText(tabsLabel, { style: styles.tabsLabel })}
          <TabBar
            style={styles.tabBar}
            scrollable={shownTabs.length > MOST_TABS}
            tabs={shownTabs}
            activeTab={activeTab}
            onChange={({ key }) => {
              setChosenTab(key);
              onTab?.(key);
            }}
          />
        </View>
      )}
      {typeof bar === 'function' ? bar(answer) : bar}
      {totals && <DocumentTotals totals={totals} answer={answer} />}
      <ListView
        ref={list}
        limit={limit}
        fetch={load}
        onLoadEnd={() => setAnswer(() => first.current.answer)}
        onRecords={setRows}
        keyExtractor={keyExtractor}
        filter={shows}
        ListEmptyComponent={isIdle ? <NoData type="goods" text={hint} /> : undefined}
        groups={typeof groups === 'function' ? groups(answer) : groups}
        extraData={[hasBoxes, ...batch.ticked]}
        contentContainerStyle={{ gap }}
        startsAt={startsAt}
        renderItem={({ item }) => (
          <ListRow actions={swipe?.(item)} tick={batch.tickOf(item)}>
            {renderItem(item)}
          </ListRow>
        )}
      />
      {hasBoxes ? <BatchFooter {...batch} /> : typeof footer === 'function' ? footer(answer) : footer}
      {filterOptions && filter.modal}
    </Page>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', alignItems: 'center', backgroundColor: '#fff' },
  tabsLabel: { paddingLeft: whitespace },
  tabBar: { flex: 1 },
});
