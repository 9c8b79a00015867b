import { type ComponentType, type ReactNode, useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import type { HeaderAction } from '#/components/header/HeaderOperators';
import { Spin } from '#/components/page/Spin';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { againstOf } from '#/trade/report/chartLegend';
import { flagsOf, hiddenNames, permittedColumns } from '#/trade/report/columns';
import { comparisonOf } from '#/trade/report/loadReport';
import type {
  ColumnFlags,
  GroupRow,
  QueryBar,
  Report,
  ReportColumn,
  ReportParams,
  RowLook,
  ShownReport,
} from '#/trade/report/report';
import { getDefaultReportParams } from '#/trade/report/reportService';
import { chosenBranches, keptBranches } from '#/trade/report/storedQuery';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { useStoredView } from '#/trade/report/useStoredView';

/** Further data for drawing a row. */
interface RowPlace {
  columns: readonly ReportColumn[];
  /** The key of the chosen column. */
  active?: string;
  /** Loads the rows again after a press has changed them. */
  reload: () => void;
}

/** The properties that all screens of a report share. */
export interface ReportScreenProps {
  navigation: ScreenNavigation;
  report: Report;
  /** The first state of the screen. Default: today and all branches of the user. */
  query?: Partial<ShownReport>;
  /** False only allows one branch at a time. */
  multiBranch?: boolean;
  bar?: QueryBar;
  /** False hides the panel with filters and columns. */
  hasFilter?: boolean;
  /** False hides the choice of columns in the panel. */
  hasFields?: boolean;
  /** Receives all choices of the panel, for reports whose columns or groups depend on them. */
  onFilters?: (filters: ReportParams) => void;
  /** Further buttons of the title bar. */
  actions?: readonly HeaderAction[];
  /** The look of the rows. */
  rows?: RowLook;
  /** Draws a row. If it returns nothing, the usual row is drawn. */
  renderRow?: (row: GroupRow, place: RowPlace) => ReactNode;
}

interface Start {
  query: ShownReport;
  fields: ColumnFlags;
  /** The last opened group and the last chosen column. */
  group?: unknown;
  active?: unknown;
}

/** Further properties for the contents of a report screen. */
export interface Opened {
  /** The report with only the columns that the user may see. */
  report: Report;
  isHidden: (name: string) => boolean;
  start: Start;
}

/** Returns a report screen that restores the user's stored view. */
export function reportScreen<Props extends ReportScreenProps>(Contents: ComponentType<Props & Opened>) {
  return function Stored(props: Props) {
    const { columns, name, keepsView } = props.report;
    const report = { ...props.report, columns: permittedColumns(columns) };
    const start = useStoredView<Start>(name, (kept) => {
      const stored = keepsView === false ? {} : kept;
      const { fields, group: _group, sort: _sort, ...given } = props.query ?? {};
      const query = { ...getDefaultReportParams({ multiBranch: props.multiBranch }), ...given };
      return {
        ...stored,
        // A screen opened from a figure keeps the branches of that figure.
        query: given.branches ? query : { ...query, branches: chosenBranches(stored.branches, query.branches) },
        fields: flagsOf(report.columns, fields, stored.fields),
      };
    });
    return start ? <Contents {...props} report={report} isHidden={hiddenNames(columns)} start={start} /> : <Spin />;
  };
}

/** Returns the period, branches and filters of a report, with the bar and the panel that change them. */
export function useReport({
  navigation,
  report,
  start,
  multiBranch,
  bar: Bar,
  hasFilter = true,
  hasFields = true,
  onFilters,
  actions,
}: ReportScreenProps & Opened) {
  const [query, setQuery] = useState(start.query);
  const { flags, values, sent, panel } = useReportFilter({
    navigation,
    columns: hasFields ? report.columns : undefined,
    flags: start.fields,
    usualFlags: hasFields ? undefined : start.fields,
    filters: report.filters,
    values: report.filterValues,
    chosen: report.chosenFilters,
    mayShow: report.mayShow,
    isClosed: !hasFilter,
    actions,
    onChange: onFilters,
  });
  return {
    query,
    fields: flags,
    values,
    filters: sent,
    panel,
    /** The view that the device stores. Branches are only stored after the user has changed them. */
    view: {
      branches: query.branches === start.query.branches ? undefined : keptBranches(query.branches),
      fields: flags,
    },
    against: againstOf(query, report.loadFigures ? undefined : comparisonOf(report, report.columns)),
    reload: () => setQuery({ ...query }),
    bar: Bar ? (
      <Bar value={query} onChange={setQuery} />
    ) : (
      <Queries.Branch value={query} onChange={setQuery} multiple={multiBranch} hiddenBranch={query.isOneBranch} />
    ),
  };
}
