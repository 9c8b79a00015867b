import type { Dayjs } from 'dayjs';
import { groupBy } from '#/services/platform/groupBy';
import { templatesOf } from './areas/goodsQueries';
import { type Bill, type BillLine, cashierOf, partsOf } from './bill';
import { type Fields, numbersIn } from './documents';
import { type Asked, categoryOf, lineFilter, listOf, type Period, periodOf } from './reportFilters';
import { SalesSum, salesOn } from './sales';
import { billsOn } from './seed/bills';
import { type Supplied, suppliedBy } from './supply';
import type { World } from './world';

export type Value = string | number | null;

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

/** Returns a number of minutes since midnight as "08:30". */
const clockTime = (minutes: number): string =>
  [minutes / 60, minutes % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');

type Goods = World['goods'][number];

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
  hourSpace({ bill: { hour, orderTime } }, { body: { interval = 60 } }) {
    const length = Number(interval);
    const minutes = hour * 60 + Number(orderTime.slice(14, 16));
    const from = minutes - (minutes % length);
    return { hourSpace: `${clockTime(from)}-${clockTime(from + length)}` };
  },
  ...BY_GOODS,
  orderSoldBy: ({ bill }) => ({ orderSoldBy: cashierOf(bill) }),
};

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
  /** Returns what counts of a line of a document, if anything. Without it documents don't count. */
  supply?: (line: Supplied) => Supplied | undefined;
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
  /** The rows that a day or goods decide on, which many lines share. */
  const known = new Map<object, Row>();
  const rowOf = (day: BranchDay, goods: object, names: () => Names): Row => {
    const shared = column in BY_DAY ? day : column in BY_GOODS ? goods : undefined;
    const row = (shared && known.get(shared)) ?? rowWith(names());
    if (shared) known.set(shared, row);
    return row;
  };
  const passes = lineFilter(asked);
  const goods = new Map(world.goods.map((item) => [item.itemNum, item]));
  const division = billDivisions[column];
  const supplyDivision = supplyDivisions[column];
  const supplied = supply && suppliedBy(world, String(body.dateType ?? ''));
  const isByParts = body.isQueryCF === 'TRUE';
  const periods = { now: periodOf(asked, ''), before: periodOf(asked, '*') };
  const [start] = periods.now.days;

  const addDocuments = (name: 'now' | 'before', day: Dayjs, at: BranchDay): void => {
    for (const line of supplied?.(at.branchNum, day) ?? []) {
      const counted = !passes || passes(line) ? supply!(line) : undefined;
      if (!counted) continue;
      whole[name].addSupply(counted);
      if (!supplyDivision) continue;
      const { item, document } = line;
      const row = rowOf(at, item, () => supplyDivision({ ...at, goods: item, document }, asked));
      row[name].addSupply(counted);
    }
  };
  const addBills = (name: 'now' | 'before', day: Dayjs, { since, until }: Period, at: BranchDay): void => {
    const isWhole = !since && !until && !passes && !narrow && !isByParts;
    if (isWhole && (!division || column in BY_DAY)) {
      const sales = salesOn(at.branchNum, day);
      whole[name].addSales(sales);
      if (division) rowWith(BY_DAY[column]!(at, asked))[name].addSales(sales);
      return;
    }
    const bills = billsOn(at.branchNum, day);
    for (const bill of narrow ? bills.flatMap(narrow) : bills) {
      if ((since && bill.orderTime < since) || (until && bill.orderTime > until)) continue;
      const all = isByParts ? bill.lines.flatMap(partsOf) : bill.lines;
      const lines = passes ? all.filter(passes) : all;
      if (!lines.length) continue;
      whole[name].addBill(bill, lines);
      if (!division) continue;
      const own = groupBy(lines, (line) =>
        rowOf(at, line.grade ?? line.item, () => {
          const { item, grade } = line;
          return division({ ...at, bill, line, grade, goods: goods.get(item.itemNum) ?? item }, asked);
        }),
      );
      for (const [row, some] of own) row[name].addBill(bill, some);
    }
  };
  for (const name of ['now', 'before'] as const) {
    const { days } = periods[name];
    for (const [place, day] of days.entries()) {
      const date = start!.add(place, 'day').format('YYYYMMDD');
      const month = start!.add(monthsFrom(days[0]!, day), 'month').format('YYYYMM');
      for (const branchNum of numbersIn(body.branchNums)) {
        const at = { branchNum, date, dateOrMonth: periods.now.days.length > 31 ? month : date };
        addBills(name, day, periods[name], at);
        addDocuments(name, day, at);
      }
    }
  }
  const sorted = [...rows].sort(([one], [other]) => (one! < other! ? -1 : 1));
  return { whole, rows: sorted.map(([, row]) => row) };
}
