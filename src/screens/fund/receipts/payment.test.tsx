import { act, screen, waitFor } from '@testing-library/react';
import { Linking } from 'react-native';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { setTransport } from '#/services/http/wire';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { checkPayer, openNewPayment } from '#/trade/payment/openPayment';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const PAY = 'receiptorder.payorappeal';
const payer = {
  group: { group_id: 301, group_name: '鲜果汇资金组织' },
  authorities: ['付款单管理', '付款单管理作废'],
};

/** Opens an unpaid order in a new back office. */
async function open(fields: Partial<FundReceiptOrder>, options: Omit<Parameters<typeof renderApp>[1], 'params'> = {}) {
  const backOffice = createBackOffice();
  const order = backOffice.world.payments.raise({ total_amount: 1000, ...fields });
  await renderApp('fund/receipts/order', {
    ...options,
    below: ['dealer/home'],
    params: { order: { id: order.id } },
    backOffice,
  });
  await screen.findByText('详情');
  const sent = () => backOffice.requests.filter(({ path }) => path.endsWith(PAY)).map(({ body }) => body as object);
  return { ...backOffice, order, sent };
}

test('a payment whose reply is lost ends with its result, and a double press pays once', async () => {
  const { faults, order, sent } = await open({ total_amount: 300 });
  faults.push({ path: PAY, drop: 'reply', times: 1 });
  await user.dblClick(await screen.findByRole('button', { name: '付款' }));
  await arriveAt('fund/receipts/result');
  expect(order.pay_type).toBe('ALL_PAY');
  expect(sent()).toEqual([
    { id: order.id, cash: 0, amount: 300, balance: 860.5, frozen: 60, transfer: true, no_redo: true, version: 1 },
  ]);
});

test('an order that was paid elsewhere meanwhile is not paid again, and nobody comes back to its result', async () => {
  const { world, order, sent } = await open({});
  world.payments.arrive(order.id);
  await pressButton('付款');
  await arriveAt('fund/receipts/result');
  expect(sent()).toEqual([]);
  await pressButton('继续操作');
  await arriveAt('fund/receipts/orders');
  navigationRef.goBack();
  await arriveAt('dealer/home');
});

test('a payment that ends after its screen was left changes no other screen, and is told', async () => {
  const { handle, order } = await open({ total_amount: 300 });
  let reply = () => {};
  setTransport(async (request) => {
    const answered = await handle(request);
    if (request.url.includes(PAY)) {
      await new Promise<void>((resolve) => {
        reply = resolve;
      });
    }
    return answered;
  });
  await pressButton('付款');
  await waitFor(() => expect(order.pay_type).toBe('ALL_PAY'));
  navigationRef.goBack();
  await arriveAt('dealer/home');
  navigationRef.navigate('fund/receipts/orders');
  await arriveAt('fund/receipts/orders');
  reply();
  await screen.findByText(`付款单${order.id}已付款`);
  // The amount includes the part that the balance has paid.
  await screen.findByText('¥300.00');
  expect(navigationRef.getRootState()!.routes.map(({ name }) => name)).toEqual(['dealer/home', 'fund/receipts/orders']);
});

test('a payment page opens when it is pressed, and its result is asked for afterwards', async () => {
  const { order, world } = await open({});
  const openWindow = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  await pressButton('付款');
  await pressButton('支付宝');
  await screen.findByText('请在打开的页面中付款，付款后回到这里查询结果');
  expect(openWindow).not.toHaveBeenCalled();
  expect(screen.queryByRole('button', { name: '作废' })).toBeNull();
  await pressButton('打开付款页面');
  expect(openWindow).toHaveBeenCalledWith(expect.stringContaining(order.id));
  await pressButton('关闭');
  await pressButton('继续付款');
  world.payments.arrive(order.id);
  await pressButton('查询结果');
  await arriveAt('fund/receipts/result');
});

test.each([
  [/^资金账户余额支付/, '输入短信验证码'],
  ['充值转账', '请用网上银行支付，转账时填写充值码'],
] as const)('whoever has left a payment by %s goes on with it later', async (way, shown) => {
  const { order, world } = await open({});
  const isThere = () => screen.queryByPlaceholderText(shown) ?? screen.queryByText(shown);
  await pressButton('付款');
  await pressButton(way);
  await waitFor(() => expect(isThere()).toBeTruthy());
  navigationRef.goBack();
  await arriveAt('dealer/home');
  act(() => navigationRef.navigate('fund/receipts/order', { order: { id: order.id } }));
  await pressButton('继续付款');
  await waitFor(() => expect(isThere()).toBeTruthy());
  await pressButton('关闭');
  await pressButton('查询付款结果');
  await screen.findByText('还没有付款结果，请稍后再查询');
  world.payments.arrive(order.id);
  await pressButton('查询付款结果');
  await arriveAt('fund/receipts/result');
});

test('a payment that the bank has never heard of can be given up', async () => {
  const { order, faults } = await open({
    pay_type: 'CANCEL_PAY',
    pay_state: 'PAYING',
    pay_start_at: '2026-01-01 08:00:00',
  });
  faults.push({ path: PAY, times: 1, reply: { code: 1, msg: '交易不存在' } });
  await pressButton('申诉');
  await pressButton('确认支付失败');
  await answer(/^确认支付失败后/, '确认支付失败');
  await waitFor(() => expect(order.pay_state).toBe('FAILED'));
  await pressButton('付款');
});

test('a moved balance is shown before anything is paid by it', async () => {
  const { world, order, sent } = await open({ total_amount: 300 });
  world.payments.balancesOf(order).商品!.amount = 100;
  await pressButton('付款');
  await screen.findByText(/可用余额40.00元，本次需支付260.00元/);
  expect(sent()).toEqual([]);
});

test('a payer whose balance the fund server has no figure for can pay', async () => {
  const { faults, sent } = await open({});
  faults.push({ path: 'receiptorderbalance.read', reply: { code: 0, result: { amount: null, frozen_amount: null } } });
  await pressButton('付款');
  await pressButton('继续付款');
  await pressButton('微信');
  await waitFor(() => expect(sent()).toMatchObject([{ cash: 0, amount: 1000, pay_type: 'WX' }]));
});

test('a payer whose balance can’t be read once more can pay', async () => {
  const { faults, sent } = await open({ total_amount: 300 });
  faults.push({ path: 'receiptorderbalance.read', reply: { code: 1, msg: '系统繁忙' } });
  await pressButton('付款');
  await arriveAt('fund/receipts/result');
  expect(sent()).toMatchObject([{ cash: 0, balance: 860.5, frozen: 60 }]);
});

test('a company that appeals at once after a bank page takes the step that the appeal is answered with', async () => {
  const { faults } = await open({}, { user: { bookCode: '4173' } });
  await pressButton('付款');
  await pressButton(/^余额$/);
  faults.push({ path: PAY, times: 1, reply: { code: 0, result: { action: 'VERIFICATION' } } });
  await pressButton('已完成付款');
  await answer('请确认是否支付完成?');
  await user.type(await screen.findByPlaceholderText('输入短信验证码'), '123456');
  await pressButton('确定');
  await arriveAt('fund/receipts/result');
});

test('a bank page without a payment voids an order for goods, in those companies', async () => {
  const { faults, order } = await open({}, { user: { bookCode: '4173' } });
  await pressButton('付款');
  await pressButton(/^余额$/);
  faults.push({ path: PAY, times: 1, reply: { code: 1, msg: '交易不存在' } });
  await pressButton('已完成付款');
  await answer('请确认是否支付完成?');
  await waitFor(() => expect(order).toMatchObject({ pay_type: 'REJECT', pay_state: 'FAILED' }));
});

test('goods short in stock are listed, and nothing else happens', async () => {
  const { faults } = await open({});
  await pressButton('付款');
  faults.push({
    path: PAY,
    times: 1,
    reply: { code: 0, result: { error_msg: '苹果缺2;梨缺1', action: 'VERIFICATION' } },
  });
  await pressButton('微信');
  await screen.findByText(/苹果缺2 梨缺1 无法审核/);
  expect(screen.queryByPlaceholderText('输入短信验证码')).toBeNull();
});

test('an order is voided by those who may, and not where it pays a reservation', async () => {
  const { world, order } = await open(
    { ref_bill_no: 'YD1' },
    { user: { bookCode: '60506' }, state: { unionUser: payer } },
  );
  await pressButton('作废');
  await answer('预定单付款单不允许作废');
  order.ref_bill_no = 'YH1';
  await pressButton('付款');
  await pressButton('关闭');
  await pressButton('作废');
  await answer('是否确认作废此单据？');
  await waitFor(() => expect(world.payments.read(order.id).pay_type).toBe('REJECT'));
});

test('a payer sees how the balance has come about, without any right to the current account', async () => {
  await open({}, { state: { unionUser: { ...payer, authorities: ['付款单管理'] } } });
  await press('800.50');
  await arriveAt('fund/contact/calculate-detail');
  await screen.findByText('期内发生额');
});

test('nobody without the right voids an order', async () => {
  await open({}, { state: { unionUser: { ...payer, authorities: ['付款单管理'] } } });
  await screen.findByRole('button', { name: '付款' });
  expect(screen.queryByRole('button', { name: '作废' })).toBeNull();
});

test('another screen leads to a new payment order above the list, for those who may pay', async () => {
  const backOffice = createBackOffice();
  const { id } = backOffice.world.payments.raise({ total_amount: 10 });
  const { store } = await renderApp('fund/receipts/result', {
    below: ['dealer/home'],
    backOffice,
    state: { unionUser: payer },
  });
  expect(checkPayer('newRequisition')).toBe(true);
  await openNewPayment(id, { overList: true });
  await arriveAt('fund/receipts/order');
  expect(navigationRef.getRootState()!.routes.map(({ name }) => name)).toEqual([
    'dealer/home',
    'fund/receipts/orders',
    'fund/receipts/order',
  ]);
  navigationRef.goBack();
  backOffice.world.payments.arrive(id);
  await openNewPayment(id);
  await screen.findAllByText('已付款');
  await arriveAt('fund/receipts/order');
  store.dispatch({ type: 'union-user/setUnionUser', payload: { ...store.getState().unionUser, authorities: [] } });
  expect(checkPayer('newRequisition')).toBe(false);
  await screen.findByText('付款单管理模块无权限，请联系管理员');
});
