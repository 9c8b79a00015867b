import { type ReactNode, useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import type { PageQuery } from '#/components/list/loadedPages';
import { scanByCamera } from '#/components/media/CameraScanner';
import { Page } from '#/components/page/Page';
import { Scanner } from '#/devices/scanner/Scanner';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { allowedSort, columnsOfGroup, tickedColumns } from '#/trade/report/columns';
import { byGoods } from '#/trade/report/groups';
import { loadRows, logView } from '#/trade/report/loadReport';
import { ReportRow } from '#/trade/report/ReportRow';
import type { ColumnSort, GroupRow, Pressed, ReportGroup, ShownReport } from '#/trade/report/report';
import { handedOver } from '#/trade/report/reportRequest';
import { type Opened, type ReportScreenProps, reportScreen, useReport } from '#/trade/report/reportScreen';
import { isAskable, reportWithin } from '#/trade/report/reportWithin';
import { SortedList } from '#/trade/report/SortedList';
import { scanProduct } from '#/trade/report/scanProduct';
import { useKeptView } from '#/trade/report/useStoredView';
import { useWordSearch } from '#/trade/report/useWordSearch';
import { withPlaces } from '#/trade/report/whole';

const PAGE = 500;

interface Props extends ReportScreenProps {
  route: ScreenProps<Partial<ShownReport>>['route'];
  /** Hides the tabs of the groups, so that the first opened group stays. */
  hideGroups?: boolean;
  onGroup?: (key: string) => void;
  /** False means that the rows are always sorted, at first by the first column. */
  mayBeUnsorted?: boolean;
  /** The screen that opens for a scanned product. The list of goods then also has a button for the camera. */
  scannerLink?: RouteName;
  /** Shows this button in all groups. */
  alwaysScans?: boolean;
  /** False doesn't store the chosen branches and columns. */
  keepsView?: boolean;
  /** Content over the list. */
  over?: (shown: ShownReport) => ReactNode;
}

const firstSort = (sort: ShownReport['sort']): ColumnSort | undefined =>
  typeof sort === 'string' ? [sort, 'DESC'] : sort;

const WholeLists = reportScreen(function WholeLists(props: Props & Opened) {
  const {
    navigation,
    route,
    report,
    isHidden,
    hideGroups,
    onGroup,
    scannerLink,
    alwaysScans,
    keepsView = report.keepsView !== false,
  } = props;
  const { actions = [], rows: look, renderRow, mayBeUnsorted = true, over } = props;
  const { columns, groups } = report;
  const [groupKey, setGroup] = useState(props.query?.group);
  const [chosenSort, setSort] = useState(() => firstSort(props.query?.sort));
  /** The chosen column, which stays chosen when a further press ends the sorting. */
  const [active, setActive] = useState(chosenSort?.[0]);
  const group = groups.find(({ key }) => key === groupKey) ?? groups[0]!;
  const camera = { title: $t({ defaultMessage: '扫码' }), icon: 'scan', onPress: () => void scanByCamera() } as const;
  const hasCamera = scannerLink && (alwaysScans || group.primaryKey === 'itemNum');
  const { query, fields, filters, panel, bar, view, against, reload } = useReport({
    ...props,
    actions: hasCamera ? [...actions, camera] : actions,
  });
  useKeptView(report.name, keepsView ? view : undefined);
  const found = useWordSearch(group.search);
  const shownColumns = columnsOfGroup(tickedColumns(columns, fields), group);
  const usualSort = mayBeUnsorted || !shownColumns[0] ? undefined : ([shownColumns[0].key, 'DESC'] as const);
  // Rows that are always sorted can only be sorted by shown columns.
  const sortable = mayBeUnsorted ? columnsOfGroup(columns, group) : shownColumns;
  const sort = allowedSort(chosenSort, sortable) ?? usualSort;

  const otherParams = handedOver(query.otherParams, report.filters, isHidden);
  const question = { query, otherParams, params: { ...report.params, ...found.params }, filters, group, sort };
  const fetch = async (page: PageQuery) => {
    logView(report.pageName, query);
    const rows = await (report.loadRows ?? loadRows)(report, { ...question, page });
    return group.isRanked === false ? rows : withPlaces(rows, page);
  };

  const shown: ShownReport = {
    ...query,
    fields,
    group: group.key,
    sort,
    otherParams: { ...otherParams, ...report.params, ...filters },
  };
  const { run: open } = useRequest(
    async (link: RouteName, row: Pressed, from: ReportGroup) => ({
      link,
      params: await reportWithin(shown, from, row),
    }),
    {
      // A link to this screen opens it again for a part of its data.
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
    return scanProduct(code, (product) => void open(scannerLink, product, goods));
  };

  const place = { columns: shownColumns, active: sort?.[0] ?? active, reload };
  return (
    <Page>
      {scannerLink && <Scanner onSuccess={scan} />}
      {bar}
      <SortedList
        question={question}
        fetch={fetch}
        limit={report.limit ?? PAGE}
        columns={shownColumns}
        sort={sort}
        onSort={(next) => {
          setSort(next);
          if (next) setActive(next[0]);
        }}
        mayBeUnsorted={mayBeUnsorted}
        filter={found.matches}
        groups={hideGroups ? undefined : groups}
        group={group.key}
        onGroup={(key) => {
          setGroup(key);
          onGroup?.(key);
        }}
        renderRow={(row) =>
          renderRow?.(row, place) || (
            <ReportRow
              {...place}
              row={row}
              look={{ isOpen: query.isOpen, ...look }}
              against={against}
              onPress={actionOf(row)}
            />
          )
        }
      />
      {over?.(shown)}
      {panel}
    </Page>
  );
});

/** The complete lists of a report, which can be sorted by any column. A row may open its details. */
export const DetailScreen = (props: Props) => (
  <WholeLists {...props} query={{ ...props.query, ...props.route.params }} />
);
