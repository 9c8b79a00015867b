import type { SortKey } from '#/components/money/SortedItem';
import { changeColor } from '#/components/theme/changeColor';
import { changeOf } from '#/services/numbers/change';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { product } from '#/services/numbers/round';
import type { ReportColumn } from '#/trade/report/report';
import { isEmpty, numeric, type ReportRecord, type ReportValue } from '#/trade/report/reportService';

/** The format of a column's figures on cards, in charts, rows and tables. */
export type FigureColumn = Pick<
  ReportColumn,
  'key' | 'name' | 'precision' | 'hasCommas' | 'format' | 'unit' | 'compares' | 'hasShare'
>;

/** A figure with its name, as cards and statements show it. */
export interface NamedValue {
  name: string;
  /** Absent if the reply has no value. */
  value: ReportValue;
  unit?: ReportColumn['unit'];
  /** The number of decimals; 2 unless given. */
  precision?: number;
}

/** Shown for a missing figure, as 0 would be wrong. */
const UNKNOWN = '--';

/** Returns a figure as a text for cards and statements. Some figures are sent as texts. */
export function amountText(value: ReportValue, unit?: ReportColumn['unit'], precision?: number): string {
  const amount = isEmpty(value) ? Number.NaN : Number(value);
  if (!Number.isFinite(amount)) return UNKNOWN;
  return `${formatNumberWithCommas(inUnit({ unit }, amount), precision)}${unitSign({ unit })}`;
}

/** Returns a figure as a number, or 0 if it is empty. */
export const numberOf = (value: unknown): number => (typeof value === 'number' ? value : Number(value) || 0);
/** Returns a figure as a number, or NaN if it is missing. */
export const knownNumber = (value: unknown): number => (value === undefined ? Number.NaN : numberOf(value));

/** Returns a figure in the unit in which it is shown: 0.125 becomes 12.5 percent. */
export const inUnit = ({ unit }: Pick<ReportColumn, 'unit'>, value: number): number =>
  unit === 'fraction' && Number.isFinite(value) ? product(value, 100) : value;

/** Returns "%" for rates, and an empty text for amounts. */
export const unitSign = ({ unit }: Pick<ReportColumn, 'unit'>): string => (isRate({ unit }) ? '%' : '');
const isRate = ({ unit }: Pick<ReportColumn, 'unit'>): boolean => unit === 'percent' || unit === 'fraction';

/** Returns a number with the decimals of its column. */
function decimalText(
  { precision, hasCommas }: Pick<ReportColumn, 'precision' | 'hasCommas'>,
  value: ReportValue,
): string {
  const text = String(formatNumberWithCommas(numeric(value), precision));
  return hasCommas === false ? text.replaceAll(',', '') : text;
}

/** Returns a figure as a text for rows. */
export function reportFigureText(column: FigureColumn, value: ReportValue): string {
  const known = isEmpty(value) ? 0 : value;
  const { format, precision } = column;
  if (format) return format(known);
  if (isRate(column)) return `${decimalText(column, inUnit(column, numberOf(known)))}%`;
  return precision ? decimalText(column, known) : String(known);
}

/**
 * Returns a figure as a text for tables. All figures of a column have the same decimals, and a missing one is a dash.
 */
export function tableFigureText(column: FigureColumn, value: ReportValue): string {
  if (isEmpty(value)) return '-';
  if (column.format || isRate(column)) return reportFigureText(column, value);
  return String(formatNumberWithCommas(numeric(value), column.precision));
}

/** Returns a column in the form that ranked rows use. */
export const sortKeyOf = (column: FigureColumn): SortKey => ({
  key: column.key,
  name: column.name,
  precision: column.precision,
  formatter: column.format || isRate(column) ? (value) => reportFigureText(column, value as ReportValue) : undefined,
});

/** Returns the reached part of a figure's goal as a text. */
export function goalText({ key }: Pick<FigureColumn, 'key'>, values: ReportRecord): string {
  const rate = values[`${key}GoalsRate`];
  return isEmpty(rate) ? '' : ` (${rate}%)`;
}

const shareName = ({ key }: { key: string }): string => `${key}Ratio`;

/** Returns the names under which the report service sends the shares of the total. */
export const shareNames = (columns: readonly Pick<ReportColumn, 'key' | 'hasShare'>[]): string[] =>
  columns.filter(({ hasShare }) => hasShare).map(shareName);

/** Returns shares of the total as texts: 0.1234 becomes "12.3%". */
export const shareTexts = (names: readonly string[], values: ReportRecord): ReportRecord =>
  Object.fromEntries(
    names.map((name) => [name, `${formatNumberWithCommas(product(Number(values[name]) || 0, 100), 1)}%`]),
  );

/** Returns the difference from the compared figure. If that is missing, there is none. */
export function changeText(
  column: Pick<FigureColumn, 'precision' | 'hasCommas' | 'unit'>,
  current: ReportValue,
  previous: ReportValue,
) {
  if (previous === undefined) return { amount: UNKNOWN, rate: UNKNOWN, color: changeColor(undefined) };
  const { difference, rate, direction } = changeOf(numberOf(current), numberOf(previous));
  return {
    amount: `${decimalText(column, inUnit(column, difference))}${unitSign(column)}`,
    rate: rate === undefined ? UNKNOWN : `${formatNumberWithCommas(rate)}%`,
    color: changeColor(direction),
  };
}
