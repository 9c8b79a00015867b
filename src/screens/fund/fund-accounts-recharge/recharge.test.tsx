import { screen, waitFor } from '@testing-library/react';
import { setTransport } from '#/services/http/wire';
import { accountRecharges } from '#backoffice/areas/funds/accountRecharges';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const below = ['dealer/home'];
const LIST = 'fund/fund-accounts-recharge/orders';
const shop = { branchNum: 11, branchName: '人民路店' };
const unionUser = { authorities: ['账户充值', '账户充值充值'] };

test('a recharge whose reply is lost is made once, and paid on the bank’s page', async () => {
  const open = jest.spyOn(window, 'open').mockReturnValue(window);
  const backOffice = createBackOffice();
  const orders = accountRecharges(backOffice.world);
  const before = orders.length;
  await renderApp(LIST, { below, backOffice, user: shop, state: { unionUser } });
  await screen.findAllByText('人民路店货款户');
  await press('充值');
  await arriveAt('fund/fund-accounts-recharge/recharge');
  await press('提交');
  await answer('请填写充值金额');
  const field = await screen.findByRole('textbox', { name: /充值金额/ });
  await user.clear(field);
  await user.type(field, '800');
  backOffice.faults.push({ path: 'bank.abc.recharge', drop: 'reply', times: 1 });
  await press('提交');
  await answer(/可能已提交/);
  // The open recharge is shown again after the form was left.
  await pressButton('返回');
  await arriveAt(LIST);
  await press('充值');
  await answer(/上次充值未收到回复/);
  await press('提交');
  await arriveAt('fund/fund-accounts-recharge/order');
  expect(orders).toHaveLength(before + 1);
  expect(open).not.toHaveBeenCalled();
  await press('继续支付');
  await waitFor(() => expect(open).toHaveBeenCalledWith(expect.stringContaining(orders[0]!.id)));
  await pressButton('返回');
  await arriveAt(LIST);
  await screen.findByText(orders[0]!.id);
});

test('a recharge that was answered without a number is looked for', async () => {
  jest.spyOn(window, 'open').mockReturnValue(window);
  const backOffice = createBackOffice();
  const orders = accountRecharges(backOffice.world);
  const before = orders.length;
  const params = { account: { id: 'CZ501', name: '人民路店货款户' } };
  await renderApp('fund/fund-accounts-recharge/recharge', {
    below,
    backOffice,
    user: shop,
    state: { unionUser },
    params,
  });
  const field = await screen.findByRole('textbox', { name: /充值金额/ });
  await user.clear(field);
  await user.type(field, '800');
  const { handle } = backOffice;
  setTransport(async (request) => {
    const reply = await handle(request);
    return request.url.includes('bank.abc.recharge') ? { ...reply, text: '{"code":0,"result":{}}' } : reply;
  });
  await press('提交');
  await screen.findByText('充值没有返回单号');
  await press('提交');
  await arriveAt('fund/fund-accounts-recharge/order');
  expect(orders).toHaveLength(before + 1);
});

test('nobody recharges without the right; head office sees the orders alone', async () => {
  const backOffice = createBackOffice();
  const { unmount } = await renderApp(LIST, {
    below,
    backOffice,
    user: shop,
    state: { unionUser: { authorities: ['账户充值'] } },
  });
  await screen.findAllByText('人民路店货款户');
  await press('充值');
  await answer('无账户充值权限，请联系管理员处理');
  unmount();
  // Other screens also open the form.
  const form = await renderApp('fund/fund-accounts-recharge/recharge', {
    below,
    backOffice,
    user: shop,
    state: { unionUser: { authorities: ['账户充值'] } },
    params: { account: { id: 'CZ501', name: '人民路店货款户' } },
  });
  await press('提交');
  await answer('无账户充值权限，请联系管理员处理');
  form.unmount();
  await renderApp(LIST, { below, backOffice, user: { branchNum: 99 } });
  await screen.findByText('交易成功');
  expect(screen.queryByText('充值')).toBeNull();
});
