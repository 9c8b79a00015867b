import { screen, waitFor } from '@testing-library/react';
import { setTransport } from '#/services/http/wire';
import { navigationRef } from '#/services/navigation/rootNavigation';
import type { PaymentParams } from '#/trade/payment/openPayment';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const client = {
  userType: 'WHOLESALEUSER',
  clientFid: 'C001',
  clientName: '李记餐饮',
  mainClientFid: 'C001',
  storedClientFid: 'C001',
  branchNum: 2,
  privileges: ['订货价查询', '库存查询'],
};
const payer = { group: { group_id: 301, group_name: '鲜果汇资金组织' }, authorities: ['付款单管理'] };

/** Opens the newest pending order of the client. */
async function openOrder() {
  const backOffice = createBackOffice();
  const app = await renderApp('dealer/home', {
    backOffice,
    user: client,
    params: { tab: 'dealer/orders' },
    state: { unionUser: payer },
  });
  await user.click((await screen.findAllByText('待审核'))[0]!);
  await arriveAt('dealer/order');
  return { ...app, backOffice };
}

test('an order is paid as it was saved, after a question, and asks for no payment afterwards', async () => {
  const { backOffice } = await openOrder();
  const known = backOffice.world.payments.orders.length;
  await user.type(await screen.findByPlaceholderText('输入单据备注'), '放后门');
  await pressButton('付款');
  await answer(/修改尚未保存/, '取消');
  expect(backOffice.world.payments.orders).toHaveLength(known);

  await pressButton('付款');
  await answer(/修改尚未保存/);
  await arriveAt('fund/receipts/order');
  await screen.findByText('详情');
  backOffice.world.payments.arrive(backOffice.world.payments.orders[0]!.id);
  await pressButton('付款');
  await arriveAt('fund/receipts/result');
  navigationRef.goBack();
  await arriveAt('dealer/order');
  await waitFor(() => expect(screen.queryByRole('button', { name: '付款' })).toBeNull());
});

test('a payment that was only looked at is no change of somebody else', async () => {
  const { backOffice } = await openOrder();
  await pressButton('付款');
  await arriveAt('fund/receipts/order');
  navigationRef.goBack();
  await arriveAt('dealer/order');
  await user.type(await screen.findByPlaceholderText('输入单据备注'), '放后门');
  await pressButton('保存');
  await answer(/请确认是否保存/);
  await arriveAt('dealer/result');
  expect(backOffice.world.payments.orders[0]).toMatchObject({ quick_order_type: '批发订单' });
});

test('a client who leaves while an order is saved hears that it waits for its payment', async () => {
  const { backOffice } = await openOrder();
  backOffice.world.payments.balancesOf({ dst_unit_id: 601 }).商品!.amount = 0;
  // The back office finds the owner of the order by the signed-in user.
  for (const account of backOffice.world.accounts) account.clientFid = 'C001';
  let reply = () => {};
  setTransport(async (request) => {
    const answered = await backOffice.handle(request);
    if (request.url.includes('wholesalebook.saveoraudit')) {
      await new Promise<void>((resolve) => {
        reply = resolve;
      });
    }
    return answered;
  });
  await pressButton('保存');
  await answer(/请确认是否保存/);
  await waitFor(() => expect(backOffice.requests.at(-1)?.path).toContain('saveoraudit'));
  navigationRef.goBack();
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt('dealer/home');
  reply();
  await answer(/余额不足，付款后才会处理/, '前往付款');
  await arriveAt('dealer/result');
  await press('前往付款');
  await arriveAt('fund/receipts/order');

  await screen.findByText('详情');
  const { order } = navigationRef.getCurrentRoute()!.params as PaymentParams;
  backOffice.world.payments.arrive(order.id);
  await pressButton('付款');
  await arriveAt('fund/receipts/result');
  navigationRef.goBack();
  await arriveAt('dealer/result');
  await screen.findByText('提交成功');
  expect(screen.queryByText('前往付款')).toBeNull();
});
