import dayjs, { type Dayjs } from 'dayjs';
import { groupBy } from '#/services/platform/groupBy';
import { type Handler, Refusal, takes } from './area';
import { templatesOf } from './areas/goodsQueries';
import { type Sales, SalesSum, salesBills, salesOf } from './sales';
import { type Bill, type BillLine, cashierOf } from './seed/bills';
import type { World } from './world';

export type Value = string | number | null;
type Body = Record<string, unknown>;

/** The answer to a query. */
export interface Table {
  header: string[];
  rows: Value[][];
  summary: Value[];
}

interface Asked {
  body: Body;
  world: World;
}

/** A day of a branch. Those of the compared period have the date of the day that they are compared with. */
interface BranchDay {
  branchNum: number;
  date: string;
  /** The date, or for years the month. */
  dateOrMonth: string;
}
/** A line of a bill. */
interface Sold extends BranchDay {
  bill: Bill;
  line: BillLine;
  goods: Goods;
}

type Names = Record<string, Value>;
/** Returns the row that something belongs to, by its columns that aren't figures. The first one tells rows apart. */
type Division<Part> = (part: Part, asked: Asked) => Names;

const twoDigits = (hour: number): string => `${String(hour).padStart(2, '0')}:00`;

type Goods = World['goods'][number];
const listOf = (value: unknown): string[] => [value ?? []].flat().map(String);

/** The filters of goods, with the field that each compares. */
const GOODS_FILTERS: Record<string, keyof Goods> = {
  itemNums: 'itemNum',
  filterItemNum: 'itemNum',
  categoryCodes: 'itemCategoryCode',
  filterItemCategoryCodes: 'itemCategoryCode',
  itemCategoryCodes: 'itemCategoryCode',
  itemDepartments: 'itemDepartment',
  departments: 'itemDepartment',
  filterBrand: 'itemBrand',
};

/** The digits that each level of the tree adds to the code of a category. */
const CODE_STEP = 2;

/**
 * Returns the category of a product for the report: its own, or the one above it at the requested level. Goods above
 * that level have none.
 */
function categoryOf({ itemCategoryCode }: Goods, { body, world }: Asked) {
  const level = Number(body.deepIndex ?? body.categoryLevel ?? -1);
  const code = level < 0 ? itemCategoryCode : itemCategoryCode.slice(0, CODE_STEP * (level + 1));
  const category = world.categories.find(({ categoryCode }) => categoryCode === code);
  const isHigher = level >= 0 && code.length < CODE_STEP * (level + 1);
  return category && !isHigher ? category : { categoryCode: null, categoryName: null };
}

/** Whether a product matches the search text, which finds categories where these are the rows. */
const isFound = (goods: Goods, asked: Asked): boolean => {
  const { filterItemAndCategory, filterItemName, filterDepartment, itemCategoryCode, appFlagNums, isTopLevel } =
    asked.body;
  const template = templatesOf(asked.world).find(({ itemFlagNum }) => String(itemFlagNum) === appFlagNums);
  if (template && !template.itemNums.includes(goods.itemNum)) return false;
  // Only goods above the level of the categories.
  if (isTopLevel && categoryOf(goods, asked).categoryCode !== null) return false;
  const name = itemCategoryCode ? categoryOf(goods, asked).categoryName : goods.itemName;
  return (
    (!filterItemAndCategory || !!name?.includes(String(filterItemAndCategory))) &&
    (!filterItemName || goods.itemName.includes(String(filterItemName))) &&
    (!filterDepartment || !!goods.itemDepartment?.includes(String(filterDepartment)))
  );
};

/** Returns what finds the lines of the report, or undefined if it covers all. */
function lineFilter(asked: Asked): ((line: BillLine) => boolean) | undefined {
  const { body, world } = asked;
  const wanted = Object.entries(GOODS_FILTERS).flatMap(([name, field]) => {
    const values = listOf(body[name]).filter(Boolean);
    return values.length ? [{ values, field }] : [];
  });
  const found = world.goods.filter(
    (goods) => isFound(goods, asked) && wanted.every(({ values, field }) => values.includes(String(goods[field]))),
  );
  const grades = listOf(body.itemGradeNums);
  if (found.length === world.goods.length && !grades.length) return undefined;
  const itemNums = new Set(found.map(({ itemNum }) => itemNum));
  return ({ item, grade }) =>
    itemNums.has(item.itemNum) && (!grades.length || !grade || grades.includes(String(grade.itemGradeNum)));
}

/** The columns that divide a report by whole days of branches. */
const BY_DAY: Record<string, Division<BranchDay>> = {
  bizday: ({ date }) => ({ bizday: date }),
  date: ({ date }) => ({ date }),
  shiftTableBizday: ({ dateOrMonth }) => ({ shiftTableBizday: dateOrMonth }),
  orderDetailBizday: ({ date }) => ({ orderDetailBizday: date }),
  branchNum: ({ branchNum }, { world }) => {
    const { branchName, branchCode, branchRegionNum } = world.branches.find((each) => each.branchNum === branchNum)!;
    return { branchNum, branchName, branchCode, branchRegionNum, outBranchName: `${branchCode}号店` };
  },
};

/** All columns that divide a report into rows. The first requested one decides. */
const DIVISIONS: Record<string, Division<Sold>> = {
  orderNo: ({ bill: { orderNo, orderTime }, line: { price, grade }, goods: { itemNum, itemUnit = '' } }) => ({
    sale: `${orderNo} ${itemNum}`,
    orderNo,
    orderTime,
    itemPrice: price,
    itemUnit,
    itemGradeUnit: grade?.itemGradeUnit ?? null,
  }),
  ...BY_DAY,
  hour: ({ bill: { hour } }) => ({ hour }),
  hourSpace: ({ bill: { hour } }) => ({ hourSpace: `${twoDigits(hour)}-${twoDigits(hour + 1)}` }),
  itemNum: ({ line, goods: { itemNum, itemName } }, { body, world }) => {
    const grade = body.itemGradeNum || listOf(body.itemGradeNums).length ? line.grade : undefined;
    const { itemGradeNum = null, itemGradeName = null } = grade ?? {};
    const templates = templatesOf(world).filter(({ itemNums }) => itemNums.includes(itemNum));
    return {
      product: itemNum + (itemGradeNum ?? 0) / 1000,
      ...{ itemNum, itemName, itemEnName: '', itemFlagNum: templates.map(({ itemFlagNum }) => itemFlagNum).join() },
      ...{ itemGradeNum, itemGradeName, itemGradeType: null },
    };
  },
  itemCategoryCode: ({ goods }, asked) => {
    const { categoryCode, categoryName } = categoryOf(goods, asked);
    return { itemCategoryCode: categoryCode, itemCategoryName: categoryName, itemCategory: categoryName };
  },
  categoryCode: ({ goods }, asked) => {
    const { categoryCode, categoryName } = categoryOf(goods, asked);
    return { categoryCode, categoryName };
  },
  department: ({ goods: { itemDepartment = '' } }) => ({ department: itemDepartment }),
  itemDepartment: ({ goods: { itemDepartment = '' } }) => ({ itemDepartment }),
  brand: ({ goods: { itemBrand = '' } }) => ({ brand: itemBrand }),
  orderSoldBy: ({ bill }) => ({ orderSoldBy: cashierOf(bill) }),
};

/** The columns that aren't figures. */
const NAMES = [
  ...Object.keys(DIVISIONS),
  'branchName',
  'branchCode',
  'branchRegionNum',
  'outBranchName',
  'itemName',
  'itemEnName',
  'itemCategoryName',
  'itemCategory',
  'categoryName',
  'itemFlagNum',
  ...['itemGradeNum', 'itemGradeName', 'itemGradeType', 'itemGradeUnit'],
  ...['orderTime', 'itemPrice', 'itemUnit'],
];

/** The fields of every report. */
const COMMON = [
  ...['start', 'end', '*start', '*end', 'startTime', 'endTime', '*startTime', '*endTime'],
  ...['branchNums', 'regionNums', 'OFFSET', 'LIMIT', 'sortField', 'sortType'],
  ...Object.keys(GOODS_FILTERS),
  ...['deepIndex', 'categoryLevel', 'isTopLevel', 'filterItemAndCategory', 'filterItemName', 'filterDepartment'],
  ...['itemGradeNums', 'appFlagNums'],
];

const ORDERS = ['DESC', 'ASC'];

/** Calculates a figure from the sales of a row, from those of the `whole` report, and from its query. */
export type Figure = (sales: Sales, whole: Sales, body: Body) => number;

interface Declaration {
  /** Its columns. */
  figures: Record<string, Figure>;
  /** The figures with targets for shops. */
  goals?: readonly string[];
  /** Further fields of its query. */
  filters?: readonly string[];
  /** Returns what the query leaves of a bill: all of it, nothing, or single payments. Undefined if it covers all bills. */
  narrow?: (body: Body) => ((bill: Bill) => readonly Bill[]) | undefined;
  /** Further columns that divide the report. */
  divisions?: Record<string, Division<Sold>>;
  /** The columns that describe such a row. */
  labels?: readonly string[];
  /** The rights for figures, from `costRights`. Requests without them are refused. */
  rights?: Record<string, string>;
}

/** Returns the days of a period. With a time of day the last day ends there. */
function period(body: Body, mark: '' | '*') {
  const [start, end] = [body[`${mark}start`], body[`${mark}end`]] as [string?, string?];
  const from = dayjs(start?.slice(0, 10));
  const length = start && end ? dayjs(end.slice(0, 10)).diff(from, 'day') + 1 : 0;
  const until = body[`${mark}endTime`] as string | undefined;
  return { days: Array.from({ length }, (_, i) => from.add(i, 'day')), until };
}

const monthsFrom = (start: Dayjs, day: Dayjs): number => (day.year() - start.year()) * 12 + day.month() - start.month();

/** The sales of a row in both periods. */
class Row {
  readonly now = new SalesSum();
  readonly before = new SalesSum();
  constructor(readonly names: Names) {}
}

/** Adds up what a report covers, as a whole and for the rows that a column divides it into. */
function sumUp(
  asked: Asked,
  divisions: Record<string, Division<Sold>>,
  column = '',
  narrow?: (bill: Bill) => readonly Bill[],
) {
  const { body, world } = asked;
  const whole = new Row({});
  const rows = new Map<Value, Row>();
  const rowWith = (names: Names): Row => {
    const [key = null] = Object.values(names);
    const row = rows.get(key) ?? new Row(names);
    rows.set(key, row);
    return row;
  };
  const passes = lineFilter(asked);
  const goods = new Map(world.goods.map((item) => [item.itemNum, item]));
  const division = divisions[column];
  const periods = { now: period(body, ''), before: period(body, '*') };
  const [start] = periods.now.days;

  const addDay = (name: 'now' | 'before', day: Dayjs, until: string | undefined, at: BranchDay): void => {
    if (!until && !passes && !narrow && (!division || column in BY_DAY)) {
      const sales = salesOf(at.branchNum, day);
      whole[name].addSales(sales);
      if (division) rowWith(BY_DAY[column]!(at, asked))[name].addSales(sales);
      return;
    }
    const bills = salesBills(at.branchNum, day);
    for (const bill of narrow ? bills.flatMap(narrow) : bills) {
      const lines = passes ? bill.lines.filter(passes) : bill.lines;
      if (!lines.length || (until && bill.orderTime > until)) continue;
      whole[name].addBill(bill, lines);
      if (!division) continue;
      const rowOf = (line: BillLine): Row =>
        rowWith(division({ ...at, bill, line, goods: goods.get(line.item.itemNum) ?? line.item }, asked));
      for (const [row, own] of groupBy(lines, rowOf)) row[name].addBill(bill, own);
    }
  };
  for (const name of ['now', 'before'] as const) {
    const { days, until } = periods[name];
    for (const [place, day] of days.entries()) {
      const date = start!.add(place, 'day').format('YYYYMMDD');
      const month = start!.add(monthsFrom(days[0]!, day), 'month').format('YYYYMM');
      for (const branchNum of listOf(body.branchNums).map(Number))
        addDay(name, day, until, { branchNum, date, dateOrMonth: periods.now.days.length > 31 ? month : date });
    }
  }
  const sorted = [...rows].sort(([one], [other]) => (one! < other! ? -1 : 1));
  return { whole, rows: sorted.map(([, row]) => row) };
}

/**
 * Declares a report in table form. A column is requested by "VISIBLE" or by a sort order; with "*" in front it is that
 * of the compared period. The rows follow from the column that divides the report, such as `branchNum` or `bizday`.
 */
export const tableReport = ({
  figures,
  goals = [],
  filters = [],
  narrow,
  divisions: own = {},
  labels = [],
  rights = {},
}: Declaration): Handler => {
  const divisions = { ...own, ...DIVISIONS };
  const names = [...Object.keys(own), ...labels, ...NAMES];
  const columns = Object.keys(figures).flatMap((key) => [key, `*${key}`, `${key}GoalsRate`, `${key}Ratio`]);
  /** Returns the figure that a column belongs to. */
  const figureOf = (column: string): string => {
    const name = column.replace('*', '');
    return name in figures ? name : name.replace(/(GoalsRate|Ratio)$/, '');
  };
  return takes([...COMMON, ...names, ...columns, ...filters], ({ body: sent, account }, world) => {
    const body = sent as Body;
    const wanted = [...names, ...new Set(columns)].filter((name) =>
      listOf(body[name]).some((mark) => mark === 'VISIBLE' || ORDERS.includes(mark)),
    );
    for (const column of wanted) {
      const right = rights[figureOf(column)];
      if (right && account.privileges && !account.privileges.includes(right))
        throw new Refusal('您没有查看成本的权限', 403, 403);
    }

    const column = Object.keys(divisions).find((name) => wanted.includes(name));
    const { whole, rows: found } = sumUp({ body, world }, divisions, column, narrow?.(body));
    const [total, totalBefore] = [whole.now.read(), whole.before.read()];
    const cells = (row: Row): Value[] => {
      const [now, before] = [row.now.read(), row.before.read()];
      return wanted.map((name) => {
        const of = figures[figureOf(name)];
        if (!of) return row.names[name] ?? null;
        if (name in figures) return of(now, total, body);
        if (name.startsWith('*')) return of(before, totalBefore, body);
        if (name.endsWith('Ratio')) {
          const all = of(total, total, body);
          return all ? Math.round((of(now, total, body) / all) * 10_000) / 10_000 : 0;
        }
        const goal = goals.includes(figureOf(name)) ? of(before, totalBefore, body) * 1.05 : 0;
        return goal ? Math.round((of(now, total, body) / goal) * 10_000) / 100 : null;
      });
    };

    const isFigure = wanted.map((name) => columns.includes(name));
    const rows = (column ? found : [whole]).map(cells).filter((row) => row.some((cell, i) => isFigure[i] && cell));
    const sorted = wanted.findIndex((name) => listOf(body[name]).some((mark) => ORDERS.includes(mark)));
    if (sorted >= 0) {
      const direction = listOf(body[wanted[sorted]!]).includes('ASC') ? 1 : -1;
      const isBefore = (one: Value = null, other: Value = null): number =>
        typeof one === 'string' ? one.localeCompare(String(other)) : Number(one) - Number(other);
      rows.sort((one, other) => direction * isBefore(one[sorted], other[sorted]));
    }
    const offset = Number(body.OFFSET ?? 0);
    return {
      header: wanted,
      rows: rows.slice(offset, offset + Number(body.LIMIT ?? rows.length)),
      summary: cells(whole),
    } satisfies Table;
  });
};
