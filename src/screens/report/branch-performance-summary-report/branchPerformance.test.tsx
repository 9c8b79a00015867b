import AsyncStorage from '@react-native-async-storage/async-storage';
import { screen, waitFor, within } from '@testing-library/react';
import { sum } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

const ROUTE = 'report/branch-performance-summary-report/index';
const branches = [
  { branchNum: 11, branchName: '人民路店' },
  { branchNum: 12, branchName: '湖滨店' },
];
const year = { start: '2026-01-01', end: '2026-12-20', type: '自定义' };
type Requests = Awaited<ReturnType<typeof renderApp>>['requests'];
const asked = (requests: Requests) =>
  requests.filter(({ path }) => path.endsWith('SummaryDatas')).map(({ body }) => body as Record<string, string>);

/** Makes the storage of the device return a view. */
const remember = (view: object) => {
  const getItem = AsyncStorage.getItem.bind(AsyncStorage);
  return jest
    .spyOn(AsyncStorage, 'getItem')
    .mockImplementation(async (key) => (key === ROUTE ? JSON.stringify(view) : getItem(key)));
};
afterEach(() => jest.restoreAllMocks());

test('the branches are shown as they were left, as a table that is ordered by a press', async () => {
  const left = [11, 12, 77].map((value) => ({ label: '', value }));
  remember({ branch: left, date: year, displayMode: 1 });
  const { requests } = await renderApp(ROUTE, { user: { branchs: branches as never } });
  await screen.findByText('人民路店');
  expect(asked(requests)).toEqual([
    expect.objectContaining({
      branchNums: '11,12',
      dateFrom: '2026-01-01',
      dateType: '自定义',
      limit: '20',
      sortField: '',
    }),
  ]);
  await press('门店名称');
  await waitFor(() => expect(asked(requests).at(-1)).toMatchObject({ sortField: 'branchName', sortType: 'asc' }));
  await pressButton('列表');
  await waitFor(() => expect(asked(requests).at(-1)).toMatchObject({ limit: '2', offset: '0' }));
  expect(asked(requests).at(-1)).not.toHaveProperty('sortField');

  const turnovers = await waitFor(() => {
    const found = screen.getAllByText('营业额').map((name) => name.parentElement!.textContent!.replace(/[^\d.]/g, ''));
    expect(found).toHaveLength(3);
    return found;
  });
  expect(sum(turnovers.slice(1))).toBe(Number(turnovers[0]));
  expect(Number(turnovers[0])).toBeGreaterThan(0);
});

test('totals that arrive late say nothing about the period that was chosen meanwhile', async () => {
  const backOffice = createBackOffice();
  const { handle } = backOffice;
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  const late: Promise<unknown>[] = [];
  backOffice.handle = (request) => {
    const answer = handle(request);
    if (!decodeURIComponent(String(request.body)).includes('dateType=月')) return answer;
    late.push(held.then(() => answer));
    return late[0] as typeof answer;
  };
  await renderApp(ROUTE, { backOffice });
  const turnover = () => screen.getAllByText('营业额')[0]!.parentElement!.textContent;
  await waitFor(() => expect(turnover()).toMatch(/\d/));
  const today = turnover();
  await press('月');
  await waitFor(() => expect(late).toHaveLength(1));
  expect(turnover()).toBe('营业额--');
  await press('日');
  await waitFor(() => expect(turnover()).toBe(today));
  release();
  await turnsPass();
  expect(turnover()).toBe(today);
});

test('a year of more than 50 branches is refused before anything is asked', async () => {
  const many = Array.from({ length: 51 }, (_, index) => ({ branchNum: 100 + index, branchName: `${index}店` }));
  remember({ branch: many.map(({ branchNum }) => ({ value: branchNum })), date: year, displayMode: 0 });
  const { requests } = await renderApp(ROUTE, { user: { branchs: many as never } });
  expect(await screen.findByText('门店数超过最大可查询数量 50 家，请修改')).toBeTruthy();
  expect(asked(requests)).toEqual([]);
});

test('profits, and the rate that would tell them, need their right', async () => {
  const backOffice = createBackOffice();
  for (const account of backOffice.world.accounts) account.privileges = [];
  await renderApp(ROUTE, { backOffice });
  await screen.findAllByText('营业额');
  await pressButton('筛选');
  const panel = (await screen.findByText('显示字段')).parentElement!;
  expect(within(panel).getByText('客单价')).toBeTruthy();
  expect(screen.queryByText(/毛利/)).toBeNull();
});
