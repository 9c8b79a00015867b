import { act, screen, waitFor } from '@testing-library/react';
import { draftOf } from '#/documents/documentStore';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { yuanText } from '#/services/numbers/moneyText';
import { withdrawalSlice } from '#/trade/fund/requestDrafts';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { later } from '#test/later';
import { renderApp } from '#test/renderApp';

const below = ['dealer/home'];
const shop = { branchNum: 11 };

test('a withdrawal whose reply is lost is made once, and one on its way is settled first', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const account = world.fundAccounts.find(({ name }) => name === '总部平安账户')!;
  const held = account.total_amount!;
  await renderApp('fund/accounts/orders', { below, backOffice });
  const withdraw = async (amount: string) => {
    await press(account.id);
    await arriveAt('fund/accounts/order');
    await screen.findByText(yuanText(account.total_amount));
    await pressButton('提现');
    await arriveAt('fund/accounts/confirm');
    const field = await screen.findByRole('textbox', { name: /提现金额/ });
    await user.clear(field);
    await user.type(field, amount);
    await press('确认提现');
  };
  await withdraw('200000');
  await answer('提现金额不能高于账户余额');
  await pressButton('返回');
  await pressButton('返回');
  await arriveAt('fund/accounts/orders');

  backOffice.faults.push({ path: 'account.withdraw', drop: 'reply', times: 1 });
  await withdraw('1000');
  await answer('请确认是否提现?');
  await answer(/可能已提交/);
  await press('查询结果');
  await arriveAt('fund/accounts/result');
  expect(account.total_amount).toBe(held - 1000);

  await press('继续操作');
  await arriveAt('fund/accounts/orders');
  await withdraw('500');
  await answer('请确认是否提现?');
  await arriveAt('fund/accounts/result');
  expect(account.total_amount).toBe(held - 1500);
  expect(world.withdrawals.slice(0, 2).map(({ state, amount }) => [state, amount])).toEqual([
    ['WITHDRAWING', 500],
    ['SUCCESS', 1000],
  ]);
});

test('a withdrawal whose reply is lost, and which the bank refuses, is no success', async () => {
  const backOffice = createBackOffice();
  const { fundAccounts, withdrawals } = backOffice.world;
  const params = { order: fundAccounts[0]!, balance: { withdraw_available_amount: 10 } };
  await renderApp('fund/accounts/confirm', { below, backOffice, params });
  backOffice.faults.push({ path: 'account.withdraw', drop: 'reply', times: 1 });
  await press('确认提现');
  await answer('请确认是否提现?');
  await answer(/可能已提交/);
  withdrawals[0]!.state = 'FAILED';
  later();
  await press('查询结果');
  await screen.findByText('没有查到上次操作的结果，请核对后再继续');
  await answer('请确认是否提现?');
  await arriveAt('fund/accounts/result');
  expect(withdrawals.slice(0, 2).map(({ state, amount }) => [state, amount])).toEqual([
    ['WITHDRAWING', 10],
    ['FAILED', 10],
  ]);
});

test('who can’t withdraw because a colleague has done so sees what is left', async () => {
  const backOffice = createBackOffice();
  const [account] = backOffice.world.fundAccounts;
  const params = { order: account!, balance: { withdraw_available_amount: 10 } };
  await renderApp('fund/accounts/confirm', { below, backOffice, params });
  account!.total_amount = 3;
  await press('确认提现');
  await answer('请确认是否提现?');
  await answer('可提现余额不足');
  await screen.findByText('¥3.00');
  await press('确认提现');
  await answer('提现金额不能高于账户余额');
});

describe('after a withdrawal without a reply, the form of another account', () => {
  const balance = { withdraw_available_amount: 10 };
  const open = async (drop: 'request' | 'reply') => {
    const backOffice = createBackOffice();
    const [first, second] = backOffice.world.fundAccounts;
    await renderApp('fund/accounts/confirm', { below, backOffice, params: { order: first!, balance } });
    backOffice.faults.push({ path: 'account.withdraw', drop, times: 1 });
    await press('确认提现');
    await answer('请确认是否提现?');
    await answer(/可能已提交/);
    const goTo = (order: typeof first) => act(() => navigationRef.setParams({ order, balance } as never));
    return { backOffice, first, second, goOn: () => goTo(second), goBack: () => goTo(first) };
  };
  const made = ({ world }: BackOffice) => world.withdrawals.filter(({ amount }) => amount === 10).length;

  test.each([
    ['reply', false, '上次操作已成功，请核对后再继续', 1],
    ['reply', true, '上次操作已成功，请核对后再继续', 1],
    ['request', true, '上次操作没有成功，请核对后再继续', 0],
  ] as const)('looks for it first (lost %s, long ago: %p)', async (drop, isLongAgo, text, count) => {
    const { backOffice, first, second, goOn, goBack } = await open(drop);
    if (isLongAgo) later();
    goOn();
    await screen.findByText(`提现单 ${first!.name} ¥10.00`);
    await answer(text);
    await screen.findByText(second!.id);
    await screen.findByRole('textbox', { name: /提现金额/ });
    expect(made(backOffice)).toBe(count);
    // After this message a further withdrawal is a new one.
    goBack();
    await press('确认提现');
    await answer('请确认是否提现?');
    await arriveAt('fund/accounts/result');
    expect(made(backOffice)).toBe(count + 1);
  });

  test('begins as soon as the reply comes after all', async () => {
    const { second, goOn } = await open('request');
    goOn();
    await answer(/上次提现未收到回复/);
    const draft = draftOf(withdrawalSlice);
    const { attempt, ...state } = draft.get();
    act(() => draft.set({ ...state, attempt: { ...attempt!, state: 'saved' } }));
    await screen.findByText(second!.id);
    await screen.findByRole('textbox', { name: /提现金额/ });
  });

  test('waits while nothing can be told, and asks for nothing but the result', async () => {
    const { backOffice, second, goOn } = await open('request');
    goOn();
    await answer(/上次提现未收到回复/);
    await screen.findByText('上次操作未收到回复，请先确认结果');
    expect(screen.queryByRole('textbox')).toBeNull();
    await press('查询结果');
    await screen.findByText('还没有查到结果，请稍后再查询');
    later();
    await press('查询结果');
    await screen.findByText(second!.id);
    expect(made(backOffice)).toBe(0);
  });
});

test('a shop sees what it holds; an account is found by its number or a part of its name', async () => {
  const { backOffice } = await renderApp('fund/accounts/orders', { below, user: shop });
  await screen.findByText('800.50');
  const field = screen.getByPlaceholderText('输入资金账户名称、编号查询');
  const conditions = () =>
    (backOffice.requests.filter(({ path }) => path.endsWith('findbysearch')).at(-1)!.body as { query_dtos: object[] })
      .query_dtos[0];
  for (const [text, key] of [
    ['F00000000001', 'id'],
    ['f00000000001', 'name'],
  ]) {
    await user.clear(field);
    await user.type(field, text!);
    await waitFor(() => expect(conditions()).toMatchObject({ query_key: key, query_value: text }));
  }
});

test.each(['receiptorderbalance.read', 'defaultsrcgroup'])(
  'balances that can’t be read aren’t 0, nor those of all groups: %s',
  async (path) => {
    const backOffice = createBackOffice();
    backOffice.faults.push({ path, drop: 'request', times: 9 });
    await renderApp('fund/accounts/orders', { below, backOffice, user: shop });
    await answer('网络连接异常，请检查网络');
    expect(screen.getAllByText('--')).toHaveLength(12);
  },
);

test('who sees an account sees its flows', async () => {
  const backOffice = createBackOffice();
  const order = backOffice.world.fundAccounts.find(({ name }) => name === '人民路店汇付账户')!;
  const state = { unionUser: { authorities: ['资金账户'] } };
  await renderApp('fund/accounts/order', { below, backOffice, state, params: { order } });
  await press(/^\+\d/);
  await arriveAt('fund/accounts-record/detail');
  await screen.findByText(/^ZJ/);
});

test('the sums of a history stay when its period is chosen again', async () => {
  const backOffice = createBackOffice();
  const order = backOffice.world.fundAccounts.find(({ name }) => name === '人民路店汇付账户')!;
  await renderApp('fund/accounts/order', { below, backOffice, params: { order } });
  await press('历史流水');
  await screen.findByText('2,030.85');
  await press('日');
  expect(screen.getByText('2,030.85')).toBeTruthy();
});

test('a withdrawal on its way can be appealed once', async () => {
  const backOffice = createBackOffice();
  const [withdrawal] = backOffice.world.withdrawals;
  withdrawal!.state = 'WITHDRAWING';
  const order = backOffice.world.fundAccounts[0]!;
  await renderApp('fund/accounts/record', { below, backOffice, params: { order, id: withdrawal!.id } });
  await press('申诉');
  await arriveAt('fund/accounts/result');
  expect(withdrawal!.state).toBe('SUCCESS');
});

test('transfers of large amounts are applied for once', async () => {
  const backOffice = createBackOffice();
  const refused = { code: 0, data: { data: { apply_status: 'N', apply_reason: '资料不全' } } };
  backOffice.faults.push({ path: 'queryonestatus', reply: refused, times: 1 });
  const params = { order: backOffice.world.fundAccounts[0]!, merchant_no: 'M1', user_id: 'U1' };
  await renderApp('fund/accounts/recharge', { below, backOffice, params });
  await press('绑卡');
  await answer('大额转账业务暂未开通成功，无法绑卡，请先开通大额转账业务');
  await pressButton('原因');
  await answer('资料不全');
  backOffice.faults.push({ path: 'openwithcardpay', drop: 'reply', times: 1 });
  await press('申请开通');
  await screen.findByText('审核通过');
  expect(backOffice.requests.filter(({ path }) => path.endsWith('openwithcardpay'))).toHaveLength(1);
});

test('a card is bound once, and can be taken away again', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const order = world.fundAccounts[0]!;
  const params = { order, merchant_no: 'M1', user_id: 'U1' };
  await renderApp('fund/accounts/recharge', { below, backOffice, params });
  await screen.findByText('审核通过');
  // The payer recognises the card by its last digits.
  await screen.findByText('**** 2222');
  await press('绑卡');
  await arriveAt('fund/accounts/bind');
  await press('绑定');
  await answer('请选择卡类型');
  await press('卡类型');
  await press('对私');
  await press('确定');
  await press('银行名称');
  expect(screen.queryByText('中国银行')).toBeNull();
  await press('招商银行');
  await press('确定');
  for (const [field, text] of [
    ['请输入银行账户名', ' Min Zhou '],
    ['请输入银行卡号', '6225880200003333'],
    ['请输入手机号', '13900000001'],
  ] as const)
    await user.type(await screen.findByPlaceholderText(field), text);
  backOffice.faults.push({ path: 'bindcard.bind', drop: 'reply', times: 1 });
  await press('绑定');
  await press('返回');
  await arriveAt('fund/accounts/recharge');
  await screen.findByText('**** 3333');
  expect(world.huifuCards.map(({ card_name }) => card_name)).toEqual([expect.anything(), 'Min Zhou']);

  const unbind = async () => {
    await press('解绑');
    await answer('解绑后将无法使用该银行卡进行充值');
  };
  backOffice.faults.push({ path: 'bindcard.unbind', drop: 'reply', times: 1 });
  await unbind();
  await waitFor(() => expect(screen.getAllByText('解绑')).toHaveLength(1));
  expect(world.huifuCards).toHaveLength(1);
});
