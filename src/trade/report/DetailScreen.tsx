import { type ReactNode, useEffect, useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import type { HeaderAction } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import type { PageQuery } from '#/components/list/usePages';
import { scanByCamera } from '#/components/media/CameraScanner';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import { Scanner } from '#/devices/scanner/Scanner';
import { isYearOnYear } from '#/services/dates/periods';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { authUserReport } from '#/services/rights/rights';
import { $t } from '#/services/text/intl';
import { ComparisonRow, rowLook } from '#/trade/report/ComparisonRow';
import {
  allowedSort,
  columnsOfGroup,
  flagsOf,
  hiddenNames,
  narrowed,
  permittedColumns,
  rememberedBranches,
  tickedColumns,
} from '#/trade/report/columns';
import type { RowPlace } from '#/trade/report/DataScreen';
import { byGoods } from '#/trade/report/groups';
import { loadRows, logView, type RowsQuestion } from '#/trade/report/loadReport';
import { NoReportRight } from '#/trade/report/ReportRight';
import type {
  ColumnFlags,
  ColumnSort,
  GroupRow,
  QueryBar,
  Report,
  ReportGroup,
  ReportParams,
  RowLook,
  ShownReport,
} from '#/trade/report/report';
import { handedOver } from '#/trade/report/reportRequest';
import { getDefaultReportParams } from '#/trade/report/reportService';
import { isAskable, reportWithin } from '#/trade/report/reportWithin';
import { SortedList } from '#/trade/report/SortedList';
import { scanProduct } from '#/trade/report/scanProduct';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { keepView, useStoredView } from '#/trade/report/useStoredView';
import { useWordSearch } from '#/trade/report/useWordSearch';

const PAGE = 500;

interface Props extends ScreenProps<Partial<ShownReport>> {
  report: Report;
  /** False asks about one branch at a time. */
  multiBranch?: boolean;
  bar?: QueryBar;
  /** The open group is the one that the screen was opened with. */
  hideGroups?: boolean;
  onGroup?: (key: string) => void;
  /** The screen that a scanned product opens. The list of goods has a button for the camera too. */
  scannerLink?: RouteName;
  /** False leaves the remembered branches and columns as they are. */
  keepsView?: boolean;
  /** False leaves out the panel with filters and columns. */
  hasFilter?: boolean;
  /** Gets everything that is chosen in the panel, for reports whose groups depend on it. */
  onFilters?: (filters: ReportParams) => void;
  /** Other buttons of the title bar. */
  actions?: readonly HeaderAction[];
  /** Loads a page of rows. Default: from the report service. */
  load?: (report: Report, question: RowsQuestion) => Promise<GroupRow[]>;
  /** How the rows look. */
  rows?: RowLook;
  /** Draws the rows. Those that it draws nothing for look as usual. */
  renderRow?: (row: GroupRow, place: RowPlace) => ReactNode;
}

interface Start {
  query: ShownReport;
  fields: ColumnFlags;
}

/** The whole lists of a report, ordered by any of its columns. A row may open what it is made of. */
export function DetailScreen(props: Props) {
  const { authority } = props.report;
  return authority && !authUserReport(authority) ? <NoReportRight /> : <Stored {...props} />;
}

function Stored({ report: declared, ...props }: Props) {
  const report = { ...declared, columns: permittedColumns(declared.columns) };
  const isHidden = hiddenNames(declared.columns);
  const start = useStoredView<Start>(report.name, (stored) => {
    const { fields, group: _group, sort: _sort, ...given } = props.route.params;
    const query = { ...getDefaultReportParams({ multiBranch: props.multiBranch }), ...given };
    return {
      // The branches of a pressed figure stay: the rows are what it is made of.
      query: given.branches ? query : { ...query, branches: narrowed(query.branches, stored.branches) },
      fields: flagsOf(report.columns, fields, stored.fields),
    };
  });
  return start ? <Contents {...props} report={report} isHidden={isHidden} start={start} /> : <Spin />;
}

const firstSort = (sort: ShownReport['sort']): ColumnSort | undefined =>
  typeof sort === 'string' ? [sort, 'DESC'] : sort;

function Contents({
  navigation,
  route,
  report,
  isHidden,
  start,
  multiBranch,
  bar: Bar,
  hideGroups,
  onGroup,
  scannerLink,
  keepsView = true,
  hasFilter = true,
  onFilters,
  actions = [],
  load = loadRows,
  rows: look,
  renderRow,
}: Props & { start: Start; isHidden: (name: string) => boolean }) {
  const [query, setQuery] = useState(start.query);
  const [groupKey, setGroup] = useState(route.params.group);
  const [chosenSort, setSort] = useState(() => firstSort(route.params.sort));
  /** Stays chosen when a further press leaves the rows unsorted. */
  const [active, setActive] = useState(chosenSort?.[0]);
  const { columns, groups, comparison } = report;
  const group = groups.find(({ key }) => key === groupKey) ?? groups[0]!;
  const camera = { title: $t({ defaultMessage: '扫码' }), icon: 'scan', onPress: () => void scanByCamera() };
  const hasCamera = scannerLink && group.primaryKey === 'itemNum';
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
    actions: hasCamera ? [...actions, camera] : actions,
    onChange: onFilters,
  });
  const found = useWordSearch(group.search);
  const shownColumns = columnsOfGroup(tickedColumns(columns, fields), group.key);
  const sort = allowedSort(chosenSort, columnsOfGroup(columns, group.key));

  const kept = JSON.stringify({ branches: rememberedBranches(query, start.query), fields });
  useEffect(() => {
    if (keepsView) keepView(report.name, JSON.parse(kept));
  }, [report.name, kept, keepsView]);

  const otherParams = handedOver(query.otherParams, report.filters, isHidden);
  const question = { query, otherParams, params: { ...report.params, ...found.params }, filters, group, sort };
  const fetch = (page: PageQuery) => {
    logView(report.pageName, query);
    return load(report, { ...question, page });
  };

  const shown: ShownReport = {
    ...query,
    fields,
    group: group.key,
    sort,
    otherParams: { ...otherParams, ...report.params, ...filters },
  };
  const { run: open } = useRequest(
    async (link: RouteName, row: Pick<GroupRow, 'key' | 'label'>, from: ReportGroup) => ({
      link,
      params: await reportWithin(shown, from, row),
    }),
    {
      // The same screen once more, about a part of what this one shows.
      onSuccess: ({ link, params }) => (link === route.name ? navigation.push : navigation.navigate)(link, params),
      toast: typeof group.narrows === 'function' ? undefined : false,
    },
  );
  const actionOf = (row: GroupRow) => {
    const { onPress, link } = group;
    if (!isAskable(group, row)) return undefined;
    if (onPress) return () => onPress(row, shown);
    return link && (() => void open(link, row, group));
  };
  const scan = (code: string) => {
    if (!scannerLink) return;
    const goods = groups.find(({ primaryKey }) => primaryKey === 'itemNum') ?? byGoods();
    return scanProduct(code, (product) => void open(scannerLink, product, goods), { asks: true });
  };

  const reload = () => setQuery({ ...query });
  const place = { columns: shownColumns, active, filters: values, reload };
  const QueryBar = Bar ?? Queries.Branch;
  return (
    <Page>
      {scannerLink && <Scanner onSuccess={scan} />}
      <QueryBar
        value={query}
        onChange={setQuery}
        {...(!Bar && { multiple: multiBranch, hiddenBranch: query.isOneBranch })}
      />
      <SortedList
        question={question}
        fetch={fetch}
        limit={PAGE}
        columns={shownColumns}
        sort={sort}
        onSort={(next) => {
          setSort(next);
          if (next) setActive(next[0]);
        }}
        filter={found.matches}
        groups={hideGroups ? undefined : groups}
        group={group.key}
        onGroup={(key) => {
          setGroup(key);
          onGroup?.(key);
        }}
        renderRow={(row, index) =>
          renderRow?.(row, { ...place, index }) || (
            <ComparisonRow
              name={row.label}
              rank={index + 1}
              columns={shownColumns}
              values={row.values}
              active={sort?.[0]}
              {...rowLook(look, row)}
              isYoY={isYearOnYear(comparison)}
              onPress={actionOf(row)}
            />
          )
        }
      />
      {panel}
    </Page>
  );
}
