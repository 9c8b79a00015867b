import dayjs, { type Dayjs } from 'dayjs';
import type { GoodsGrade } from '#/services/goods/records';
import { type Handler, Refusal, takes } from './area';
import { templatesOf } from './areas/goodsQueries';
import { between, DAY, minutesAt, type Part, partOf, pieceOf, type Sales, salesOf, salesTotal } from './seed/sales';
import { marksOf, partOfGoods, type Shares } from './shares';
import type { World } from './world';

export type Value = string | number | null;
type Body = Record<string, unknown>;

/** The answer to a query. */
export interface Table {
  header: string[];
  rows: Value[][];
  summary: Value[];
}

/** The part of a report that one row covers: some branches, days, hours and goods. */
interface Slice {
  /** The values of its columns that aren't figures. */
  names: Record<string, Value>;
  branches?: number[];
  /** Returns the days of the row, for either period. */
  daysOf?: (period: Dayjs[]) => Dayjs[];
  hour?: number;
  /** Its goods, as parts of all sales. */
  parts?: Part[];
}

interface Asked {
  body: Body;
  branches: number[];
  days: Dayjs[];
  /** The days of the compared period. */
  before: Dayjs[];
  world: World;
}

const twoDigits = (hour: number): string => `${String(hour).padStart(2, '0')}:00`;
const hours = Array.from({ length: 24 }, (_, hour) => hour);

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

interface Selling {
  goods: Goods;
  grade?: GoodsGrade;
  part: Part;
}

/** Returns each grade of a product separately, where the report does. All grades have the same sales. */
function byGrade({ goods, part }: Selling, { itemGradeNum, itemGradeNums }: Body): Selling[] {
  const grades = goods.posItemGrades ?? [];
  const wanted = listOf(itemGradeNums);
  if (!grades.length || (!itemGradeNum && !wanted.length)) return [{ goods, part }];
  return grades
    .map((grade, i) => ({ goods, grade, part: pieceOf(part, i, grades.length) }))
    .filter(({ grade }) => !wanted.length || wanted.includes(String(grade.itemGradeNum)));
}

/** Returns the goods of the report, with their parts of all sales. */
function goodsOf(asked: Asked): Selling[] {
  const { body, world } = asked;
  const wanted = Object.entries(GOODS_FILTERS).flatMap(([name, field]) => {
    const values = listOf(body[name]).filter(Boolean);
    return values.length ? [{ values, field }] : [];
  });
  return world.goods
    .map((goods) => ({ goods, part: partOfGoods(goods.itemNum) }))
    .filter(
      ({ goods }) =>
        isFound(goods, asked) && wanted.every(({ values, field }) => values.includes(String(goods[field]))),
    )
    .flatMap((selling) => byGrade(selling, body));
}

function goodsBy(asked: Asked, names: (goods: Goods, grade?: GoodsGrade) => Slice['names']): Slice[] {
  const slices = new Map<string, Slice & { parts: Part[] }>();
  for (const { goods, grade, part } of goodsOf(asked)) {
    const own = names(goods, grade);
    const key = JSON.stringify(own);
    const slice = slices.get(key) ?? { names: own, parts: [] };
    slice.parts.push(part);
    slices.set(key, slice);
  }
  return [...slices.values()];
}

/** Returns a row for each day of the longer period, so that the rows of both periods add up. */
const byDay =
  (field: string) =>
  ({ days, before }: Asked): Slice[] =>
    Array.from({ length: Math.max(days.length, before.length) }, (_, place) => ({
      names: { [field]: days[0]!.add(place, 'day').format('YYYYMMDD') },
      daysOf: (period) => period.slice(place, place + 1),
    }));

const monthsFrom = (start: Dayjs, day: Dayjs): number => (day.year() - start.year()) * 12 + day.month() - start.month();

/** Years have a row for each month. */
const byDayOrMonth =
  (field: string) =>
  (asked: Asked): Slice[] => {
    const { days } = asked;
    if (days.length <= 31) return byDay(field)(asked);
    return Array.from({ length: monthsFrom(days[0]!, days.at(-1)!) + 1 }, (_, place) => ({
      names: { [field]: days[0]!.add(place, 'month').format('YYYYMM') },
      daysOf: (period) => period.filter((day) => monthsFrom(period[0]!, day) === place),
    }));
  };

/** The times at which a product is sold every day. */
const SALES = ['00:00:00', '07:14:20', '12:41:55', '18:26:08'];

/** Returns the times of a day's sales until now. */
export const soldAt = (day: Dayjs): string[] => {
  const now = dayjs().format('YYYY-MM-DD HH:mm:ss');
  return SALES.map((time) => `${day.format('YYYY-MM-DD')} ${time}`).filter((time) => time <= now);
};

const bySale = (asked: Asked): Slice[] =>
  asked.branches.flatMap((branchNum) =>
    asked.days.flatMap((day, place) =>
      goodsOf(asked).flatMap(({ goods, grade, part }) =>
        soldAt(day).map((time, i, { length }) => ({
          names: {
            orderNo: `${branchNum}${day.format('YYMMDD')}${time.slice(11, 13)}${goods.itemNum}`,
            orderTime: time,
            itemPrice: grade?.itemGradeRegularPrice ?? goods.itemRegularPrice ?? 0,
            itemUnit: goods.itemUnit ?? '',
            itemGradeUnit: grade?.itemGradeUnit ?? null,
          },
          branches: [branchNum],
          daysOf: (period: Dayjs[]) => period.slice(place, place + 1),
          parts: [pieceOf(part, i, length)],
        })),
      ),
    ),
  );

/** The columns that divide a report into rows. The first requested one decides. */
const DIVISIONS: Record<string, (asked: Asked) => Slice[]> = {
  orderNo: bySale,
  bizday: byDay('bizday'),
  date: byDay('date'),
  shiftTableBizday: byDayOrMonth('shiftTableBizday'),
  orderDetailBizday: byDay('orderDetailBizday'),
  hour: () => hours.map((hour) => ({ names: { hour }, hour })),
  hourSpace: () => hours.map((hour) => ({ names: { hourSpace: `${twoDigits(hour)}-${twoDigits(hour + 1)}` }, hour })),
  branchNum: ({ branches, world }) =>
    world.branches
      .filter(({ branchNum }) => branches.includes(branchNum))
      .map(({ branchNum, branchName, branchCode, branchRegionNum }) => ({
        names: { branchNum, branchName, branchCode, branchRegionNum, outBranchName: `${branchCode}号店` },
        branches: [branchNum],
      })),
  itemNum: (asked) =>
    goodsBy(asked, ({ itemNum, itemName }, grade) => ({
      itemNum,
      itemName,
      itemEnName: '',
      itemFlagNum: templatesOf(asked.world)
        .filter(({ itemNums }) => itemNums.includes(itemNum))
        .map(({ itemFlagNum }) => itemFlagNum)
        .join(),
      itemGradeNum: grade?.itemGradeNum ?? null,
      itemGradeName: grade?.itemGradeName ?? null,
      itemGradeType: null,
    })),
  itemCategoryCode: (asked) =>
    goodsBy(asked, (goods) => {
      const { categoryCode, categoryName } = categoryOf(goods, asked);
      return { itemCategoryCode: categoryCode, itemCategoryName: categoryName, itemCategory: categoryName };
    }),
  categoryCode: (asked) =>
    goodsBy(asked, (goods) => {
      const { categoryCode, categoryName } = categoryOf(goods, asked);
      return { categoryCode, categoryName };
    }),
  department: (asked) => goodsBy(asked, ({ itemDepartment = '' }) => ({ department: itemDepartment })),
  itemDepartment: (asked) => goodsBy(asked, ({ itemDepartment = '' }) => ({ itemDepartment })),
  brand: (asked) => goodsBy(asked, ({ itemBrand = '' }) => ({ brand: itemBrand })),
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

type Labels = Readonly<Record<string, Record<string, Value>>>;

const byPart = (column: string, shares: Shares, labels: Labels) => (): Slice[] =>
  [...marksOf(shares)].map(([name, part]) => ({ names: { [column]: name, ...labels[name] }, parts: [part] }));

interface Declaration {
  /** Its columns, each calculated from the sales of a row or from their share in the `whole`. */
  figures: Record<string, (sales: Sales, whole: Sales) => number>;
  /** The figures with targets for shops. */
  goals?: readonly string[];
  /** Further fields of its query. */
  filters?: readonly string[];
  /** Filters the sales of a day. */
  narrow?: (sales: Sales, body: Body) => Sales;
  /** Further columns that divide the report, with the share of each value: `{ paymentPayBy: { 现金: 0.2, 微信: 0.8 } }`. */
  parts?: Record<string, Shares>;
  /** Further columns that describe such a value: `{ C001: { clientName: '李记餐饮' } }`. */
  labels?: Labels;
  /** The rights for figures, from `costRights`. Requests without them are refused. */
  rights?: Record<string, string>;
}

/** Returns the days of a period. With a time of day the last day ends there. */
function period(body: Body, mark: '' | '*') {
  const [start, end] = [body[`${mark}start`], body[`${mark}end`]] as [string?, string?];
  if (!start || !end) return { days: [], until: DAY };
  const from = dayjs(start.slice(0, 10));
  const length = dayjs(end.slice(0, 10)).diff(from, 'day') + 1;
  const until = body[`${mark}endTime`] as string | undefined;
  return {
    days: Array.from({ length }, (_, i) => from.add(i, 'day')),
    until: until ? minutesAt(dayjs(until)) : DAY,
  };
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
  parts: shares = {},
  labels = {},
  rights = {},
}: Declaration): Handler => {
  const own = Object.entries(shares).map(([column, values]) => [column, byPart(column, values, labels)] as const);
  const divisions = { ...Object.fromEntries(own), ...DIVISIONS };
  const labelled = new Set(Object.values(labels).flatMap((each) => Object.keys(each)));
  const names = [...Object.keys(shares), ...labelled, ...NAMES];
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

    const now = period(body, '');
    const before = period(body, '*');
    const branches = listOf(body.branchNums).map(Number);
    const asked: Asked = { body, world, days: now.days, before: before.days, branches };
    const passing = goodsOf(asked);
    const share = passing.reduce((sum, { part: [from, to] }) => sum + to - from, 0);
    const wholeParts = share < 0.999_999 ? passing.map(({ part }) => part) : undefined;

    const known = new Map<string, Sales>();
    const soldOn = (branchNum: number, day: Dayjs): Sales => {
      const key = `${branchNum} ${day.valueOf()}`;
      const sales = known.get(key) ?? (narrow ?? ((all) => all))(salesOf(branchNum, day), body);
      known.set(key, sales);
      return sales;
    };
    const sold = (slice: Slice, { days, until }: typeof now): Sales => {
      const { branches: own = branches, daysOf = (all) => all, hour, parts = wholeParts } = slice;
      const [from, to] =
        hour === undefined ? [0, until] : [Math.min(60 * hour, until), Math.min(60 * (hour + 1), until)];
      return salesTotal(
        own.flatMap((branchNum) =>
          daysOf(days).flatMap((day) => {
            const sales = soldOn(branchNum, day);
            const ofGoods = parts?.map((part) => partOf(sales, ...part)) ?? [sales];
            return to - from < DAY ? ofGoods.map((each) => between(each, from, to, day)) : ofGoods;
          }),
        ),
      );
    };

    const whole: Slice = { names: Object.fromEntries(names.map((name) => [name, null])) };
    const total = sold(whole, now);
    const totalBefore = sold(whole, before);
    const cells = (slice: Slice): Value[] => {
      const current = sold(slice, now);
      let earlier: Sales | undefined;
      const previous = (): Sales => {
        earlier ??= sold(slice, before);
        return earlier;
      };
      return wanted.map((name) => {
        if (name in slice.names) return slice.names[name]!;
        const of = figures[figureOf(name)];
        if (!of) return null;
        if (name in figures) return of(current, total);
        if (name.startsWith('*')) return of(previous(), totalBefore);
        if (name.endsWith('Ratio')) {
          const all = of(total, total);
          return all ? Math.round((of(current, total) / all) * 10_000) / 10_000 : 0;
        }
        const goal = goals.includes(figureOf(name)) ? of(previous(), totalBefore) * 1.05 : 0;
        return goal ? Math.round((of(current, total) / goal) * 10_000) / 100 : null;
      });
    };

    const division = Object.keys(divisions).find((name) => wanted.includes(name));
    const isFigure = wanted.map((name) => columns.includes(name));
    const rows = (division ? divisions[division]!(asked) : [{ names: {} }])
      .map(cells)
      .filter((row) => row.some((cell, i) => isFigure[i] && cell));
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
