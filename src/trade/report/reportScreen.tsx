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

/** What rows are drawn with beside their own figures. */
interface RowPlace {
  columns: readonly ReportColumn[];
  /** The key of the column that the user has chosen. */
  active?: string;
  /** Loads the rows again, after a press has changed them. */
  reload: () => void;
}

/** What all screens of a report take. */
export interface ReportScreenProps {
  navigation: ScreenNavigation;
  report: Report;
  /** What is asked at first. Default: today in all branches of the user. */
  query?: Partial<ShownReport>;
  /** False asks about one branch at a time. */
  multiBranch?: boolean;
  bar?: QueryBar;
  /** False leaves out the panel with filters and columns. */
  hasFilter?: boolean;
  /** False leaves the columns out of it: those that are ticked stay. */
  hasFields?: boolean;
  /** Gets everything that is chosen in the panel, for reports whose columns or groups depend on it. */
  onFilters?: (filters: ReportParams) => void;
  /** Other buttons of the title bar. */
  actions?: readonly HeaderAction[];
  /** How the rows look. */
  rows?: RowLook;
  /** Draws a row. A row for which it returns nothing is drawn in the usual way. */
  renderRow?: (row: GroupRow, place: RowPlace) => ReactNode;
}

interface Start {
  query: ShownReport;
  fields: ColumnFlags;
  /** The group and the column that were open. */
  group?: unknown;
  active?: unknown;
}

/** What the contents of such a screen get in place of the report as it was declared. */
export interface Opened {
  /** With the columns that the user may see. */
  report: Report;
  isHidden: (name: string) => boolean;
  start: Start;
}

/** A screen of a report, as the user has left it. */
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
        // The branches of a pressed figure stay: the rows are what it is made of.
        query: given.branches ? query : { ...query, branches: chosenBranches(stored.branches, query.branches) },
        fields: flagsOf(report.columns, fields, stored.fields),
      };
    });
    return start ? <Contents {...props} report={report} isHidden={hiddenNames(columns)} start={start} /> : <Spin />;
  };
}

/** The period, the branches and the filters that a report is asked by, with the bar and the panel that change them. */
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
    /** What the device remembers of it: a choice of the user's own. */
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
