import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import type { Value } from '#/trade/stock/count/openDatabase';

/** A product record as the download of the catalogue returns it. */
export interface CatalogueGoods extends GoodsRecord {
  itemBars?: { itemBarCode: string }[];
  itemNumFather?: number | string;
  itemStatus?: number;
  itemStockCeaseFlag?: number | boolean;
  itemEliminativeFlag?: number | boolean;
  itemMethod?: string;
  /** Whether the back office has deleted the product. */
  itemDelTag?: boolean;
  /** The total number of matching goods, only in the first record. */
  count?: number;
}

/** Returns barcodes as texts. The back office also sends numbers, empty entries, and blanks around a barcode. */
const texts = (codes: unknown[]): string[] => codes.flatMap((code) => String(code ?? '').trim() || []);
export const barcodesOf = ({ itemBars }: CatalogueGoods): string[] =>
  texts((itemBars ?? []).map((bar) => bar?.itemBarCode));
export const gradeBarcodesOf = ({ posItemGrades }: CatalogueGoods): string[] =>
  texts((posItemGrades ?? []).map((grade) => grade?.itemGradeBarcode));

type Plain = string | number | boolean | undefined | null;
export type CatalogueColumn<Item> = [name: string, declaration: string, read: (item: Item) => Plain];

const TEXT = "TEXT NOT NULL DEFAULT ''";
const KEY = "INTEGER PRIMARY KEY NOT NULL DEFAULT ''";
/** SQLite gives a row without a key a number of its own. A text as key makes SQLite refuse the row. */
const NO_KEY = 'none';
const ONE = 'INTEGER NOT NULL DEFAULT 1';
const ZERO = 'INTEGER NOT NULL DEFAULT 0';

/** The column of the account set, which isn't part of a product record. */
const ownBook = 'item_book_code';

/** The columns of the goods table. The values of a row have the same order. */
export const goodsColumns: CatalogueColumn<CatalogueGoods>[] = [
  ['item_num', KEY, ({ itemNum }) => itemNum ?? NO_KEY],
  ['item_code', TEXT, ({ itemCode }) => itemCode || ''],
  ['item_lot_number', TEXT, () => ''],
  ['item_name', TEXT, ({ itemName }) => itemName || ''],
  ['item_barcodes', TEXT, (goods) => barcodesOf(goods).join()],
  ['item_pinyin', TEXT, ({ itemPinyin }) => itemPinyin || ''],
  ['item_unit', TEXT, ({ itemUnit }) => itemUnit || ''],
  ['item_transfer_unit', TEXT, ({ itemTransferUnit }) => itemTransferUnit || ''],
  ['item_purchase_unit', TEXT, ({ itemPurchaseUnit }) => itemPurchaseUnit || ''],
  ['item_inventory_unit', TEXT, ({ itemInventoryUnit }) => itemInventoryUnit || ''],
  ['item_assist_unit', TEXT, ({ itemAssistUnit }) => itemAssistUnit || ''],
  ['item_num_father', TEXT, ({ itemNumFather }) => (itemNumFather ? String(itemNumFather) : '')],
  ['item_spec', TEXT, ({ itemSpec }) => itemSpec || ''],
  ['item_type', ONE, ({ itemType }) => itemType ?? ''],
  ['item_grade_barcodes', TEXT, (goods) => gradeBarcodesOf(goods).join()],
  ['item_transfer_rate', ONE, ({ itemTransferRate }) => itemTransferRate || 1],
  ['item_purchase_rate', ONE, ({ itemPurchaseRate }) => itemPurchaseRate || 1],
  ['item_inventory_rate', ONE, ({ itemInventoryRate }) => itemInventoryRate || 1],
  ['item_assist_rate', ONE, ({ itemAssistRate }) => itemAssistRate || 1],
  ['item_category_code', TEXT, ({ itemCategoryCode }) => itemCategoryCode],
  ['item_cost_mode', TEXT, ({ itemCostMode }) => itemCostMode],
  [ownBook, TEXT, () => ''],
  ['item_status', ZERO, ({ itemStatus }) => itemStatus || 0],
  ['item_stock_cease_flag', ZERO, ({ itemStockCeaseFlag }) => itemStockCeaseFlag || 0],
  ['item_sale_cease_flag', ZERO, ({ itemSaleCeaseFlag }) => itemSaleCeaseFlag || 0],
  ['item_eliminative_flag', ZERO, ({ itemEliminativeFlag }) => itemEliminativeFlag || 0],
];

/** Extra columns for account sets that count by department or separate goods of direct sale. */
export const variantColumns: Record<string, CatalogueColumn<CatalogueGoods>> = {
  item_department: ['item_department', TEXT, ({ itemDepartment }) => itemDepartment],
  item_method: ['item_method', TEXT, ({ itemMethod }) => itemMethod],
};

/** Added later, so older tables on devices lack this column. */
export const GRADE_PRICE = 'item_grade_regular_price';

export const gradeTableColumns: CatalogueColumn<
  GoodsGrade & { itemGradeDiscounted?: boolean; itemGradePackageActived?: boolean }
>[] = [
  ['item_grade_num', KEY, ({ itemGradeNum }) => itemGradeNum ?? NO_KEY],
  ['item_num', "INTEGER NOT NULL DEFAULT ''", ({ itemNum }) => itemNum],
  ['item_grade_code', TEXT, ({ itemGradeCode }) => itemGradeCode],
  ['item_grade_barcode', TEXT, ({ itemGradeBarcode }) => itemGradeBarcode],
  ['item_grade_name', TEXT, ({ itemGradeName }) => itemGradeName],
  ['item_grade_type', ONE, ({ itemGradeType }) => itemGradeType],
  ['item_grade_discounted', ZERO, ({ itemGradeDiscounted }) => !!itemGradeDiscounted],
  ['item_grade_pinyin', TEXT, ({ itemGradePinyin }) => itemGradePinyin],
  ['item_grade_rate', ONE, ({ itemGradeRate }) => itemGradeRate || 1],
  ['item_grade_spec', TEXT, ({ itemGradeSpec }) => itemGradeSpec],
  ['item_grade_unit', TEXT, ({ itemGradeUnit }) => itemGradeUnit],
  ['item_grade_weight_flag', ZERO, ({ itemGradeWeightFlag }) => !!itemGradeWeightFlag],
  ['item_grade_change_price_flag', ZERO, ({ itemGradeChangePriceFlag }) => !!itemGradeChangePriceFlag],
  ['item_grade_package_actived', ZERO, ({ itemGradePackageActived }) => !!itemGradePackageActived],
  ['item_grade_point_actived', ZERO, ({ itemGradePointActived }) => !!itemGradePointActived],
  [ownBook, TEXT, () => ''],
  [GRADE_PRICE, 'REAL', ({ itemGradeRegularPrice }) => itemGradeRegularPrice],
];

export const GOODS = 'stock_taking_goods_1';
export const GRADES = 'stock_table_new_graded_goods';
/** The table with each single code of the goods, which makes scans fast. */
export const CODES = 'stock_taking_codes';

export const createTable = (table: string, columns: CatalogueColumn<never>[]): string =>
  `CREATE TABLE IF NOT EXISTS ${table} (${columns.map(([name, declaration]) => `${name} ${declaration}`).join(', ')});`;

/**
 * Returns a statement that stores many rows, passed as one JSON text. An absent value becomes the column's default. A
 * column with the same value in every row, such as an unused flag, is passed once, as reading the text takes longer
 * than storing a row.
 */
export function putHeap(
  table: string,
  columns: CatalogueColumn<never>[],
  rows: Value[][],
): [statement: string, values: Value[]] {
  const [first = []] = rows;
  const varying = columns.flatMap((_, i) => (rows.every((row) => row[i] === first[i]) ? [] : i));
  const shared = first.filter((_, i) => !varying.includes(i));
  const cells = columns.map((_, i) => (varying.includes(i) ? `json_extract(value, '$[${varying.indexOf(i)}]')` : '?'));
  const text = JSON.stringify(rows.map((row) => varying.map((i) => row[i])));
  return [
    `INSERT OR REPLACE INTO ${table} (${columns.map(([name]) => name).join(', ')})
     SELECT ${cells.join(', ')} FROM json_each(?)`,
    [...shared, text],
  ];
}

export const rowOf = <Item>(item: Item, columns: CatalogueColumn<Item>[], bookCode: string): Value[] =>
  columns.map(([name, , read]) => {
    if (name === ownBook) return bookCode;
    const value = read(item);
    return typeof value === 'boolean' ? Number(value) : (value ?? null);
  });

/** Returns the name that the app uses for a column: `item_num` becomes `itemNum`. */
const toCamelCase = (name: string): string => name.replace(/_(.?)/g, (_, letter: string) => letter.toUpperCase());

/** Returns the columns for a SELECT, under the names that the app uses. */
export const selected = (columns: CatalogueColumn<never>[]): string =>
  columns.map(([name]) => `${name} AS ${toCamelCase(name)}`).join(', ');
