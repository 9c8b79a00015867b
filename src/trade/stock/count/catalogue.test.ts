import AsyncStorage from '@react-native-async-storage/async-storage';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { features } from '#/services/session/features';
import type { User } from '#/services/session/user';
import {
  type CountedOrder,
  findScannedInCatalogue,
  getGoodsFromDb,
  getItemByCode,
  searchItemsFromDb,
} from '#/trade/stock/count/catalogueQueries';
import {
  getGoodsCount,
  removeGoods,
  removeGradedGoods,
  storageGoods,
  storageGradedGoods,
} from '#/trade/stock/count/catalogueRows';
import { type CatalogueGoods, CODES, GOODS } from '#/trade/stock/count/catalogueTables';
import { clearGoods, fitCatalogue, IS_DB_UPDATED, withCatalogue } from '#/trade/stock/count/database';
import { labelCount } from '#/trade/stock/count/labelCount';
import type { Database } from '#/trade/stock/count/openDatabase';
import { emptyCount } from '#/trade/stock/count/stockTaking';
import { bindPlainSession } from '#test/wire';

let counted: CountedOrder;
function signIn(user: Partial<User> = {}, order: object = {}, itemNums: number[] = []): void {
  bindPlainSession({ user: { bookCode: '1', branchRdc: true, ...user } });
  counted = { ...emptyCount, ...order, itemNums };
}
const listed = (query: Parameters<typeof getGoodsFromDb>[1] = {}) => getGoodsFromDb(counted, query);
const scanned = (code: string, mode: 'barcode' | 'code' = 'barcode') => findScannedInCatalogue(counted, code, mode);

const goods = (itemNum: number, itemName: string, more: Partial<CatalogueGoods> = {}): CatalogueGoods => ({
  itemNum,
  itemName,
  itemCode: `C${itemNum}`,
  itemUnit: '个',
  ...more,
});
const bars = (...codes: string[]) => ({ itemBars: codes.map((itemBarCode) => ({ itemBarCode })) });
const names = (found: { itemName: string }[]) => found.map(({ itemName }) => itemName);

beforeEach(async () => {
  signIn();
  await clearGoods();
  await fitCatalogue('1');
});

test('stores goods with their defaults, replaces them by their number, and answers the refused', async () => {
  const broken = { itemName: '没有编号', itemCode: 'X', itemUnit: '个' } as CatalogueGoods;
  expect(
    await storageGoods([goods(2, '梨', { itemTransferRate: 2.5 }), broken, goods(1, '苹果', bars('69', '70'))]),
  ).toEqual([broken]);
  await storageGoods([goods(1, '红苹果', bars('70'))]);
  expect(await getGoodsCount()).toBe(2);
  expect(await listed()).toMatchObject([
    { itemName: '红苹果', itemBarcodes: '70', itemType: '', itemTransferRate: 1, itemCategoryCode: '' },
    { itemName: '梨', itemTransferRate: 2.5 },
  ]);
  // The old code of the goods no longer finds them.
  expect(await scanned('69')).toEqual([]);
  await removeGoods([{ itemNum: 1 }]);
  expect(await scanned('70')).toEqual([]);

  signIn({ bookCode: '2' });
  expect([await getGoodsCount(), await listed()]).toEqual([0, []]);
});

test.each<[string, (db: Database) => Promise<void>]>([
  ['emptied', (db) => db.exec(`DROP TABLE ${GOODS}; DROP TABLE ${CODES};`)],
  ['closed', (db) => db.close()],
])('a catalogue that the browser has %s begins anew in the shape that it had', async (_, end) => {
  const [bookCode] = features.departmentCatalogue;
  await fitCatalogue(bookCode!);
  await storageGoods([goods(1, '苹果')]);
  await withCatalogue(({ db }) => end(db));
  expect(await getGoodsCount()).toBe(0);
  await withCatalogue(({ db }) => end(db));
  expect(await storageGoods([goods(1, '苹果', { itemDepartment: '生鲜' })])).toEqual([]);
  expect(await listed()).toMatchObject([{ itemName: '苹果', itemDepartment: '生鲜' }]);
});

test('goods for which the disk has no room lie in memory', async () => {
  await storageGoods([goods(1, '苹果')]);
  await withCatalogue(({ db }) => db.exec('PRAGMA max_page_count = 1'));
  const many = Array.from({ length: 2000 }, (_, i) => goods(i + 2, '梨'));
  expect(await storageGoods(many)).toEqual([]);
  expect([await getGoodsCount(), await withCatalogue(async ({ isKept }) => isKept)]).toEqual([2000, false]);
});

test('barcodes of any kind leave the other goods of their page alone', async () => {
  const odd = [null, { itemBarCode: 690 }, { itemBarCode: null }, { itemBarCode: '"\\' }, {}];
  expect(await storageGoods([goods(1, '苹果', { itemBars: odd as never }), goods(2, '梨')])).toEqual([]);
  expect(await getGoodsCount()).toBe(2);
  expect(names(await scanned('690'))).toEqual(['苹果']);
});

test('words are looked for as they stand', async () => {
  await storageGoods([
    goods(1, '苹果100%汁', { itemPinyin: 'PGZ' }),
    goods(2, '苹果1000'),
    goods(3, 'a_b'),
    goods(4, 'acb'),
  ]);
  expect(names(await searchItemsFromDb('100%'))).toEqual(['苹果100%汁']);
  expect(names(await searchItemsFromDb('a_b'))).toEqual(['a_b']);
  expect(names(await searchItemsFromDb('pgz'))).toEqual(['苹果100%汁']);
  expect(names(await searchItemsFromDb('汁 苹果'))).toEqual(['苹果100%汁']);
  expect(names(await getItemByCode('c2'))).toEqual(['苹果1000']);
});

test('an order finds only the goods that it counts', async () => {
  await storageGoods([
    goods(1, '苹果', { itemCategoryCode: 'A', ...bars('1') }),
    goods(2, '休眠', { itemCategoryCode: 'A', itemStatus: 1, ...bars('1') }),
    goods(3, '牛奶', { itemCategoryCode: 'B', ...bars('1') }),
  ]);
  const many = Array.from({ length: 2000 }, (_, i) => ({ categoryCode: `X${i}` }));
  signIn({}, { checkOrderScope: '类别盘点', category: [{ categoryCode: 'A' }, ...many] });
  expect(names(await listed({ filter: ['filterSleep'] }))).toEqual(['苹果']);
  expect(names(await scanned('1'))).toEqual(['苹果', '休眠']);
  signIn({}, { checkOrderMissionFid: 'M' }, [3]);
  expect(names(await scanned('1'))).toEqual(['牛奶']);
  signIn({}, { checkOrderMissionFid: 'M' });
  expect(names(await listed({ categoryCode: 'A,B', limit: 2, offset: 1 }))).toEqual(['休眠', '牛奶']);
});

test('a scan gives a kit for its component and a grade for its own code', async () => {
  const grade = {
    itemGradeNum: 7,
    itemNum: 1,
    itemGradeName: '大苹果',
    itemGradeCode: 'G7',
    itemGradeBarcode: '77',
    itemGradeUnit: '箱',
    itemGradeRate: 20,
  };
  await storageGoods([
    goods(1, '苹果', {
      itemType: 10,
      ...bars('10'),
      posItemGrades: [grade, { ...grade, itemGradeNum: 8, itemGradeBarcode: '88' }],
    }),
    goods(2, '果肉', { itemType: 9, itemNumFather: 3, ...bars('20') }),
    goods(3, '果篮'),
    goods(4, '孤儿', { itemType: 9, itemNumFather: 99, ...bars('40') }),
    goods(5, '散件', { itemType: 9, ...bars('50') }),
  ]);
  await storageGradedGoods([grade]);
  signIn({ branchProduct: LICENSE_SUPERMARKET, branchRdc: false });
  expect(await scanned('77')).toMatchObject([
    { itemName: '大苹果', itemGradeNum: 7, itemUseUnit: '箱', itemInventoryRate: 20 },
  ]);
  expect(names(await scanned('10'))).toEqual(['苹果']);
  expect(await scanned('88')).toEqual([]);
  expect(await scanned('77', 'code')).toEqual([]);
  expect(names(await scanned('20'))).toEqual(['果篮']);
  await expect(scanned('40')).rejects.toThrow('成分商品孤儿找不到匹配制单组合商品');
  await expect(scanned('50')).rejects.toThrow('成分商品散件找不到匹配制单组合商品');
  signIn({ branchProduct: LICENSE_SUPERMARKET });
  expect(names(await scanned('20'))).toEqual(['果肉']);
  await removeGradedGoods([grade]);
  expect(await scanned('77')).toEqual([]);
});

test('a scale label with the money of a grade is counted by the price of the grade', async () => {
  const barcodeParams = { preBarcode: '20', chooseBarType: 1, lengthOfMoney: 5, precisionOfMoney: 2 };
  bindPlainSession({ user: { bookCode: '1' }, setting: { barcodeParams } });
  const grade = { itemGradeNum: 7, itemNum: 1, itemGradeName: '大苹果', itemGradeCode: 'G7' };
  // A bag of 2 kilograms costs 10, and is counted in kilograms.
  await storageGradedGoods([{ ...grade, itemGradeRegularPrice: 10, itemGradeUnit: '袋', itemGradeRate: 2 }]);
  const kilograms = { itemUnit: '公斤', itemUseUnit: '公斤', itemUseRate: 1 };
  const line = { itemNum: 1, itemName: '大苹果', itemCode: 'G7', itemGradeNum: 7, ...kilograms };
  expect(await labelCount('2000001012345', line)).toEqual({ itemQty: 2.468, itemUseQty: 2.468 });
});

test('the table gets the columns of the account set, whatever the device remembers', async () => {
  const columns = () => withCatalogue(async (open) => open.columns.length);
  await AsyncStorage.setItem(IS_DB_UPDATED, 'true');
  await storageGoods([goods(1, '苹果')]);
  await fitCatalogue('1');
  expect([await columns(), await getGoodsCount(), await AsyncStorage.getItem(IS_DB_UPDATED)]).toEqual([26, 1, null]);

  await fitCatalogue('4344');
  signIn(
    { bookCode: '4344' },
    { checkOrderScope: '部门盘点', checkOrderExtendParam: { itemCategoryCodes: ['生鲜部'] } },
  );
  expect([await columns(), await getGoodsCount()]).toEqual([27, 0]);
  await storageGoods([goods(1, '苹果', { itemDepartment: '生鲜部' }), goods(2, '牛奶')]);
  expect(names(await listed())).toEqual(['苹果']);

  // Changes directly from one kind of extra column to the other.
  await fitCatalogue('4301');
  signIn({ bookCode: '4301' });
  await storageGoods([goods(1, '苹果', { itemMethod: '直销' }), goods(2, '牛奶')]);
  expect(names(await listed())).toEqual(['牛奶']);
  signIn({ bookCode: '4301' }, { checkOrderScope: '直销盘点' });
  expect(names(await listed())).toEqual(['苹果']);
});
