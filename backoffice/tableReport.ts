import { fraction, percent } from './amounts';
import { type Handler, Refusal, takes } from './area';
import { listed } from './documents';
import { SALES_DIVISIONS, SUPPLY_DIVISIONS, type Value } from './reportDivisions';
import { type Body, GOODS_FILTERS } from './reportFilters';
import { type Covered, type Row, sumUp } from './reportRows';
import type { Sales } from './sales';
import { targetAfter } from './salesFigures';
import { type Cost, costRight } from './seed/privileges';

/** The answer to a query. */
export interface Table {
  header: string[];
  rows: Value[][];
  summary: Value[];
}

/** The columns that divide a report. The first requested one decides. */
const DIVISIONS = Object.keys({ ...SALES_DIVISIONS, ...SUPPLY_DIVISIONS });

/** The columns that aren't figures. */
const NAMES = [
  ...[...DIVISIONS, 'branchName', 'branchCode', 'branchRegionNum', 'outBranchName', 'itemName'],
  ...['itemEnName', 'itemCategoryName', 'itemCategory', 'categoryName', 'itemFlagNum'],
  ...['itemGradeNum', 'itemGradeName', 'itemGradeType', 'itemGradeUnit'],
  ...['orderTime', 'itemPrice', 'itemUnit'],
  ...['clientName', 'couponPlatformType'],
];

/** The fields of every report. */
const COMMON = [
  ...['start', 'end', '*start', '*end', 'startTime', 'endTime', '*startTime', '*endTime'],
  ...['branchNums', 'regionNums', 'OFFSET', 'LIMIT', 'sortField', 'sortType'],
  ...Object.keys(GOODS_FILTERS),
  ...['deepIndex', 'categoryLevel', 'itemGradeNums'],
];

const ORDERS = ['DESC', 'ASC'];

/** Returns the part of a query that asks for these columns. */
export const visible = (columns: readonly string[]): Record<string, string> =>
  Object.fromEntries(columns.map((name) => [name, 'VISIBLE']));

/** Calculates a figure from the sales of a row, from those of the `whole` report, and from its query. */
export type Figure = (sales: Sales, whole: Sales, body: Body) => number;

export interface Declaration extends Pick<Covered, 'source'> {
  /** Its columns. */
  figures: Record<string, Figure>;
  /** The figures with targets for shops. */
  goals?: readonly string[];
  /** Further fields of its query. */
  filters?: readonly string[];
  /** Returns what the query leaves of a bill: all of it, nothing, or single payments. Undefined if it covers all bills. */
  narrowBills?: (body: Body) => Covered['narrowBills'];
  /** Returns what the query leaves of a line of another document. Undefined if it covers all lines. */
  narrowSupply?: (body: Body) => Covered['narrowSupply'];
  /** Returns the column that divides the report; the first requested one unless given. */
  rowsBy?: (body: Body) => string | undefined;
  /** The figures that tell a cost or a profit. Requests without the right to it are refused. */
  costs?: Partial<Record<Cost, readonly string[]>>;
}

/** The columns whose rows stand in the order of time. Others begin with the largest row unless the query sorts them. */
const IN_TIME = ['orderNo', 'bizday', 'date', 'shiftTableBizday', 'orderDetailBizday', 'hour', 'hourSpace'];

/** Sorts rows by one of their cells. */
function sortRows(rows: Value[][], place: number, sortType: unknown): void {
  const direction = sortType === 'ASC' ? 1 : -1;
  const compare = (one: Value = null, other: Value = null): number =>
    typeof one === 'string' ? one.localeCompare(String(other)) : Number(one) - Number(other);
  rows.sort((one, other) => direction * compare(one[place], other[place]));
}

/**
 * Declares a report in table form. A column is requested by "VISIBLE" or by a sort order; with "*" in front it is that
 * of the compared period. The rows follow from the column that divides the report, such as `branchNum` or `bizday`.
 */
export const tableReport = ({
  figures,
  goals = [],
  filters = [],
  source,
  narrowBills,
  narrowSupply,
  rowsBy,
  costs = {},
}: Declaration): Handler<Table> & { fields: string[] } => {
  const columns = Object.keys(figures).flatMap((key) => [key, `*${key}`, `${key}GoalsRate`, `${key}Ratio`]);
  /** Returns the figure that a column belongs to. */
  const figureOf = (column: string): string => {
    const name = column.replace('*', '');
    return name in figures ? name : name.replace(/(GoalsRate|Ratio)$/, '');
  };
  return takes([...COMMON, ...NAMES, ...columns, ...filters], ({ body: sent, account }, world) => {
    const body = sent as Body;
    const orderOf = (name: string) => listed(body[name]).find((mark) => ORDERS.includes(mark));
    const wanted = [...NAMES, ...new Set(columns)].filter(
      (name) => listed(body[name]).includes('VISIBLE') || orderOf(name),
    );
    for (const [cost, names] of Object.entries(costs)) {
      const isAsked = wanted.some((column) => names.includes(figureOf(column)));
      if (isAsked && account.privileges && !account.privileges.includes(costRight(cost as Cost)))
        throw new Refusal('您没有查看成本的权限', 403, 403);
    }

    const column = rowsBy ? rowsBy(body) : DIVISIONS.find((name) => wanted.includes(name));
    const { whole, rows: found } = sumUp(
      { body, world },
      { source, narrowBills: narrowBills?.(body), narrowSupply: narrowSupply?.(body), column },
    );
    const [total, totalBefore] = [whole.now.read(), whole.before.read()];
    const cells = (row: Row): Value[] => {
      const [now, before] = [row.now.read(), row.before.read()];
      return wanted.map((name) => {
        const of = figures[figureOf(name)];
        if (!of) return row.names[name] ?? null;
        if (name.startsWith('*')) return of(before, totalBefore, body);
        const value = of(now, total, body);
        if (name in figures) return value;
        if (name.endsWith('Ratio')) return fraction(value, of(total, total, body));
        const goal = goals.includes(figureOf(name)) ? targetAfter(of(before, totalBefore, body)) : 0;
        return goal ? percent(value, goal) : null;
      });
    };

    const isFigure = wanted.map((name) => columns.includes(name));
    const rows = (column ? found : [whole]).map(cells).filter((row) => row.some((cell, i) => isFigure[i] && cell));
    const largest = IN_TIME.includes(column ?? '') ? undefined : wanted.find((name) => name in figures);
    const { sortField = wanted.find(orderOf) ?? largest, sortType = orderOf(String(sortField)) } = body;
    if (wanted.includes(String(sortField))) sortRows(rows, wanted.indexOf(String(sortField)), sortType);
    const offset = Number(body.OFFSET ?? 0);
    return {
      header: wanted,
      rows: rows.slice(offset, offset + Number(body.LIMIT ?? rows.length)),
      summary: cells(whole),
    };
  });
};
