import AsyncStorage from '@react-native-async-storage/async-storage';
import { render, screen, waitFor } from '@testing-library/react';
import { App } from '#/app/App';
import { startApp } from '#/app/startApp';
import { setTransport } from '#/services/http/wire';
import { navigationRef, notePlace } from '#/services/navigation/rootNavigation';
import { STORE_USER_ENV } from '#/services/platform/appConstants';
import { type LastLogin, updateLogin } from '#/services/session/login';
import { getSession } from '#/services/session/session';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';

let backOffice = createBackOffice();

beforeEach(async () => {
  await AsyncStorage.clear();
  backOffice = createBackOffice();
  setTransport(backOffice.handle);
});

async function opensHomeOf(userName: string) {
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('homepage/index'));
  expect(getSession().user.userName).toBe(userName);
}

/** Starts the app on a device with these data of the last sign-in. */
async function start(login: Partial<LastLogin> = {}) {
  notePlace(undefined);
  const app = startApp();
  await app.persistor.restored;
  app.store.dispatch(updateLogin(login));
  return { ...render(<App {...app} />), store: app.store };
}

const known: Partial<LastLogin> = { bookCode: '10001', region: 'CN', type: 1, userCode: '13800000000' };
const tokens = () => backOffice.world.tokens.issue(backOffice.world.accounts[0]!);

const field = (label: string) => screen.findByLabelText<HTMLInputElement>(label);
const retype = async (label: string, text: string) => {
  const input = await field(label);
  await user.clear(input);
  await user.type(input, text);
};

test('a first start asks for the account set, then for name and password, then opens the home page', async () => {
  const { store } = await start();
  const submit = await screen.findByRole('button', { name: '确定' });
  expect(submit.getAttribute('aria-disabled')).toBe('true');
  await retype('输入账套号', '１0001{Enter}');
  expect(await screen.findByText('账套号必须为数字')).toBeTruthy();
  expect(backOffice.requests).toEqual([]);

  await retype('输入账套号', '10001{Enter}');
  await retype('用户名或手机号', ' 13800000000{Enter}');
  expect(document.activeElement).toBe(await field('密码'));
  await retype('密码', 'demo1234');
  await user.dblClick(screen.getByRole('button', { name: '登录' }));
  await opensHomeOf('陈晨');
  expect(backOffice.requests.filter(({ path }) => path.includes('oauth/token'))).toHaveLength(1);
  expect(JSON.stringify(store.getState())).not.toContain('demo1234');
});

test('a wrong password leaves everything typed in its place', async () => {
  await start(known);
  await retype('密码', 'demo{Enter}');
  await answer('用户名或密码错误');
  expect((await field('用户名或手机号')).value).toBe('13800000000');
  expect((await field('密码')).value).toBe('demo');
});

test.each([
  ['13800000000', '10001', 'user/update-user-center-password'],
  ['85291234567', '10001', 'user/update-password'],
  ['85291234567', '4344', 'user/update-user-center-password'],
  ['1001', '4344', 'user/update-password'],
])('whoever has forgotten the password of %s in %s gets the screen for it', async (userCode, bookCode, route) => {
  backOffice.world.books[bookCode] ??= backOffice.world.books['10001']!;
  await start({ ...known, userCode, bookCode });
  await press('忘记密码');
  await arriveAt(route);
});

test('a wholesale client signs in by a way of their own', async () => {
  await start(known);
  await user.click(await screen.findByRole('tab', { name: '批发客户' }));
  await retype('用户名或手机号', '13900000000');
  await retype('密码', 'demo1234{Enter}');
  expect(await screen.findByRole('tab', { name: '购物车' })).toBeTruthy();
});

test('an account with a second factor signs in with the code sent to its phone', async () => {
  await start({ ...known, userCode: '13800000004' });
  await retype('密码', 'demo1234{Enter}');
  expect(await screen.findByText('验证码已发送至：138****0004')).toBeTruthy();
  await pressButton('关闭');
  await waitFor(() => expect(screen.queryByText(/验证码已发送至/)).toBeNull());

  await pressButton('登录');
  await retype('验证码', '111111{Enter}');
  await answer('验证码错误');
  await retype('验证码', '1234567');
  expect((await field('验证码')).value).toBe('123456');
  await pressButton('确定');
  await opensHomeOf('何会计');
  expect(backOffice.requests.filter(({ path }) => path.endsWith('sms.send.private.mfa'))).toHaveLength(2);
});

test('whoever is still signed in goes straight home; without the service desk the last configuration serves', async () => {
  const first = await start({ ...known, ...tokens() });
  await opensHomeOf('陈晨');
  first.unmount();

  backOffice.faults.push({ path: 'getBookConfig', drop: 'request' });
  const second = await start({ ...known, ...tokens() });
  await opensHomeOf('陈晨');
  second.unmount();

  await AsyncStorage.removeItem(STORE_USER_ENV);
  await start({ ...known, ...tokens() });
  await answer('网络连接异常，请检查网络');
  expect((await field('输入账套号')).value).toBe('10001');
});

test('the user centre can’t keep the start waiting for ever; a slow sign-in to the shops is waited for', async () => {
  const limits = new Map<string, number | undefined>();
  setTransport((request) => {
    limits.set(request.url.split('?')[0]!.split('/').at(-1)!, request.timeout);
    return backOffice.handle(request);
  });
  await start({ ...known, ...tokens() });
  await opensHomeOf('陈晨');
  expect(limits.get('quorix.user.companyuser.current.read')).toEqual(expect.any(Number));
  expect(limits.get('login')).toBeUndefined();
});

test('a refresh token is spent only when the access token is due or refused', async () => {
  const spent = () => backOffice.requests.filter(({ path }) => path.endsWith('/oauth/token')).length;
  const expires = Date.now() + 3_600_000;
  const first = await start({ ...known, ...tokens(), expires });
  await opensHomeOf('陈晨');
  expect(spent()).toBe(0);
  first.unmount();

  const second = await start({ ...known, ...tokens(), access_token: 'revoked', expires });
  await opensHomeOf('陈晨');
  expect(spent()).toBe(1);
  expect(screen.queryByRole('alertdialog')).toBeNull();
  second.unmount();

  await start({ ...known, ...tokens(), expires: Date.now() + 30_000 });
  await opensHomeOf('陈晨');
  expect(spent()).toBe(2);
});

test('a refused refresh token leads to the login form, a wrong account set back to its own', async () => {
  const { store } = await start({ ...known, access_token: 'old', refresh_token: 'old', expires: 1 });
  await answer('登录已过期，请重新登录');
  expect((await field('用户名或手机号')).value).toBe('13800000000');

  await pressButton('切换账套');
  await retype('输入账套号', '999{Enter}');
  await answer('获取配置信息失败：账套号999错误，所选区域中国');
  expect((await field('输入账套号')).value).toBe('999');

  // The tokens of the last sign-in aren't sent to another account set.
  await retype('输入账套号', '10002{Enter}');
  await field('密码');
  expect(store.getState().login).toMatchObject({ bookCode: '10002', access_token: '', refresh_token: '' });
});
