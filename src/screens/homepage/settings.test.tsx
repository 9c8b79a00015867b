import AsyncStorage from '@react-native-async-storage/async-storage';
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { offerSupplierApp } from '#/screens/homepage/supplierApp';
import { getEnv } from '#/services/platform/appEnvironment';
import { noStorehouses } from '#/services/session/preferences';
import { getPartnerList } from '#/services/user/userCenterCompanyService';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press } from '#test/hands';
import { renderApp } from '#test/renderApp';

type App = Awaited<ReturnType<typeof renderApp>>;

const preferences = ({ store }: App) => store.getState().preferences;
const openSettings = async (options: Parameters<typeof renderApp>[1] = {}) => {
  const app = await renderApp('homepage/index', options);
  await press('设置');
  return app;
};

describe('the settings tab', () => {
  test('another branch is signed in to anew, with all choices but the storehouses', async () => {
    const app = await openSettings({
      state: {
        preferences: { flipPrint: true, storehouse: { ...noStorehouses, transferIn: 7 } },
      },
    });
    await press('切换门店');
    await answer(/^切换门店会清除所有未保存单据，是否继续/, '确定');
    await press('011|人民路店');
    await press('确定');
    await waitFor(() => expect(app.store.getState().user.branchNum).toBe(11));
    expect(app.store.getState().user.centerBranchName).toBe('城南配送中心');
    expect(preferences(app)).toMatchObject({ flipPrint: true, branch: { branchNum: 11 }, storehouse: noStorehouses });
    expect(await screen.findByText('公告')).toBeTruthy();
  });

  test('another company is entered with what is left of the sign-in', async () => {
    const app = await openSettings({ state: { preferences: { flipPrint: true } } });
    await press('切换账户');
    await answer(/^切换账户会清空所有数据，是否继续/, '确定');
    await press('10002|邻里优选-陈晨');
    await press('确定');
    await waitFor(() => expect(app.store.getState().user.bookCode).toBe('10002'));
    expect(app.store.getState().login).toMatchObject({ bookCode: '10002', type: 1 });
    expect(preferences(app).flipPrint).toBe(false);
  });

  test.each(['oauth/token', 'companyuser.current.read'])(
    'when %s refuses, the user is where they were, and can go on',
    async (path) => {
      const app = await openSettings();
      const before = getEnv();
      await press('切换账户');
      await answer(/^切换账户会清空所有数据，是否继续/, '确定');
      await press('10002|邻里优选-陈晨');
      app.backOffice.faults.push({ path, reply: { code: 1, msg: '系统繁忙' }, status: 400, times: 1 });
      await press('确定');
      expect(await screen.findByText('请重新登录')).toBeTruthy();
      await answer('系统繁忙', '确定');
      expect(getEnv()).toEqual(before);
      const { login } = app.store.getState();
      expect(login.bookCode).toBe('10001');
      expect(app.backOffice.world.tokens.trade(login.refresh_token)?.bookCode).toBe('10001');
    },
  );

  test('scanning is switched on before what belongs to it', async () => {
    const app = await openSettings();
    expect(screen.queryByText('每扫一次，数量加 1')).toBeNull();
    fireEvent.click(screen.getByRole('switch', { name: '扫码录入单据' }));
    fireEvent.click(screen.getByRole('switch', { name: '每扫一次，数量加 1' }));
    expect(preferences(app)).toMatchObject({ enableScanMode: true, enableScanAddMode: true });
  });

  test('who works for one company has no other to go to; a cancelled account leaves nothing behind', async () => {
    const backOffice = createBackOffice();
    backOffice.world.accounts = backOffice.world.accounts.filter(({ bookCode }) => bookCode === '10001');
    const { store } = await openSettings({ backOffice });
    await waitFor(() => expect(screen.queryByText('切换账户')).toBeNull());
    await press('注销账号');
    await answer('注销账号会清空所有数据，是否继续', '确定');
    await waitFor(() => expect(store.getState().login.access_token).toBe(''));
    expect(backOffice.world.accounts.some(({ userCode }) => userCode === '13800000000')).toBe(false);
  });
});

const cards = ['待办事项', '公告', '通知'].map((card_name, i) => ({ card_name, sort_num: 3 * (i + 1) }));
const HOME_CONFIG = 'customize/APP_HOME_CONFIG';

test('the cards of the home page change places', async () => {
  const { backOffice } = await renderApp('homepage/card-sort-setting', {
    below: ['homepage/price-level'],
    params: { branchNum: 99, setting: { content: cards } },
  });
  const arrows = () => screen.getAllByLabelText(/^上移/).map((each) => each.getAttribute('aria-label'));
  fireEvent.click(await screen.findByLabelText('上移待办事项'));
  fireEvent.click(screen.getByLabelText('下移通知'));
  expect(arrows()).toEqual(['上移待办事项', '上移公告', '上移通知']);
  fireEvent.click(screen.getByLabelText('上移通知'));
  expect(arrows()).toEqual(['上移待办事项', '上移通知', '上移公告']);

  // No saved order exists that could be published.
  await press('上传');
  await answer('暂无设置，请保存设置后在进行同步', '确定');
  await press('保存');
  await answer('是否确认保存首页模块展示顺序？', '确认');
  await waitFor(() => expect(screen.queryByText('首页模块展示顺序')).toBeNull());
  expect(backOffice.world.kept.get(`${HOME_CONFIG}/7001`)).toMatchObject({
    content: [
      { card_name: '待办事项', sort_num: 1 },
      { card_name: '通知', sort_num: 2 },
      { card_name: '公告', sort_num: 3 },
    ],
  });
});

test('everybody gets the order that was saved, not the one on the screen', async () => {
  const setting = { id: 5, type: 'APP_HOME_CONFIG', content: cards };
  const { backOffice } = await renderApp('homepage/card-sort-setting', { params: { branchNum: 99, setting } });
  fireEvent.click(await screen.findByLabelText('下移待办事项'));
  await press('上传');
  await answer('请先保存再上传，上传上一次保存的结果，会覆盖其他用户设置，请确认是否上传？', '确认');
  expect(await screen.findByText('上传成功')).toBeTruthy();
  expect(backOffice.world.kept.get(HOME_CONFIG)).toEqual(setting);
});

describe('frequent tiles', () => {
  const names = Array.from({ length: 18 }, (_, i) => `应用${i + 1}`);
  const customApps = names.map((name) => ({ name, url: 'https://a.example', category: '门店零售', icon: '' }));
  const open = (count: number, route = 'homepage/edit-usal-apps') =>
    renderApp(route, { state: { basicData: { customApps }, preferences: { usalApps: names.slice(0, count) } } });
  const stored = ({ backOffice }: App, key: string) =>
    JSON.parse((backOffice.world.kept.get(key) as { context: string }).context);

  test('two quick taps change two of them, and the last state is what the back office keeps', async () => {
    const app = await open(2);
    fireEvent.click(await screen.findByLabelText('添加应用3'));
    fireEvent.click(screen.getByLabelText('添加应用4'));
    fireEvent.click(screen.getAllByLabelText('移除应用1')[0]!);
    const chosen = ['应用2', '应用3', '应用4'];
    expect(preferences(app).usalApps).toEqual(chosen);
    await waitFor(() => expect(stored(app, 'apps/7001')).toEqual(chosen));

    app.backOffice.faults.push({ path: 'saveCenter', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
    const question = '上传上一次保存的结果，会覆盖其他用户设置，请确认是否上传?';
    await press('上传');
    await answer(question, '确定');
    await answer('系统繁忙', '确定');
    await press('上传');
    await answer(question, '确定');
    await waitFor(() => expect(stored(app, 'apps')).toEqual(chosen));
  });

  test('of two quick taps on a minus, the second one leaves the tile alone that has slid under the finger', async () => {
    const app = await open(4);
    const [first] = await screen.findAllByLabelText('移除应用1');
    // Sets the clock itself, so that the taps stay fast on a slow machine.
    let clock = performance.now();
    jest.spyOn(performance, 'now').mockImplementation(() => (clock += 0.001));
    fireEvent.click(first!);
    fireEvent.click(screen.getAllByLabelText(/^移除/)[0]!);
    expect(preferences(app).usalApps).toEqual(['应用2', '应用3', '应用4']);
  });

  test('there is at least one of them and at most sixteen', async () => {
    const one = await open(1);
    fireEvent.click((await screen.findAllByLabelText('移除应用1'))[0]!);
    await answer('常用数量不可以少于1个', '确定');
    one.unmount();

    const { store } = await open(16);
    fireEvent.click(await screen.findByLabelText('添加应用17'));
    await answer('常用数量不可以超过16个', '确定');
    fireEvent.click(screen.getAllByLabelText('移除应用1')[0]!);
    fireEvent.click(screen.getByLabelText('添加应用17'));
    expect(store.getState().preferences.usalApps).toEqual(names.slice(1, 17));
  });
});

test('the home page counts three kinds of documents at most', async () => {
  const app = await renderApp('homepage/edit-to-do-list', { below: ['homepage/price-level'] });
  fireEvent.click(await screen.findByText('全选'));
  fireEvent.click(screen.getByText('确定'));
  await answer('最多展示三个待办事项', '确定');
  expect(preferences(app).toDoList).toEqual([]);
  fireEvent.click(screen.getByText('全选'));
  for (const name of ['未审核采购订单', '未审核调出单', '未审核要货单']) fireEvent.click(screen.getByText(name));
  fireEvent.click(screen.getByText('确定'));
  await waitFor(() => expect(preferences(app).toDoList.length).toBe(3));
});

test('tiles are found by a part of their name, in small letters, too', async () => {
  const customApps = ['门店巡检', 'VIP巡店报告'].map((name) => ({ name, url: '', category: '门店零售', icon: '' }));
  await renderApp('homepage/index', { state: { basicData: { customApps } } });
  await press('应用');
  fireEvent.change(screen.getByPlaceholderText('输入模块名称查询'), { target: { value: 'vip' } });
  expect(await screen.findByText('搜索结果')).toBeTruthy();
  expect(screen.queryByText('门店巡检')).toBeNull();
  expect(screen.getByText('VIP巡店报告')).toBeTruthy();
});

test('suppliers hear of their own app, and for a day no more once they have declined', async () => {
  await renderApp('homepage/index', { user: { userType: 'SUPPLIER_USER' } });
  await press('应用');
  await answer('12月19号更新后关闭', '立即下载');
  await answer('页面地址不正确，无法打开');
  await press('数据');
  await answer('12月19号更新后关闭', '取消');
  await waitFor(async () => expect(Number(await AsyncStorage.getItem('supplierApp'))).toBeGreaterThan(Date.now()));

  await offerSupplierApp();
  expect(screen.queryByText('12月19号更新后关闭')).toBeNull();
});

test('an empty page of partners is an empty list', async () => {
  await renderApp('homepage/price-level');
  expect(await getPartnerList({ partner_id: 1, page: 1, size: 10 })).toEqual([]);
});
