import type { SortKey } from '#/components/money/SortedItem';
import { changeRate } from '#/services/numbers/change';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { difference, product } from '#/services/numbers/round';
import type { ReportColumn } from '#/trade/report/report';
import { isEmpty, type ReportRecord, type ReportValue } from '#/trade/report/reportService';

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

/** The back office sends some figures as texts. */
const numeric = (value: ReportValue): ReportValue =>
  typeof value === 'string' && value.trim() && Number.isFinite(Number(value)) ? Number(value) : value;

/** A figure as it is shown: 0.125 stands for 12.5 percent. */
export const inUnit = ({ unit }: Pick<ReportColumn, 'unit'>, value: number): number =>
  unit === 'fraction' ? product(value, 100) : value;

/** "%" behind rates, nothing behind amounts. */
export const unitSign = ({ unit }: Pick<ReportColumn, 'unit'>): string => (unit ? '%' : '');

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
  const { format, precision, unit } = column;
  if (format) return format(known);
  if (unit) return `${decimalText(column, inUnit(column, Number(known) || 0))}%`;
  return precision ? decimalText(column, known) : String(known);
}

/** A figure as tables show it: in line with those above it, and a dash where there is none. */
export function tableFigureText(column: FigureColumn, value: ReportValue): string {
  if (isEmpty(value)) return '-';
  if (column.format || column.unit) return reportFigureText(column, value);
  return String(formatNumberWithCommas(numeric(value), column.precision));
}

/** A column as ranked rows take it. */
export const sortKeyOf = (column: FigureColumn): SortKey => ({
  key: column.key,
  name: column.name,
  precision: column.precision,
  formatter: column.format || column.unit ? (value) => reportFigureText(column, value as ReportValue) : undefined,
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

/** By how much a figure differs from the compared one. Only a rise is good news. */
export function changeText(
  column: Pick<FigureColumn, 'precision' | 'hasCommas' | 'unit'>,
  current: ReportValue,
  previous: ReportValue,
) {
  const [now, before] = [Number(current) || 0, Number(previous) || 0];
  const rate = changeRate(now, before);
  const amount = inUnit(column, difference(now, before));
  return {
    amount: `${decimalText(column, amount)}${unitSign(column)}`,
    rate: rate === undefined ? '--' : `${formatNumberWithCommas(rate)}%`,
    isRise: now > before,
  };
}
