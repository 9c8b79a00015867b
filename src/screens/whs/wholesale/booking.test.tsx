import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const staff = { branchNum: 2, privileges: ['订货价查询', '订货价编辑', '库存查询'] };

test('goods are booked for a client, saved through a broken connection, and there is one order', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('whs/wholesale/preselect', { below: ['dealer/home'], backOffice, user: staff });
  await press('客户');
  await arriveAt('common/select-client');
  await user.click((await screen.findAllByText(new RegExp(`^${backOffice.world.clients[0]!.clientName} `))).at(-1)!);
  await arriveAt('whs/wholesale/preselect');
  await press('确定');
  await arriveAt('whs/wholesale/goods');

  await pressButton('添加');
  await waitFor(() => expect(store.getState().wholesale.order.details).toHaveLength(1));
  await press('清单');
  await arriveAt('whs/wholesale/order');

  backOffice.faults.push({ path: 'wholesalebook.saveoraudit', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/请确认是否保存\?/);
  await answer('网络连接异常，请检查网络');
  await press('保存');
  await answer(/请确认是否保存\?/);
  await arriveAt('common/result');
  const saves = backOffice.requests.filter(({ path }) => path.endsWith('wholesalebook.saveoraudit'));
  expect(new Set(saves.map(({ body }) => (body as { uuid: string }).uuid)).size).toBe(1);
  expect(store.getState().wholesale.order.details).toEqual([]);
});
