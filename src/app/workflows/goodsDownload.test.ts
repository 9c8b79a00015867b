import AsyncStorage from '@react-native-async-storage/async-storage';
import { waitFor } from '@testing-library/react';
import { createAppStore } from '#/app/appStore';
import { LAST_EDIT_TIME, REFUSED } from '#/app/workflows/stockTaking';
import { Modal } from '#/components/overlay/Modal';
import { getStorehouses } from '#/services/branch/branches';
import { hasNetwork } from '#/services/http/network';
import { STOCK_TAKING_DRAFTS } from '#/services/platform/appConstants';
import { appActive, appHide, downloadProduct, LogoutReason, logout } from '#/services/session/appActions';
import { features } from '#/services/session/features';
import { bindSession } from '#/services/session/session';
import { setUser, userSlice } from '#/services/session/user';
import { getGoodsCount } from '#/trade/stock/count/catalogueRows';
import { getCataloguePage, getItemsCount } from '#/trade/stock/count/catalogueService';
import { type CatalogueGoods, GOODS } from '#/trade/stock/count/catalogueTables';
import { clearGoods, fitCatalogue, takeTurn, withCatalogue } from '#/trade/stock/count/database';
import { type StockTakingLine, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { turnsPass } from '#test/turns';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn(), sentryLog: jest.fn() }));
jest.mock('#/components/overlay/Modal', () => ({ Modal: { error: jest.fn() } }));
jest.mock('#/services/navigation/rootNavigation', () => ({ reset: jest.fn(), followPlace: jest.fn() }));
jest.mock('#/services/http/network', () => ({ hasNetwork: jest.fn(async () => true) }));
jest.mock('#/services/platform/delay', () => ({ delay: async () => {} }));
jest.mock('#/services/branch/branches', () => ({ getStorehouses: jest.fn(async () => []) }));
jest.mock('#/services/goods/goodsService', () => ({ getCategoryRecords: async () => [] }));
jest.mock('#/trade/stock/count/catalogueService', () => ({ getCataloguePage: jest.fn(), getItemsCount: jest.fn() }));

const goods = (itemNum: number, more: Partial<CatalogueGoods> = {}): CatalogueGoods => ({
  itemNum,
  itemName: '苹果',
  itemCode: '',
  itemUnit: '个',
  ...more,
});

/** The goods of the back office, and the page at which the connection breaks. */
let shelf: CatalogueGoods[];
let breaksAt = 0;
const asked = () =>
  jest
    .mocked(getCataloguePage)
    .mock.calls.map(([offset, , lastEditTime, extra]) => [offset, lastEditTime !== '', !!extra?.queryAll]);

async function start() {
  await AsyncStorage.clear();
  await clearGoods();
  const { store, persistor } = createAppStore();
  bindSession(store);
  await persistor.restored;
  store.dispatch(setUser({ ...userSlice.initialState, bookCode: '1' }));
  return store;
}
async function run(store: Awaited<ReturnType<typeof start>>, action: Parameters<typeof store.dispatch>[0]) {
  store.dispatch(action);
  while (store.getState().stockTaking.loading) await turnsPass(1);
  return { stored: await getGoodsCount(), time: await AsyncStorage.getItem(LAST_EDIT_TIME) };
}

beforeEach(() => {
  jest.clearAllMocks();
  breaksAt = 0;
  shelf = Array.from({ length: 450 }, (_, i) => goods(i + 1));
  jest.mocked(getItemsCount).mockImplementation(async () => shelf.length);
  jest.mocked(getCataloguePage).mockImplementation(async (offset, limit) => {
    if (jest.mocked(getCataloguePage).mock.calls.length === breaksAt) throw new Error('offline');
    return shelf.slice(offset, offset + limit);
  });
});

test('a download that broke goes on where it stopped, and later ones fetch what changed', async () => {
  const store = await start();
  breaksAt = 3;
  expect(await run(store, downloadProduct('download'))).toEqual({ stored: 400, time: null });
  expect(Modal.error).toHaveBeenCalledWith('商品档案更新失败，请重新下载');
  expect((await run(store, downloadProduct('download'))).stored).toBe(450);
  expect(store.getState().stockTaking.count).toBe(1);

  shelf = [goods(1, { itemDelTag: true }), goods(451)];
  jest.mocked(getCataloguePage).mockClear();
  expect((await run(store, downloadProduct('download'))).stored).toBe(450);
  expect(asked()).toEqual([[0, true, true]]);
});

test('a broken download whose notes are damaged begins anew', async () => {
  const store = await start();
  breaksAt = 3;
  await run(store, downloadProduct('download'));
  for (const key of await AsyncStorage.getAllKeys())
    if (key.startsWith('stockTable')) await AsyncStorage.setItem(key, '{"itemN');
  const { stored, time } = await run(store, downloadProduct('download'));
  expect([stored, time !== null]).toEqual([450, true]);
});

const held = () =>
  withCatalogue(({ db }) => db.all<{ item_num: number }>(`SELECT item_num FROM ${GOODS}`)).then((rows) =>
    rows.map(({ item_num }) => item_num),
  );

test('an emptied catalogue whose download breaks is not taken for a complete one', async () => {
  const store = await start();
  const { time } = await run(store, downloadProduct('download'));
  expect(time).not.toBeNull();
  await clearGoods();
  jest.mocked(getCataloguePage).mockClear();
  breaksAt = 2;
  expect(await run(store, downloadProduct('download'))).toEqual({ stored: 200, time: null });
  expect((await run(store, downloadProduct('download'))).stored).toBe(450);
  expect(asked().every(([, byTime]) => !byTime)).toBe(true);
});

test('a catalogue whose files a browser has dropped is fetched anew, in the shape that it had', async () => {
  const store = await start();
  await fitCatalogue(features.departmentCatalogue[0]!);
  await run(store, downloadProduct('download'));
  await withCatalogue(({ db }) => db.exec(`DROP TABLE ${GOODS}; PRAGMA query_only = 1`));
  shelf = [goods(1, { itemDepartment: '生鲜' })];
  expect(await getGoodsCount()).toBe(0);
  await waitFor(() => expect(store.getState().stockTaking.loading).toBe(false));
  expect(await withCatalogue(({ db }) => db.all(`SELECT item_department FROM ${GOODS}`))).toEqual([
    { item_department: '生鲜' },
  ]);
});

test('where the disk has no room for goods, they lie in memory', async () => {
  const store = await start();
  await withCatalogue(({ db }) => db.exec('VACUUM; PRAGMA max_page_count = 1'));
  expect((await run(store, downloadProduct('download'))).stored).toBe(450);
  expect(Modal.error).not.toHaveBeenCalled();
});

test('goods that moved while a download was interrupted are not left out, and its first start counts', async () => {
  const store = await start();
  breaksAt = 3;
  // The back office compares the time with its own clock, which shows the time of China.
  jest.useFakeTimers({
    now: new Date('2026-06-01T08:00:00+08:00'),
    doNotFake: ['setTimeout', 'setImmediate', 'nextTick'],
  });
  await run(store, downloadProduct('download'));
  jest.setSystemTime(new Date('2026-06-01T09:00:00+08:00'));
  expect((await run(store, downloadProduct('download'))).time).toBe('2026-06-01 08:00:00');
  jest.useRealTimers();

  await clearGoods();
  jest.mocked(getCataloguePage).mockClear();
  breaksAt = 3;
  await run(store, downloadProduct('reload'));
  shelf = shelf.filter(({ itemNum }) => itemNum !== 5);
  await run(store, downloadProduct('download'));
  expect(await held()).toContain(401);
});

test('a catalogue with fewer goods than the back office is fetched anew, and reported where that doesn’t help', async () => {
  const store = await start();
  await run(store, downloadProduct('download'));
  await withCatalogue(({ db }) => db.exec(`DELETE FROM ${GOODS} WHERE item_num > 100`));
  expect((await run(store, downloadProduct('download'))).stored).toBe(450);
  jest.mocked(getItemsCount).mockResolvedValue(500);
  expect(await run(store, downloadProduct('download'))).toEqual({ stored: 450, time: null });
  expect(Modal.error).toHaveBeenCalledTimes(1);
});

test('a reload without a network empties nothing; a return to the app resumes only what was interrupted', async () => {
  const store = await start();
  await run(store, downloadProduct('download'));
  jest.mocked(getCataloguePage).mockClear();
  await run(store, appActive());
  expect(getCataloguePage).not.toHaveBeenCalled();
  jest.mocked(hasNetwork).mockResolvedValueOnce(false);
  expect(await run(store, downloadProduct('reload'))).toMatchObject({ stored: 450, time: expect.any(String) });
  expect((await run(store, downloadProduct('reload'))).stored).toBe(450);
  expect(asked()[0]).toEqual([0, false, false]);

  store.dispatch(downloadProduct('reload'));
  store.dispatch(appHide());
  expect(store.getState().stockTaking.loading).toBe(true);
  expect((await run(store, appActive())).stored).toBe(450);
});

test('storehouses that can’t be read are those of the last time, also after a start without a network', async () => {
  const storehouse = { storehouseNum: 111, storehouseName: '主仓库' };
  jest.mocked(getStorehouses).mockResolvedValueOnce([storehouse] as never);
  const first = await start();
  await run(first, downloadProduct('download'));
  jest.mocked(getStorehouses).mockResolvedValueOnce([]);
  await run(first, downloadProduct('download'));
  const { store } = createAppStore();
  bindSession(store);
  jest.mocked(hasNetwork).mockResolvedValueOnce(false);
  await run(store, downloadProduct('download'));
  expect(store.getState().stockTaking.storehouses).toEqual([storehouse]);
});

test('goods that the database refuses are asked for again', async () => {
  const store = await start();
  shelf = [goods('x' as never), goods(2)];
  expect(await run(store, downloadProduct('download'))).toMatchObject({ stored: 1, time: expect.any(String) });
  expect(await AsyncStorage.getItem(REFUSED)).toBe('["x"]');
  shelf = [goods(1)];
  expect((await run(store, downloadProduct('download'))).stored).toBe(2);
  expect(await AsyncStorage.getItem(REFUSED)).toBeNull();
});

test('goods that were refused are remembered when the download breaks', async () => {
  const store = await start();
  shelf[0] = goods('x' as never);
  breaksAt = 3;
  expect((await run(store, downloadProduct('download'))).stored).toBe(399);
  expect(await AsyncStorage.getItem(REFUSED)).toBe('["x"]');
});

test('a device that is too full for notes downloads the goods all the same', async () => {
  const store = await start();
  const isFull = jest.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('QuotaExceededError'));
  expect(await run(store, downloadProduct('download'))).toEqual({ stored: 450, time: null });
  isFull.mockRestore();
  expect(await run(store, downloadProduct('download'))).toEqual({ stored: 450, time: expect.any(String) });
  expect(Modal.error).not.toHaveBeenCalled();
});

test('a download that gives up waiting for the catalogue leaves it to the next one', async () => {
  const store = await start();
  let release = () => {};
  void takeTurn(() => new Promise<void>((resolve) => (release = resolve)));
  store.dispatch(downloadProduct('download'));
  await turnsPass();
  store.dispatch(appHide());
  release();
  expect((await run(store, appActive())).stored).toBe(450);
});

test('nothing of an interrupted download is left after a sign-out', async () => {
  const store = await start();
  shelf = [goods(1, { itemDelTag: true }), goods(2)];
  jest.mocked(getCataloguePage).mockImplementationOnce(async () => {
    setTimeout(() => store.dispatch(logout(LogoutReason.credentials)));
    return shelf;
  });
  jest.mocked(getItemsCount).mockResolvedValueOnce(1000);
  jest.mocked(getCataloguePage).mockImplementationOnce(() => new Promise(() => {}));
  store.dispatch(downloadProduct('download'));
  await waitFor(() => expect(jest.mocked(getCataloguePage)).toHaveBeenCalled());
  await turnsPass();
  expect(await held()).toEqual([]);
});

test('every count is on the device at once', async () => {
  const store = await start();
  store.dispatch(
    stockTakingSlice.actions.setItem({ itemNum: 1, itemCode: '1', itemName: '苹果', itemUseQty: 3 } as StockTakingLine),
  );
  await waitFor(async () =>
    expect(JSON.parse((await AsyncStorage.getItem(STOCK_TAKING_DRAFTS))!)).toMatchObject([
      { details: [{ itemUseQty: 3 }] },
    ]),
  );
});
