import dayjs, { type Dayjs } from 'dayjs';
import { type Handler, Refusal, takes } from './area';
import { partOf, type Sales, salesOf, sumOf } from './seed/sales';
import type { World } from './world';

type Value = string | number | null;
type Body = Record<string, unknown>;

/** What one row is about: some of the branches, days, hours and goods that the report covers. */
interface Slice {
  /** Its columns that are no figures. */
  names: Record<string, Value>;
  branches?: number[];
  /** The place of its day in the period. */
  day?: number;
  hour?: number;
  /** How much of all goods it is. */
  part?: number;
}

interface Asked {
  body: Body;
  branches: number[];
  days: Dayjs[];
  world: World;
}

const OPENS = 7;
const CLOSES = 21;
const twoDigits = (hour: number): string => `${String(hour).padStart(2, '0')}:00`;
const hours = Array.from({ length: CLOSES - OPENS + 1 }, (_, i) => OPENS + i);

/** Some goods sell better than others. */
const popularity = (itemNum: number): number => 1 + ((itemNum * 7919) % 97);

type Goods = World['goods'][number];
const listOf = (value: unknown): string[] => [value ?? []].flat().map(String);

/** The goods that the report is about, with their parts of everything that was sold. */
function goodsOf({ body, world }: Asked): { goods: Goods; part: number }[] {
  const total = world.goods.reduce((sum, { itemNum }) => sum + popularity(itemNum), 0);
  const passes = (name: string, value: string | number | undefined) => {
    const wanted = listOf(body[name]);
    return !wanted.length || wanted.includes(String(value));
  };
  return world.goods
    .filter(
      ({ itemNum, itemCategoryCode, itemDepartment }) =>
        passes('itemNums', itemNum) &&
        passes('categoryCodes', itemCategoryCode) &&
        passes('itemDepartments', itemDepartment),
    )
    .map((goods) => ({ goods, part: popularity(goods.itemNum) / total }));
}

function goodsBy(asked: Asked, names: (goods: Goods) => Slice['names']): Slice[] {
  const slices = new Map<string, Slice & { part: number }>();
  for (const { goods, part } of goodsOf(asked)) {
    const own = names(goods);
    const key = JSON.stringify(own);
    slices.set(key, { names: own, part: (slices.get(key)?.part ?? 0) + part });
  }
  return [...slices.values()];
}

const byDay =
  (field: string) =>
  ({ days }: Asked): Slice[] =>
    days.map((date, day) => ({ names: { [field]: date.format('YYYYMMDD') }, day }));

/** The columns that a report can be divided by. The first one that is asked for decides. */
const DIVISIONS: Record<string, (asked: Asked) => Slice[]> = {
  bizday: byDay('bizday'),
  date: byDay('date'),
  shiftTableBizday: byDay('shiftTableBizday'),
  orderDetailBizday: byDay('orderDetailBizday'),
  hour: () => hours.map((hour) => ({ names: { hour }, hour })),
  hourSpace: () => hours.map((hour) => ({ names: { hourSpace: `${twoDigits(hour)}-${twoDigits(hour + 1)}` }, hour })),
  branchNum: ({ branches, world }) =>
    world.branches
      .filter(({ branchNum }) => branches.includes(branchNum))
      .map(({ branchNum, branchName, branchCode, branchRegionNum }) => ({
        names: { branchNum, branchName, branchRegionNum, outBranchName: `${branchCode}号店` },
        branches: [branchNum],
      })),
  itemNum: (asked) => goodsBy(asked, ({ itemNum, itemName }) => ({ itemNum, itemName, itemEnName: '' })),
  itemCategoryCode: (asked) =>
    goodsBy(asked, ({ itemCategoryCode, itemCategoryName = '' }) => ({ itemCategoryCode, itemCategoryName })),
  department: (asked) => goodsBy(asked, ({ itemDepartment = '' }) => ({ department: itemDepartment })),
};

/** Their columns. */
const NAMES = [
  ...Object.keys(DIVISIONS),
  'branchName',
  'branchRegionNum',
  'outBranchName',
  'itemName',
  'itemEnName',
  'itemCategoryName',
];

/** What every report takes. */
const COMMON = [
  ...['start', 'end', '*start', '*end', 'startTime', 'endTime', '*startTime', '*endTime'],
  ...['branchNums', 'regionNums', 'departments', 'OFFSET', 'LIMIT', 'sortField', 'sortType'],
  ...['itemNums', 'categoryCodes', 'itemDepartments'],
];

const ORDERS = ['DESC', 'ASC'];

interface Declaration {
  /** Its columns, and how each follows from what was sold. */
  figures: Record<string, (sales: Sales) => number>;
  /** The figures that shops have goals for. */
  goals?: readonly string[];
  /** The other fields that it takes. */
  filters?: readonly string[];
  /** The part of the sales that passes the filters; all of them unless given. */
  narrow?: (sales: Sales, body: Body) => number;
  /** The rights that figures need, of `costRights`. Whoever asks for one without it is refused. */
  rights?: Record<string, string>;
}

/** A period as the report service gets it. With a time of day it ends there. */
function period(body: Body, mark: '' | '*') {
  const [start, end] = [body[`${mark}start`], body[`${mark}end`]] as [string?, string?];
  if (!start || !end) return { days: [], until: CLOSES };
  const from = dayjs(start.slice(0, 10));
  const length = dayjs(end.slice(0, 10)).diff(from, 'day') + 1;
  const until = body[`${mark}endTime`] as string | undefined;
  return {
    days: Array.from({ length }, (_, i) => from.add(i, 'day')),
    until: until ? Number(until.slice(11, 13)) : CLOSES,
  };
}

/**
 * A report in table form. A column is asked for with "VISIBLE", or with the order of its rows; with "*" in front it is
 * that of the compared period. The rows follow from the column that divides the report, such as `branchNum` or `bizday`.
 */
export const tableReport = ({ figures, goals = [], filters = [], narrow, rights = {} }: Declaration): Handler => {
  const columns = Object.keys(figures).flatMap((key) => [key, `*${key}`, `${key}GoalsRate`]);
  return takes([...COMMON, ...NAMES, ...columns, ...filters], ({ body: sent, account }, world) => {
    const body = sent as Body;
    const wanted = [...NAMES, ...columns].filter((name) =>
      listOf(body[name]).some((mark) => mark === 'VISIBLE' || ORDERS.includes(mark)),
    );
    for (const column of wanted) {
      const right = rights[column.replace(/^\*|GoalsRate$/g, '')];
      if (right && account.privileges && !account.privileges.includes(right))
        throw new Refusal('您没有查看成本的权限', 403, 403);
    }

    const now = period(body, '');
    const before = period(body, '*');
    const asked: Asked = { body, world, days: now.days, branches: listOf(body.branchNums).map(Number) };
    const wholePart = goodsOf(asked).reduce((sum, { part }) => sum + part, 0);
    const sold = ({ branches = asked.branches, day, hour, part = wholePart }: Slice, { days, until }: typeof now) => {
      const within = day === undefined ? days : days.slice(day, day + 1);
      const times = hour === undefined && until === CLOSES ? [undefined] : hours.filter((each) => each <= until);
      const sales = sumOf(
        branches.flatMap((branchNum) =>
          within.flatMap((date) =>
            times.filter((time) => hour === undefined || time === hour).map((time) => salesOf(branchNum, date, time)),
          ),
        ),
      );
      return partOf(sales, part * (narrow && sales.saleMoney ? narrow(sales, body) : 1));
    };

    const cells = (slice: Slice): Value[] => {
      const [current, previous] = [sold(slice, now), sold(slice, before)];
      return wanted.map((name) => {
        if (name in slice.names) return slice.names[name]!;
        if (name.startsWith('*')) return figures[name.slice(1)]?.(previous) ?? null;
        const ofGoal = /^(.*)GoalsRate$/.exec(name)?.[1];
        if (!ofGoal) return figures[name]?.(current) ?? null;
        const goal = goals.includes(ofGoal) ? figures[ofGoal]!(previous) * 1.05 : 0;
        return goal ? Math.round((figures[ofGoal]!(current) / goal) * 10_000) / 100 : null;
      });
    };

    const division = Object.keys(DIVISIONS).find((name) => wanted.includes(name));
    const rows = (division ? DIVISIONS[division]!(asked) : [{ names: {} }])
      .map(cells)
      .filter((row) => row.some((cell, i) => wanted[i]! in figures && cell));
    const sorted = wanted.findIndex((name) => listOf(body[name]).some((mark) => ORDERS.includes(mark)));
    if (sorted >= 0) {
      const direction = listOf(body[wanted[sorted]!]).includes('ASC') ? 1 : -1;
      rows.sort((one, other) => direction * (Number(one[sorted]) - Number(other[sorted])));
    }
    const offset = Number(body.OFFSET ?? 0);
    return {
      header: wanted,
      rows: rows.slice(offset, offset + Number(body.LIMIT ?? rows.length)),
      summary: cells({ names: Object.fromEntries(NAMES.map((name) => [name, null])) }),
    };
  });
};
