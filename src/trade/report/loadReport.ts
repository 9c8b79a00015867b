import type { PageQuery } from '#/components/list/usePages';
import { log } from '#/services/diagnostics/log';
import { columnsOfGroup } from '#/trade/report/columns';
import { shareNames, shareTexts } from '#/trade/report/figureText';
import type { ColumnSort, GroupRow, Report, ReportColumn, ReportGroup, ReportParams } from '#/trade/report/report';
import { reportRequest } from '#/trade/report/reportRequest';
import { fetchReport, type ReportField, type ReportQuery, type ReportValue } from '#/trade/report/reportService';
import { byHour, pointsOf, timedGroup } from '#/trade/report/timeRows';

/** A measure of two periods, with the points of its chart. */
export interface Figure extends Pick<ReportColumn, 'key' | 'name' | 'precision' | 'unit' | 'compares'> {
  prev: number;
  current: number;
  /** A label, the value of the compared period and that of this one. */
  source: [label: string, previous: number, current: number][];
  /** What it is made of, such as the branches with their amounts. It is drawn as a pie. */
  parts?: [name: string, current: number][];
}

export interface ReportQuestion {
  query: ReportQuery;
  /** The filters of the screen before. */
  otherParams?: ReportParams;
  /** What the report always asks for. */
  params?: ReportParams;
  filters?: ReportParams;
}

/** Notes in the operation log which days were looked at. */
export function logView(pageName: string | undefined, { start, end }: Pick<ReportQuery, 'start' | 'end'>): void {
  if (!pageName) return;
  log({ action: '查看', module: pageName, memo: `日期范围:${start}~${end};` }).catch(console.warn);
}

/** The columns with those of the compared period. */
const bothPeriods = (columns: readonly ReportColumn[]): ReportField[] =>
  columns.flatMap(({ key, compares }): ReportField[] => [
    [key, 0],
    ...(compares === false ? [] : [[`*${key}`, 0] as const]),
  ]);

const number = (value: ReportValue): number => Number(value) || 0;

interface Chart {
  /** The column that holds the day. */
  dateField: string;
  /** Divides a single day into hours. */
  enableTime?: boolean;
}

/** The totals of all columns that have cards, and the points of their charts, with one request. */
export async function loadFigures(report: Report, question: ReportQuestion, chart: Chart): Promise<Figure[]> {
  const { query } = question;
  const columns = report.columns.filter(({ hiddenInSummary }) => !hiddenInSummary);
  const { field, label, isShifted } = pointsOf(report, query.type, chart);
  const { rows, summary } = await fetchReport(report.name, reportRequest(question), {
    fields: [[field, ''], ...bothPeriods(columns)],
    compare: true,
    YoYAndMoMParam: report.comparison,
  });
  const points = rows.map((row) => ({ label: label(row[field]), row }));
  const ordered = isShifted ? byHour(points, (point) => point.label) : points;
  return columns.map(({ key, name, precision, unit, compares }) => ({
    key,
    name,
    precision,
    unit,
    compares,
    prev: number(summary[`*${key}`]),
    current: number(summary[key]),
    source: ordered.map(({ label, row }) => [label, number(row[`*${key}`]), number(row[key])]),
  }));
}

export interface RowsQuestion extends ReportQuestion {
  group: ReportGroup;
  sort?: ColumnSort;
  page: PageQuery;
}

/** The rows of a group. All its columns are asked for, so that showing another one needs no request. */
export async function loadRows(report: Report, question: RowsQuestion): Promise<GroupRow[]> {
  const group = timedGroup(report, question.group, question.query.type);
  const columns = columnsOfGroup(report.columns, group.key);
  const shares = shareNames(columns);
  const { rows } = await fetchReport(report.name, reportRequest({ ...question, group }), {
    fields: [
      group.primaryKey,
      group.labelKey,
      ...bothPeriods(columns),
      ...(group.goal ? columns.map(({ key }) => `${key}GoalsRate`) : []),
      ...shares,
    ],
    compare: true,
    YoYAndMoMParam: report.comparison,
  });
  const named = rows.map((values) => {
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
