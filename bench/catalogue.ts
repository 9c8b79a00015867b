/** Runs in the browser and measures the offline catalogue. `bench/run.ts` prints the results. */
import { configureStore } from '@reduxjs/toolkit';
import { rootReducer, slices } from '#/app/rootReducer';
import { bindSession } from '#/services/session/session';
import { findScannedInCatalogue, searchItemsFromDb } from '#/trade/stock/count/catalogueQueries';
import { storageGoods } from '#/trade/stock/count/catalogueRows';
import { type CatalogueGoods, CODES, GOODS, rowOf } from '#/trade/stock/count/catalogueTables';
import { clearGoods, STORED_AT_ONCE, withCatalogue } from '#/trade/stock/count/database';
import { emptyCount } from '#/trade/stock/count/stockTaking';

const GOODS_COUNT = 100_000;

const BRANDS = ['福满', '晨光', '洁诺', '金穗', '云岭', '小林记', '海之味'];
const KINDS = [
  '红富士苹果',
  '纯牛奶',
  '洗衣液',
  '东北大米',
  '苏打饼干',
  '冷冻虾仁',
  '抽取式面巾纸',
  '矿泉水',
  '花生油',
];
const PACKS = ['散装', '500g', '250ml*12盒', '5kg袋装', '礼盒装', '家庭装3L'];
const UNITS = ['个', '箱', '公斤', '袋', '瓶'];
const COSTED = ['先进先出法', '加权平均法', '手工指定'];

/** Goods like those of a real archive: various names, codes and units, some with further barcodes. */
const goods = Array.from({ length: GOODS_COUNT }, (_, i): CatalogueGoods => {
  const one = (list: readonly string[], step: number) => list[Math.floor(i / step) % list.length]!;
  const itemUnit = one(UNITS, 3);
  const itemSpec = one(PACKS, 5);
  const bars = [6_900_000_000_000 + i * 7919, ...(i % 4 ? [] : [2_000_000 + i])];
  return {
    itemNum: i + 1,
    itemCode: String(i % 7 ? 100_000 + i : `0${i}`),
    itemName: `${one(BRANDS, 1)}${one(KINDS, 2)}${itemSpec}${i}号`,
    itemPinyin: `${'FCJYXH'[i % 6]}${'HCXDSL'[(i >> 3) % 6]}${i.toString(36).toUpperCase()}`,
    itemUnit,
    itemTransferUnit: i % 3 ? '箱' : itemUnit,
    itemTransferRate: i % 3 ? 6 + (i % 18) : 1,
    itemSpec,
    itemType: 1,
    itemCategoryCode: String(i % 300),
    itemCostMode: one(COSTED, 11),
    itemBars: bars.map((code) => ({ itemBarCode: String(code) })),
  };
});
const pages = Array.from({ length: GOODS_COUNT / STORED_AT_ONCE }, (_, i) =>
  goods.slice(i * STORED_AT_ONCE, (i + 1) * STORED_AT_ONCE),
);

async function timed(work: () => Promise<unknown>): Promise<number> {
  const started = performance.now();
  await work();
  return performance.now() - started;
}
const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

/** Measures two ways in turn. Each comes first equally often, as the second one profits from warm caches. */
async function compared(ways: Record<'ours' | 'plain', (round: number) => Promise<unknown>>, rounds: number) {
  const times = { ours: [] as number[], plain: [] as number[] };
  for (let round = 0; round < rounds; round++)
    for (const way of round % 2 ? (['plain', 'ours'] as const) : (['ours', 'plain'] as const))
      times[way].push(await timed(() => ways[way](round)));
  return [median(times.ours), median(times.plain)] as const;
}

/** Inserts the rows with one JSON text for each batch. */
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
  const [stored, plain] = await compared(
    {
      ours: async () => {
        await clearGoods();
        for (const page of pages) await storageGoods(page);
      },
      plain: async () => {
        await clearGoods();
        await plainInsert();
      },
    },
    4,
  );
  // The last round has stored the rows of our own way, which the lookups below need.
  const codeOf = (round: number) => String(6_900_000_000_000 + ((round * 1613) % GOODS_COUNT) * 7919);
  const [scan, lookup] = await compared(
    {
      ours: (round) => findScannedInCatalogue(emptyCount, codeOf(round), 'barcode'),
      plain: (round) =>
        withCatalogue(({ db }) =>
          db.all(`SELECT * FROM ${GOODS} WHERE item_num IN (SELECT item_num FROM ${CODES} WHERE code = ?)`, [
            codeOf(round),
          ]),
        ),
    },
    60,
  );
  const search = await timed(() => searchItemsFromDb('99999号'));
  return { plain, stored, scan, lookup, search };
}

Object.assign(globalThis, { measure });
