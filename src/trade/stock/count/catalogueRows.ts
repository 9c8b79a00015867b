import type { GoodsGrade } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import {
  barcodesOf,
  type CatalogueColumn,
  type CatalogueGoods,
  CODES,
  GOODS,
  GRADES,
  gradeBarcodesOf,
  gradeTableColumns,
  putHeap,
  rowOf,
} from '#/trade/stock/count/catalogueTables';
import { changeCatalogue, withCatalogue } from '#/trade/stock/count/database';
import type { Database, Value } from '#/trade/stock/count/openDatabase';

/** Puts rows in one go; where one of them is refused, one by one. Answers the places of the refused ones. */
async function put(db: Database, table: string, columns: CatalogueColumn<never>[], rows: Value[][]): Promise<number[]> {
  try {
    await db.all(...putHeap(table, columns, rows));
    return [];
  } catch {
    // The database has undone the whole statement.
  }
  const refused: number[] = [];
  for (const [i, row] of rows.entries()) {
    try {
      await db.all(...putHeap(table, columns, [row]));
    } catch (error) {
      // A full disk isn't about this row: none of the others would arrive.
      if (/disk/.test(String(error))) throw error;
      refused.push(i);
    }
  }
  return refused;
}

/** Each code with its goods, as members of a JSON text: they reach the table faster than pairs do. */
const codesOf = (goods: CatalogueGoods): string[] =>
  [goods.itemCode ?? '', ...barcodesOf(goods), ...gradeBarcodesOf(goods)].flatMap((codes) =>
    codes
      ? String(codes)
          .split(',')
          .map((code) => `${JSON.stringify(code)}:${goods.itemNum}`)
      : [],
  );

const bookCode = () => getSession().user.bookCode;

/** Stores goods, and answers those that the database has refused. */
export const storageGoods = (goods: CatalogueGoods[]): Promise<CatalogueGoods[]> =>
  changeCatalogue(async ({ db, columns }) => {
    const book = bookCode();
    const rows = goods.map((each) => rowOf(each, columns, book));
    const refused = await put(db, GOODS, columns, rows);
    // Codes that a product no longer has stay behind: a lookup checks what it finds.
    const codes = goods.filter((_, i) => !refused.includes(i)).flatMap(codesOf);
    await db.all(`INSERT OR IGNORE INTO ${CODES} SELECT key, value FROM json_each(?)`, [`{${codes.join()}}`]);
    return refused.map((i) => goods[i]!);
  });

export const storageGradedGoods = (grades: GoodsGrade[]): Promise<GoodsGrade[]> =>
  changeCatalogue(async ({ db }) => {
    const book = bookCode();
    const rows = grades.map((grade) => rowOf(grade, gradeTableColumns, book));
    return (await put(db, GRADES, gradeTableColumns, rows)).map((i) => grades[i]!);
  });

const remove = (table: string, column: string, numbers: number[]): Promise<void> =>
  changeCatalogue(async ({ db }) => {
    await db.all(`DELETE FROM ${table} WHERE ${column} IN (SELECT value FROM json_each(?))`, [JSON.stringify(numbers)]);
  });
export const removeGoods = (goods: Pick<CatalogueGoods, 'itemNum'>[]) =>
  remove(
    GOODS,
    'item_num',
    goods.map(({ itemNum }) => itemNum),
  );
export const removeGradedGoods = (grades: Pick<GoodsGrade, 'itemGradeNum'>[]) =>
  remove(
    GRADES,
    'item_grade_num',
    grades.map(({ itemGradeNum }) => itemGradeNum),
  );

/** How many goods of the account set are here. */
export const getGoodsCount = (): Promise<number> =>
  withCatalogue(async ({ db }) => {
    const [row] = await db.all<{ count: number }>(`SELECT count(*) AS count FROM ${GOODS} WHERE item_book_code = ?`, [
      bookCode(),
    ]);
    return row!.count;
  });
