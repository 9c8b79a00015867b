/** What the browser runs to measure the offline catalogue; `bench/run.ts` prints what it answers. */
import { configureStore } from '@reduxjs/toolkit';
import { rootReducer, slices } from '#/app/rootReducer';
import { bindSession } from '#/services/session/session';
import { findScannedInCatalogue, searchItemsFromDb } from '#/trade/stock/count/catalogueQueries';
import { storageGoods } from '#/trade/stock/count/catalogueRows';
import { type CatalogueGoods, CODES, GOODS, rowOf } from '#/trade/stock/count/catalogueTables';
import { clearGoods, STORED_AT_ONCE, withCatalogue } from '#/trade/stock/count/database';
import { emptyCount } from '#/trade/stock/count/stockTaking';

const GOODS_COUNT = 100_000;

const goods = Array.from(
  { length: GOODS_COUNT },
  (_, i): CatalogueGoods => ({
    itemNum: i + 1,
    itemCode: String(100_000 + i),
    itemName: `福满红富士苹果${i}号精选礼盒装`,
    itemPinyin: `FMHFSPG${i}`,
    itemUnit: '个',
    itemTransferUnit: '箱',
    itemTransferRate: 12,
    itemSpec: '500g',
    itemType: 1,
    itemCategoryCode: String(i % 300),
    itemCostMode: '先进先出法',
    itemBars: [{ itemBarCode: String(6_900_000_000_000 + i * 7919) }],
  }),
);
const pages = Array.from({ length: GOODS_COUNT / STORED_AT_ONCE }, (_, i) =>
  goods.slice(i * STORED_AT_ONCE, (i + 1) * STORED_AT_ONCE),
);

async function timed(work: () => Promise<unknown>): Promise<number> {
  const started = performance.now();
  await work();
  return performance.now() - started;
}
const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

/** The rows alone, one JSON text a heap. */
const plainInsert = () =>
  withCatalogue(async ({ db, columns }) => {
    for (const page of pages) {
      const rows = JSON.stringify(page.map((each) => rowOf(each, columns, '')));
      await db.exec('BEGIN');
      await db.all(
        `INSERT OR REPLACE INTO ${GOODS} SELECT ${columns.map((_, i) => `json_extract(value, '$[${i}]')`).join(', ')} FROM json_each(?)`,
        [rows],
      );
      await db.exec('COMMIT');
    }
  });

async function measure() {
  const store = configureStore({
    reducer: rootReducer(slices),
    middleware: (usual) => usual({ serializableCheck: false, immutableCheck: false }),
  });
  bindSession(store as never);
  await clearGoods();
  const plain = await timed(plainInsert);
  await clearGoods();
  const stored = await timed(async () => {
    for (const page of pages) await storageGoods(page);
  });

  const codes = Array.from({ length: 60 }, (_, i) => String(6_900_000_000_000 + ((i * 1613) % GOODS_COUNT) * 7919));
  const scans: number[] = [];
  const lookups: number[] = [];
  for (const code of codes) {
    scans.push(await timed(() => findScannedInCatalogue(emptyCount, code, 'barcode')));
    lookups.push(
      await timed(() =>
        withCatalogue(({ db }) =>
          db.all(`SELECT * FROM ${GOODS} WHERE item_num IN (SELECT item_num FROM ${CODES} WHERE code = ?)`, [code]),
        ),
      ),
    );
  }
  const search = await timed(() => searchItemsFromDb('99999号'));
  return { plain, stored, scan: median(scans), lookup: median(lookups), search };
}

Object.assign(globalThis, { measure });
