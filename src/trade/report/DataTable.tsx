import { useEffect, useMemo, useState } from 'react';
import { ActivityIndicator } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { useThrottle } from '#/components/hooks/useThrottle';
import { ListFooter } from '#/components/list/ListFooter';
import type { PageQuery } from '#/components/list/loadedPages';
import { usePages } from '#/components/list/usePages';
import { Modal } from '#/components/overlay/Modal';
import { LoadFailure } from '#/components/page/LoadFailure';
import { FrozenTable, type TableHead } from '#/components/table/FrozenTable';
import type { TableRow, TableSizes } from '#/components/table/tableRow';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { type FigureColumn, tableFigureText } from '#/trade/report/figureText';
import type { ColumnSort } from '#/trade/report/report';
import { isEmpty, type ReportRecord } from '#/trade/report/reportService';

/** A column of a table. It shows two decimals unless `precision` is set. */
interface TableColumn extends FigureColumn {
  /** An explanation of the column, opened by an icon in its head. */
  tooltip?: string;
}

interface TitleColumn<Row> {
  key: string;
  name: string;
  /** Returns the text of a cell. Default: the value of `key`. */
  text?: (row: Row) => string;
  onPress?: (row: Row) => void;
}

export interface TableQuestion extends PageQuery {
  sort?: ColumnSort;
}

interface Props<Row> {
  /** The first column, which doesn't scroll sideways. */
  titleCol: TitleColumn<Row>;
  cols: readonly TableColumn[];
  /** Loads a page. */
  fetch?: (question: TableQuestion) => Promise<readonly Row[]>;
  /**
   * Everything that determines the rows except their order. The table starts again when the contents change, or when
   * the user chooses the same period again.
   */
  question?: { query?: object };
  limit?: number;
  /** Receives the shown rows. */
  onRecords?: (rows: readonly Row[]) => void;
  /** Fixed rows, instead of loaded ones. */
  data?: readonly Row[];
  /** Uses larger cells. */
  size?: 'large';
}

const SIZES: Record<'usual' | 'large', TableSizes> = {
  usual: { name: 160, cell: 150, row: 70 },
  large: { name: 180, cell: 180, row: 75 },
};
/** A second press within this time in milliseconds is ignored as accidental. */
const DOUBLE_PRESS = 300;
/** The name of the row with the totals, which isn't numbered. */
const TOTAL = '合计';

/**
 * Returns a function that turns records into rows. Each row is only created once, so that further pages don't render
 * earlier rows again.
 */
function rowsIn<Row extends ReportRecord>(
  { key: titleKey, text, onPress }: TitleColumn<Row>,
  cols: readonly TableColumn[],
) {
  const drawn = new WeakMap<Row, TableRow>();
  return (records: readonly Row[]): TableRow[] => {
    let place = 0;
    return records.map((record, index) => {
      const title = record[titleKey];
      const head = { key: String(index), place: title === TOTAL ? undefined : ++place };
      const before = drawn.get(record);
      if (before?.key === head.key && before.place === head.place) return before;
      const row = {
        ...head,
        name: text ? text(record) : isEmpty(title) ? '-' : String(title),
        onPress: onPress && (() => onPress(record)),
        cells: cols.map((column) => tableFigureText(column, record[column.key])),
      };
      drawn.set(record, row);
      return row;
    });
  };
}

/** Returns the order after a press on a column. The first press puts the smallest value first. */
const turned = (sort: ColumnSort | undefined, key: string): ColumnSort => [
  key,
  sort?.[0] === key && sort[1] === 'ASC' ? 'DESC' : 'ASC',
];

/** An icon that opens an explanation. */
export const Explanation = ({ text }: { text: string }) => (
  <PressArea
    aria-label={$t({ defaultMessage: '说明' })}
    onPress={() => Modal.alert($t({ defaultMessage: '提示' }), text)}
  >
    <Icon name="tip" size={scaleSize(28)} color={grey_color} />
  </PressArea>
);

/** A report as a table, for more columns than fit on a phone. A press on a column's head sorts the rows. */
export function DataTable<Row extends ReportRecord>({
  titleCol,
  cols,
  fetch,
  question,
  limit = 10,
  onRecords,
  data,
  size,
}: Props<Row>) {
  const [chosen, setSort] = useState<ColumnSort>();
  // Ignores the order of a column that is no longer shown.
  const sort = chosen && [titleCol, ...cols].some(({ key }) => key === chosen[0]) ? chosen : undefined;
  const press = useThrottle((key: string) => setSort(turned(sort, key)), DOUBLE_PRESS);
  const load = async (page: PageQuery) => (await fetch?.({ ...page, sort })) ?? [];
  const { pages, state } = usePages<Row>({ fetch: load, limit, disabled: !fetch, data });
  const query = question?.query;
  const contents = JSON.stringify([question, sort]);
  useEffect(() => {
    // `pages` already uses the new question here.
    if (contents || query) void pages.reload();
  }, [contents, query, pages]);

  const head = ({ key, name, tooltip }: Pick<TableColumn, 'key' | 'name' | 'tooltip'>): TableHead => ({
    name,
    mark: sort?.[0] === key ? (sort[1] === 'ASC' ? 'sort-up' : 'sort-down') : undefined,
    onPress: fetch && (() => press(key)),
    extra: tooltip && <Explanation text={tooltip} />,
  });
  const records = data ?? (state.loading ? undefined : state.data);
  const draw = useMemo(() => rowsIn(titleCol, cols), [titleCol, cols]);
  const rows = useMemo(() => draw(records ?? []), [draw, records]);
  useEffect(() => onRecords?.(records ?? []), [records, onRecords]);
  const problem = state.network ? state.errorMessage : $t({ defaultMessage: '网络找不到了~' });
  return (
    <FrozenTable
      title={head(titleCol)}
      columns={cols.map(head)}
      rows={rows}
      sizes={SIZES[size ?? 'usual']}
      onEndReached={pages.reachEnd}
      footer={
        fetch && (
          <ListFooter state={state.loadMore} hasRecords={!!records?.length} onRetry={() => void pages.loadNext()} />
        )
      }
      empty={
        !records ? (
          <ActivityIndicator size="large" color={grey_color} aria-label={$t({ defaultMessage: '正在努力加载中...' })} />
        ) : problem ? (
          <LoadFailure message={problem} onRetry={() => void pages.reload()} />
        ) : undefined
      }
    />
  );
}
