import { screen, waitFor } from '@testing-library/react';
import type { BackOffice } from '#backoffice/backOffice';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const staff = {
  branchNum: 2,
  privileges: ['销售价查询', '销售价编辑', '库存查询', '批发退货单制单', '批发退货单审核', '批发退货单删除'],
};

const savesOf = ({ requests }: BackOffice) =>
  requests.filter(({ path }) => path.endsWith('wholesalereturn.saveoraudit'));

test('goods come back from a client through a broken connection, and there is one return', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('whs/wholesale-back/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: staff,
  });
  await press('客户');
  await arriveAt('common/select-client');
  await user.click((await screen.findAllByText(new RegExp(`^${backOffice.world.clients[0]!.clientName} `))).at(-1)!);
  await arriveAt('whs/wholesale-back/preselect');
  await press('确定');
  await arriveAt('whs/wholesale-back/goods');
  await pressButton('添加');
  await waitFor(() => expect(store.getState().wholesaleBack.order.details).toHaveLength(1));
  await press('清单');
  await arriveAt('whs/wholesale-back/order');

  backOffice.faults.push({ path: 'wholesalereturn.saveoraudit', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核退货单?');
  await answer('网络连接异常，请检查网络');
  await press('审核');
  await answer('请确认是否审核退货单?');
  await arriveAt('common/result');
  expect(new Set(savesOf(backOffice).map(({ body }) => (body as { uuid: string }).uuid)).size).toBe(1);
  expect(store.getState().wholesaleBack.order.details).toEqual([]);
});
