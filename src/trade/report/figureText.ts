import type { SortKey } from '#/components/money/SortedItem';
import { changeColor } from '#/components/theme/changeColor';
import { changeOf } from '#/services/numbers/change';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { product } from '#/services/numbers/round';
import type { ReportColumn } from '#/trade/report/report';
import { isEmpty, numeric, type ReportRecord, type ReportValue } from '#/trade/report/reportService';

/** What a column says about the looks of its figures, on cards, in charts, rows and tables alike. */
export type FigureColumn = Pick<
  ReportColumn,
  'key' | 'name' | 'precision' | 'hasCommas' | 'format' | 'unit' | 'compares' | 'hasShare'
>;

/** A figure with its name, as cards and statements show it. */
export interface NamedValue {
  name: string;
  /** Absent where none has arrived. */
  value: ReportValue;
  unit?: ReportColumn['unit'];
  /** Decimals; 2 unless given. */
  precision?: number;
}

/** Stands in for a figure that hasn't arrived, which isn't 0. */
const UNKNOWN = '--';

/** A figure on cards and statements. Some arrive as texts. */
export function amountText(value: ReportValue, unit?: ReportColumn['unit'], precision?: number): string {
  const amount = isEmpty(value) ? Number.NaN : Number(value);
  if (!Number.isFinite(amount)) return UNKNOWN;
  return `${formatNumberWithCommas(inUnit({ unit }, amount), precision)}${unitSign({ unit })}`;
}

/** A figure as a number; an empty one is 0. */
export const numberOf = (value: unknown): number => (typeof value === 'number' ? value : Number(value) || 0);
/** A figure as a number. One that hasn't arrived at all is unknown, not 0. */
export const knownNumber = (value: unknown): number => (value === undefined ? Number.NaN : numberOf(value));

/** A figure as it is shown: 0.125 stands for 12.5 percent. */
export const inUnit = ({ unit }: Pick<ReportColumn, 'unit'>, value: number): number =>
  unit === 'fraction' && Number.isFinite(value) ? product(value, 100) : value;

/** "%" behind rates, nothing behind amounts. */
export const unitSign = ({ unit }: Pick<ReportColumn, 'unit'>): string => (isRate({ unit }) ? '%' : '');
const isRate = ({ unit }: Pick<ReportColumn, 'unit'>): boolean => unit === 'percent' || unit === 'fraction';

/** A number with the decimals of its column. */
function decimalText(
  { precision, hasCommas }: Pick<ReportColumn, 'precision' | 'hasCommas'>,
  value: ReportValue,
): string {
  const text = String(formatNumberWithCommas(numeric(value), precision));
  return hasCommas === false ? text.replaceAll(',', '') : text;
}

/** A figure as rows show it. */
export function reportFigureText(column: FigureColumn, value: ReportValue): string {
  const known = isEmpty(value) ? 0 : value;
  const { format, precision } = column;
  if (format) return format(known);
  if (isRate(column)) return `${decimalText(column, inUnit(column, numberOf(known)))}%`;
  return precision ? decimalText(column, known) : String(known);
}

/** A figure as tables show it: in line with those above it, and a dash where there is none. */
export function tableFigureText(column: FigureColumn, value: ReportValue): string {
  if (isEmpty(value)) return '-';
  if (column.format || isRate(column)) return reportFigureText(column, value);
  return String(formatNumberWithCommas(numeric(value), column.precision));
}

/** A column as ranked rows take it. */
export const sortKeyOf = (column: FigureColumn): SortKey => ({
  key: column.key,
  name: column.name,
  precision: column.precision,
  formatter: column.format || isRate(column) ? (value) => reportFigureText(column, value as ReportValue) : undefined,
});

/** How much of its goal a figure has reached. */
export function goalText({ key }: Pick<FigureColumn, 'key'>, values: ReportRecord): string {
  const rate = values[`${key}GoalsRate`];
  return isEmpty(rate) ? '' : ` (${rate}%)`;
}

const shareName = ({ key }: { key: string }): string => `${key}Ratio`;

/** The names under which the report service tells what part of the whole a figure is. */
export const shareNames = (columns: readonly Pick<ReportColumn, 'key' | 'hasShare'>[]): string[] =>
  columns.filter(({ hasShare }) => hasShare).map(shareName);

/** The parts of the whole in words: 0.1234 as "12.3%". */
export const shareTexts = (names: readonly string[], values: ReportRecord): ReportRecord =>
  Object.fromEntries(
    names.map((name) => [name, `${formatNumberWithCommas(product(Number(values[name]) || 0, 100), 1)}%`]),
  );

/** By how much a figure differs from the compared one. Where that hasn't arrived there is no change to tell. */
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
