import { type Comparison, PERIOD_ON_PERIOD } from '#/services/dates/periods';
import { log } from '#/services/diagnostics/log';
import { omit } from '#/services/http/pick';
import { unreadable } from '#/services/http/reply';
import { quotient, sum } from '#/services/numbers/round';
import { columnsOfGroup, hasCard } from '#/trade/report/columns';
import { knownNumber, shareNames, shareTexts } from '#/trade/report/figureText';
import type {
  Chart,
  Figure,
  GroupRow,
  Report,
  ReportColumn,
  ReportQuestion,
  RowsQuestion,
} from '#/trade/report/report';
import { type Layers, reportRequest } from '#/trade/report/reportRequest';
import {
  fetchReport,
  type ReportField,
  type ReportQuery,
  type ReportRecord,
  type ReportValue,
} from '#/trade/report/reportService';
import { byHour, pointsOf, type TimeColumn, timedGroup } from '#/trade/report/timeRows';

/** Writes the viewed days to the operation log. */
export function logView(pageName: string | undefined, { start, end }: Pick<ReportQuery, 'start' | 'end'>): void {
  if (!pageName) return;
  log({ action: '查看', module: pageName, memo: `日期范围:${start}~${end};` }).catch(console.warn);
}

const compares = (column: Pick<ReportColumn, 'compares'>): boolean => column.compares !== false;

/** Returns the compared period, or undefined if no column is compared. */
export const comparisonOf = (
  { comparison }: Pick<Report, 'comparison'>,
  columns: readonly ReportColumn[],
): Comparison | undefined =>
  columns.some(compares) ? { wholeMonths: true, ...PERIOD_ON_PERIOD, ...comparison } : undefined;

/** Returns the fields to request for the figures of both periods. */
export const figureFields = (columns: readonly ReportColumn[]): ReportField[] =>
  columns.flatMap((column): ReportField[] => [
    [column.key, 0],
    ...(compares(column) ? [[`*${column.key}`, 0] as const] : []),
  ]);

/** Requests some columns of a report for both periods. */
const ask = (report: Report, question: Layers, names: readonly string[], columns: readonly ReportColumn[]) =>
  fetchReport(report.name, reportRequest(question, report), {
    fields: [...names, ...figureFields(columns)],
    autoVisible: !report.sendsAll,
    comparison: comparisonOf(report, columns),
    onlyKnown: true,
  });

type Pair = readonly [previous: unknown, current: unknown];
/** Returns the two figures of a column from a row or from the totals. */
export const pairIn = (record: ReportRecord, { key }: Pick<ReportColumn, 'key'>): Pair => [
  record[`*${key}`],
  record[key],
];

/** Returns a figure from received values, some of which may be texts. A missing value is NaN. */
export const figureOf = (
  { key, name, precision, unit, compares }: Omit<Figure, 'prev' | 'current' | 'source'>,
  [prev, current]: Pair,
  points: readonly (readonly [label: string, ...Pair])[],
): Figure => ({
  ...{ key, name, precision, unit, compares },
  prev: knownNumber(prev),
  current: knownNumber(current),
  source: points.map(([label, before, now]) => [label, knownNumber(before), knownNumber(now)]),
});

/**
 * Returns the totals of rows. Figures that can't be added up are worked out from the totals of their parts, or are NaN.
 */
export function totalsOf(columns: readonly ReportColumn[], rows: readonly ReportRecord[]): ReportRecord {
  const total = (name: string) => sum(rows.map((row) => row[name]));
  const whole = ({ key, unit, quotientOf }: ReportColumn, mark: '' | '*') => {
    if (!unit) return total(mark + key);
    if (!quotientOf) return Number.NaN;
    const [part, all] = quotientOf.map((name) => total(mark + name));
    return all ? quotient(part!, all) : 0;
  };
  return Object.fromEntries(
    columns.flatMap((column) => (['', '*'] as const).map((mark) => [mark + column.key, whole(column, mark)])),
  );
}

/** Returns the figures of some columns, with a point of the chart for each row. */
export const figuresIn = (
  columns: readonly ReportColumn[],
  points: readonly { label: string; row: ReportRecord }[],
  totals: ReportRecord = totalsOf(
    columns,
    points.map(({ row }) => row),
  ),
): Figure[] =>
  columns.map((column) =>
    figureOf(
      column,
      pairIn(totals, column),
      points.map(({ label, row }) => [label, ...pairIn(row, column)]),
    ),
  );

/**
 * Whether a row belongs to a day after the period. A compared month may be longer, so it has rows for days that this
 * period doesn't have, or doesn't have yet.
 */
export const isLater = (day: ReportValue, { end }: Pick<ReportQuery, 'end'>): boolean => {
  const [text, last] = [String(day), end.replaceAll('-', '')];
  return text.length === last.length && text > last;
};

/** Returns the points of a chart. Days after the period have no figure, as 0 would be wrong. */
export const datedPoints = (
  rows: readonly ReportRecord[],
  { field, label }: Pick<TimeColumn, 'field' | 'label'>,
  query: Pick<ReportQuery, 'end'>,
  columns: readonly Pick<ReportColumn, 'key'>[],
) => {
  const names = columns.map(({ key }) => key);
  return rows.map((row) => ({
    label: label(row[field]),
    row: isLater(row[field], query) ? omit(row, names) : row,
  }));
};

/** Loads the totals of all columns with cards, and the points of their charts, with one request. */
export async function loadFigures(report: Report, question: ReportQuestion, chart: Chart): Promise<Figure[]> {
  const columns = report.columns.filter(hasCard);
  const time = pointsOf(report, question.query.type, chart);
  const { rows, summary } = await ask(report, { ...question, group: chart }, [time.field], columns);
  if (!report.addsRows && !summary) throw new Error(unreadable());
  const points = datedPoints(rows, time, question.query, columns);
  const ordered = time.isShifted ? byHour(points, (point) => point.label) : points;
  return figuresIn(columns, ordered, report.addsRows ? undefined : summary);
}

/** Loads the rows of a group with all its columns, so that showing another column needs no request. */
export async function loadRows(report: Report, question: RowsQuestion): Promise<GroupRow[]> {
  const group = timedGroup(report, question.group, question.query.type);
  const columns = columnsOfGroup(report.columns, group);
  const shares = shareNames(columns);
  const goals = group.goal ? columns.map(({ key }) => `${key}GoalsRate`) : [];
  const names = [group.primaryKey, group.labelKey, ...goals, ...shares];
  const { rows } = await ask(report, { ...question, group }, names, columns);
  const own = group.key === 'date' ? rows.filter((row) => !isLater(row[group.primaryKey], question.query)) : rows;
  const named = own.map((values) => {
    const label = values[group.labelKey];
    return {
      key: String(values[group.primaryKey] ?? ''),
      label: group.format ? group.format(label, values) : String(label ?? ''),
      values: { ...values, ...shareTexts(shares, values) },
    };
  });
  // Keeps an order chosen by the user.
  return group.isShifted && !question.sort ? byHour(named, ({ label }) => label) : named;
}
