import type { ComponentType, ReactNode } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import type { Comparison } from '#/services/dates/periods';
import type { RouteName } from '#/services/navigation/routes';
import type { ReportQuery, ReportRecord, ReportValue } from '#/trade/report/reportService';

/** What is sent beside the period and the branches, by the names of the report service. */
export type ReportParams = Readonly<Record<string, unknown>>;

/**
 * One measure of a report. On the wire its key names the figure of the period, the key after "*" that of the compared
 * period, and the key with "GoalsRate" how much of the goal is reached, in percent.
 */
export interface ReportColumn {
  key: string;
  name: string;
  /** Decimals. Rows show the raw value without it, or with 0. */
  precision?: number;
  /** Rates are shown with "%" wherever they stand. "percent" for 12.5, "fraction" for 0.125; both read "12.50%". */
  unit?: 'percent' | 'fraction';
  /** False writes 1234.50 in rows, not 1,234.50. */
  hasCommas?: false;
  /** What rows and tables show in place of the number. */
  format?: (value: ReportValue) => string;
  /** False where there is no compared figure: none is asked for, and no change is shown. */
  compares?: false;
  /** The report service knows what part of the whole it is. The row shows it while it is ordered by this column. */
  hasShare?: boolean;
  /** Has to be ticked in "显示字段" first. */
  defaultHidden?: boolean;
  /** Has neither a card nor a chart. */
  hiddenInSummary?: boolean;
  /** The groups that show it; all unless given. */
  visibleInGroups?: string | readonly string[];
  /** Who lacks this right sees the column nowhere: no figure, card, chart, order or choice of it. */
  authority?: string | string[];
  /** `APP_TYPE_REPORT` for a right of the report app. A list of rights belongs to it anyway. */
  appType?: string;
}

/** The order of rows: a column's key and the direction. */
export type ColumnSort = readonly [key: string, direction: 'DESC' | 'ASC'];

/** Which columns are ticked in "显示字段", by their keys. */
export type ColumnFlags = Readonly<Record<string, boolean>>;

/** A row of a report. */
export interface GroupRow {
  key: string;
  label: string;
  /** The figures by the names of the report service. */
  values: ReportRecord;
}

/** How the rows of a report look. */
export interface RowLook {
  /** The first three have medals in place of their numbers. */
  medals?: boolean;
  /** Shows the changes since the compared period at first. */
  isOpen?: boolean;
  /** False leaves out the changes and their switch. */
  comparison?: false;
  /** Drawn beside the switch, such as a heart. */
  extra?: (row: GroupRow) => ReactNode;
}

/** What a screen of a report shows. The screens that it opens start from it. */
export interface ShownReport extends ReportQuery {
  fields?: ColumnFlags;
  group?: string;
  sort?: string | ColumnSort;
  /** The filters of the screens before, as they are sent. */
  otherParams?: ReportParams;
  /** The row that was pressed. */
  key?: string;
  title?: string;
}

/** Finds rows by words, which are typed in the title bar in place of the title. */
export interface WordSearch {
  placeholder: string;
  /** The filter that takes the words. Without it they hide the loaded rows that have other names. */
  param?: string;
  /** The words come back with the field, after a group without one. */
  remembers?: boolean;
}

/** One way to divide a report into rows. */
export interface ReportGroup {
  key: string;
  title: string;
  /** The column that tells the rows apart, and the one that names them. */
  primaryKey: string;
  labelKey: string;
  params?: ReportParams;
  /** The name of a row. */
  format?: (label: ReportValue, row: ReportRecord) => string;
  /** "date" shows days as "MM-DD"; "time" also divides a single day into hours. */
  transform?: 'time' | 'date';
  /** Asks how much of each goal is reached. */
  goal?: boolean;
  /** The screen that a row opens, about that row alone. */
  link?: RouteName;
  /**
   * What the screen behind a row is narrowed to: the filter that takes the row's key, or the filters that stand for it. A
   * branch needs none: it becomes the only one of the bar.
   */
  narrows?: string | ((key: string) => ReportParams | Promise<ReportParams>);
  /** The filters that stand for a row without a key. Such rows open nothing unless this is given. */
  withoutKey?: ReportParams;
  /** Finds rows of the whole list. */
  search?: WordSearch;
  /** The first screen shows its rows as they come. Usually those with the most of the chosen figure stand first. */
  keepsOrder?: boolean;
  /** The first screen of the report has all its rows already: there is no longer list. */
  isWhole?: boolean;
  /** What a press on a row does instead. */
  onPress?: (row: GroupRow, shown: ShownReport) => void;
}

/** A filter of a report, in the panel above "显示字段". */
export type ReportFilter = FilterField<Record<string, unknown>> & {
  /** Sends the label of a chosen option, not its value. */
  labelValue?: boolean;
  /** Only changes what the screen shows, and isn't sent. */
  isLocal?: boolean;
};

/** The bar with the period and the branches. */
export type QueryBar = ComponentType<{ value: ReportQuery; onChange: (query: ReportQuery) => void }>;

/** A report as its screens declare it. */
export interface Report {
  /** Its name at the report service. The device keeps the user's view under it. */
  name: string;
  /** Who lacks this right opens none of its screens. Any of several names will do. */
  authority?: string[];
  /** Its name in the operation log. Without it nothing is logged. */
  pageName?: string;
  columns: readonly ReportColumn[];
  /** Tells whether these columns may be the only ones ticked. Any column may, unless given. */
  mayShow?: (ticked: readonly ReportColumn[]) => boolean;
  groups: readonly ReportGroup[];
  params?: ReportParams;
  filters?: readonly ReportFilter[];
  /** What the filters start with, and what "重置" restores. */
  filterValues?: Readonly<Record<string, unknown>>;
  /** What they start with instead, such as the choice of the screen before. */
  chosenFilters?: Readonly<Record<string, unknown>>;
  /** The period that it is compared with. Default: the one before. */
  comparison?: Comparison;
  /** Hours arrive in server time, and are shown in the user's. */
  timeZone?: boolean;
}
