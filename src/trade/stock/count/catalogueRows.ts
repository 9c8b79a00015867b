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

/** Stores all rows with one statement, or one by one if that fails. Returns the indexes of the refused ones. */
async function put(db: Database, table: string, columns: CatalogueColumn<never>[], rows: Value[][]): Promise<number[]> {
  try {
    await db.all(...putHeap(table, columns, rows));
    return [];
  } catch {
    // The database has rolled back the whole statement, so the rows are stored one by one below.
  }
  const refused: number[] = [];
  for (const [i, row] of rows.entries()) {
    try {
      await db.all(...putHeap(table, columns, [row]));
    } catch (error) {
      // A full disk would refuse every other row, too.
      if (/disk/.test(String(error))) throw error;
      refused.push(i);
    }
  }
  return refused;
}

/** Returns each code with its product number, as members of a JSON object. SQLite reads them faster than pairs. */
const codesOf = (goods: CatalogueGoods): string[] =>
  [goods.itemCode ?? '', ...barcodesOf(goods), ...gradeBarcodesOf(goods)].flatMap((codes) =>
    codes
      ? String(codes)
          .split(',')
          .map((code) => `${JSON.stringify(code)}:${goods.itemNum}`)
      : [],
  );

const bookCode = () => getSession().user.bookCode;

/** Stores goods and returns those that the database refused. */
export const storageGoods = (goods: CatalogueGoods[]): Promise<CatalogueGoods[]> =>
  changeCatalogue(async ({ db, columns }) => {
    const book = bookCode();
    const rows = goods.map((each) => rowOf(each, columns, book));
    const refused = await put(db, GOODS, columns, rows);
    // Old codes of a product stay in the table, so a lookup checks that the found product still has the code.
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

/** Returns the number of stored goods of the account set. */
export const getGoodsCount = (): Promise<number> =>
  withCatalogue(async ({ db }) => {
    const [row] = await db.all<{ count: number }>(`SELECT count(*) AS count FROM ${GOODS} WHERE item_book_code = ?`, [
      bookCode(),
    ]);
    return row!.count;
  });
