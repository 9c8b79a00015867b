import { type ReactNode, useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import { Queries } from '#/components/filter/Queries';
import type { HeaderAction } from '#/components/header/HeaderOperators';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import { isYearOnYear } from '#/services/dates/periods';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { authUserReport } from '#/services/rights/rights';
import { ComparisonRow, rowLook } from '#/trade/report/ComparisonRow';
import {
  allowedSort,
  columnsOfGroup,
  flagsOf,
  hasCard,
  narrowed,
  permittedColumns,
  rememberedBranches,
  tickedColumns,
} from '#/trade/report/columns';
import { GroupLists } from '#/trade/report/GroupLists';
import { loadFigures, loadRows, logView } from '#/trade/report/loadReport';
import { Overview } from '#/trade/report/Overview';
import { NoReportRight } from '#/trade/report/ReportRight';
import type {
  ColumnFlags,
  GroupRow,
  QueryBar,
  Report,
  ReportColumn,
  ReportGroup,
  ReportParams,
  RowLook,
  ShownReport,
} from '#/trade/report/report';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { isAskable } from '#/trade/report/reportWithin';
import { SHORT } from '#/trade/report/ShortList';
import { useAnswer } from '#/trade/report/useAnswer';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { keepView, useStoredView } from '#/trade/report/useStoredView';

/** The rows of a group that has no longer list. */
const WHOLE = 500;

/** What rows are drawn with beside their own figures. */
export interface RowPlace {
  index: number;
  columns: readonly ReportColumn[];
  /** The key of the column that the user has chosen. */
  active?: string;
  /** Everything that is chosen in the panel. */
  filters: ReportParams;
  /** Loads the rows again, after a press has changed them. */
  reload: () => void;
}

interface Props {
  navigation: ScreenNavigation;
  report: Report;
  /** The column that holds the day. */
  dateField: string;
  /** Divides a single day into hours. */
  enableTime?: boolean;
  /** The screen with the whole lists, or what opens it. It also gets everything that is chosen in the panel. */
  more: RouteName | ((shown: ShownReport, filters: ReportParams) => void);
  /** What is asked at first. Default: today in all branches of the user. */
  query?: Partial<ReportQuery>;
  /** False asks about one branch at a time. */
  multiBranch?: boolean;
  bar?: QueryBar;
  /** False leaves out the panel with filters and columns. */
  hasFilter?: boolean;
  /** Gets everything that is chosen in the panel, for reports whose columns depend on it. */
  onFilters?: (filters: ReportParams) => void;
  /** Other buttons of the title bar. */
  actions?: readonly HeaderAction[];
  /** Load the totals and the lists. Default: from the report service, by the name of the report. */
  loadFigures?: typeof loadFigures;
  loadRows?: typeof loadRows;
  /** Drawn above the cards, such as totals that another service knows. */
  top?: (query: ReportQuery) => ReactNode;
  /** Stands above the rows, such as "销售额商品排行(TOP10)". */
  heading?: (group: ReportGroup, active: ReportColumn | undefined) => string;
  /** How the rows look. */
  rows?: RowLook;
  /** Draws the rows of the lists. Those that it draws nothing for look as usual. */
  renderRow?: (row: GroupRow, place: RowPlace) => ReactNode;
}

/** How the user has left the report. */
interface View {
  query: ReportQuery;
  fields: ColumnFlags;
  group: string;
  active: string;
}

/** The first screen of a report: its totals against the compared period, a chart, and the first rows of each group. */
export function DataScreen(props: Props) {
  const { authority } = props.report;
  return authority && !authUserReport(authority) ? <NoReportRight /> : <Stored {...props} />;
}

function Stored({ report: declared, ...props }: Props) {
  const report = { ...declared, columns: permittedColumns(declared.columns) };
  const start = useStoredView<View>(report.name, ({ branches, fields, group, active }) => {
    const query = { ...getDefaultReportParams({ multiBranch: props.multiBranch }), ...props.query };
    const known = <Entry extends { key: string }>(list: readonly Entry[], key: unknown): string =>
      (list.find((entry) => entry.key === key) ?? list[0])?.key ?? '';
    return {
      query: props.query?.branches ? query : { ...query, branches: narrowed(query.branches, branches) },
      fields: flagsOf(report.columns, fields),
      group: known(report.groups, group),
      active: known(report.columns, active),
    };
  });
  return start ? <Contents {...props} report={report} start={start} /> : <Spin />;
}

function Contents({
  navigation,
  report,
  start,
  dateField,
  enableTime,
  more,
  multiBranch,
  bar: Bar,
  hasFilter = true,
  onFilters,
  actions,
  loadFigures: askFigures = loadFigures,
  loadRows: askRows = loadRows,
  top,
  heading,
  rows: look,
  renderRow,
}: Omit<Props, 'query'> & { start: View }) {
  const [query, setQuery] = useState(start.query);
  const [groupKey, setGroup] = useState(start.group);
  const [chosen, setChosen] = useState(start.active);
  const { columns, groups, comparison } = report;
  const {
    flags: fields,
    values,
    sent: filters,
    panel,
  } = useReportFilter({
    navigation,
    columns,
    flags: start.fields,
    filters: report.filters,
    values: report.filterValues,
    chosen: report.chosenFilters,
    mayShow: report.mayShow,
    isClosed: !hasFilter,
    actions,
    onChange: onFilters,
  });
  const ticked = tickedColumns(columns, fields);
  const activeColumn = ticked.find(({ key }) => key === chosen) ?? ticked.at(-1);
  const active = activeColumn?.key;
  const group = groups.find(({ key }) => key === groupKey) ?? groups[0]!;
  const isYoY = isYearOnYear(comparison);

  const view = { branches: rememberedBranches(query, start.query), fields, group: group.key, active };
  const kept = JSON.stringify(view);
  useEffect(() => keepView(report.name, JSON.parse(kept)), [report.name, kept]);

  // Days keep their own order.
  const isRanked = group.primaryKey !== dateField && !group.keepsOrder;
  const byActive = active && isRanked ? ([active, 'DESC'] as const) : undefined;
  const sort = allowedSort(byActive, columnsOfGroup(columns, group.key));
  const question = { query, filters, params: report.params };
  const figures = useAnswer(question, () => {
    logView(report.pageName, query);
    return askFigures(report, question, { dateField, enableTime });
  });
  const page = { page: 1, limit: group.isWhole ? WHOLE : SHORT };
  const rows = useAnswer({ ...question, group, sort, page }, (asked) => askRows(report, asked));

  const shown: ShownReport = {
    ...query,
    fields,
    group: group.key,
    sort: sort?.[0],
    otherParams: { ...report.params, ...filters },
  };
  const openWhole = () => (typeof more === 'string' ? navigation.navigate(more, shown) : more(shown, values));
  const rowColumns = columnsOfGroup(ticked, group.key);
  const place = { columns: rowColumns, active, filters: values, reload: () => void rows.reload() };
  const QueryBar = Bar ?? Queries.Branch;
  return (
    <Page>
      <QueryBar value={query} onChange={setQuery} {...(!Bar && { multiple: multiBranch })} />
      <ScrollView>
        {top?.(query)}
        <Overview
          type={query.type}
          from={figures}
          cards={ticked.filter(hasCard)}
          active={active}
          onActive={setChosen}
          isYoY={isYoY}
        />
        <GroupLists
          groups={groups}
          group={group.key}
          onGroup={setGroup}
          from={rows}
          heading={heading?.(group, activeColumn)}
          onMore={group.isWhole ? undefined : openWhole}
          renderRow={(row, index) =>
            renderRow?.(row, { ...place, index }) || (
              <ComparisonRow
                name={row.label}
                rank={look?.medals ? index + 1 : undefined}
                columns={rowColumns}
                values={row.values}
                active={active}
                isYoY={isYoY}
                {...rowLook(look, row)}
                onPress={group.onPress && isAskable(group, row) ? () => group.onPress?.(row, shown) : undefined}
              />
            )
          }
        />
      </ScrollView>
      {panel}
    </Page>
  );
}
