import type { PageQuery } from '#/components/list/usePages';
import type { Comparison } from '#/services/dates/periods';
import { shareNames, shareTexts } from '#/trade/report/figureText';
import type { Figure } from '#/trade/report/loadReport';
import type { ColumnSort, GroupRow, ReportColumn, ReportGroup, ReportParams } from '#/trade/report/report';
import { reportRequest, withColumns } from '#/trade/report/reportRequest';
import { getReport, type ReportQuery, type ReportTable, type ReportValue } from '#/trade/report/reportService';
import { queryReport } from '#/trade/report/shaping';
import { monthAndDay, onTheHour, wholeDay } from '#/trade/report/timeRows';

type Cells = Record<string, ReportValue>;

/** A column of a ranked list. Without a name it is only asked for, such as the number and the name of a row. */
export interface RankedColumn extends Omit<ReportColumn, 'name' | 'format'> {
  name?: string;
  /** What the row holds in place of the value. */
  formatter?: (value: ReportValue, row: Cells) => ReportValue;
}

export interface RankedQuestion {
  report: string;
  query: ReportQuery;
  page?: PageQuery;
  params?: ReportParams;
  group?: ReportGroup;
  columns: readonly RankedColumn[];
  sort?: ColumnSort;
  /** Asks for the compared period too. */
  compares?: boolean;
  /** What the period is compared with. Default: the one before. */
  comparison?: Comparison;
}

/** A ranked list shows whole dates, and the hours of a single day as the server has them. */
function rankedGroup(group: ReportGroup, { type }: ReportQuery): ReportGroup {
  if (!group.transform) return group;
  if (group.transform === 'time' && type === '日')
    return { ...group, primaryKey: 'hour', labelKey: 'hour', format: onTheHour };
  return { ...group, format: wholeDay };
}

/** The columns that tell the rows apart and name them. Without a group the first column does, and a second without a name. */
const namingColumns = (columns: readonly RankedColumn[], group?: ReportGroup): [key: string, name: string] => {
  if (group) return [group.primaryKey, group.labelKey];
  const [first, second] = columns;
  const key = first?.key ?? '';
  return [key, second && !second.name ? second.key : key];
};

/** Rows of a raw table, for reports that aren't made of records. The columns that name them keep their values. */
export async function loadRanked({
  report,
  columns,
  compares,
  comparison,
  sort,
  ...question
}: RankedQuestion): Promise<GroupRow[]> {
  const group = question.group && rankedGroup(question.group, question.query);
  const [keyColumn, nameColumn] = namingColumns(columns, group);
  const before = columns.flatMap(({ key, name, compares }) => (name && compares !== false ? [`*${key}`] : []));
  const shares = shareNames(columns);
  const own = columns.map(({ key }) => key);
  const names = [...new Set([keyColumn, nameColumn, ...own, ...(compares ? before : []), ...shares])];
  const request = reportRequest({ ...question, group });
  // The kind of period is only needed to find the compared one, and by reports that ask for it themselves.
  const type = compares || question.params?.type ? request.type : undefined;
  const asked = withColumns({ ...request, type }, names, sort);
  const table = await getReport(report, asked, { useCompare: compares, comparison });
  // What a row lacks counts as 0, but a missing key or name is none.
  const whenEmpty = (name: string) => (name === keyColumn || name === nameColumn ? '' : 0);
  // What else names the rows of the group, such as the outer name of a branch.
  const others = Object.entries(group?.params ?? {}).flatMap(([name, mark]) => (mark === 'VISIBLE' ? [name] : []));
  const read = [...new Set([...names, ...others])];
  return queryReport(table, read, { fillColumn: true }).rows.map((cells) => {
    const raw: Cells = Object.fromEntries(read.map((name, i) => [name, cells[i] ?? whenEmpty(name)]));
    const formatted = columns.flatMap(({ key, formatter }) => (formatter ? [[key, formatter(raw[key], raw)]] : []));
    const shown: Cells = { ...raw, ...shareTexts(shares, raw), ...Object.fromEntries(formatted) };
    return {
      key: String(shown[keyColumn]),
      label: group?.format ? group.format(shown[nameColumn], raw) : String(shown[nameColumn]),
      values: { ...shown, [keyColumn]: raw[keyColumn], [nameColumn]: raw[nameColumn] },
    };
  });
}

/** What an analysis is made of. */
export interface AnalysisQuestion {
  report: string;
  query: ReportQuery;
  params?: ReportParams;
  regionNums?: readonly number[];
  /** The column that the chart runs along. */
  along: string;
  types: readonly Pick<ReportColumn, 'key' | 'name' | 'precision' | 'unit' | 'compares'>[];
  /** Gives each value of this filter a card of its own, such as each way to pay. */
  dynamicFilter?: string;
  /** Puts the smallest or the largest figure first. */
  order?: 'asc' | 'desc';
  /** What the period is compared with. Default: the one before. */
  comparison?: Comparison;
}

interface Shaping {
  /** What a value of `along` is called; days are "MM-DD" unless given. */
  label?: (value: ReportValue) => string;
  /** Corrects the table before it is read. */
  afterRequest?: (table: ReportTable) => ReportTable;
}

/** The columns that split a figure by a filter, such as "money&payType=现金", named by the filter's values. */
function splitTypes({ types, dynamicFilter }: AnalysisQuestion, { header }: ReportTable): AnalysisQuestion['types'] {
  const split = types.flatMap((type) => {
    const start = `${type.key}&${dynamicFilter}=`;
    return header
      .filter((name) => name.startsWith(start))
      .map((key) => ({ ...type, key, name: key.slice(start.length) }));
  });
  return split.length ? split : types;
}

/** The figures of a raw table, added up here. */
export async function loadAnalysis(
  question: AnalysisQuestion,
  { label = monthAndDay, afterRequest }: Shaping = {},
): Promise<Figure[]> {
  const { report, query, params, regionNums, along, types, dynamicFilter, order, comparison } = question;
  const columns = [along, ...types.flatMap(({ key, compares }) => (compares === false ? [key] : [key, `*${key}`]))];
  const visible = Object.fromEntries(columns.map((key) => [key, 'VISIBLE']));
  const asked = { ...reportRequest({ query, params }), regionNums, ...visible };
  const reply = await getReport(report, asked, { useCompare: true, useSummary: true, comparison });
  const table = afterRequest?.(reply) ?? reply;

  const at = new Map(table.header.map((name, i) => [name, i]));
  const cell = (row: ReportValue[], name: string) => row[at.get(name) ?? -1];
  const number = (row: ReportValue[], name: string) => Number(cell(row, name)) || 0;
  const figures = (dynamicFilter ? splitTypes(question, table) : types).map(
    ({ key, name, precision, unit, compares }): Figure => ({
      key,
      name,
      precision,
      unit,
      compares,
      prev: number(table.summary, `*${key}`),
      current: number(table.summary, key),
      source: table.rows.map((row) => [label(cell(row, along)), number(row, `*${key}`), number(row, key)]),
    }),
  );
  if (!order) return figures;
  return figures.sort((one, other) => (order === 'asc' ? 1 : -1) * (one.current - other.current));
}
