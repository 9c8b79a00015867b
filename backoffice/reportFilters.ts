import dayjs, { type Dayjs } from 'dayjs';
import { isInTemplate, isLabelled } from './areas/goods';
import { templatesOf } from './areas/goodsQueries';
import type { Bill, BillLine } from './bill';
import { listed } from './documents';
import { daysBetween } from './periods';
import type { World } from './world';

export type Body = Record<string, unknown>;

export interface Asked {
  body: Body;
  world: World;
}

type Goods = World['goods'][number];

/** The digits that each level of the tree adds to the code of a category. */
const CODE_STEP = 2;

/**
 * Returns the category of a product for the report: its own, or the one above it at the requested level. Goods above
 * that level have none.
 */
export function categoryOf({ itemCategoryCode }: Goods, { body, world }: Asked) {
  const level = Number(body.deepIndex ?? body.categoryLevel ?? -1);
  const code = level < 0 ? itemCategoryCode : itemCategoryCode.slice(0, CODE_STEP * (level + 1));
  const category = world.categories.find(({ categoryCode }) => categoryCode === code);
  const isHigher = level >= 0 && code.length < CODE_STEP * (level + 1);
  return category && !isHigher ? category : { categoryCode: null, categoryName: null };
}

/** Whether a product is wanted, by the values that were sent. */
type GoodsFilter = (goods: Goods, values: readonly string[], asked: Asked) => boolean;

const by =
  (field: keyof Goods): GoodsFilter =>
  (goods, values) =>
    values.includes(String(goods[field]));

const byWords: GoodsFilter = ({ itemName, itemCode = '', itemBarcodes = '' }, [words = '']) =>
  [itemName, itemCode, itemBarcodes].some((text) => text.includes(words));

const byCategoryWords: GoodsFilter = (goods, [words = ''], asked) =>
  !!categoryOf(goods, asked).categoryName?.includes(words);

/** The filters of goods, which every report knows. */
export const GOODS_FILTERS: Record<string, GoodsFilter> = {
  itemNums: by('itemNum'),
  filterItemNum: by('itemNum'),
  categoryCodes: by('itemCategoryCode'),
  filterItemCategoryCodes: by('itemCategoryCode'),
  itemCategoryCodes: by('itemCategoryCode'),
  itemDepartments: by('itemDepartment'),
  departments: by('itemDepartment'),
  filterBrand: by('itemBrand'),
  filterSupplierNum: by('supplierNum'),
  filterDepartment: ({ itemDepartment = '' }, [words = '']) => itemDepartment.includes(words),
  filterItem: byWords,
  filterItemName: byWords,
  filterCategory: byCategoryWords,
  /** Finds categories where these are the rows. */
  filterItemAndCategory: (goods, words, asked) =>
    (asked.body.itemCategoryCode ? byCategoryWords : byWords)(goods, words, asked),
  /** Only goods above the level of the categories. */
  isTopLevel: (goods, _, asked) => categoryOf(goods, asked).categoryCode === null,
  appFlagNums: ({ itemNum }, nums, { world }) =>
    templatesOf(world).some(
      (template) => nums.includes(`${template.itemFlagNum}`) && template.itemNums.includes(itemNum),
    ),
  itemFlagNums: isInTemplate,
  /** Some reports have a column of this name. */
  itemFlagNum: (goods, nums) => nums.includes('VISIBLE') || isInTemplate(goods, nums),
  itemLabelNums: (goods, nums) => isLabelled(goods, nums.join()),
  /** Leaves out deleted goods. */
  delTag: ({ itemDelTag }, [isLeftOut]) => isLeftOut !== 'TRUE' || !itemDelTag,
};

/** Returns the goods that a report is about. */
export function askedGoods(asked: Asked): Goods[] {
  const filters = Object.entries(GOODS_FILTERS).flatMap(([name, isWanted]) => {
    // Searched words may hold a comma.
    const values = [asked.body[name] ?? []].flat().map(String).filter(Boolean);
    return values.length ? (goods: Goods) => isWanted(goods, values, asked) : [];
  });
  return asked.world.goods.filter((goods) => filters.every((isWanted) => isWanted(goods)));
}

/** Returns what finds the lines of the report, or undefined if it covers all. */
export function lineFilter(asked: Asked): ((line: Pick<BillLine, 'item' | 'grade'>) => boolean) | undefined {
  const found = askedGoods(asked);
  const grades = listed(asked.body.itemGradeNums);
  if (found.length === asked.world.goods.length && !grades.length) return undefined;
  const itemNums = new Set(found.map(({ itemNum }) => itemNum));
  return ({ item, grade }) =>
    itemNums.has(item.itemNum) && (!grades.length || !grade || grades.includes(String(grade.itemGradeNum)));
}

/** Returns whether a bill is wanted, or undefined if all are. */
type BillFilter = (body: Body) => ((bill: Bill) => boolean) | undefined;

/** Returns what leaves the wanted bills of a report, for `narrowBills`. */
export const onlyBills =
  (...filters: readonly BillFilter[]) =>
  (body: Body) => {
    const asked = filters.flatMap((filter) => filter(body) ?? []);
    return asked.length ? (bill: Bill) => (asked.every((isWanted) => isWanted(bill)) ? [bill] : []) : undefined;
  };

/** The days of a report. Its first one may begin at a time of day, and its last one may end at one. */
export interface Period {
  days: Dayjs[];
  since?: string;
  until?: string;
}

/** Returns the period of a report, or with "*" the compared one. */
export function periodOf({ body, world }: Asked, mark: '' | '*'): Period {
  const field = (name: string) => body[mark + name] as string | undefined;
  const [start, end] = [field('start'), field('end')];
  const days = start && end ? daysBetween(start, end) : [];
  const [since, until] = [field('startTime'), field('endTime')];
  // Today is compared up to the present time of day.
  const [today, now] = world.time().split(' ') as [string, string];
  const isToday = [body.start, body.end].every((date) => dayjs(String(date).slice(0, 10)).isSame(today, 'day'));
  const isCut = mark && String(body.compareType) === '2' && isToday;
  return { days, since, until: until ?? (isCut ? `${dayjs(start).format('YYYY-MM-DD')} ${now}` : undefined) };
}
