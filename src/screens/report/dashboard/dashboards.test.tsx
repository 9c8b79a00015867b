import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { formatBlocks } from '#/trade/report/dashboard/cards';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { getDataBlocks, initDataBlocks } from '#/trade/report/dashboard/grantedBlocks';
import { arrangeCards } from '#/trade/report/dashboard/openDashboard';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { later } from '#test/later';
import { renderApp } from '#test/renderApp';

// Dragging a card needs element sizes, which tests don't have.
jest.mock('#/trade/report/dashboard/openDashboard', () => {
  const actual = jest.requireActual('#/trade/report/dashboard/openDashboard');
  return { ...actual, arrangeCards: jest.fn(actual.arrangeCards) };
});

test.each([
  ['its cards fail to save', { path: 'batchSaveDashboardDetails', reply: { code: 1, msg: '系统繁忙' } }, '系统繁忙'],
  ['its request is lost', { path: 'saveOrUpdateDashboard', drop: 'request' }, /网络/],
  ['its reply is lost', { path: 'saveOrUpdateDashboard', drop: 'reply' }, /网络/],
] as const)('a dashboard is made once although %s at first', async (_, fault, message) => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('report/dashboard/dashboards', { below: ['dealer/home'], backOffice });
  // Does a part of the sign-in.
  initDataBlocks(await getDataBlocks());
  act(() => navigate('report/dashboard/dashboard'));
  await screen.findByText('实收金额');
  await pressButton('新建仪表盘');
  await user.type(await screen.findByPlaceholderText('输入仪表盘名称'), '早报');
  await press('数据卡片');
  await press('点击搜索数据卡片并添加');
  await screen.findByText('已选择：0');
  await waitFor(() => expect(screen.getAllByRole('checkbox', { name: '营业额' })).toHaveLength(1));
  await press('营业额');
  await press('毛利');
  await screen.findByText('已选择：2');
  await press('保存');
  await arriveAt('report/dashboard/block-list');
  await press('保存');
  await arriveAt('report/dashboard/edit');
  backOffice.faults.push({ ...fault, times: 1 });
  await press('保存');
  await answer(message);
  later();
  await press('保存');
  await arriveAt('report/dashboard/dashboard');
  const made = backOffice.world.dashboards.filter(({ dashboardName }) => dashboardName === '早报');
  const cards = { details: [{ dataBlockKey: 5 }, { dataBlockKey: 2 }] };
  expect(made).toMatchObject([cards]);
  expect(backOffice.requests.find(({ path }) => path.endsWith('saveOrUpdateDashboard'))!.body).toMatchObject(cards);
  expect(store.getState().basicData.dashboards.at(-1)).toMatchObject({ dashboardName: '早报' });

  await press('早报');
  await waitFor(() => expect(screen.queryByText('实收金额')).toBeNull());
  await press('毛利');
  await arriveAt('report/dashboard/detail');
});

test('whose role is not among those of a dashboard can neither open nor take it up', async () => {
  const backOffice = createBackOffice();
  const [daily] = backOffice.world.dashboards;
  Object.assign(daily!, { appUserNum: 1, systemRoles: [{ systemRoleNum: 5, systemRoleName: '财务' }] });
  await renderApp('report/dashboard/dashboards', {
    below: ['dealer/home'],
    backOffice,
    state: { unionUser: { type: 'EMPLOYEE' } as never },
  });
  await press('经营日报');
  await answer('当前用户不在查询组内，不允许查看');
  await pressButton('订阅');
  await answer('当前用户不在查询组内，无法订阅');
  expect(daily!.readers).toEqual([]);
});

test('a dashboard that is shared with a role opens for whoever has it', async () => {
  const backOffice = createBackOffice();
  const shared = { appUserNum: 1, systemRoles: [{ systemRoleNum: 1, systemRoleName: '店长' }] };
  Object.assign(backOffice.world.dashboards[0]!, shared);
  const roles = { user: { roleIds: [1] }, state: { unionUser: { type: 'EMPLOYEE' } as never } };
  await renderApp('report/dashboard/dashboards', { below: ['dealer/home'], backOffice, ...roles });
  await press('经营日报');
  await arriveAt('report/dashboard/single-dashboard');
});

/** Returns a back office whose figures are loaded, as after the sign-in. */
async function withFigures(route: string, options: Parameters<typeof renderApp>[1] = {}) {
  const backOffice = createBackOffice();
  const app = await renderApp('report/dashboard/dashboards', { below: ['dealer/home'], backOffice, ...options });
  initDataBlocks(await getDataBlocks());
  return { ...app, backOffice, open: (params: object) => act(() => navigate(route as 'launch', params)) };
}
const today = {
  start: '2026-05-08',
  end: '2026-05-08',
  type: '日',
  branches: [{ branchNum: 11, branchName: '人民路店' }],
};

const unsaved = '有未保存数据，是否退出？';
test('whoever leaves an editor of dashboards halfway is asked first, and only about changes', async () => {
  const { backOffice, open } = await withFigures('report/dashboard/edit');
  const { details, ...dashboard } = backOffice.world.dashboards[0]!;
  open({ dashboard, details, onSave: () => {} });
  await press('调整样式');
  await press('完成');
  await arriveAt('report/dashboard/edit');
  act(() => navigationRef.goBack());
  await arriveAt('report/dashboard/dashboards');

  open({ dashboard, details, onSave: () => {} });
  await press('调整样式');
  await pressButton('移除');
  act(() => navigationRef.goBack());
  await answer(unsaved, '取消');
  await press('完成');
  await arriveAt('report/dashboard/edit');
  act(() => navigationRef.goBack());
  await answer(unsaved, '退出');
  await arriveAt('report/dashboard/dashboards');
});

test('cards that another phone has added or removed meanwhile are so, each in a place of its own', async () => {
  const { backOffice, open } = await withFigures('report/dashboard/edit');
  const daily = backOffice.world.dashboards[0]!;
  const { details: opened, ...dashboard } = daily;
  const card = (dataBlockKey: number, rowNum: number) => ({ ...opened[0]!, dataBlockKey, rowNum, columnNum: 0 });
  const details = [card(1, 0), card(2, 1), card(5, 2)];
  daily.details = [card(2, 0), card(5, 1), card(10, 2)];
  open({ dashboard, details, onSave: () => {} });
  await press('调整样式');
  fireEvent.click((await screen.findAllByRole('button', { name: '移除' }))[1]!);
  await press('完成');
  await press('保存');
  await arriveAt('report/dashboard/dashboards');
  expect(formatBlocks(daily.details).map((row) => row.map(({ dataBlockKey }) => dataBlockKey))).toEqual([[5], [10]]);
});

test('a card that is moved back after a save without a reply is back in its place', async () => {
  const { backOffice, open } = await withFigures('report/dashboard/edit');
  const daily = backOffice.world.dashboards[0]!;
  const { details, ...dashboard } = daily;
  const opened = [1, 2].map((dataBlockKey, rowNum) => ({ ...details[0]!, dataBlockKey, rowNum, columnNum: 0 }));
  daily.details = opened;
  open({ dashboard, details: opened, onSave: () => {} });
  const arrange = async (cards: DashboardDetail[]) => {
    jest.mocked(arrangeCards).mockResolvedValueOnce(cards);
    await press('调整样式');
    await press('保存');
  };
  backOffice.faults.push({ path: 'batchSaveDashboardDetails', drop: 'reply', times: 1 });
  await arrange([opened[1]!, opened[0]!].map((card, rowNum) => ({ ...card, rowNum })));
  await answer(/网络/);
  expect(daily.details).toMatchObject([{ dataBlockKey: 2 }, { dataBlockKey: 1 }]);
  await arrange(opened);
  await arriveAt('report/dashboard/dashboards');
  expect(daily.details).toMatchObject([{ dataBlockKey: 1 }, { dataBlockKey: 2 }]);
});

test('a dashboard without a look is saved with the one that its editor shows', async () => {
  const { backOffice, open } = await withFigures('report/dashboard/edit');
  const [daily] = backOffice.world.dashboards;
  Object.assign(daily!, { dashboardIcon: '' });
  const { details, ...dashboard } = daily!;
  open({ dashboard, details, onSave: () => {} });
  await press('保存');
  await arriveAt('report/dashboard/dashboards');
  expect(daily!.dashboardIcon).toBe('label');
});

test.each([
  ['one press tries all of them again', () => fireEvent.click(screen.getAllByText('加载失败，点击重试')[0]!)],
  ['they are tried again when the connection returns', () => fireEvent(window, new Event('online'))],
])('cards that have failed say so, and %s', async (_, tryAgain) => {
  const { backOffice, open } = await withFigures('report/dashboard/dashboard');
  backOffice.faults.push({ path: 'findDataBlockSummaries', reply: { code: 1, msg: '报表正在汇总' } });
  open({});
  expect((await screen.findAllByText('加载失败，点击重试')).length).toBeGreaterThan(3);
  backOffice.faults.length = 0;
  tryAgain();
  await waitFor(() => expect(screen.queryByText('加载失败，点击重试')).toBeNull());
});

test('a figure by branch has the days of its period alone', async () => {
  await renderApp('report/dashboard/branches-data-block', { params: { ...today, id: 1 } });
  const heads = (await screen.findAllByText(/^\d\d月\d\d日$/)).map(({ textContent }) => textContent);
  expect(heads).toEqual(['05月08日']);
});

test('after a table has failed another one can be chosen', async () => {
  const { backOffice, open } = await withFigures('report/dashboard/table-report');
  backOffice.faults.push({ path: 'comprehensiveDateReport', reply: { code: 1, msg: '报表正在汇总' } });
  open({ ...today, data: [{ dataBlockKey: 5 }] });
  expect(await screen.findByText('报表正在汇总')).toBeTruthy();
  await press('选择分组');
  await press('商品');
  await waitFor(() => expect(screen.queryByText('报表正在汇总')).toBeNull());
  expect(await screen.findByText('营业额')).toBeTruthy();
});

test('a search keeps its history although no goods can be recommended', async () => {
  const history = [{ dataBlockKey: 2, dataBlockName: '毛利' }];
  const { backOffice, open } = await withFigures('report/dashboard/search');
  await AsyncStorage.setItem('data_blocks_search_history', JSON.stringify(history));
  backOffice.faults.push({ path: 'findShort', reply: { code: 1, msg: '系统繁忙' } });
  open({ onChange: () => {} });
  await screen.findByText('搜索历史');
  await press('客单量');
  await waitFor(async () =>
    expect(JSON.parse((await AsyncStorage.getItem('data_blocks_search_history'))!)).toMatchObject([
      { dataBlockName: '客单量' },
      history[0],
    ]),
  );
});

test('a ranking begins with a figure that the user may see, whatever was remembered', async () => {
  const remembered = { dataBlockKey: 999, dataBlockName: '销售成本' };
  const { open } = await withFigures('report/branch-custom-sort-report/data');
  await AsyncStorage.setItem('analysis_sort_storage_key', JSON.stringify(remembered));
  open({});
  expect(await screen.findAllByText('销售额')).not.toHaveLength(0);
  expect(screen.queryByText('销售成本')).toBeNull();
});

test('a figure that is found for a product is about the product, also if its category is sent with it', async () => {
  const { backOffice, requests, open } = await withFigures('report/dashboard/detail');
  const found = { dataBlockKey: 201, dataBlockName: '销售金额', name: '苹果', itemNum: 1001, categoryCode: '01' };
  backOffice.faults.push({ path: 'findDataBlocks', reply: { code: 0, content: [found] } });
  open({ ...today, id: 1 });
  await press('搜索数据卡片');
  await user.type(await screen.findByPlaceholderText('输入商品名称或者指标查询'), '苹果');
  await press('苹果销售金额');
  const asked = () => requests.filter(({ path }) => path.endsWith('findDataBlockDateSummaries')).at(-1)?.body;
  await waitFor(() => expect(asked()).toMatchObject({ dataBlockKey: '201', itemNum: '1001' }));
});

test('roles that were lost at first can still be chosen for a dashboard', async () => {
  const { backOffice, open } = await withFigures('report/dashboard/edit');
  backOffice.faults.push({ path: 'role.find', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  open({ onSave: () => {} });
  await press('共享组(角色)');
  await answer('系统繁忙');
  await press('重试');
  expect(await screen.findByText('店长')).toBeTruthy();
});

test('a card of a product shows the figure of the product, not that of its category', async () => {
  const { backOffice, requests, open } = await withFigures('report/dashboard/single-dashboard');
  const { details, ...dashboard } = backOffice.world.dashboards[0]!;
  const card = { ...details[0]!, dataBlockKey: 201, dashboardDetailName: '苹果', itemNum: 1001, categoryCode: '01' };
  backOffice.faults.push({ path: 'findDataBlockDashboardDetails', reply: { code: 0, content: [card] } });
  open({ dashboard });
  await screen.findByText('苹果销售金额');
  const asked = requests.find(({ path }) => path.endsWith('findItemDataBlockSummariesV2'))?.body;
  expect(asked).toMatchObject({ itemNum: '1001' });
  expect(asked).not.toHaveProperty('categoryCode');
});
