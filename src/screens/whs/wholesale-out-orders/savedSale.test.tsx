import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'whs/wholesale-out-orders/orders';
const unfinished = { order: { details: [{ orderDetailNum: 1, itemNum: 7, itemName: '半张单', itemUseQty: 1 }] } };

/** Opens a waiting sale from its list. */
async function openSale(privileges = ['销售价查询', '批发销售单制单', '批发销售单审核']) {
  const backOffice = createBackOffice();
  const { store } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2, privileges },
    state: { wholesaleOut: unfinished as never },
    params: { dateType: 3, orderState: '制单' },
  });
  const sales = backOffice.world.documents('sale');
  const [{ orderFid }] = sales.find({ orderState: 1 }) as [Fields];
  await user.click(await screen.findByText(orderFid));
  await arriveAt('whs/wholesale-out-orders/order');
  return { store, sales, orderFid: orderFid as string };
}

test('a waiting sale gets more goods and is saved under its lock, while the unfinished one stays', async () => {
  const { store, sales, orderFid } = await openSale();
  const before = sales.read(orderFid).details.length;
  expect([...store.getState().lockOrder.locks.keys()]).toEqual(['批发销售']);
  await press('功能');
  await press('继续添加');
  await arriveAt('whs/wholesale-out-orders/goods');
  await pressButton('添加');
  await press('清单');
  await arriveAt('whs/wholesale-out-orders/order');
  await press('保存');
  await answer('请确认是否保存批发销售单?');
  await arriveAt('common/result');
  expect(sales.read(orderFid).details).toHaveLength(before + 1);
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().wholesaleOut.order.details).toMatchObject([{ itemName: '半张单' }]);
});

test('a waiting sale is deleted after a question', async () => {
  const { sales, orderFid } = await openSale();
  await press('功能');
  await user.click(await screen.findByRole('menuitem', { name: '删除' }));
  await answer('请确认是否删除当前销售单?');
  await arriveAt('common/result');
  expect(() => sales.read(orderFid)).toThrow('不存在');
});

test('who only audits sales changes nothing in them', async () => {
  await openSale(['批发销售单审核']);
  await screen.findByText('审核');
  expect(screen.queryByText('保存')).toBeNull();
  await press('功能');
  expect(screen.queryByText('继续添加')).toBeNull();
  expect(screen.queryByText('删除')).toBeNull();
});
