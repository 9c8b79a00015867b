import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { createBackOffice } from '#backoffice/backOffice';
import { costRights } from '#backoffice/seed/privileges';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'report/promotion-report/orders';
const today = dayjs().format('YYYY-MM-DD');

/** Makes a promotion for all branches that runs since last week, in the way of the last one. */
function running({ world }: ReturnType<typeof createBackOffice>) {
  const documents = world.documents('promoteActivity');
  const { orderFid: _, ...last } = documents.all().findLast(({ type }) => type === 'SINGLE_PRICE')!;
  const policyPromotionDateFrom = dayjs().subtract(7, 'day').format('YYYY-MM-DD');
  const { orderFid } = documents.save({
    ...last,
    branchNum: 99,
    policyPromotionAppliedBranch: [],
    policyPromotionDateFrom,
  });
  return documents.audit(orderFid, '陈晨');
}

test('a promotion is followed from the list to its effect, and to that on one product', async () => {
  const backOffice = createBackOffice();
  const { requests } = backOffice;
  const { orderFid, details } = running(backOffice);
  await renderApp(LIST, { backOffice });
  const asked = (path: string) => requests.filter((request) => request.path.endsWith(path)).map(({ body }) => body);
  await press(orderFid);
  expect(asked('analysis')).toMatchObject([
    { state: 2, dateFrom: `${today} 00:00:00`, dateTo: `${today} 23:59:59`, orderFid: '', branchNums: '99' },
  ]);
  await arriveAt('report/promotion-report/order');
  expect(await screen.findByText('一,二,三,四,五,六,日')).toBeTruthy();
  await press('促销分析');
  expect(await screen.findByText('会员卡数')).toBeTruthy();
  expect(asked('saleReport')).toHaveLength(2);
  expect(asked('saleReport')[0]).toHaveProperty('itemNums');
  expect(screen.getByText('毛利')).toBeTruthy();

  await press('单品分析');
  const { itemName } = details[0].posVariant;
  await user.type(await screen.findByPlaceholderText('搜索'), itemName);
  await press(itemName);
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
  await screen.findAllByText(/^CX/);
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
  const { orderFid } = running(backOffice);
  await renderApp(LIST, { backOffice });
  await press(orderFid);
  await press('促销分析');
  expect(await screen.findByText('报表正在汇总')).toBeTruthy();
  await press('重试');
  expect(await screen.findByText('会员卡数')).toBeTruthy();
  expect(screen.queryByText('毛利')).toBeNull();
});
