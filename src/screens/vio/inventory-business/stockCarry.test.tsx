import { act, screen, waitFor } from '@testing-library/react';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('the cost of a branch is carried up to yesterday, and taken back', async () => {
  const { backOffice } = await renderApp('vio/inventory-business/list', {
    below: ['dealer/home'],
    user: { branchNum: 11, privileges: ['成本结转编辑', '成本结转反审核'] },
  });
  await press('新增成本结转');
  await arriveAt('vio/inventory-business/add');
  await press('确定');
  await arriveAt('vio/inventory-business/detail');
  await press('结转');
  await arriveAt('common/result');
  await press('继续结转');
  await arriveAt('vio/inventory-business/list');
  const carried = backOffice.requests.find(({ path }) => path.endsWith('stockCarry/carry'));
  expect(carried?.body).toMatchObject({ stockCarryId: expect.any(Number) });
  await press('已结转');
  await press('反结转');
  await screen.findByText('反结转成功');
});

test('the form below a saved document makes another one', async () => {
  const { backOffice } = await renderApp('vio/inventory-business/add', {
    below: ['dealer/home'],
    user: { branchNum: 11, privileges: ['成本结转编辑'] },
  });
  for (const _ of [1, 2]) {
    await press('确定');
    await arriveAt('vio/inventory-business/detail');
    act(() => navigationRef.goBack());
    await arriveAt('vio/inventory-business/add');
  }
  const saved = backOffice.requests.filter(({ path }) => path.endsWith('stockCarry/saveOrUpdate'));
  expect(saved.map(({ body }) => 'stockCarryId' in (body as object))).toEqual([false, false]);
});

test('a document that was just saved is edited, not made again', async () => {
  const { backOffice } = await renderApp('vio/inventory-business/add', {
    below: ['dealer/home'],
    user: { branchNum: 11, privileges: ['成本结转编辑'] },
  });
  await press('确定');
  await arriveAt('vio/inventory-business/detail');
  await press('功能');
  await press('编辑');
  await arriveAt('vio/inventory-business/add');
  await press('确定');
  await answer('确认修改结转单据？');
  await arriveAt('vio/inventory-business/detail');
  const saved = backOffice.requests.filter(({ path }) => path.endsWith('stockCarry/saveOrUpdate'));
  expect(saved.map(({ body }) => 'stockCarryId' in (body as object))).toEqual([false, true]);
});

test('a branch that was never carried is told so', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'stockCarry/findLastDate', reply: { code: 0, content: null } });
  const order = { stockCarryId: 1, branchNum: 99, branchName: '新店', stockCarryDate: '', stockCarryStatus: 1 };
  await renderApp('vio/inventory-business/add', { params: { order }, backOffice });
  await answer('门店新店未产生上次结算时间');
});

test('a branch whose last day could not be read is not taken for a new one', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'stockCarry/findLastDate', drop: 'reply', times: 1 });
  await renderApp('vio/inventory-business/add', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11, privileges: ['成本结转编辑'] },
  });
  await answer('网络连接异常，请检查网络');
  await press('确定');
  // The new day and the last one.
  await waitFor(() => expect(screen.getAllByText(/^\d{4}-\d\d-\d\d$/)).toHaveLength(2));
  await press('确定');
  await arriveAt('vio/inventory-business/detail');
});
