import AsyncStorage from '@react-native-async-storage/async-storage';
import { waitFor } from '@testing-library/react';
import { createAppStore } from '#/app/appStore';
import { readCounts, removeCounts } from '#/app/countKeeper';
import { isAnythingRefused } from '#/app/notStored';
import { removePersonalKeys } from '#/app/personalData';
import { STOCK_TAKING_DRAFTS } from '#/services/platform/appConstants';
import { bindSession } from '#/services/session/session';
import { emptyCount, type StockTakingLine, stockTakingSlice } from '#/trade/stock/count/stockTaking';

const { setItem, setState } = stockTakingSlice.actions;
const line = (itemNum: number, itemUseQty: number) =>
  ({ itemNum, itemCode: String(itemNum), itemName: '苹果', itemUseQty }) as StockTakingLine;
const keys = () => Object.keys(localStorage).filter((key) => key.startsWith(STOCK_TAKING_DRAFTS));

async function start() {
  const { store, persistor } = createAppStore();
  bindSession(store, persistor);
  await persistor.restored;
  return { store, persistor };
}

test('a long count lies in parts, of which a scan writes one, and is whole after a restart', async () => {
  localStorage.clear();
  const { store, persistor } = await start();
  store.dispatch(setState({ order: { ...stockTakingSlice.initialState.order, orderFid: 'S1' } }));
  for (let i = 0; i < 400; i++) store.dispatch(setItem(line(i, 1)));
  await persistor.flush();
  const before = new Set(keys());
  store.dispatch(setItem(line(200, 7)));
  await persistor.flush();
  expect(keys().filter((key) => !before.has(key)).length).toBeLessThanOrEqual(2);

  await start();
  const [draft, ...others] = (await readCounts())!;
  expect([draft!.orderFid, draft!.details.length, others]).toEqual(['S1', 400, []]);
  expect(draft!.details[200]).toMatchObject({ itemNum: 200, itemUseQty: 7 });

  // Some sign-outs keep all counts.
  const all = keys().length;
  await removePersonalKeys([STOCK_TAKING_DRAFTS]);
  expect(keys()).toHaveLength(all);
  await removeCounts();
  expect(keys()).toEqual([]);
});

test('a count that an earlier version has begun has what was added since', async () => {
  const { itemNums: _, ...earlier } = { ...emptyCount, orderMemo: '冷库', category: null };
  localStorage.setItem(STOCK_TAKING_DRAFTS, JSON.stringify([{ ...earlier, details: [line(1, 2)] }]));
  await start();
  expect(await readCounts()).toEqual([{ ...emptyCount, orderMemo: '冷库', details: [line(1, 2)] }]);
});

test('while the device refuses to write, the next change tries again', async () => {
  localStorage.clear();
  const { store, persistor } = await start();
  const write = jest.spyOn(AsyncStorage, 'setItem').mockRejectedValueOnce(new Error('full'));
  store.dispatch(setItem(line(1, 1)));
  await waitFor(() => expect(write).toHaveBeenCalled());
  store.dispatch(setItem(line(2, 1)));
  await persistor.flush();
  expect((await readCounts())![0]!.details).toHaveLength(2);

  // Saved counts need no warning.
  write.mockRejectedValueOnce(new Error('full')).mockRejectedValueOnce(new Error('full'));
  store.dispatch(setItem(line(3, 1)));
  await waitFor(() => expect(isAnythingRefused()).toBe(true));
  store.dispatch(setState({ drafts: [] }));
  await waitFor(() => expect(isAnythingRefused()).toBe(false));
});
