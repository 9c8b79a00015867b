import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { Notice } from '#/screens/homepage/home/Notice';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, onDay } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

/** Returns the button around a text. */
const pressable = (text: string) => screen.getByText(text).closest('[role=button]');
const tabs = () => screen.getAllByRole('tab').map(({ textContent }) => textContent);
const figuresAsked = ({ requests }: Awaited<ReturnType<typeof renderApp>>) =>
  requests
    .filter(({ path }) => path.endsWith('datahomepageanalysis.all'))
    .map(({ body }) => body as { branchNums: number[] });

test('the tabs stand below, the service one only on request', async () => {
  const { store } = await renderApp('homepage/index');
  await screen.findByText('公告');
  expect(tabs()).toEqual(['首页', '应用', '数据', '设置']);
  store.dispatch({ type: 'preferences/setItem', payload: { showContact: true } });
  await waitFor(() => expect(tabs()).toEqual(['首页', '应用', '数据', '设置', '在线客服']));

  fireEvent.click(screen.getByText('应用'));
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe('应用');
  fireEvent.keyDown(document, { key: 'Escape' });
  await waitFor(() => expect(screen.getByRole('tab', { selected: true }).textContent).toBe('首页'));
});

test('a tab that breaks leaves the others, so that one can sign out', async () => {
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {});
  await renderApp('homepage/index', { state: { reportVisiableParams: { homePageReportShow: undefined } } });
  await screen.findByText('加载失败，点击重试');
  fireEvent.click(screen.getByText('设置'));
  expect(await screen.findByText('退出登录')).toBeTruthy();
  complaints.mockRestore();
});

test('head office sees all its shops, another period and other branches on request', async () => {
  const app = await renderApp('homepage/index');
  await screen.findAllByText(/^环比 [+-]/);
  expect(figuresAsked(app)[0]!.branchNums.length).toBeGreaterThan(1);

  fireEvent.click(screen.getByText('周'));
  await waitFor(() => expect(figuresAsked(app).length).toBe(2));
  fireEvent.click(screen.getByText('多家门店'));
  expect(await screen.findByText('门店选择')).toBeTruthy();
});

test('a figure opens the chosen period, however soon it is pressed', async () => {
  await renderApp('homepage/index');
  await screen.findAllByText(/^环比 [+-]/);
  fireEvent.click(screen.getByText('月'));
  fireEvent.click(pressable('营业额')!);
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.params).toMatchObject({ type: '月' }));
});

test('a user of one shop sees that one, and no value without the right to it', async () => {
  const branchs = [{ branchNum: 11, branchName: '人民路店' }] as never;
  const app = await renderApp('homepage/index', {
    user: { branchNum: 11, branchName: '人民路店', branchs, privileges: [] },
    state: { unionUser: { auth: {} } },
  });
  await screen.findByText('公告');
  expect(pressable('人民路店')).toBeNull();
  expect(pressable('营业额')?.textContent).toBe('营业额***环比  ***');
  expect(screen.queryByLabelText('展开')).toBeNull();
  expect(screen.queryByText('通知')).toBeNull();
  expect(figuresAsked(app)).toEqual([]);
});

test('more figures fold out', async () => {
  await renderApp('homepage/index');
  const toggle = await screen.findByLabelText('展开');
  expect(screen.queryByText('客单数')).toBeNull();
  fireEvent.click(toggle);
  expect(pressable('客单数')?.textContent).toContain('环比额');
  fireEvent.click(screen.getByLabelText('收起'));
  await waitFor(() => expect(screen.queryByText('客单数')).toBeNull());
});

test('the cards stand in the order that the user has saved', async () => {
  const backOffice = createBackOffice();
  const content = ['公告', '常用应用', '别的'].map((card_name, i) => ({ card_name, sort_num: 9 - i }));
  backOffice.world.kept.set('customize/APP_HOME_CONFIG/7001', { id: 1, content });
  await renderApp('homepage/index', { backOffice });
  await waitFor(() =>
    expect(screen.getAllByRole('heading').map(({ textContent }) => textContent)).toEqual(['常用应用', '公告']),
  );
});

test('a saved order without any card counts as none', async () => {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('customize/APP_HOME_CONFIG/7001', { id: 1, content: [] });
  await renderApp('homepage/index', { backOffice, state: { preferences: { homeCards: [] } } });
  expect((await screen.findAllByRole('heading')).map(({ textContent }) => textContent)).toContain('常用应用');
});

function visitAnotherApp() {
  for (const visibilityState of ['hidden', 'visible']) {
    Object.defineProperty(document, 'visibilityState', { configurable: true, value: visibilityState });
    fireEvent(document, new Event('visibilitychange'));
  }
}

test('the envelope tells of unread messages as they arrive', async () => {
  const { backOffice } = await renderApp('homepage/index');
  await screen.findByLabelText('留言箱，有未读留言');
  for (const { messageBoardDetails } of backOffice.world.messages)
    for (const copy of messageBoardDetails) copy.messageReadTime = '2026-01-01 00:00:00';
  backOffice.faults.push({ path: 'countUnread', reply: { code: 1, msg: '忙' }, times: 1 });
  deviceEvents.emit('MESSAGES_UPDATED');
  await waitFor(() => expect(backOffice.faults).toEqual([]));
  expect(screen.getByLabelText('留言箱，有未读留言')).toBeTruthy();
  // They were read on another device, which tells this one nothing.
  visitAnotherApp();
  await screen.findByLabelText('留言箱');
});

test.each([
  ['can be asked for again', () => fireEvent.click(screen.getByText('加载失败，点击重试'))],
  ['comes with the connection', () => fireEvent(window, new Event('online'))],
])('what fails to load is said where it would stand, and %s', async (_, tryAgain) => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'centerNotice/find', reply: { code: 1, msg: '忙' }, times: 1 });
  await renderApp('homepage/index', { backOffice });
  await screen.findByText('加载失败，点击重试');
  tryAgain();
  fireEvent.click(await screen.findByText('本周水果调价通知'));
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('homepage/notice'));
});

test('of the five newest notices the pinned ones stand first', async () => {
  await renderApp('dealer/home');
  const notices = [1, 2, 3, 4, 5, 6].map((noticeId) => ({
    noticeId,
    noticeTitle: `公告${noticeId}`,
    noticeTop: noticeId === 3 || noticeId === 6,
    noticeAuditTime: '2026-01-02 03:04:05',
    noticeTopTime: '2026-02-02 03:04:05',
  }));
  const { container } = render(<Notice notices={notices} loading={false} onPress={() => {}} />);
  expect(
    within(container)
      .getAllByRole('button')
      .map(({ textContent }) => textContent),
  ).toEqual(['【置顶】公告301-02 03:04:05', ...[1, 2, 4, 5].map((id) => `公告${id}02-02 03:04:05`)]);
});

test('the figures stand although the to-dos can’t be counted', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'toDo/find', reply: { code: 1, msg: '忙' } });
  await renderApp('homepage/index', { backOffice });
  await waitFor(() => expect(pressable('营业额')?.textContent).toMatch(/\d/));
});

test('whoever comes back to known figures isn’t stopped because they can’t be renewed', async () => {
  const backOffice = createBackOffice();
  const app = await renderApp('homepage/index', { backOffice });
  await waitFor(() => expect(pressable('营业额')?.textContent).toMatch(/\d/));
  backOffice.faults.push({ path: 'datahomepageanalysis', reply: { code: 1, msg: '忙' } });
  fireEvent.click(screen.getAllByText('查看更多')[0]!);
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('homepage/notice-list'));
  act(() => navigationRef.goBack());
  await waitFor(() => expect(figuresAsked(app).length).toBe(2));
  await act(() => turnsPass());
  expect(screen.queryByRole('alertdialog')).toBeNull();
  // No figures of the week are known.
  fireEvent.click(screen.getByText('周'));
  await screen.findByRole('alertdialog');
});

test('the figures are renewed when the app comes to the front, and those of another day are forgotten', async () => {
  // The stand-in stays on the first day, on which its tokens are valid.
  const backOffice = createBackOffice({ now: Date.now });
  const app = await renderApp('homepage/index', { backOffice });
  await waitFor(() => expect(pressable('营业额')?.textContent).toMatch(/\d/));
  visitAnotherApp();
  await waitFor(() => expect(figuresAsked(app)).toHaveLength(2));
  onDay('2027-01-05');
  backOffice.faults.push({ path: 'datahomepageanalysis', drop: 'reply' });
  visitAnotherApp();
  await answer('网络连接异常，请检查网络');
  expect(pressable('营业额')?.textContent).toBe('营业额--环比  --');
  expect(screen.getByText('环比 01-04')).toBeTruthy();
});

test('a network that is missing is told of once, and the figures come when it is back', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'datahomepageanalysis', drop: 'reply' });
  const app = await renderApp('homepage/index', { backOffice });
  await answer('网络连接异常，请检查网络');
  fireEvent.click(screen.getAllByText('查看更多')[0]!);
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('homepage/notice-list'));
  act(() => navigationRef.goBack());
  await waitFor(() => expect(figuresAsked(app).length).toBe(2));
  await act(() => turnsPass());
  expect(screen.queryByRole('alertdialog')).toBeNull();
  backOffice.faults.length = 0;
  fireEvent(window, new Event('online'));
  await waitFor(() => expect(pressable('营业额')?.textContent).toMatch(/\d/));
});

test('a figure that has just been switched on is unknown, not zero, until it is loaded', async () => {
  const { store } = await renderApp('homepage/index');
  await waitFor(() => expect(pressable('营业额')?.textContent).toMatch(/\d/));
  const { first, second } = store.getState().reportVisiableParams.homePageReportShow;
  const homePageReportShow = { first: { ...first, saleProfit: true }, second };
  store.dispatch({ type: 'reportVisiableParams/setState', payload: { homePageReportShow } });
  await waitFor(() => expect(pressable('营业毛利')?.textContent).toBe('营业毛利--环比  --'));
  expect(pressable('营业额')?.textContent).toMatch(/\d/);
  await waitFor(() => expect(pressable('营业毛利')?.textContent).toMatch(/\d/));
});

describe('the choice of figures', () => {
  const isOn = (name: string) => screen.getByRole<HTMLInputElement>('switch', { name }).checked;

  test('keeps one in each group, and takes effect at once', async () => {
    const { store } = await renderApp('homepage/report-layout', { user: { branchNum: 11 } });
    fireEvent.click(await screen.findByRole('switch', { name: '营业额' }));
    await waitFor(() => expect(isOn('营业额')).toBe(false));
    fireEvent.click(screen.getByRole('switch', { name: '营业毛利(含券售价)' }));
    expect(await screen.findByText('首行数据至少展示1个')).toBeTruthy();
    expect(isOn('营业毛利(含券售价)')).toBe(true);
    expect(store.getState().reportVisiableParams.homePageReportShow.first).toMatchObject({
      saleMoney: false,
      saleCouponProfit: true,
    });
    expect(screen.queryByText('上传')).toBeNull();
  });

  test('is given to all branches by head office', async () => {
    const { requests } = await renderApp('homepage/report-layout');
    fireEvent.click(await screen.findByText('上传'));
    fireEvent.click(await screen.findByText('确定'));
    await screen.findByText('上传成功');
    const sent = requests.find(({ path }) => path.endsWith('branchResource/batchSave'))?.body;
    const [resource] = sent as { value: string }[];
    expect(resource).toMatchObject({ branchNum: 99, key: 'homepage/report-layout' });
    expect(JSON.parse(resource!.value)).toMatchObject({
      data: { first: { saleMoney: true } },
      updateTime: expect.any(Number),
    });
  });
});
