import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { SortChips } from '#/components/filter/SortChips';
import { ListView, type ListViewRef } from '#/components/list/ListView';
import type { PageQuery } from '#/components/list/loadedPages';
import { TabBar } from '#/components/page/TabBar';
import { scaleSize } from '#/components/theme/sizeScale';
import { nextColumnSort } from '#/trade/report/columns';
import type { ColumnSort, ReportColumn } from '#/trade/report/report';

interface Props<Row extends object> {
  /**
   * Everything that determines the rows. The list starts again when the contents change, or when the user chooses the
   * same period again.
   */
  question: { query: object };
  fetch: (page: PageQuery) => Promise<readonly Row[]>;
  limit: number;
  /** Draws the columns that the list can be sorted by. */
  heads?: typeof SortChips<string>;
  /** The columns that the list can be sorted by. Without any, `heads` isn't drawn. */
  columns: readonly Pick<ReportColumn, 'key' | 'name'>[];
  sort: ColumnSort | undefined;
  onSort: (sort: ColumnSort | undefined) => void;
  /** Whether a third press on a column ends the sorting. */
  mayBeUnsorted?: boolean;
  groups?: readonly { key: string; title: string }[];
  group?: string;
  onGroup?: (key: string) => void;
  filter?: (row: Row) => boolean;
  /** Receives the shown rows. */
  onRecords?: (rows: readonly Row[]) => void;
  renderRow: (row: Row, index: number) => ReactNode;
}

/** A list that can be sorted by its columns and divided into several groups. */
export function SortedList<Row extends object>({
  question,
  fetch,
  limit,
  heads: Heads = SortChips,
  columns,
  sort,
  onSort,
  mayBeUnsorted = true,
  groups = [],
  group,
  onGroup,
  filter,
  onRecords,
  renderRow,
}: Props<Row>) {
  const list = useRef<ListViewRef<Row>>(null);
  const fetching = useRef(0);
  const contents = JSON.stringify(question);
  const { query } = question;
  useEffect(() => {
    // The list already uses the new question here.
    if (contents && query) void list.current?.fetch();
  }, [contents, query]);

  const load = async (page: PageQuery) => {
    fetching.current += 1;
    try {
      return await fetch(page);
    } finally {
      fetching.current -= 1;
    }
  };
  const press = (key: string) => {
    if (!fetching.current) onSort(nextColumnSort(sort, key, mayBeUnsorted));
  };
  return (
    <>
      {columns.length > 0 && <Heads columns={columns} sort={sort} onPress={press} />}
      {groups.length > 0 && (
        <TabBar
          scrollable
          tabs={groups}
          activeTab={groups.findIndex(({ key }) => key === group)}
          onChange={({ key }) => onGroup?.(key)}
          style={styles.tabs}
        />
      )}
      <ListView
        white
        ref={list}
        renews={false}
        fetch={load}
        limit={limit}
        filter={filter}
        onRecords={onRecords}
        extraData={[renderRow, filter]}
        onEndReachedThreshold={0.5}
        renderItem={({ item, index }) => renderRow(item, index)}
      />
    </>
  );
}

const styles = StyleSheet.create({ tabs: { height: scaleSize(80) } });
