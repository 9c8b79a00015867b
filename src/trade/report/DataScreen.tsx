import { type ReactNode, useState } from 'react';
import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import type { RouteName } from '#/services/navigation/routes';
import { allowedSort, columnsOfGroup, hasCard, tickedColumns } from '#/trade/report/columns';
import { GroupLists } from '#/trade/report/GroupLists';
import { loadFigures, loadRows, logView } from '#/trade/report/loadReport';
import { Overview } from '#/trade/report/Overview';
import { ReportRow } from '#/trade/report/ReportRow';
import type { Chart, ReportColumn, ReportGroup, ReportParams, ShownReport } from '#/trade/report/report';
import { type Opened, type ReportScreenProps, reportScreen, useReport } from '#/trade/report/reportScreen';
import type { ReportQuery } from '#/trade/report/reportService';
import { isAskable } from '#/trade/report/reportWithin';
import { SHORT } from '#/trade/report/ShortList';
import { useAnswer } from '#/trade/report/useAnswer';
import { useKeptView } from '#/trade/report/useStoredView';
import { withPlaces } from '#/trade/report/whole';

interface Props extends ReportScreenProps, Omit<Chart, 'params'> {
  /** Parameters that are only sent for the chart. */
  chartParams?: ReportParams;
  /** The screen with the complete lists, or a function that opens it and receives the choices of the panel. */
  more: RouteName | ((shown: ShownReport, filters: ReportParams) => void);
  /** Content above the cards, such as totals of another service. */
  top?: (query: ReportQuery) => ReactNode;
  /** Returns the heading above the rows, such as "销售额商品排行(TOP10)". */
  heading?: (group: ReportGroup, active: ReportColumn | undefined) => string;
}

const keyIn = (list: readonly { key: string }[], key: unknown): string =>
  (list.find((entry) => entry.key === key) ?? list[0])?.key ?? '';

/** The first screen of a report, with totals and their changes, a chart, and the first rows of each group. */
export const DataScreen = reportScreen(function DataScreen(props: Props & Opened) {
  const { navigation, report, start, more, top, heading, rows: look, renderRow } = props;
  const { dateField, enableTime, chartParams } = props;
  const { columns, groups } = report;
  const [groupKey, setGroup] = useState(() => keyIn(groups, start.group));
  const [chosen, setChosen] = useState(() => keyIn(columns, start.active));
  const { query, fields, values, filters, panel, bar, view, against } = useReport(props);
  const ticked = tickedColumns(columns, fields);
  const activeColumn = ticked.find(({ key, otherKey }) => key === chosen || otherKey === chosen) ?? ticked.at(-1);
  const active = activeColumn?.key;
  const group = groups.find(({ key }) => key === groupKey) ?? groups[0]!;

  useKeptView(report.name, report.keepsView === false ? undefined : { ...view, group: group.key, active });

  const byActive = active && !group.keepsOrder ? ([active, 'DESC'] as const) : undefined;
  const sort = allowedSort(byActive, columnsOfGroup(columns, group));
  const question = { query, filters, params: report.params };
  const figures = useAnswer(question, () => {
    logView(report.pageName, query);
    const chart = { dateField, enableTime, params: chartParams };
    return (report.loadFigures ?? loadFigures)(report, question, chart);
  });
  const limit = group.isWhole ? Number.POSITIVE_INFINITY : (group.limit ?? SHORT);
  const page = { page: 1, limit };
  const rows = useAnswer({ ...question, group, sort, page }, async (asked) => {
    const first = await (report.loadRows ?? loadRows)(report, asked);
    return asked.sort ? withPlaces(first, asked.page) : first;
  });

  const shown: ShownReport = {
    ...query,
    fields,
    group: group.key,
    sort: sort?.[0],
    otherParams: { ...report.params, ...filters },
  };
  const openWhole = () => (typeof more === 'string' ? navigation.navigate(more, shown) : more(shown, values));
  const place = { columns: columnsOfGroup(ticked, group), active, reload: () => void rows.reload() };
  return (
    <Page>
      {bar}
      <ScrollView>
        {top?.(query)}
        <Overview
          query={query}
          from={figures}
          cards={ticked.filter(hasCard)}
          active={active}
          onActive={setChosen}
          against={against}
        />
        <GroupLists
          groups={groups}
          group={group.key}
          onGroup={setGroup}
          from={rows}
          limit={limit}
          heading={heading?.(group, activeColumn)}
          onMore={group.isWhole ? undefined : openWhole}
          renderRow={(row) =>
            renderRow?.(row, place) || (
              <ReportRow
                {...place}
                row={look?.medals ? row : { ...row, place: undefined }}
                look={look}
                against={against}
                onPress={group.onPress && isAskable(group, row) ? () => group.onPress?.(row, shown) : undefined}
              />
            )
          }
        />
      </ScrollView>
      {panel}
    </Page>
  );
});
