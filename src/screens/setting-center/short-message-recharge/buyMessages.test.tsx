import { screen } from '@testing-library/react';
import { unitPrice } from '#/trade/message/credit/smsCredit';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press } from '#test/hands';
import { renderApp } from '#test/renderApp';

const route = 'setting-center/short-message-recharge/list';

test.each([
  [50, 1000, '0.050'],
  [10, 3, '3.333'],
  [0.0125, 1, '0.013'],
])('%d yuan for %d messages are %s each', (fee, amount, price) => {
  expect(unitPrice({ id: 1, fee, amount })).toBe(price);
});

test('whoever has paid and comes back is told so, and orders nothing twice', async () => {
  const backOffice = createBackOffice();
  const ordered = () => backOffice.requests.filter(({ path }) => path.endsWith('sms.recharge.pay')).length;
  await renderApp(route, { backOffice });
  await screen.findByText('620');
  await press('立即付款');
  await answer('请选择充值条数');
  await press('1000条');
  await press('立即付款');
  await press('关闭');
  await answer('是否完成支付？', '已完成');
  await answer('短信充值未完成支付', '立即支付');
  await press('关闭');
  await answer('是否完成支付？', '取消');
  expect(ordered()).toBe(1);

  // The payment arrives while the app shows another screen.
  for (const [key, order] of backOffice.world.kept)
    if (key.startsWith('smsOrder/')) Object.assign(order as object, { isPaid: true });
  await press('立即付款');
  await arriveAt('setting-center/short-message-recharge/result');
  await screen.findByText('上次的充值订单已经支付，没有重复下单');
  expect(ordered()).toBe(1);
});

test.each([
  ['is paid', true, 0],
  ['has been forgotten', undefined, 1],
])('after a restart nothing is ordered where the last order %s: %s', async (_, isPaid, orders) => {
  const backOffice = createBackOffice();
  if (isPaid) backOffice.world.kept.set('smsOrder/old', { isPaid });
  else backOffice.faults.push({ path: 'sms.recharge.order.read', reply: { code: 1, msg: '订单不存在' } });
  await renderApp(route, { backOffice, state: { smsOrder: { company: 10001, uuid: 'old' } } });
  await press('1000条');
  await press('立即付款');
  await screen.findByText(isPaid ? '短信充值成功' : '打开付款页面');
  expect(backOffice.requests.filter(({ path }) => path.endsWith('sms.recharge.pay'))).toHaveLength(orders);
});

test('whoever may not buy messages sees how many are left, and no button to pay', async () => {
  await renderApp(route, { state: { unionUser: { auth: { SMS: new Set() } } } });
  await screen.findByText('620');
  await screen.findByText(/^暂无数据/);
  expect(screen.queryByText('立即付款')).toBeNull();
});

test('a company with several accounts for messages is sent to join them', async () => {
  const backOffice = createBackOffice();
  const accounts = ['a', 'b'].map((slug) => ({ slug, secret: 'x' }));
  backOffice.faults.push({ path: 'sms.application.find', reply: { code: 0, result: accounts } });
  await renderApp(route, { backOffice });
  await arriveAt('setting-center/short-message-recharge/reject-result');
  expect(backOffice.requests.some(({ path }) => path.endsWith('sms.count.read'))).toBe(false);
});
