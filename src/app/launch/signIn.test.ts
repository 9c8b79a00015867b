import AsyncStorage from '@react-native-async-storage/async-storage';
import { waitFor } from '@testing-library/react';
import { getToken } from '#/app/launch/credentials';
import { signInWithToken } from '#/app/launch/signIn';
import { startApp } from '#/app/startApp';
import { Modal } from '#/components/overlay/Modal';
import { setRequestsUrl } from '#/services/http/httpClient';
import { NETWORK_TIMED_OUT, setTransport } from '#/services/http/wire';
import { replace } from '#/services/navigation/rootNavigation';
import { STOCK_TAKING_DRAFTS, STORE_USERINFO } from '#/services/platform/appConstants';
import { delay } from '#/services/platform/delay';
import { initialState as preferences } from '#/services/session/preferences';
import { updateUser } from '#/services/session/user';
import * as database from '#/trade/stock/count/database';
import { emptyCount } from '#/trade/stock/count/stockTaking';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { speakChinese } from '#test/wire';

jest.mock('#/services/navigation/rootNavigation', () => ({
  ...jest.requireActual('#/services/navigation/rootNavigation'),
  replace: jest.fn(),
}));

const STAFF = '13800000000';
const CLERK = '13800000001';
const CLIENT = '13900000000';

let app: ReturnType<typeof startApp>;
let backOffice: BackOffice;

beforeEach(async () => {
  speakChinese();
  jest.mocked(replace).mockClear();
  await AsyncStorage.clear();
  backOffice = createBackOffice();
  setTransport(backOffice.handle);
  app = startApp();
  await app.persistor.restored;
  setRequestsUrl({ gateway: backOffice.url });
});

async function signIn(username: string, type: 1 | 2 = 1): Promise<void> {
  const account = { bookCode: '10001', type, username };
  const token = await getToken({ ...account, password: 'demo1234' });
  await signInWithToken({ ...account, region: 'CN', token });
}

const state = () => app.store.getState();
const paths = () => backOffice.requests.map(({ path }) => path);
const stored = async (key: string) => JSON.parse((await AsyncStorage.getItem(key)) ?? 'null');

test('a store user lands on the home page with everything it reads', async () => {
  await signIn(STAFF);
  expect(replace).toHaveBeenCalledWith('homepage/index');
  const { login, user, unionUser, setting, basicData } = state();
  expect(login).toMatchObject({ region: 'CN', bookCode: '10001', type: 1, userCode: STAFF, userId: '7001' });
  expect(login.expires).toBeGreaterThan(Date.now());
  expect(user).toMatchObject({ userName: '陈晨', branchNum: 99, roleIds: [3] });
  expect(unionUser).toMatchObject({
    fullname: '陈晨',
    group: { group_id: 301 },
    zorvaneUserV2: { versionAuthority: {} },
  });
  expect(unionUser.authorities).toContain('资金账户');
  expect(setting).toMatchObject({ barcodeParams: { preBarcode: '22' }, wholesaleDay: 1 });
  expect(basicData.dashboards).toMatchObject([{ dashboardId: 1, subscribe: true }]);
  expect(basicData.notification).toMatchObject({ receiptOrderAudited: true, onlineOrderFetchNotice: true });
  await waitFor(async () => expect(await stored(STORE_USERINFO)).toMatchObject({ branchNum: 99, userPhone: STAFF }));
});

test.each([
  ['', []],
  [', also if the outlets can’t be read', [{ path: 'client.getchild', status: 500 }]],
])('a wholesale client lands in the dealer portal, at the outlet chosen last time%s', async (_, faults) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const [main] = backOffice.world.clients;
  const outlet = {
    ...main!,
    clientFid: 'outlet',
    clientName: '二店',
    clientParentFid: main!.clientFid,
    branchNum: 11,
    userCenterPartnerId: 5002,
  };
  backOffice.world.clients.push(outlet as typeof main & object);
  await signIn(CLIENT, 2);
  app.store.dispatch({ type: 'preferences/setPreferences', payload: { client: outlet } });
  backOffice.faults.push(...faults);
  await signIn(CLIENT, 2);
  expect(replace).toHaveBeenCalledWith('dealer/home');
  expect(state().user).toMatchObject({
    clientName: '二店',
    clientParentFid: main!.clientFid,
    mainClientFid: '',
    branchNum: 11,
  });
  expect(state().unionUser.partner_id).toBe(5002);
  expect(state().setting.wholesaleBookIntegerOnly).toBe(true);
  expect(state().basicData.enableWaterMark).toBe(false);
});

test.each([
  [STAFF, 1],
  [CLIENT, 2],
] as const)('no look-up without an answer keeps %s waiting for ever', async (username, type) => {
  for (const kind of ['warn', 'error'] as const) jest.spyOn(console, kind).mockImplementation();
  await signIn(username, type);
  // Signing in to the shops may take long in the morning.
  const lookUps = new Set(paths().filter((path) => !/login$|oauth/.test(path)));
  for (const path of lookUps) {
    setTransport((request) => {
      if (!request.url.includes(path)) return backOffice.handle(request);
      return request.timeout ? Promise.reject(new Error(NETWORK_TIMED_OUT)) : new Promise(() => {});
    });
    const ended = signIn(username, type).then(
      () => path,
      () => path,
    );
    expect(await Promise.race([ended, delay(2000)])).toBe(path);
  }
});

test('a wholesale client comes in also where the company has no settings for their orders', async () => {
  backOffice.faults.push({ path: 'chaindelivery.find', reply: { code: 0, result: null } });
  await signIn(CLIENT, 2);
  expect(replace).toHaveBeenCalledWith('dealer/home');
});

describe('what a refusal by the back office means', () => {
  const refuse = (code: number) =>
    backOffice.faults.push(
      { path: '.login', reply: { code, msg: '不行' } },
      { path: '/basic/login', reply: { code, msg: '不行' } },
    );

  test.each([20023, 10013])('code %p ends the sign-in', async (code) => {
    refuse(code);
    await expect(signIn(STAFF)).rejects.toThrow('不行');
    expect(replace).not.toHaveBeenCalled();
  });

  test.each([
    [20030, 1],
    [1, 0],
  ])('with code %p a store user goes on with what else the company has', async (code, dialogs) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const said = jest.spyOn(Modal, 'error').mockClear();
    app.store.dispatch(updateUser({ userId: 'who was here before', privileges: ['库存查询'] }));
    refuse(code);
    await signIn(STAFF);
    expect(replace).toHaveBeenCalledWith('homepage/index');
    expect(said).toHaveBeenCalledTimes(dialogs);
    expect(state().unionUser.app_types).toEqual(expect.not.arrayContaining(['VIO']));
    expect(state().unionUser.app_types).toContain('ZOR2');
    expect(state().user).toMatchObject({ userId: '', privileges: [] });
    expect(paths()).not.toContain('/vireon-center/v2/basic/bookParam/find');
  });

  test('a store user who gets no answer is told so; rights to pay are asked for twice', async () => {
    jest.spyOn(console, 'warn').mockImplementation();
    const said = jest.spyOn(Modal, 'error').mockClear();
    backOffice.faults.push({ path: 'authority.find', drop: 'reply', times: 1 });
    await signIn(STAFF);
    expect(state().unionUser.authorities).toContain('付款单管理');
    backOffice.faults.push({ path: '/basic/login', drop: 'reply', times: 1 });
    await signIn(STAFF);
    expect(said.mock.calls).toEqual([['登录异常：网络连接异常，请检查网络']]);
  });

  test('a wholesale client can do nothing without it', async () => {
    refuse(1);
    await expect(signIn(CLIENT, 2)).rejects.toThrow('不行');
  });
});

test('somebody else signs in where there is no database to clear', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await signIn(STAFF);
  const broken = jest.spyOn(database, 'clearGoods').mockRejectedValue(new Error('no database here'));
  await signIn(CLERK);
  expect(broken).toHaveBeenCalled();
  expect(state().login.userCode).toBe(CLERK);
  expect(replace).toHaveBeenCalledTimes(2);
  broken.mockRestore();
});

test('a supplier is sent to the other app before anything is stored', async () => {
  const token = { access_token: 'a', refresh_token: 'r' };
  const request = { token, region: 'CN', bookCode: '10001', type: 'supplier', username: 'x' } as const;
  await expect(signInWithToken(request)).rejects.toThrow('供应商用户请使用供应商平台APP');
  expect(state().login.access_token).toBe('');
});

test('the branch chosen last time is taken up again, and forgotten once it is closed to the user', async () => {
  const chosen = { ...preferences, storehouse: { ...preferences.storehouse, wholesale: 111 } };
  const known = backOffice.world.branches[3]!;
  const branch = { ...known, branchName: '旧店名', centerBranchNum: 99, centerOutOrderGenerateBranchInOrder: true };
  const choose = () => app.store.dispatch({ type: 'preferences/setPreferences', payload: { ...chosen, branch } });

  await signIn(STAFF);
  choose();
  backOffice.requests.length = 0;
  await signIn(STAFF);
  expect(state().user).toMatchObject({
    branchNum: 12,
    branchName: known.branchName,
    centerBranchNum: known.centerBranchNum,
    branchUserCenterId: 912,
    centerOutOrderGenerateBranchInOrder: true,
  });
  const settings = backOffice.requests.find(({ path }) => path.endsWith('/bookParam/find'));
  expect(settings?.headers['x-login-branch_num']).toBe('12');
  expect(state().preferences.storehouse.wholesale).toBe(111);

  await AsyncStorage.setItem(STOCK_TAKING_DRAFTS, '[{"orderFid":"1"}]');
  backOffice.world.accounts[0]!.branchNums = [11];
  await signIn(STAFF);
  expect(state().user.branchNum).toBe(11);
  expect(state().preferences.branch).toBeUndefined();
  expect(state().preferences.storehouse.wholesale).toBe(0);
  expect(await stored(STOCK_TAKING_DRAFTS)).toBeNull();
});

describe('unfinished stock counts', () => {
  const drafts = [{ ...emptyCount, orderFid: '1', details: [{ itemNum: 5 }] }];
  const count = () => AsyncStorage.setItem(STOCK_TAKING_DRAFTS, JSON.stringify(drafts));
  const brought = jest.fn();

  beforeEach(async () => {
    brought.mockClear();
    const dispatch = app.store.dispatch;
    jest.spyOn(app.store, 'dispatch').mockImplementation((action) => {
      if (action.type === 'stockTaking/setState') brought(action.payload);
      return dispatch(action);
    });
    await signIn(STAFF);
    await waitFor(async () => expect(await stored(STORE_USERINFO)).toBeTruthy());
    await count();
  });

  test('the same user finds them again, also when the back office was away in between', async () => {
    await signIn(STAFF);
    expect(brought).toHaveBeenCalledWith({ drafts });

    jest.spyOn(console, 'warn').mockImplementation();
    backOffice.faults.push({ path: '/basic/login', drop: 'request', times: 1 });
    await signIn(STAFF);
    await waitFor(async () => expect(await stored(STORE_USERINFO)).toMatchObject({ branchNum: 0 }));
    brought.mockClear();
    await signIn(STAFF);
    expect(brought).toHaveBeenCalledWith({ drafts });
  });

  test('they are dropped when the user now belongs to another branch', async () => {
    backOffice.world.accounts[0]!.branchNums = [11];
    await signIn(STAFF);
    expect(brought).not.toHaveBeenCalled();
    expect(await stored(STOCK_TAKING_DRAFTS)).toBeNull();
  });

  test('they stay while the user works at the same chosen branch, whatever the usual one is', async () => {
    const branch = backOffice.world.branches[3]!;
    app.store.dispatch({ type: 'preferences/setPreferences', payload: { branch } });
    backOffice.world.accounts[0]!.branchNums = [11, branch.branchNum];
    await signIn(STAFF);
    expect(state().user.branchNum).toBe(branch.branchNum);
    expect(brought).toHaveBeenCalledWith({ drafts });
  });

  test('they are dropped when somebody else signs in, even where that sign-in failed at first', async () => {
    backOffice.faults.push({ path: '/bookParam/find', status: 500, times: 1 });
    await expect(signIn(CLERK)).rejects.toThrow();
    await signIn(CLERK);
    expect(brought).not.toHaveBeenCalled();
    expect(await stored(STOCK_TAKING_DRAFTS)).toBeNull();
  });
});
