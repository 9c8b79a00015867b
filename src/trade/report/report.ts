import type { ComponentType, ReactNode } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import type { PageQuery } from '#/components/list/loadedPages';
import type { Comparison } from '#/services/dates/periods';
import type { RouteName } from '#/services/navigation/routes';
import type { Right } from '#/services/rights/may';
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
  /**
   * What is no amount doesn't add up: averages, and rates, which are shown with "%" wherever they stand. "percent" is for
   * 12.5, "fraction" for 0.125; both read "12.50%".
   */
  unit?: 'average' | 'percent' | 'fraction';
  /** The columns whose quotient it is. Its whole follows from theirs, where the answer has no sums. */
  quotientOf?: readonly [part: string, whole: string];
  /** False writes 1234.50 in rows, not 1,234.50. */
  hasCommas?: false;
  /** What rows and tables show in place of the number. */
  format?: (value: ReportValue) => string;
  /** False where there is no compared figure: none is asked for, and no change is shown. */
  compares?: false;
  /** The report service knows what part of the whole it is. The row shows it while this column is chosen. */
  hasShare?: boolean;
  /** Has to be ticked in "显示字段" first. */
  defaultHidden?: boolean;
  /** Has neither a card nor a chart. */
  hiddenInSummary?: boolean;
  /** The key of the only group that shows the column. */
  onlyInGroup?: string;
  /** Who lacks this right sees the column nowhere: no figure, card, chart, order or choice of it. */
  authority?: Right;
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
  /** Its place in the whole list, by the chosen figure: the largest is the first, whatever the order and the search. */
  place?: number;
}
/** A row, or what was scanned in place of one. */
export type Pressed = Pick<GroupRow, 'key' | 'label'> & Partial<GroupRow>;

/** How the rows of a report look. */
export interface RowLook {
  /** The first three have medals in place of their numbers. */
  medals?: boolean;
  /** Shows the changes since the compared period at first. */
  isOpen?: boolean;
  /** False leaves out the changes and their switch. */
  comparison?: false;
  /** Drawn beside the switch, such as a heart. */
  extra?: (row: GroupRow, reload: () => void) => ReactNode;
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
  /** Rows show their changes at first. */
  isOpen?: boolean;
}

/** Filters that find parts of names. The key of a row would find others with it. */
type WordFilter = 'filterItemName' | 'filterItemAndCategory' | 'filterDepartment';
/** Filters that take the key of a row. */
type KeyFilter = 'itemNums' | 'departments' | 'categoryCodes' | 'filterBrand' | 'soldBys';
/** Filters that stand for a row. */
type RowFilters = ReportParams & { readonly [Filter in WordFilter]?: never };

/** Finds rows by words, which are typed in the title bar in place of the title. */
export interface WordSearch {
  placeholder: string;
  /** The filter that takes the words. Without it they hide the rows that have other names. */
  param?: WordFilter;
  /** The words come back with the field, after a group without one. */
  remembers?: boolean;
}

/** One way to divide a report into rows. */
export interface ReportGroup {
  /** "date" where the rows are days. */
  key: string;
  title: string;
  /** The column that identifies a row, and the one that holds its name. */
  primaryKey: string;
  labelKey: string;
  params?: ReportParams;
  /** The name of a row. */
  format?: (label: ReportValue, row: ReportRecord) => string;
  /** Its rows are days, which are shown as "MM-DD", or the hours of a single day. */
  isTimed?: boolean;
  /** Asks how much of each goal is reached. */
  goal?: boolean;
  /** The screen that a row opens, about that row alone. */
  link?: RouteName;
  /**
   * What the screen behind a row is narrowed to: the filter that takes the row's key, or the filters that stand for it. A
   * branch needs none: it becomes the only one of the bar.
   */
  narrows?: KeyFilter | ((key: string, row: Pressed) => RowFilters | Promise<RowFilters>);
  /** The filters that stand for a row without a key. Such rows open nothing unless this is given. */
  withoutKey?: RowFilters;
  /** Finds rows of the whole list. */
  search?: WordSearch;
  /** Its rows have an order of their own, as days have. Usually those with the most of the chosen figure stand first. */
  keepsOrder?: boolean;
  /** How many rows the first screen shows. Default: 10. */
  limit?: number;
  /** The first screen of the report has all its rows already: there is no longer list. */
  isWhole?: boolean;
  /** Its rows have no places, whatever they are ordered by. */
  isRanked?: false;
  /** Its rows are set against no other period. */
  compares?: false;
  /** What a press on a row does instead. */
  onPress?: (row: GroupRow, shown: ShownReport) => void;
}

/** A filter of a report, in the panel above "显示字段". `Held` is what the panel holds of it. */
export type ReportFilter<Held extends object = Record<string, unknown>> = FilterField<Held> & {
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
  /** The period that it is compared with. Default: the one before, and a part of a month with the whole month before. */
  comparison?: Comparison;
  /** False opens its screens as usual every time. Otherwise the device keeps branches and columns. */
  keepsView?: false;
  /** Hours arrive in server time, and are shown in the user's. */
  timeZone?: boolean;
  /** The answer has no sums: its rows are added up. */
  addsRows?: boolean;
  /** Sends its columns whether they are asked for or not. */
  sendsAll?: boolean;
  /** Takes the order of the rows under names of their own as well. */
  namesOrder?: boolean;
  /** How many rows a page has. Default: 500. */
  limit?: number;
  /** Load the totals and the rows. Default: from the report service, by the name of the report. */
  loadFigures?: (report: Report, question: ReportQuestion, chart: Chart) => Promise<Figure[]>;
  loadRows?: (report: Report, question: RowsQuestion) => Promise<GroupRow[]>;
}

/** What a chart runs along. */
export interface Chart {
  /** The column that holds the day. */
  dateField: string;
  /** Divides a single day into hours. */
  enableTime?: boolean;
  /** What the points alone are asked for. */
  params?: ReportParams;
}

export interface ReportQuestion {
  query: ReportQuery;
  /** The filters of the screen before. */
  otherParams?: ReportParams;
  /** What the report always asks for. */
  params?: ReportParams;
  filters?: ReportParams;
}

export interface RowsQuestion extends ReportQuestion {
  group: ReportGroup;
  sort?: ColumnSort;
  page: PageQuery;
}

/** A measure of two periods, with the points of its chart. */
export interface Figure extends Pick<ReportColumn, 'key' | 'name' | 'precision' | 'unit' | 'compares'> {
  prev: number;
  current: number;
  /** A label, the value of the compared period and that of this one. */
  source: [label: string, previous: number, current: number][];
  /** What it is made of, such as the branches with their amounts. It is drawn as a pie. */
  parts?: [name: string, current: number][];
}
