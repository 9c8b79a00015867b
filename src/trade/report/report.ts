import type { ComponentType, ReactNode } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import type { PageQuery } from '#/components/list/loadedPages';
import type { Comparison } from '#/services/dates/periods';
import type { RouteName } from '#/services/navigation/routes';
import type { Right } from '#/services/rights/may';
import type { ReportQuery, ReportRecord, ReportValue } from '#/trade/report/reportService';

/** Further request fields, by the names of the report service. */
export type ReportParams = Readonly<Record<string, unknown>>;

/**
 * A measure of a report. The service sends the figure of the period under `key`, that of the compared period under "*"
 * and the key, and the reached percentage of the goal under the key and "GoalsRate".
 */
export interface ReportColumn {
  key: string;
  /** The key that the figure has with other filters. Its tick and its card stay chosen when they change. */
  otherKey?: string;
  name: string;
  /** The number of decimals. Without it, or with 0, rows show the raw value. */
  precision?: number;
  /**
   * Set for figures that can't be added up: averages, and rates, which are shown with "%". "percent" is for 12.5 and
   * "fraction" for 0.125; both are shown as "12.50%".
   */
  unit?: 'average' | 'percent' | 'fraction';
  /** The columns whose quotient the figure is. Used for the total if the reply has none. */
  quotientOf?: readonly [part: string, whole: string];
  /** False shows 1234.50 in rows instead of 1,234.50. */
  hasCommas?: false;
  /** Returns the text that rows and tables show instead of the number. */
  format?: (value: ReportValue) => string;
  /** False means that there is no compared figure, so none is requested and no change is shown. */
  compares?: false;
  /** Whether the report service has the figure's share of the total. The row shows it while the column is chosen. */
  hasShare?: boolean;
  /** Hides the column until the user ticks it in "显示字段". */
  defaultHidden?: boolean;
  /** Leaves out the card and the chart. */
  hiddenInSummary?: boolean;
  /** The key of the only group that shows the column. */
  onlyInGroup?: string;
  /** The right to see the column. Without it the figure is neither requested nor offered anywhere. */
  authority?: Right;
}

/** The order of rows: a column's key and the direction. */
export type ColumnSort = readonly [key: string, direction: 'DESC' | 'ASC'];

/** The ticks in "显示字段" by column. */
export type ColumnFlags = Readonly<Record<string, boolean>>;

export interface GroupRow {
  key: string;
  label: string;
  /** The figures by their names at the report service. */
  values: ReportRecord;
  /** The place in the complete list, counted from 1. Absent if places aren't shown. */
  place?: number;
}
/** A pressed row, or a scanned product. */
export type Pressed = Pick<GroupRow, 'key' | 'label'> & Partial<GroupRow>;

/** The look of a report's rows. */
export interface RowLook {
  /** Shows medals for the first three rows. */
  medals?: boolean;
  /** Whether the changes are shown at first. */
  isOpen?: boolean;
  /** False leaves out the changes and their switch. */
  comparison?: false;
  /** Returns content beside the switch, such as a heart. */
  extra?: (row: GroupRow, reload: () => void) => ReactNode;
}

/** The state of a report screen. Screens that it opens start with the same state. */
export interface ShownReport extends ReportQuery {
  fields?: ColumnFlags;
  group?: string;
  sort?: string | ColumnSort;
  /** The filters of earlier screens, as they are sent. */
  otherParams?: ReportParams;
  /** The key of the pressed row. */
  key?: string;
  title?: string;
  /** Whether rows show their changes at first. */
  isOpen?: boolean;
}

/** Filters that search for a part of a name. They must not get the key of a row, as they would find other rows too. */
type WordFilter = 'filterItemName' | 'filterItemAndCategory' | 'filterDepartment';
/** Filters that accept the key of a row. */
type KeyFilter = 'itemNums' | 'departments' | 'categoryCodes' | 'filterBrand' | 'soldBys';
/** Filters that select exactly one row. */
type RowFilters = ReportParams & { readonly [Filter in WordFilter]?: never };

/** A search field in the title bar that finds rows by words. */
export interface WordSearch {
  placeholder: string;
  /** The filter for the words. Without it, rows with other names are hidden on the device. */
  param?: WordFilter;
  /** Whether the words are restored after the user has opened a group without a search field. */
  remembers?: boolean;
}

/** A way to divide a report into rows. */
export interface ReportGroup {
  /** "date" for rows of days. */
  key: string;
  title: string;
  /** The columns with the key and the name of a row. */
  primaryKey: string;
  labelKey: string;
  params?: ReportParams;
  /** Returns the name of a row. */
  format?: (label: ReportValue, row: ReportRecord) => string;
  /** Whether the rows are days, shown as "MM-DD", or the hours of a single day. */
  isTimed?: boolean;
  /** Requests the reached part of each goal. */
  goal?: boolean;
  /** The screen that opens for a row and only shows the data of that row. */
  link?: RouteName;
  /**
   * The filter that takes the row's key on the next screen, or a function that returns the filters for the row. Not
   * needed for branches, as the branch is chosen in the bar.
   */
  narrows?: KeyFilter | ((key: string, row: Pressed) => RowFilters | Promise<RowFilters>);
  /** The filters for a row without a key. Without them such a row can't be opened. */
  withoutKey?: RowFilters;
  /** A search in the complete list. */
  search?: WordSearch;
  /** Whether the rows have a fixed order, as days have. Other rows start with the largest chosen figure. */
  keepsOrder?: boolean;
  /** The number of rows on the first screen. Default: 10. */
  limit?: number;
  /** Whether the first screen already shows all rows, so that there is no link to a longer list. */
  isWhole?: boolean;
  /** False shows no places. */
  isRanked?: false;
  /** False shows no comparison. */
  compares?: false;
  /** Replaces the usual action of a press on a row. */
  onPress?: (row: GroupRow, shown: ShownReport) => void;
}

/** A filter of a report, in the panel above "显示字段". `Held` is the type of its value in the panel. */
export type ReportFilter<Held extends object = Record<string, unknown>> = FilterField<Held> & {
  /** Sends the label of the chosen option instead of its value. */
  labelValue?: boolean;
  /** Whether the filter only changes the screen and isn't sent. */
  isLocal?: boolean;
  /** Whether the filter stands below "显示字段". */
  isBelowFields?: boolean;
};

/** The bar with the period and the branches. */
export type QueryBar = ComponentType<{ value: ReportQuery; onChange: (query: ReportQuery) => void }>;

/** The definition of a report. */
export interface Report {
  /** The name at the report service, and the key for the view stored on the device. */
  name: string;
  /** The name in the operation log. Without it nothing is logged. */
  pageName?: string;
  columns: readonly ReportColumn[];
  /** Whether these columns may be the only ticked ones. Default: any column may. */
  mayShow?: (ticked: readonly ReportColumn[]) => boolean;
  groups: readonly ReportGroup[];
  params?: ReportParams;
  filters?: readonly ReportFilter[];
  /** The first values of the filters, which "重置" restores. */
  filterValues?: Readonly<Record<string, unknown>>;
  /** Replace the first values, for example with choices of the screen before. */
  chosenFilters?: Readonly<Record<string, unknown>>;
  /** The compared period. Default: the one before; a part of a month is compared with the whole month before. */
  comparison?: Comparison;
  /** False doesn't store the chosen branches and columns. */
  keepsView?: false;
  /** Whether hours have to be converted from server time to the user's time. */
  timeZone?: boolean;
  /** Whether the reply has no totals, so that the rows are added up. */
  addsRows?: boolean;
  /** Whether the reply has all columns, also without requesting them. */
  sendsAll?: boolean;
  /** Whether the order of the rows also has to be sent in separate fields. */
  namesOrder?: boolean;
  /** The number of rows per page. Default: 500. */
  limit?: number;
  /** Load totals and rows. By default they are loaded from the report service. */
  loadFigures?: (report: Report, question: ReportQuestion, chart: Chart) => Promise<Figure[]>;
  loadRows?: (report: Report, question: RowsQuestion) => Promise<GroupRow[]>;
}

/** The time axis of a chart. */
export interface Chart {
  /** The column with the day. */
  dateField: string;
  /** Whether a single day is divided into hours. */
  enableTime?: boolean;
  /** Parameters that are only sent for the chart. */
  params?: ReportParams;
}

export interface ReportQuestion {
  query: ReportQuery;
  /** The filters of the screen before. */
  otherParams?: ReportParams;
  /** The fixed parameters of the report. */
  params?: ReportParams;
  filters?: ReportParams;
}

export interface RowsQuestion extends ReportQuestion {
  group: ReportGroup;
  sort?: ColumnSort;
  page: PageQuery;
}

/** A measure of both periods, with the points of its chart. */
export interface Figure extends Pick<ReportColumn, 'key' | 'name' | 'precision' | 'unit' | 'compares'> {
  prev: number;
  current: number;
  /** The points: label, compared value, current value. */
  source: [label: string, previous: number, current: number][];
  /** The parts of the figure, such as the amounts of branches. They are drawn as a pie. */
  parts?: [name: string, current: number][];
}
