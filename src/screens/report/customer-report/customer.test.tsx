import { screen, waitFor, within } from '@testing-library/react';
import dayjs from 'dayjs';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DATA = 'report/customer-report/data';

test('hours and a followed template narrow the report, and its whole lists too', async () => {
  const { requests } = await renderApp(DATA);
  const asked = () =>
    requests.filter(({ path }) => path.endsWith('customerDetailAnalysisReport')).map(({ body }) => body as object);
  await screen.findByText('人民路店');
  expect(asked()[0]).toMatchObject({ hour: 'VISIBLE', compareType: '1' });
  expect(asked()[0]).not.toHaveProperty('timePeriod');

  await pressButton('筛选');
  await press('00:00');
  await arriveAt('common/hour-picker');
  await press('确定');
  await arriveAt(DATA);
  const field = (await screen.findByText('我的关注')).parentElement!;
  await user.click(within(field).getByRole('button'));
  await arriveAt('report/goods-report/favorite');
  await user.type(screen.getByPlaceholderText('输入名称查询'), '水果');
  await press('畅销水果');
  await press('确定');
  await arriveAt(DATA);
  await press('确定');
  const today = dayjs().format('YYYY-MM-DD');
  const chosen = { appFlagNums: '1', timePeriod: '00:00~23:59', ratioEnd: `${today} 23:59:59` };
  await waitFor(() => expect(asked().at(-1)).toMatchObject(chosen));

  await press('查看明细');
  await arriveAt('report/customer-report/detail');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ ...chosen, LIMIT: '500' }));
});

test('the other year and the source of the preferences count where nothing was chosen', async () => {
  const analysisCustomer = { queryOffline: 'TRUE', YoYAndMoMSettings: 'YoY', dailyYoY: 'lastWeek' };
  const state = { preferences: { filter: { analysisCustomer } as never } };
  const { requests } = await renderApp('report/customer-report/detail', { state });
  expect(await screen.findAllByText('同比')).not.toHaveLength(0);
  expect(requests.find(({ path }) => path.endsWith('customerDetailAnalysisReport'))?.body).toMatchObject({
    queryOffline: 'TRUE',
    compareType: '1',
    '*start': dayjs().subtract(7, 'day').format('YYYYMMDD'),
  });
});

test('a template for queries is offered to its own branches, and one without branches to all', async () => {
  await renderApp('report/goods-report/flags', { params: { branch: 12 } });
  expect(await screen.findByText('每日必订')).toBeTruthy();
  expect(screen.queryByText('周末水果')).toBeNull();
});
