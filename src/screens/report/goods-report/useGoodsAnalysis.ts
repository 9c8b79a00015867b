import { useState } from 'react';
import type { HeaderAction } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import type { GoodsReportParams } from '#/screens/report/goods-report/goodsAnalysis';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { flagsOf } from '#/trade/report/columns';
import type {
  GroupRow,
  ReportColumn,
  ReportFilter,
  ReportGroup,
  ReportParams,
  ShownReport,
} from '#/trade/report/report';
import { handedOver } from '#/trade/report/reportRequest';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { reportWithin } from '#/trade/report/reportWithin';
import { useReportFilter } from '#/trade/report/useReportFilter';

interface Options extends ScreenProps<GoodsReportParams> {
  /** The measures of the rows. */
  columns: readonly ReportColumn[];
  filters?: readonly ReportFilter[];
  values?: ReportParams;
  /** False leaves out "显示字段": the columns ticked on the screen before stay. */
  hasFields?: boolean;
  mayShow?: (ticked: readonly ReportColumn[]) => boolean;
  actions?: readonly HeaderAction[];
}

type Opened = Pick<ReportGroup, 'primaryKey' | 'narrows' | 'withoutKey'>;

/**
 * What all lists of the goods analysis share: the period, filters and columns of the screen before, a panel to change
 * them, and the way to what a row is made of.
 */
export function useGoodsAnalysis({
  navigation,
  route,
  columns,
  filters = [],
  values,
  hasFields = true,
  mayShow,
  actions,
}: Options) {
  const { fields, ratio, otherParams: given } = route.params;
  const [query, setQuery] = useState<ReportQuery>(() => {
    const usual = getDefaultReportParams();
    const { start = usual.start, end = usual.end, type = usual.type, branches = usual.branches } = route.params;
    return { start, end, type, branches, isOneBranch: route.params.isOneBranch };
  });
  const flags = flagsOf(columns, fields);
  const filter = useReportFilter({
    navigation,
    columns: hasFields ? columns : undefined,
    flags,
    usualFlags: flags,
    filters,
    values,
    mayShow,
    isClosed: !hasFields && !filters.length,
    actions,
  });
  const otherParams = { ...handedOver(given, filters), ...filter.sent };
  const shown: ShownReport & GoodsReportParams = { ...query, fields: filter.flags, ratio, otherParams };

  const { run: open } = useRequest(
    async (link: RouteName, group: Opened, row: Pick<GroupRow, 'key' | 'label'>, own?: GoodsReportParams) => ({
      link,
      params: { ...(await reportWithin(shown, group, row)), ...own },
    }),
    { onSuccess: ({ link, params }) => navigation.push(link, params), toast: false },
  );
  return {
    ...filter,
    columns,
    query,
    setQuery,
    otherParams,
    ratio,
    /** Opens a screen about a row alone. */
    open,
  };
}
