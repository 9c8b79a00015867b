import type { Dayjs } from 'dayjs';
import { groupBy } from '#/services/platform/groupBy';
import { type Bill, partsOf } from './bill';
import { numbersIn } from './documents';
import {
  type BranchDay,
  BY_DAY,
  type Division,
  SALES_DIVISIONS,
  SUPPLY_DIVISIONS,
  type Value,
} from './reportDivisions';
import { type Asked, lineFilter, type Period, periodOf } from './reportFilters';
import { SalesSum, salesOn } from './sales';
import { billsOn } from './seed/bills';
import { type Supplied, suppliedBy } from './supply';

/** The sales of a row in both periods. */
export class Row {
  readonly now = new SalesSum();
  readonly before = new SalesSum();
  constructor(readonly names: Record<string, Value>) {}
}
type PeriodName = 'now' | 'before';

/** The rows of a report, by the value that their parts share. */
class Rows {
  private readonly rows = new Map<Value, Row>();
  constructor(
    private readonly asked: Asked,
    private readonly column: string,
  ) {}

  /** Returns the row that something belongs to. */
  of<Part>({ key, names }: Division<Part>, part: Part): Row {
    const value = key(part, this.asked);
    const row = this.rows.get(value) ?? new Row(names?.(part, this.asked) ?? { [this.column]: value });
    this.rows.set(value, row);
    return row;
  }

  inOrder(): Row[] {
    return [...this.rows].sort(([one], [other]) => (one! < other! ? -1 : 1)).map(([, row]) => row);
  }
}

/** What a report adds up. */
export interface Covered {
  /** Bills, or the other documents of shops and centre; bills unless given. */
  source?: 'bills' | 'documents' | 'both';
  /** Returns what counts of a bill; all unless given. */
  narrowBills?: (bill: Bill) => readonly Bill[];
  /** Returns what counts of a line of another document, if anything; all unless given. */
  narrowSupply?: (line: Supplied) => Supplied | undefined;
  /** The column that divides it into rows. */
  column?: string;
}

const monthsFrom = (start: Dayjs, day: Dayjs): number => (day.year() - start.year()) * 12 + day.month() - start.month();

/** Returns the days of each branch. Those of the compared period count for the days that they are compared with. */
function branchDays({ body }: Asked, { days }: Period, { days: compared }: Period): BranchDay[] {
  return compared.flatMap((day, place) => {
    const date = days[0]!.add(place, 'day').format('YYYYMMDD');
    const month = days[0]!.add(monthsFrom(compared[0]!, day), 'month').format('YYYYMM');
    const dateOrMonth = days.length > 31 ? month : date;
    return numbersIn(body.branchNums).map((branchNum) => ({ branchNum, day, date, dateOrMonth }));
  });
}

/** Adds up what a report covers, as a whole and for the rows that a column divides it into. */
export function sumUp(
  asked: Asked,
  { source = 'bills', narrowBills, narrowSupply, column = '' }: Covered,
): { whole: Row; rows: Row[] } {
  const { body, world } = asked;
  const division = SALES_DIVISIONS[column];
  const supplyDivision = SUPPLY_DIVISIONS[column];
  const whole = new Row({});
  const rows = new Rows(asked, column);
  const passes = lineFilter(asked);
  const isByParts = body.isQueryCF === 'TRUE';
  const goods = new Map(world.goods.map((item) => [item.itemNum, item]));

  const addBills = (name: PeriodName, { since, until }: Period, at: BranchDay): void => {
    const isWholeDay = !since && !until && !narrowBills && !passes && !isByParts;
    if (isWholeDay && (!division || column in BY_DAY)) {
      // Adding up days is much quicker than adding up their bills.
      const sales = salesOn(at.branchNum, at.day);
      whole[name].addSales(sales);
      if (division) rows.of(BY_DAY[column]!, { at })[name].addSales(sales);
      return;
    }
    const bills = billsOn(at.branchNum, at.day).filter(
      ({ orderTime }) => (!since || orderTime >= since) && (!until || orderTime <= until),
    );
    for (const bill of narrowBills ? bills.flatMap(narrowBills) : bills) {
      const all = isByParts ? bill.lines.flatMap(partsOf) : bill.lines;
      const lines = passes ? all.filter(passes) : all;
      if (!lines.length) continue;
      whole[name].addBill(bill, lines);
      if (!division) continue;
      const byRow = groupBy(lines, (line) => {
        const { item, grade } = line;
        return rows.of(division, { at, bill, line, grade, goods: goods.get(item.itemNum) ?? item });
      });
      for (const [row, own] of byRow) row[name].addBill(bill, own);
    }
  };

  const supplied = source === 'bills' ? undefined : suppliedBy(world, String(body.dateType ?? ''));
  const addSupply = (name: PeriodName, at: BranchDay): void => {
    for (const line of supplied?.(at.branchNum, at.day) ?? []) {
      if (passes && !passes(line)) continue;
      const counted = narrowSupply ? narrowSupply(line) : line;
      if (!counted) continue;
      whole[name].addSupply(counted);
      if (!supplyDivision) continue;
      rows.of(supplyDivision, { at, goods: line.item, document: line.document })[name].addSupply(counted);
    }
  };

  const periods = { now: periodOf(asked, ''), before: periodOf(asked, '*') };
  for (const name of ['now', 'before'] as const)
    for (const at of branchDays(asked, periods.now, periods[name])) {
      if (source !== 'documents') addBills(name, periods[name], at);
      addSupply(name, at);
    }
  return { whole, rows: rows.inOrder() };
}
