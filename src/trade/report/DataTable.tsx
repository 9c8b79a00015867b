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

/** A column of a report. Tables show two decimals unless it says something else. */
interface TableColumn extends FigureColumn {
  /** Explains the column, behind a mark in its head. */
  tooltip?: string;
}

interface TitleColumn {
  key: string;
  name: string;
  /** What stands in the column. Default: the value of its key. */
  text?: (row: ReportRecord) => string;
  onPress?: (row: ReportRecord) => void;
}

export interface TableQuestion extends PageQuery {
  sort?: ColumnSort;
}

interface Props {
  /** The first column, which stays in sight. */
  titleCol: TitleColumn;
  cols: readonly TableColumn[];
  /** Loads a page. */
  fetch?: (question: TableQuestion) => Promise<readonly ReportRecord[]>;
  /**
   * Everything that the rows depend on besides the order. The table starts anew when the contents change, or when the user
   * has chosen the same period once more.
   */
  question?: { query?: object };
  limit?: number;
  /** Gets the rows that are shown. */
  onRecords?: (rows: readonly ReportRecord[]) => void;
  /** Fixed rows, in place of loaded ones. */
  data?: readonly ReportRecord[];
  /** Roomier cells. */
  size?: 'large';
}

const SIZES: Record<'usual' | 'large', TableSizes> = {
  usual: { name: 160, cell: 150, row: 70 },
  large: { name: 180, cell: 180, row: 75 },
};
/** A second press within this time is a slip of the thumb, in milliseconds. */
const DOUBLE_PRESS = 300;
/** The row with the sums, which has no place among the others. */
const TOTAL = '合计';

/** Draws records as rows, each once: while further pages arrive, the thousands of figures before them stay as they are. */
function rowsIn({ key: titleKey, text, onPress }: TitleColumn, cols: readonly TableColumn[]) {
  const drawn = new WeakMap<ReportRecord, TableRow>();
  return (records: readonly ReportRecord[]): TableRow[] => {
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

/** The first press on a column puts the smallest first. */
const turned = (sort: ColumnSort | undefined, key: string): ColumnSort => [
  key,
  sort?.[0] === key && sort[1] === 'ASC' ? 'DESC' : 'ASC',
];

/** A mark that tells more about a figure. */
export const Explanation = ({ text }: { text: string }) => (
  <PressArea
    aria-label={$t({ defaultMessage: '说明' })}
    onPress={() => Modal.alert($t({ defaultMessage: '提示' }), text)}
  >
    <Icon name="tip" size={scaleSize(28)} color={grey_color} />
  </PressArea>
);

/** A report as a table, for more columns than a phone is wide. A press on a head orders the rows. */
export function DataTable({ titleCol, cols, fetch, question, limit = 10, onRecords, data, size }: Props) {
  const [chosen, setSort] = useState<ColumnSort>();
  // A column that is no longer shown orders nothing.
  const sort = chosen && [titleCol, ...cols].some(({ key }) => key === chosen[0]) ? chosen : undefined;
  const press = useThrottle((key: string) => setSort(turned(sort, key)), DOUBLE_PRESS);
  const load = async (page: PageQuery) => (await fetch?.({ ...page, sort })) ?? [];
  const { pages, state } = usePages<ReportRecord>({ fetch: load, limit, disabled: !fetch, data });
  const query = question?.query;
  const contents = JSON.stringify([question, sort]);
  useEffect(() => {
    // By now `pages` loads by the new question.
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
