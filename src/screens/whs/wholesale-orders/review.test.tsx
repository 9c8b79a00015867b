import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const staff = { branchNum: 2, privileges: ['订货价查询', '订货价编辑', '库存查询', '批发订单中止'] };
const unfinished = { details: [{ orderDetailNum: 1, itemNum: 7, itemName: '半张单' }] };

async function openList(setting: object = {}) {
  const backOffice = createBackOffice();
  const { store } = await renderApp('whs/wholesale-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: staff,
    state: { setting, wholesale: { order: unfinished as never } },
    params: { dateType: 3, orderState: '制单' },
  });
  await user.click((await screen.findAllByText(/^WB/))[0]!);
  await arriveAt('whs/wholesale-orders/order');
  const orders = backOffice.world.documents('wholesale');
  const [waiting] = orders.find({ orderState: 1 });
  return { backOffice, store, orders, number: waiting!.orderFid as string };
}

test('a pending order is audited under its lock, and the unfinished one stays', async () => {
  const { store, orders, number } = await openList();
  await press('审核');
  await answer('请确认是否审核批发订单?');
  await arriveAt('common/result');
  expect(orders.read(number)).toMatchObject({ orderState: 3, orderAuditor: '陈晨' });
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().wholesale.order.details).toMatchObject([{ itemName: '半张单' }]);
});

test('an order is placed again after a question about the unfinished one', async () => {
  const { store } = await openList();
  await press('功能');
  await press('再次订货');
  await answer('请确认是否再次订货?');
  await answer('新建单据会清除未完成单据，请确认是否继续?');
  await arriveAt('whs/wholesale/goods');
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(1));
  const { order } = store.getState().wholesale;
  expect(order).toMatchObject({ orderFid: '', orderMemo: '', state: { stateCode: 1 } });
  expect(order.details.length).toBeGreaterThan(0);
});
