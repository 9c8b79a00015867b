import { waitFor } from '@testing-library/react';
import { createAppStore } from '#/app/appStore';
import { claimDevice } from '#/app/personalData';
import { endPush } from '#/app/push';
import { slices } from '#/app/rootReducer';
import { loopLockOrder } from '#/services/documents/locks';
import { reset } from '#/services/navigation/rootNavigation';
import { getEnv, setEnv } from '#/services/platform/appEnvironment';
import { appActive, appHide, LogoutReason, login, logout } from '#/services/session/appActions';
import { setLock } from '#/services/session/lockOrder';
import { updateLogin } from '#/services/session/login';
import { preferencesSlice, setPreferences } from '#/services/session/preferences';
import { bindSession } from '#/services/session/session';
import { setSettings, settingSlice } from '#/services/session/setting';
import { defineSlice, merge } from '#/services/session/slice';
import { setUnionUser, unionUserSlice } from '#/services/session/unionUser';
import { setUser, userSlice } from '#/services/session/user';
import { heartbeat } from '#/services/user/heartbeat';
import { clearGoods } from '#/trade/stock/count/database';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn() }));
jest.mock('#/services/user/heartbeat', () => ({ heartbeat: jest.fn(async () => {}) }));
jest.mock('#/services/documents/locks', () => ({ loopLockOrder: jest.fn(async () => {}) }));
jest.mock('#/services/navigation/rootNavigation', () => ({ reset: jest.fn(), followPlace: jest.fn() }));
jest.mock('#/app/push', () => ({ endPush: jest.fn(async () => {}) }));
jest.mock('#/trade/stock/count/database', () => ({
  clearGoods: jest.fn(async () => {}),
  takeTurn: (work: () => Promise<void>) => work(),
  IS_DB_UPDATED: 'isDbUpdated',
}));

interface Draft {
  memo: string;
}
const draftSlice = defineSlice({
  key: 'draft',
  initialState: { memo: '' } as Draft,
  reducers: { setState: merge<Draft> },
  stored: true,
  stamped: true,
});
const write = (memo: string) => draftSlice.actions.setState({ memo });

async function start() {
  const { store, persistor } = createAppStore([draftSlice, ...slices]);
  bindSession(store, persistor);
  await persistor.restored;
  const memo = () => (store.getState() as unknown as { draft: Draft }).draft.memo;
  return { store, persistor, memo, dispatch: store.dispatch };
}

const launched = () => waitFor(() => expect(reset).toHaveBeenCalledWith({ index: 0, routes: [{ name: 'launch' }] }));

beforeEach(() => {
  localStorage.clear();
  jest.clearAllMocks();
});

describe('the loop of a signed-in user', () => {
  const FIVE_MINUTES = 300_000;
  afterEach(() => jest.useRealTimers());

  async function signIn(app_types: string[], userId: string) {
    const { dispatch } = await start();
    jest.useFakeTimers();
    dispatch(updateLogin({ access_token: 'a' }));
    dispatch(setUnionUser({ ...unionUserSlice.initialState, id: 7, app_types }));
    if (userId) dispatch(setUser({ ...userSlice.initialState, userId }));
    dispatch(login());
    return dispatch;
  }
  const sent = () => [jest.mocked(heartbeat).mock.calls.length, jest.mocked(loopLockOrder).mock.calls.length];

  test('beats at once and every five minutes, not in the background, not after a sign-out', async () => {
    const dispatch = await signIn(['VIO'], '42');
    expect(heartbeat).toHaveBeenCalledWith('42');
    await jest.advanceTimersByTimeAsync(FIVE_MINUTES - 1);
    dispatch(appActive());
    expect(sent()).toEqual([1, 1]);
    await jest.advanceTimersByTimeAsync(1);
    expect(sent()).toEqual([2, 2]);

    dispatch(appHide());
    await jest.advanceTimersByTimeAsync(3 * FIVE_MINUTES);
    expect(sent()).toEqual([2, 2]);
    dispatch(appActive());
    expect(sent()).toEqual([3, 3]);

    dispatch(logout(LogoutReason.credentials));
    dispatch(appActive());
    await jest.advanceTimersByTimeAsync(FIVE_MINUTES);
    expect(sent()).toEqual([3, 3]);
  });

  test('only renews locks for a company without the back office', async () => {
    await signIn(['ZOR2'], '');
    await jest.advanceTimersByTimeAsync(FIVE_MINUTES);
    expect(sent()).toEqual([0, 2]);
  });

  test('survives a failing beat', async () => {
    const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
    jest.mocked(heartbeat).mockRejectedValueOnce(new Error('offline'));
    await signIn(['VIO'], '42');
    await jest.advanceTimersByTimeAsync(FIVE_MINUTES);
    expect(sent()).toEqual([2, 2]);
    warn.mockRestore();
  });

  test('waits while requests go to another company, and goes on when the user stays', async () => {
    await signIn(['VIO'], '42');
    const here = getEnv();
    setEnv({ ...here, bookCode: '10002' });
    await jest.advanceTimersByTimeAsync(2 * FIVE_MINUTES);
    expect(sent()).toEqual([1, 1]);
    setEnv(here);
    await jest.advanceTimersByTimeAsync(1000);
    expect(sent()).toEqual([2, 2]);
  });

  test('waits for the user while a changed branch signs in again', async () => {
    const dispatch = await signIn(['VIO'], '42');
    dispatch(logout(LogoutReason.branch));
    dispatch(appActive());
    expect(sent()).toEqual([1, 1]);
    dispatch(setUser({ ...userSlice.initialState, userId: '42' }));
    dispatch(login());
    expect(sent()).toEqual([2, 2]);
  });
});

test.each([
  [LogoutReason.dealer, true],
  [LogoutReason.branch, false],
  [LogoutReason.account, true],
  [LogoutReason.credentials, true],
  [LogoutReason.settings, false],
])('a sign-out for reason %s leaves the device its own keys', async (reason, keepsCounts) => {
  const own = ['STORE_UPDATE_KEY', 'STORE_USER_ENV', 'STORE_UNIQUE_ID', 'isDbUpdated'];
  for (const key of [...own, 'stockTakingDrafts', 'STORE_USERINFO', 'wholesaleUserCart'])
    localStorage.setItem(key, '1');
  const { dispatch } = await start();
  dispatch(updateLogin({ bookCode: '10001', refresh_token: 'r' }));
  dispatch(logout(reason));
  await launched();
  const work = reason === LogoutReason.credentials ? ['STORE_USERINFO', 'wholesaleUserCart'] : [];
  const left = [...own, 'persist:login', ...work, ...(keepsCounts ? ['stockTakingDrafts'] : [])];
  expect(Object.keys(localStorage).sort()).toEqual(left.sort());
  expect(endPush).toHaveBeenCalledTimes(1);
  expect(clearGoods).toHaveBeenCalledTimes(1);
});

test('a sign-out doesn’t wait for a push service that is silent', async () => {
  const { dispatch } = await start();
  jest.mocked(endPush).mockReturnValueOnce(new Promise(() => {}));
  jest.useFakeTimers();
  dispatch(logout(LogoutReason.account));
  await jest.advanceTimersByTimeAsync(2000);
  jest.useRealTimers();
  expect(reset).toHaveBeenCalled();
});

test('what is put back while a sign-out clears the device survives a restart', async () => {
  const { store, dispatch } = await start();
  dispatch(setPreferences({ printerPaper: '60,40' }));
  const { preferences } = store.getState();
  dispatch(write('上家门店'));
  dispatch(logout(LogoutReason.branch));
  dispatch(setPreferences({ ...preferences, showContact: true }));
  await launched();
  const again = await start();
  expect(again.store.getState().preferences).toMatchObject({ printerPaper: '60,40', showContact: true });
  expect(again.memo()).toBe('');
});

test('a sign-out clears the drafts on the device, lost credentials do not', async () => {
  const { dispatch } = await start();
  dispatch(write('草稿'));
  dispatch(logout(LogoutReason.credentials));
  await launched();
  expect((await start()).memo()).toBe('草稿');
  dispatch(logout(LogoutReason.settings));
  await launched();
  expect((await start()).memo()).toBe('');
});

describe('after a sign-in that has expired', () => {
  const mine = ['message/edit', 'wholesaleUserCart', 'wholesaleTemplate', 'stockTakingDrafts'];
  const kept = () => mine.filter((key) => localStorage.getItem(key));

  /** User 7 works for an hour and then loses the credentials. */
  async function leave() {
    const app = await start();
    await claimDevice('10001/7');
    app.dispatch(write('数了一小时'));
    app.dispatch(setLock({ type: '调出单', id: 'A1', lock: true }));
    app.dispatch(setPreferences({ branch: { branchNum: 12 } as never, printerPaper: '60,40', locale: 'en' }));
    app.dispatch(setSettings({ ...settingSlice.initialState, appMaxCategoryLevelSet: 3 }));
    for (const key of mine) localStorage.setItem(key, '[1]');
    app.dispatch(logout(LogoutReason.credentials));
    await launched();
    return app;
  }

  test('the same user goes on where they stood', async () => {
    const { store, memo } = await leave();
    await claimDevice('10001/7');
    expect([memo(), kept()]).toEqual(['数了一小时', mine]);
    expect(store.getState().lockOrder.locks.size).toBe(1);
    expect(store.getState().preferences.branch).toBeTruthy();
    const restarted = await start();
    await claimDevice('10001/7');
    expect([restarted.memo(), kept()]).toEqual(['数了一小时', mine]);
  });

  test.each([
    ['another user', '10001/8', '10001/7'],
    ['the same number in another account set', '20002/7', '10001/7'],
    ['somebody on a device whose owner is unknown', '10001/7', ''],
  ])('%s finds the settings of the device and nothing else', async (_, owner, draftsOwner) => {
    const { store, memo, dispatch, persistor } = await leave();
    dispatch(updateLogin({ draftsOwner, access_token: 'new' }));
    await claimDevice(owner);
    expect([memo(), kept()]).toEqual(['', []]);
    const { preferences, setting, lockOrder, login, _persistedAt } = store.getState();
    expect(preferences).toEqual({ ...preferencesSlice.initialState, printerPaper: '60,40', locale: 'en' });
    expect([setting, lockOrder.locks.size, _persistedAt]).toEqual([settingSlice.initialState, 0, {}]);
    expect(login).toMatchObject({ draftsOwner: owner, access_token: 'new' });
    expect(clearGoods).toHaveBeenCalled();
    await persistor.flush();
    expect((await start()).memo()).toBe('');
  });
});

test('an app that goes to the background has everything on the device', async () => {
  const { dispatch } = await start();
  dispatch(write('半张单子'));
  dispatch(appHide());
  expect(localStorage.getItem('persist:draft')).toContain('半张单子');
});
