import type { FilterField } from '#/components/filter/filterField';
import type { ReportRecord, ReportValue } from '#/services/report/reportService';

/**
 * One measure of a report. On the wire its key names the figure of the period, the key after "*" that of the compared
 * period, and the key with "GoalsRate" how much of the goal is reached, in percent.
 */
export interface ReportColumn {
  key: string;
  name: string;
  /** Decimals. Rows show the raw value without it, or with 0. */
  precision?: number;
  /** What rows show in place of the number. */
  format?: (value: ReportValue) => string;
  /** Has to be ticked in "显示字段" first. */
  defaultHidden?: boolean;
  /** Has neither a card nor a chart. */
  hiddenInSummary?: boolean;
  /** The groups that show it; all unless given. */
  visibleInGroups?: string | readonly string[];
  /** Who lacks this right sees the column nowhere: no figure, card, chart, order or choice of it. */
  authority?: string | readonly string[];
  /** `APP_TYPE_REPORT` for rights of the report app. A list of rights belongs to it anyway. */
  appType?: string;
}

/** One way to divide a report into rows. */
export interface ReportGroup {
  key: string;
  title: string;
  /** The column that tells the rows apart, and the one that names them. */
  primaryKey: string;
  labelKey: string;
  /** Sent beside the query. */
  params?: Readonly<Record<string, unknown>>;
  /** The name of a row. */
  format?: (label: ReportValue, row: ReportRecord) => string;
  /** "date" shows days as "MM-DD"; "time" also divides a single day into hours. */
  transform?: 'time' | 'date';
  /** Asks how much of each goal is reached. */
  goal?: boolean;
}

/** Which columns are ticked in "显示字段", by their keys. */
export type ColumnFlags = Readonly<Record<string, boolean>>;

/** A filter of a report, in the panel above "显示字段". */
export type ReportFilterField = FilterField<Record<string, unknown>> & {
  /** Sends the label of a chosen option, not its value. */
  labelValue?: boolean;
};
