import { type ReactNode, useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import type { PageQuery } from '#/components/list/usePages';
import { SortedItem } from '#/components/money/SortedItem';
import { Page } from '#/components/page/Page';
import { type Comparison, isYearOnYear } from '#/services/dates/periods';
import { ComparisonRow, rowLook } from '#/trade/report/ComparisonRow';
import { permittedColumns } from '#/trade/report/columns';
import { sortKeyOf } from '#/trade/report/figureText';
import { logView } from '#/trade/report/loadReport';
import { loadRanked, type RankedColumn, type RankedQuestion } from '#/trade/report/loadTable';
import type {
  ColumnFlags,
  ColumnSort,
  GroupRow,
  QueryBar,
  ReportGroup,
  ReportParams,
  RowLook,
  WordSearch,
} from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';
import { isAskable } from '#/trade/report/reportWithin';
import { SortedList } from '#/trade/report/SortedList';
import { useWordSearch } from '#/trade/report/useWordSearch';

/** A column as rows and chips show it. */
type NamedColumn = RankedColumn & { name: string };

interface Props {
  /** The name of the report, or its whole path. */
  report: string;
  pageName?: string;
  query: ReportQuery;
  onQuery: (query: ReportQuery) => void;
  bar?: QueryBar;
  columns: readonly RankedColumn[];
  params?: ReportParams;
  groups?: readonly ReportGroup[];
  /** Only the first group. */
  hideGroups?: boolean;
  onGroup?: (key: string) => void;
  /** The columns shown; all that have a name unless given. */
  fields?: ColumnFlags;
  limit?: number;
  /** Orders the rows by the chosen column, and shows their places. */
  sortable?: boolean;
  /** Shows each figure beside that of the compared period. */
  compares?: boolean;
  /** What the period is compared with. Default: the one before. */
  comparison?: Comparison;
  /** Shows shares in place of the column's name. */
  useRatio?: boolean;
  /** How the rows look that compare. */
  rows?: RowLook;
  /** Default: that of the open group. */
  search?: WordSearch;
  /** Rows without a key take no press, unless their group says what they stand for. */
  onPress?: (row: GroupRow, group: ReportGroup | undefined) => void;
  /** Loads a page of rows. Default: from the report service. */
  load?: (question: RankedQuestion) => Promise<GroupRow[]>;
  /** Draws the rows. Those that it draws nothing for look as usual. `active` is the key of the chosen column. */
  renderRow?: (row: GroupRow, place: { index: number; columns: readonly NamedColumn[]; active: string }) => ReactNode;
}

const isNamed = (column: RankedColumn): column is NamedColumn => !!column.name;

/** A report as a list ranked by one of its columns. */
export function RankedList({
  report,
  pageName,
  query,
  onQuery,
  bar: Bar,
  columns: declared,
  params,
  groups = [],
  hideGroups,
  onGroup,
  fields,
  limit = 200,
  sortable = true,
  compares,
  comparison,
  useRatio,
  rows: look,
  search,
  onPress,
  load = loadRanked,
  renderRow,
}: Props) {
  const columns = permittedColumns(declared);
  const shown = columns.filter(isNamed).filter(({ key }) => fields?.[key] ?? true);
  const [chosen, setChosen] = useState<{ key?: string; direction?: ColumnSort[1] }>({ direction: 'DESC' });
  const [groupKey, setGroup] = useState<string>();
  const group = groups.find(({ key }) => key === groupKey) ?? groups[0];
  // Hiding columns may have taken the chosen one away.
  const active = (shown.find(({ key }) => key === chosen.key) ?? shown[0])?.key ?? '';
  const sort = active && chosen.direction ? ([active, chosen.direction] as const) : undefined;

  const found = useWordSearch(search ?? group?.search);
  const question = {
    report,
    query,
    params: { ...params, ...found.params },
    group,
    columns,
    compares,
    comparison,
    sort: sortable ? sort : undefined,
  };
  const fetch = (page: PageQuery) => {
    logView(pageName, query);
    return load({ ...question, page });
  };
  const drawRow = (row: GroupRow, index: number) => {
    const own = renderRow?.(row, { index, columns: shown, active });
    if (own) return own;
    const press = onPress && isAskable(group, row) ? () => onPress(row, group) : undefined;
    if (compares)
      return (
        <ComparisonRow
          name={row.label}
          rank={index + 1}
          columns={shown}
          values={row.values}
          active={active}
          {...rowLook(look, row)}
          isYoY={isYearOnYear(comparison)}
          onPress={press}
        />
      );
    return (
      <SortedItem
        item={row.values}
        name={row.label}
        index={index}
        active={shown.findIndex(({ key }) => key === active)}
        sort={shown.map(sortKeyOf)}
        sortable={sortable}
        useRatio={useRatio}
        onPress={press}
        arrow={!!press}
      />
    );
  };
  const QueryBar = Bar ?? Queries.Branch;
  return (
    <Page>
      <QueryBar value={query} onChange={onQuery} {...(!Bar && { hiddenBranch: query.isOneBranch })} />
      <SortedList
        question={question}
        fetch={fetch}
        limit={limit}
        columns={shown}
        sort={sortable ? sort : [active, 'DESC']}
        onSort={(next) => setChosen({ key: next?.[0] ?? active, direction: next?.[1] })}
        mayBeUnsorted={groups.length > 0 && !hideGroups}
        isOrder={sortable}
        groups={hideGroups ? undefined : groups}
        group={group?.key}
        onGroup={(key) => {
          setGroup(key);
          onGroup?.(key);
        }}
        filter={found.matches}
        renderRow={drawRow}
      />
    </Page>
  );
}
