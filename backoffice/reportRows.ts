import dayjs, { type Dayjs } from 'dayjs';
import { groupBy } from '#/services/platform/groupBy';
import { templatesOf } from './areas/goodsQueries';
import type { Fields } from './documents';
import { SalesSum, salesBills, salesOf } from './sales';
import { type Bill, type BillLine, cashierOf } from './seed/bills';
import { type Supplied, suppliedBy } from './supply';
import type { World } from './world';

export type Value = string | number | null;
export type Body = Record<string, unknown>;

export interface Asked {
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
/** Goods of a bill or of another document. */
interface Traded extends BranchDay {
  goods: Goods;
  grade?: BillLine['grade'];
}
/** A line of a bill. */
export interface Sold extends Traded {
  bill: Bill;
  line: BillLine;
}

/** A line of another document. */
export interface Documented extends Traded {
  document: Fields;
}

type Names = Record<string, Value>;
/** Returns the row that something belongs to, by its columns that aren't figures. The first one tells rows apart. */
export type Division<Part> = (part: Part, asked: Asked) => Names;

const twoDigits = (hour: number): string => `${String(hour).padStart(2, '0')}:00`;

type Goods = World['goods'][number];
export const listOf = (value: unknown): string[] => [value ?? []].flat().map(String);

/** The filters of goods, with the field that each compares. */
export const GOODS_FILTERS: Record<string, keyof Goods> = {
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
function lineFilter(asked: Asked): ((line: Pick<BillLine, 'item' | 'grade'>) => boolean) | undefined {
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

/** The columns that divide it by goods. */
const BY_GOODS: Record<string, Division<Traded>> = {
  itemNum: ({ grade: sold, goods: { itemNum, itemName } }, { body, world }) => {
    const grade = body.itemGradeNum || listOf(body.itemGradeNums).length ? sold : undefined;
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
};

/** The columns that divide documents into rows. */
export const SUPPLY_DIVISIONS: Record<string, Division<Documented>> = { ...BY_DAY, ...BY_GOODS };

/** The columns that divide bills into rows. The first requested one decides. */
export const DIVISIONS: Record<string, Division<Sold>> = {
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
  ...BY_GOODS,
  orderSoldBy: ({ bill }) => ({ orderSoldBy: cashierOf(bill) }),
};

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
export class Row {
  readonly now = new SalesSum();
  readonly before = new SalesSum();
  constructor(readonly names: Names) {}
}

interface Covered {
  /** The column that divides the report. */
  column?: string;
  billDivisions: Record<string, Division<Sold>>;
  supplyDivisions: Record<string, Division<Documented>>;
  /** Returns what counts of a bill. */
  narrow?: (bill: Bill) => readonly Bill[];
  /** Returns what counts of a line of a document. Without it documents don't count. */
  supply?: (line: Supplied) => readonly Supplied[];
}

/** Adds up what a report covers, as a whole and for the rows that a column divides it into. */
export function sumUp(
  asked: Asked,
  { column = '', billDivisions, supplyDivisions, narrow, supply }: Covered,
): { whole: Row; rows: Row[] } {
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
  const division = billDivisions[column];
  const supplyDivision = supplyDivisions[column];
  const supplied = supply && suppliedBy(world, String(body.dateType ?? ''));
  const periods = { now: period(body, ''), before: period(body, '*') };
  const [start] = periods.now.days;

  const addDocuments = (name: 'now' | 'before', day: Dayjs, at: BranchDay): void => {
    for (const line of supplied?.(at.branchNum, day) ?? []) {
      if (passes && !passes(line)) continue;
      for (const counted of supply!(line)) {
        whole[name].addSupply(counted);
        if (!supplyDivision) continue;
        rowWith(supplyDivision({ ...at, goods: line.item, document: line.document }, asked))[name].addSupply(counted);
      }
    }
  };
  const addBills = (name: 'now' | 'before', day: Dayjs, until: string | undefined, at: BranchDay): void => {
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
        rowWith(
          division({ ...at, bill, line, grade: line.grade, goods: goods.get(line.item.itemNum) ?? line.item }, asked),
        );
      for (const [row, own] of groupBy(lines, rowOf)) row[name].addBill(bill, own);
    }
  };
  for (const name of ['now', 'before'] as const) {
    const { days, until } = periods[name];
    for (const [place, day] of days.entries()) {
      const date = start!.add(place, 'day').format('YYYYMMDD');
      const month = start!.add(monthsFrom(days[0]!, day), 'month').format('YYYYMM');
      for (const branchNum of listOf(body.branchNums).map(Number)) {
        const at = { branchNum, date, dateOrMonth: periods.now.days.length > 31 ? month : date };
        addBills(name, day, until, at);
        addDocuments(name, day, at);
      }
    }
  }
  const sorted = [...rows].sort(([one], [other]) => (one! < other! ? -1 : 1));
  return { whole, rows: sorted.map(([, row]) => row) };
}
