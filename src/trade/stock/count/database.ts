import AsyncStorage from '@react-native-async-storage/async-storage';
import dayjs from 'dayjs';
import { jobQueue } from '#/services/platform/inTurn';
import { TooLate } from '#/services/platform/within';
import { downloadProduct } from '#/services/session/appActions';
import { hasFeature } from '#/services/session/features';
import { dispatch } from '#/services/session/session';
import {
  CODES,
  createTable,
  GOODS,
  GRADE_PRICE,
  GRADES,
  goodsColumns,
  gradeTableColumns,
  variantColumns,
} from '#/trade/stock/count/catalogueTables';
import { type Database, deleteDatabase, openDatabase } from '#/trade/stock/count/openDatabase';

const NAME = 'quorix';
/** A database without files, which ends with the app. */
const IN_MEMORY = ':memory:';

/** A storage key that exists while the goods table has an extra column. */
export const IS_DB_UPDATED = 'isDbUpdated';

/** Each transaction has a fixed cost, so goods are stored in groups of this size. */
export const STORED_AT_ONCE = 2000;

/**
 * SQLite's cache in kilobytes, enough for a hundred thousand goods. Reading them from the disk takes a second per
 * search.
 */
const MEMORY = 65_536;

type GoodsColumns = typeof goodsColumns;

interface Catalogue {
  db: Database;
  /** The columns that the goods table has on this device. */
  columns: GoodsColumns;
  /** Whether the database is stored in a file. */
  isKept: boolean;
}

const columnsWith = (variant?: string): GoodsColumns =>
  variant ? [...goodsColumns, variantColumns[variant]!] : goodsColumns;

/** Fills the table of codes from goods stored by an older version. Quoting keeps special characters in codes. */
const FILL_CODES = ['item_code', 'item_barcodes', 'item_grade_barcodes']
  .map(
    (column) => `INSERT OR IGNORE INTO ${CODES} SELECT code.value, goods.item_num FROM ${GOODS} goods,
      json_each('[' || replace(json_quote(goods.${column}), ',', '","') || ']') code WHERE code.value <> '';`,
  )
  .join('\n');

async function open(name: string, shape?: GoodsColumns): Promise<Catalogue> {
  const db = await openDatabase(name);
  try {
    return { db, columns: await prepare(db, shape), isKept: name !== IN_MEMORY };
  } catch (error) {
    await db.close().catch(() => {});
    throw error;
  }
}

/** Creates missing tables and returns the columns of the goods table. */
async function prepare(db: Database, shape = goodsColumns): Promise<GoodsColumns> {
  const [codes] = await db.all("SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?", [CODES]);
  await db.exec(`
    PRAGMA cache_size = -${MEMORY};
    DROP TABLE IF EXISTS stock_table_goods;
    ${createTable(GOODS, shape)}
    ${createTable(GRADES, gradeTableColumns)}
    CREATE TABLE IF NOT EXISTS ${CODES} (code TEXT NOT NULL, item_num INTEGER NOT NULL, PRIMARY KEY (code, item_num)) WITHOUT ROWID;
    ${codes ? '' : FILL_CODES}
  `);
  const gradeFields = await db.all<{ name: string }>(`PRAGMA table_info(${GRADES})`);
  if (!gradeFields.some(({ name }) => name === GRADE_PRICE))
    await db.exec(`ALTER TABLE ${GRADES} ADD COLUMN ${GRADE_PRICE} REAL`);
  const present = await db.all<{ name: string }>(`PRAGMA table_info(${GOODS})`);
  const variant = Object.keys(variantColumns).find((name) => present.some((column) => column.name === name));
  return columnsWith(variant);
}

let opened: Catalogue | undefined;

/** Whether the database is intact, still has its goods table and can store more. */
async function isUsable({ db }: Catalogue): Promise<boolean> {
  try {
    await db.exec(`CREATE TABLE probe AS SELECT zeroblob(1000000), count(*) FROM ${GOODS}; DROP TABLE probe;`);
    const [check] = await db.all<{ quick_check: string }>('PRAGMA quick_check(1)');
    return check?.quick_check === 'ok';
  } catch {
    return false;
  }
}

/** All work shares one connection, so it is queued. */
const enqueue = jobQueue();

export const withCatalogue = <Result>(work: (catalogue: Catalogue) => Promise<Result>): Promise<Result> =>
  enqueue(async () => {
    try {
      opened ??= await open(NAME);
      return await work(opened);
    } catch (error) {
      if (opened ? await isUsable(opened) : error instanceof TooLate) throw error;
    }
    // Keeps the goods in memory until the next start of the app, which creates a new file.
    const lost = opened;
    await lost?.db.close().catch(() => {});
    await deleteDatabase(NAME).catch(() => {});
    opened = await open(IN_MEMORY, lost?.columns);
    if (lost) dispatch(downloadProduct('download'));
    return work(opened);
  });

/** Runs changes in one transaction. */
export const changeCatalogue = <Result>(work: (catalogue: Catalogue) => Promise<Result>): Promise<Result> =>
  withCatalogue(async (open) => {
    await open.db.exec('BEGIN IMMEDIATE');
    try {
      const result = await work(open);
      await open.db.exec('COMMIT');
      return result;
    } catch (error) {
      await open.db.exec('ROLLBACK').catch(() => {});
      throw error;
    }
  });

/** Keeps the connection open, as the next mount needs it again. */
export const closeSQLite = async (): Promise<void> =>
  console.log('close database', dayjs().format('YYYY-MM-DD HH:mm:ss SSS'));

/** Replaces the goods table by an empty one with other columns. */
const rebuild = (variant?: string): Promise<void> =>
  withCatalogue(async (open) => {
    const columns = columnsWith(variant);
    await open.db.exec(`DROP TABLE IF EXISTS ${GOODS}; ${createTable(GOODS, columns)} DELETE FROM ${CODES};`);
    open.columns = columns;
  });
/** Rebuilds a catalogue that lacks departments. @public */
export const updateSQLite = () => rebuild('item_department');
/** Rebuilds a catalogue that lacks the ways of processing. @public */
export const updateForQZ = () => rebuild('item_method');
/** Rebuilds the catalogue for an older version of the app. @public */
export const downgradeSQLite = () => rebuild();

/** Rebuilding, downloading and clearing run one after the other. Reading doesn't wait for them. */
export const takeTurn = jobQueue();

/** Rebuilds the goods table if it lacks the columns that the account set needs. */
export const fitCatalogue = (bookCode: string): Promise<void> =>
  takeTurn(async () => {
    const variant = hasFeature('departmentCatalogue', bookCode)
      ? 'item_department'
      : hasFeature('directSaleCatalogue', bookCode)
        ? 'item_method'
        : undefined;
    const fits = await withCatalogue(async ({ columns }) => columns[goodsColumns.length]?.[0] === variant);
    if (!fits) await rebuild(variant);
    if (variant) await AsyncStorage.setItem(IS_DB_UPDATED, 'true');
    else await AsyncStorage.removeItem(IS_DB_UPDATED);
  });

/** Deletes all goods, grades and codes. */
export const clearGoods = (): Promise<void> =>
  changeCatalogue(({ db }) => db.exec(`DELETE FROM ${GOODS}; DELETE FROM ${GRADES}; DELETE FROM ${CODES};`));
