import { GRADED, gradeOver } from '#/services/goods/gradeOver';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { hasFeature } from '#/services/session/features';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { wordsIn } from '#/services/text/mentions';
import { CODES, GOODS, GRADES, gradeTableColumns, selected } from '#/trade/stock/count/catalogueTables';
import { withCatalogue } from '#/trade/stock/count/database';
import type { Value } from '#/trade/stock/count/openDatabase';
import type { StockTakingOrder } from '#/trade/stock/count/stockTaking';
import type { CountedGoods } from '#/trade/stock/count/stockTakingLines';

/** A product of the offline catalogue. Lists of codes are joined by ",". */
interface CatalogueRecord extends GoodsRecord {
  itemBarcodes: string;
  itemGradeBarcodes: string;
  itemNumFather: string;
  itemStatus: number;
  itemMethod?: string;
}

/** A part of an SQL statement with its values. */
interface Condition {
  sql: string;
  values: Value[];
}
const condition = (sql: string, ...values: Value[]): Condition => ({ sql, values });
/** Returns a condition for a list of values. They are passed as one parameter, so their number has no limit. */
const isIn = (column: string, values: (string | number)[]): Condition =>
  condition(`${column} IN (SELECT value FROM json_each(?))`, JSON.stringify(values));
/** Matches one code in a column of codes joined by ",". */
const holds = (column: string): string => `instr(',' || ${column} || ',', ',' || ? || ',') > 0`;

type LeftOutOfCatalogue = 'filterSleep' | 'filterStockCease' | 'filterSaleCease' | 'filterEliminative';
const FILTERS: Record<LeftOutOfCatalogue, string> = {
  filterSleep: 'item_status <> 1',
  filterStockCease: 'item_stock_cease_flag <> 1',
  filterSaleCease: 'item_sale_cease_flag <> 1',
  filterEliminative: 'item_eliminative_flag <> 1',
};
const filtered = (filter: LeftOutOfCatalogue[] = []): Condition[] => filter.map((name) => condition(FILTERS[name]));

const ownBook = (): Condition => condition('item_book_code = ?', getSession().user.bookCode);

const DIRECT_SALE = '直销';

/** The fields of an order that select its goods. */
export type CountedOrder = Pick<
  StockTakingOrder,
  'checkOrderScope' | 'category' | 'checkOrderExtendParam' | 'checkOrderMissionFid' | 'itemNums'
>;

/** Returns the conditions for the goods of an order. */
function scope(order: CountedOrder): Condition[] {
  const { checkOrderScope, category, checkOrderExtendParam, checkOrderMissionFid, itemNums } = order;
  const conditions = [ownBook()];
  if (checkOrderScope === '类别盘点' && category?.length)
    conditions.push(
      isIn(
        'item_category_code',
        category.map(({ categoryCode }) => categoryCode),
      ),
    );
  if (checkOrderScope === '部门盘点' && checkOrderExtendParam.itemCategoryCodes)
    conditions.push(isIn('item_department', checkOrderExtendParam.itemCategoryCodes));
  if (checkOrderScope === '直销盘点') conditions.push(condition('item_method = ?', DIRECT_SALE));
  else if (hasFeature('directSaleCatalogue')) conditions.push(condition('item_method <> ?', DIRECT_SALE));
  if (checkOrderMissionFid && itemNums.length > 0) conditions.push(isIn('item_num', itemNums));
  return conditions;
}

/** Escapes the wildcards of LIKE, so that typed text is searched literally. */
const anywhere = (text: string): string => `%${text.replace(/[\\%_]/g, '\\$&')}%`;
/** Asks for all words of a search text. */
const matching = (keywords: string): Condition[] =>
  wordsIn(keywords).map((word) =>
    condition(
      `(${['item_name', 'item_pinyin', 'item_code', 'item_barcodes'].map((column) => `${column} LIKE ? ESCAPE '\\'`).join(' OR ')})`,
      ...[word, word.toUpperCase(), word, word].map(anywhere),
    ),
  );

interface Page {
  limit: number;
  offset: number;
}

const find = (conditions: Condition[], page?: Page): Promise<CatalogueRecord[]> =>
  withCatalogue(({ db, columns }) =>
    db.all(
      `SELECT ${selected(columns)} FROM ${GOODS} WHERE ${conditions.map(({ sql }) => sql).join(' AND ')}
       ORDER BY item_num ${page ? 'LIMIT ? OFFSET ?' : ''}`,
      [...conditions.flatMap(({ values }) => values), ...(page ? [page.limit, page.offset] : [])],
    ),
  );

const pageOf = (page: number, size: number): Page => ({ limit: size, offset: (page - 1) * size });

interface GoodsQuery extends Partial<Page> {
  /** Codes joined by ",". */
  categoryCode?: string;
  keywords?: string;
  filter?: LeftOutOfCatalogue[];
}

/** Returns a page of the goods of an order. */
export const getGoodsFromDb = (
  counted: CountedOrder,
  { categoryCode, keywords = '', filter, limit = 10, offset = 0 }: GoodsQuery = {},
) =>
  find(
    [
      ...scope(counted),
      ...(categoryCode ? [isIn('item_category_code', categoryCode.split(','))] : []),
      ...matching(keywords),
      ...filtered(filter),
    ],
    { limit, offset },
  );

/** Reads a page of the goods in these categories. @public */
export const getItemsFromDb = (categoryCodes: string, page = 1, size = 10) =>
  find([ownBook(), isIn('item_category_code', categoryCodes.split(','))], pageOf(page, size));
/** Reads a page of the goods that match these words. @public */
export const searchItemsFromDb = (keywords: string, page = 1, size = 10) =>
  find([ownBook(), ...matching(keywords)], pageOf(page, size));
/** Finds the goods of a code. @public */
export const getItemByCode = (code: string) =>
  find([ownBook(), condition('item_code = ? COLLATE NOCASE', code)], { limit: 1, offset: 0 });
export const findInCatalogue = (itemNum: number | string) =>
  find([condition('item_num = ?', Number(itemNum))], { limit: 1, offset: 0 });

const findGrades = (where: Condition, more = ''): Promise<GoodsGrade[]> =>
  withCatalogue(({ db }) =>
    db.all(`SELECT ${selected(gradeTableColumns)} FROM ${GRADES} WHERE ${where.sql} ${more}`, where.values),
  );
/** Finds a grade by its number. @public */
export const getItemByItemGradedNum = (gradeNum: number) =>
  findGrades(condition('item_grade_num = ?', gradeNum), 'LIMIT 1');

/** Returns the grade with this code, or undefined if the device doesn't have it. */
export async function findGrade(itemCode: string): Promise<GoodsGrade | undefined> {
  const [grade] = await findGrades(
    condition('item_grade_code = ? AND item_book_code = ?', itemCode, getSession().user.bookCode),
    'LIMIT 1',
  );
  return grade;
}

// Scans

const COMPONENT = 9;

type Component = CountedGoods & { itemNumFather?: string };

/** Returns the number of the product to count. Branches count kits, and centres every product as it is. */
export const countedNum = ({ itemNum, itemType, itemNumFather }: Component): number =>
  itemType === COMPONENT && !getSession().user.branchRdc ? Number(itemNumFather) : itemNum;

/** Returns the kit in place of a component, where kits are counted. */
export async function kitFor(goods: Component): Promise<CountedGoods> {
  const itemNum = countedNum(goods);
  if (itemNum === goods.itemNum) return goods;
  const [kit] = itemNum ? await findInCatalogue(itemNum) : [];
  if (!kit)
    throw new Error($t({ defaultMessage: '成分商品{itemName}找不到匹配制单组合商品' }, { itemName: goods.itemName }));
  return kit;
}

/** Supermarkets count graded goods by the scanned grade. */
async function gradeFor(goods: CatalogueRecord, code: string): Promise<CountedGoods[]> {
  const isGradeCode = goods.itemGradeBarcodes.split(',').includes(code) && goods.itemBarcodes !== code;
  if (!isGradeCode) return [goods];
  const { bookCode } = getSession().user;
  const grades = await findGrades(condition('trim(item_grade_barcode) = ? AND item_book_code = ?', code, bookCode));
  const grade = grades.find(({ itemNum }) => itemNum === goods.itemNum);
  return grade
    ? [
        gradeOver(goods, {
          ...grade,
          itemGradePointActived: !!grade.itemGradePointActived,
          itemGradeWeightFlag: !!grade.itemGradeWeightFlag,
          itemGradeChangePriceFlag: !!grade.itemGradeChangePriceFlag,
        }),
      ]
    : [];
}

/** Returns the goods of a scanned or typed code. "barcode" searches barcodes and codes, "code" only codes. */
export async function findScannedInCatalogue(
  counted: CountedOrder,
  code: string,
  mode: 'barcode' | 'code',
  { filter }: { filter?: LeftOutOfCatalogue[] } = {},
): Promise<CountedGoods[]> {
  const columns = mode === 'barcode' ? ['item_barcodes', 'item_grade_barcodes', 'item_code'] : ['item_code'];
  const found = await find([
    condition(`item_num IN (SELECT item_num FROM ${CODES} WHERE code = ?)`, code),
    condition(`(${columns.map(holds).join(' OR ')})`, ...columns.map(() => code)),
    ...scope(counted),
    ...filtered(filter),
  ]);
  const meant = await Promise.all(
    found.map(async (goods) =>
      isSupermarket() && goods.itemType === GRADED ? gradeFor(goods, code) : [await kitFor(goods)],
    ),
  );
  return meant.flat();
}
