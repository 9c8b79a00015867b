import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { createBackOffice } from '#backoffice/backOffice';
import { costRights } from '#backoffice/seed/privileges';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'report/promotion-report/orders';
const today = dayjs().format('YYYY-MM-DD');

test('a promotion is followed from the list to its effect, and to that on one product', async () => {
  const { requests } = await renderApp(LIST);
  const asked = (path: string) => requests.filter((request) => request.path.endsWith(path)).map(({ body }) => body);
  await press(/^PP\d+0001$/);
  expect(asked('analysis')).toMatchObject([
    { state: 2, dateFrom: `${today} 00:00:00`, dateTo: `${today} 23:59:59`, orderFid: '', branchNums: '99' },
  ]);
  await arriveAt('report/promotion-report/order');
  expect(await screen.findByText('一,三,五,六,日')).toBeTruthy();
  await press('促销分析');
  expect(await screen.findByText('会员卡数')).toBeTruthy();
  expect(asked('saleReport')).toHaveLength(2);
  expect(asked('saleReport')[0]).toHaveProperty('itemNums');
  expect(screen.getByText('毛利')).toBeTruthy();

  await press('单品分析');
  await user.type(await screen.findByPlaceholderText('搜索'), '嘎啦');
  await press(/^嘎啦苹果/);
  await arriveAt('report/promotion-report/data');
  expect(await screen.findByText('商品销售量')).toBeTruthy();
  expect(asked('saleReport')).toHaveLength(3);
  // Head office sees the stock as well.
  expect(asked('queryInventory')).toHaveLength(1);
});

test.each([
  [/^CL\d+$/, 'retail/pos-excess-special/detail'],
  [/^CE\d+$/, 'retail/pos-excess-price/detail'],
])('%s opens where such promotions are made', async (number, route) => {
  await renderApp(LIST);
  await press(number);
  await arriveAt(route);
  expect(await screen.findByText('促销信息')).toBeTruthy();
});

test('branches for which a promotion counts are asked for by another name than those that have made it', async () => {
  const { requests } = await renderApp(LIST);
  const asked = () => requests.filter(({ path }) => path.endsWith('analysis')).at(-1)?.body;
  await screen.findAllByText(/^PP/);
  await pressButton('筛选');
  await press('应用门店');
  await press('确定');
  await waitFor(() => expect(asked()).toMatchObject({ applyBranchNums: '99' }));
  expect(asked()).not.toHaveProperty('branchNums');
});

test('whoever may not see costs sees no profit of a promotion, and a failure is shown and tried again', async () => {
  const backOffice = createBackOffice();
  for (const account of backOffice.world.accounts)
    account.privileges = costRights.filter((name) => name !== '数据字典/商品销售成本/查询');
  backOffice.faults.push({ path: 'cardUserReport', times: 1, reply: { code: 1, msg: '报表正在汇总' } });
  await renderApp(LIST, { backOffice });
  await press(/^PP\d+0001$/);
  await press('促销分析');
  expect(await screen.findByText('报表正在汇总')).toBeTruthy();
  await press('重试');
  expect(await screen.findByText('会员卡数')).toBeTruthy();
  expect(screen.queryByText('毛利')).toBeNull();
});
