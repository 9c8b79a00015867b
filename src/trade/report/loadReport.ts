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

/** Notes in the operation log which days were looked at. */
export function logView(pageName: string | undefined, { start, end }: Pick<ReportQuery, 'start' | 'end'>): void {
  if (!pageName) return;
  log({ action: '查看', module: pageName, memo: `日期范围:${start}~${end};` }).catch(console.warn);
}

const compares = (column: Pick<ReportColumn, 'compares'>): boolean => column.compares !== false;

/** The period that figures are compared with. Undefined where no column is compared. */
export const comparisonOf = (
  { comparison }: Pick<Report, 'comparison'>,
  columns: readonly ReportColumn[],
): Comparison | undefined =>
  columns.some(compares) ? { wholeMonths: true, ...PERIOD_ON_PERIOD, ...comparison } : undefined;

/** The figures of both periods, as they are asked for. */
export const figureFields = (columns: readonly ReportColumn[]): ReportField[] =>
  columns.flatMap((column): ReportField[] => [
    [column.key, 0],
    ...(compares(column) ? [[`*${column.key}`, 0] as const] : []),
  ]);

/** Asks a report for some of its columns, and for the same of the compared period. */
const ask = (report: Report, question: Layers, names: readonly string[], columns: readonly ReportColumn[]) =>
  fetchReport(report.name, reportRequest(question, report), {
    fields: [...names, ...figureFields(columns)],
    autoVisible: !report.sendsAll,
    comparison: comparisonOf(report, columns),
    onlyKnown: true,
  });

type Pair = readonly [previous: unknown, current: unknown];
/** The figures of a column, in a row or in the sums. */
export const pairIn = (record: ReportRecord, { key }: Pick<ReportColumn, 'key'>): Pair => [
  record[`*${key}`],
  record[key],
];

/** A figure of what has arrived, some of it perhaps as text. One that hasn't arrived isn't known. */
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

/** The whole of some rows. What doesn't add up follows from the sums of its parts, or isn't known. */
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

/** The figures of some columns, with a point for each row. */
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
 * Tells whether a row is about a day after the period. A compared month may be longer, and has rows for the days that this
 * period doesn't have, or not yet.
 */
export const isLater = (day: ReportValue, { end }: Pick<ReportQuery, 'end'>): boolean => {
  const [text, last] = [String(day), end.replaceAll('-', '')];
  return text.length === last.length && text > last;
};

/** The points of a chart. Days after the period have no figures of it, not even 0. */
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

/** The totals of all columns that have cards, and the points of their charts, with one request. */
export async function loadFigures(report: Report, question: ReportQuestion, chart: Chart): Promise<Figure[]> {
  const columns = report.columns.filter(hasCard);
  const time = pointsOf(report, question.query.type, chart);
  const { rows, summary } = await ask(report, { ...question, group: chart }, [time.field], columns);
  if (!report.addsRows && !summary) throw new Error(unreadable());
  const points = datedPoints(rows, time, question.query, columns);
  const ordered = time.isShifted ? byHour(points, (point) => point.label) : points;
  return figuresIn(columns, ordered, report.addsRows ? undefined : summary);
}

/** The rows of a group. All its columns are asked for, so that showing another one needs no request. */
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
  // An order that the user has asked for stays.
  return group.isShifted && !question.sort ? byHour(named, ({ label }) => label) : named;
}
