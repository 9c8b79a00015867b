import type { PayloadAction } from '@reduxjs/toolkit';
import { createAppStore } from '#/app/appStore';
import { isAnythingRefused } from '#/app/notStored';
import { takeApart } from '#/app/recordParts';
import { slices } from '#/app/rootReducer';
import { Modal } from '#/components/overlay/Modal';
import { processError } from '#/services/diagnostics/crashReport';
import { isRecord } from '#/services/http/outbound';
import { LogoutReason, logout, setSlice } from '#/services/session/appActions';
import { setPreferences } from '#/services/session/preferences';
import { reportVisiableParamsSlice } from '#/services/session/reportVisiableParams';
import { bindSession, getStatePersistAt } from '#/services/session/session';
import { defineSlice, mapsAsPairs, merge, toState, toStored } from '#/services/session/slice';
import { setUser, userSlice } from '#/services/session/user';
import { describeWork } from '#/services/session/work';
import { cartSlice } from '#/trade/requisition/cart';
import { internalApplySlice } from '#/trade/transfer/application/internalApply';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn() }));
jest.mock('#/services/navigation/rootNavigation', () => ({ reset: jest.fn(), followPlace: jest.fn() }));

interface Sheet {
  memo: string;
  lines: Map<number, number>;
}

const sheetSlice = defineSlice({
  key: 'sheet',
  initialState: { memo: '', lines: new Map() } as Sheet,
  reducers: {
    setState: merge<Sheet>,
    count: ({ lines }, { payload: [item, quantity] }: PayloadAction<[number, number]>) => {
      lines.set(item, quantity);
    },
  },
  stored: mapsAsPairs('lines'),
  stamped: true,
  work: ({ memo, lines }) => ({ name: '单据', memo, lines: lines.size }),
});
const { setState, count } = sheetSlice.actions;

/** Starts the app again: the same device with a new store. */
async function start() {
  const { store, persistor } = createAppStore([sheetSlice, ...slices]);
  bindSession(store);
  await persistor.restored;
  const sheet = () => (store.getState() as unknown as { sheet: Sheet }).sheet;
  return { store, persistor, sheet, dispatch: store.dispatch };
}

const recordOf = (key: string) => JSON.parse(localStorage.getItem(`persist:${key}`) ?? 'null');
const writes = (key: string) => setItem.mock.calls.filter(([written]) => written === `persist:${key}`);

let setItem = jest.spyOn(Storage.prototype, 'setItem');
beforeEach(() => {
  localStorage.clear();
  setItem.mockClear();
  jest.mocked(processError).mockClear();
});
afterEach(() => jest.useRealTimers());

test('a restart finds maps in their order, and restoring is no edit', async () => {
  const { persistor, dispatch } = await start();
  dispatch(count([900, 3]));
  dispatch(count([5, 1]));
  const edited = getStatePersistAt({ key: 'sheet' });
  await persistor.flush();
  expect(recordOf('sheet')).toEqual({
    version: 2,
    state: {
      memo: '',
      lines: [
        [900, 3],
        [5, 1],
      ],
    },
  });

  const { sheet } = await start();
  expect([...sheet().lines]).toEqual([
    [900, 3],
    [5, 1],
  ]);
  expect(edited).toBeGreaterThan(0);
  expect(getStatePersistAt({ key: 'sheet' })).toBe(edited);
  expect(getStatePersistAt({ key: 'reportVisiableParams' })).toBeUndefined();
});

test('only edits of stamped slices are stamped', async () => {
  const { store, dispatch } = await start();
  dispatch(setUser({ ...userSlice.initialState, userName: '王芳' }));
  dispatch(setState({ memo: '' }));
  expect(store.getState()._persistedAt).toEqual({});
  dispatch(setState({ memo: '冷库' }));
  expect(Object.keys(store.getState()._persistedAt)).toEqual(['sheet']);
  dispatch(logout(LogoutReason.settings));
  expect(store.getState()._persistedAt).toEqual({});
});

test.each([
  ['gains the members of today', { locale: 'en', orderPrinter: { enable: true } }, true],
  ['keeps its own', { locale: 'en', orderPrinter: { enable: true }, enableScanQRcode: false }, false],
])('an old record of preferences %s', async (_, state, enableScanQRcode) => {
  localStorage.setItem('persist:preferences', JSON.stringify({ version: 2, state }));
  const { preferences } = (await start()).store.getState();
  expect(preferences).toMatchObject({ locale: 'en', enableScanQRcode, orderPrinter: { enable: true, paper: 58 } });
});

test.each([
  ['cut off', '{"version":2,"state":{"memo":"secret'],
  ['of another version', '{"version":3,"state":{"memo":"secret"}}'],
  ['without its map', '{"version":2,"state":{"memo":"secret","lines":7}}'],
])('a record %s empties its own slice alone and is reported without its content', async (_, damaged) => {
  localStorage.setItem('persist:sheet', damaged);
  localStorage.setItem('persist:login', JSON.stringify({ version: 2, state: { bookCode: '10001' } }));
  const { sheet, store } = await start();
  expect(sheet()).toEqual(sheetSlice.initialState);
  expect(store.getState().login).toMatchObject({ bookCode: '10001', type: 1 });
  expect(processError).toHaveBeenCalledTimes(1);
  expect(String(jest.mocked(processError).mock.calls[0]![0])).not.toContain('secret');
});

test('nothing is written before the device has been read', async () => {
  const kept = JSON.stringify({ version: 2, state: { memo: '昨天', lines: [] } });
  localStorage.setItem('persist:sheet', kept);
  const { store, persistor } = createAppStore([sheetSlice, ...slices]);
  store.dispatch(setState({ memo: '太早' }));
  await persistor.flush();
  expect(localStorage.getItem('persist:sheet')).toBe(kept);
});

test('a burst of changes costs one write a slice, an endless one is still written', async () => {
  const { dispatch } = await start();
  jest.useFakeTimers();
  for (let item = 1; item <= 500; item++) dispatch(count([item, 1]));
  expect(writes('sheet')).toHaveLength(0);
  await jest.advanceTimersByTimeAsync(1000);
  expect(writes('sheet')).toHaveLength(1);
  expect(writes('preferences')).toHaveLength(0);

  for (let scan = 0; scan < 50; scan++) {
    dispatch(count([scan, 2]));
    await jest.advanceTimersByTimeAsync(100);
  }
  expect(writes('sheet').length).toBeGreaterThanOrEqual(3);
  expect(writes('sheet').length).toBeLessThanOrEqual(4);
});

describe('long lists', () => {
  const partsOf = (key: string) => Object.keys(localStorage).filter((each) => each.startsWith(`persist:${key}#`));
  const fill = async (count_: number) => {
    const app = await start();
    app.dispatch(setState({ lines: new Map(Array.from({ length: count_ }, (_, i) => [i, 1])) }));
    await app.persistor.flush();
    return app;
  };

  test('lie in parts, of which a change writes one', async () => {
    const { persistor, dispatch } = await fill(1000);
    expect(partsOf('sheet')).toHaveLength(20);
    setItem.mockClear();
    dispatch(count([500, 7]));
    await persistor.flush();
    const written = setItem.mock.calls.filter(([key]) => key.startsWith('persist:sheet'));
    expect(written).toHaveLength(2);
    expect(written.reduce((sum, [, text]) => sum + text.length, 0)).toBeLessThan(2000);
    expect(partsOf('sheet')).toHaveLength(20);
    const { lines } = (await start()).sheet();
    expect([...lines.keys()]).toEqual(Array.from({ length: 1000 }, (_, i) => i));
    expect([lines.get(500), lines.get(501)]).toEqual([7, 1]);
  });

  test('of what was last sent are not written again when the draft changes', () => {
    const details = Array.from({ length: 1000 }, (_, itemNum) => ({ itemNum, itemUseQty: 1 }));
    const order = { details, attempt: { tried: { order: { details } } } };
    let keys = 0;
    const newKey = () => String(++keys);
    const { parts } = takeApart({ order }, new Map(), newKey);
    const changed = [{ itemNum: 0, itemUseQty: 2 }, ...details.slice(1)];
    const { head, added } = takeApart({ order: { ...order, details: changed } }, parts, newKey);
    expect(JSON.stringify([head, added]).length).toBeLessThan(JSON.stringify(details).length / 10);
  });

  test('survive an app that ends in the middle of a write, and leave nothing behind', async () => {
    const { dispatch, persistor } = await fill(200);
    const before = partsOf('sheet');
    // The new part is written, the record that names it isn't.
    setItem.mockImplementation(function (this: Storage, key, text) {
      if (key === 'persist:sheet') throw new Error('killed');
      this[key] = text;
    });
    dispatch(count([0, 9]));
    await expect(persistor.flush()).rejects.toThrow('killed');
    setItem.mockRestore();
    setItem = jest.spyOn(Storage.prototype, 'setItem');
    const { sheet } = await start();
    expect([...sheet().lines.values()].every((quantity) => quantity === 1)).toBe(true);
    localStorage.setItem('persist:sheet#left', '[]');
    await start();
    expect(partsOf('sheet').sort()).toEqual(before.sort());
  });

  test('lose no more than a part that can’t be read', async () => {
    await fill(200);
    localStorage.setItem(partsOf('sheet')[1]!, '[');
    expect((await start()).sheet().lines.size).toBe(150);
  });
});

const nulls = (usual: unknown): unknown =>
  isRecord(usual) ? Object.fromEntries(Object.entries(usual).map(([name, value]) => [name, nulls(value)])) : null;

test.each(slices.filter(({ stored }) => stored).map((slice) => [slice.key, slice] as const))(
  'where the record of %s holds null, or no list or record where one belongs, its defaults stay',
  (_, slice) => {
    const usual = slice.initialState as object;
    const none = Object.fromEntries(Object.keys(usual).map((name) => [name, null]));
    const odd = Object.entries(usual).map(([name, value]) => [
      name,
      Array.isArray(value) || isRecord(value) ? 7 : value,
    ]);
    for (const stored of [none, nulls(usual) as object, Object.fromEntries(odd)])
      expect(toState(slice, toStored(slice, stored))).toEqual(usual);
  },
);

test('a draft that can’t be read is said to be lost, once, and leaves the others alone', async () => {
  const lay = (key: string, state: object) =>
    localStorage.setItem(`persist:${key}`, JSON.stringify({ version: 2, state }));
  lay('transferOut', { order: { details: 'none' } });
  lay('internalApply', { order: { innerOrderDetails: [], innerOrderMemo: 7 } });
  lay('purchaseReceive', { order: { orderMemo: '少两箱' } });
  lay('inventoryAdjust', { order: { details: [], orderMemo: 7 } });
  lay('sheet', { memo: '备注', lines: [[1, 2]] });
  const say = jest.spyOn(Modal, 'error').mockImplementation(() => {});
  const { store, sheet, persistor } = await start();
  expect(sheet().memo).toBe('备注');
  expect(store.getState().internalApply).toEqual(internalApplySlice.initialState);
  expect(store.getState().purchaseReceive.order).toMatchObject({ orderMemo: '少两箱', details: [] });
  expect(() => persistor.unfinishedWork().map(describeWork)).not.toThrow();
  persistor.sayUnreadable();
  await persistor.flush();
  (await start()).persistor.sayUnreadable();
  expect(say.mock.calls).toEqual([[expect.stringMatching(/内部申请单、.*调整单/)]]);
  say.mockRestore();
});

test('a failing write is reported once and made up for with the next change', async () => {
  const { persistor, dispatch } = await start();
  const full = () => {
    throw new Error('quota exceeded');
  };
  setItem.mockImplementationOnce(full).mockImplementationOnce(full);
  dispatch(setPreferences({ locale: 'en' }));
  await expect(persistor.flush()).rejects.toThrow('quota exceeded');
  dispatch(setPreferences({ locale: 'vi' }));
  await expect(persistor.flush()).rejects.toThrow();
  expect(recordOf('preferences')).toBeNull();
  expect(processError).toHaveBeenCalledTimes(1);

  jest.useFakeTimers();
  dispatch(setUser(userSlice.initialState));
  jest.advanceTimersByTime(1000);
  expect(recordOf('preferences').state.locale).toBe('vi');
});

test('a mark stays while an unfinished document is not on the device, until it is stored or finished', async () => {
  const { persistor, dispatch } = await start();
  const refuse = async (memo: string, isMissed = true) => {
    setItem.mockImplementationOnce(() => {
      throw new Error('quota exceeded');
    });
    dispatch(setState({ memo }));
    await expect(persistor.flush()).rejects.toThrow();
    expect(isAnythingRefused()).toBe(isMissed);
  };
  await refuse('a');
  dispatch(setSlice({ key: 'sheet', state: sheetSlice.initialState }));
  expect(isAnythingRefused()).toBe(false);
  await refuse('b');
  await refuse('', false);
  await refuse('b');
  dispatch(setState({ memo: 'bc' }));
  await persistor.flush();
  expect(isAnythingRefused()).toBe(false);
});

describe('the layout of earlier versions', () => {
  const lay = () => {
    localStorage.setItem('token', JSON.stringify({ access_token: 'a', refresh_token: 'r', bookCode: '10001' }));
    localStorage.setItem('USER_ID', '77');
    const sheet = JSON.stringify({ memo: '老草稿', lines: [[1, 2]] });
    localStorage.setItem('persist:root', JSON.stringify({ sheet, preferences: { locale: 'vi' }, gone: '{' }));
    localStorage.setItem('persist:reportVisiableParams', JSON.stringify({ version: 2, state: { kept: true } }));
  };

  test('is converted once', async () => {
    lay();
    const { store, sheet } = await start();
    expect(sheet()).toEqual({ memo: '老草稿', lines: new Map([[1, 2]]) });
    const { login, preferences, reportVisiableParams } = store.getState();
    expect(login).toMatchObject({ access_token: 'a', bookCode: '10001', userId: '77', draftsOwner: '10001/77' });
    expect(preferences).toMatchObject({ locale: 'vi', enableScanQRcode: true });
    expect(reportVisiableParams).toEqual({ ...reportVisiableParamsSlice.initialState, kept: true });
    expect(['persist:root', 'token', 'USER_ID'].map((key) => localStorage.getItem(key))).toEqual([null, null, null]);
    expect((await start()).sheet().memo).toBe('老草稿');
  });

  test('stays until all of it has been written anew', async () => {
    lay();
    setItem.mockImplementationOnce(() => {
      throw new Error('quota exceeded');
    });
    await start();
    expect(localStorage.getItem('persist:root')).not.toBeNull();
    expect((await start()).sheet().memo).toBe('老草稿');
    expect(localStorage.getItem('persist:root')).toBeNull();
  });

  test('of a requisition names each line by its product; all of them are there afterwards', async () => {
    const lines = Array.from({ length: 60 }, (_, i) => ({ itemNum: 900 - i, itemName: `商品${i}`, count: i + 1 }));
    const earlier = defineSlice({
      key: 'cart',
      initialState: { branchNum: 0, details: new Map<number, object>() },
      reducers: { setState: merge<{ branchNum: number; details: Map<number, object> }> },
      stored: mapsAsPairs('details'),
    });
    const before = createAppStore([earlier] as never);
    await before.persistor.restored;
    const details = new Map(lines.map((line) => [line.itemNum, line]));
    before.store.dispatch(earlier.actions.setState({ branchNum: 11, details }));
    await before.persistor.flush();

    for (const _ of ['first', 'second']) {
      const { store, persistor } = await start();
      expect(store.getState().cart).toMatchObject({ branchNum: 11, details: lines });
      store.dispatch(cartSlice.actions.setItem({ ...store.getState().cart.details[0]!, notes: '加急' }));
      await persistor.flush();
    }
  });
});
