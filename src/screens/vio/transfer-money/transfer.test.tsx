import { screen, waitFor } from '@testing-library/react';
import { yuanText } from '#/services/numbers/moneyText';
import { cashTransferSlice } from '#/trade/fund/moneyDrafts';
import { branchAccounts } from '#backoffice/areas/funds/moneyRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const both = ['现金转账编辑', '现金转账审核'];
const field = (name: string) => screen.getByRole('textbox', { name: new RegExp(name) });
const shopAt = (privileges: string[]) => ({ branchNum: 11, privileges });

test('money is handed over once, from the first account unless another is chosen', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/transfer-money/list', { below: ['dealer/home'], backOffice, user: shopAt(both) });
  await pressButton('新增');
  await arriveAt('vio/transfer-money/edit');
  const [cash, bank] = branchAccounts;
  await screen.findByText(`累计余额：${yuanText(cash!.accountBankBalance)}`);
  await press('转出账户');
  await press('基本户');
  await press('确定');
  await screen.findByText(`累计余额：${yuanText(bank!.accountBankBalance)}`);
  await press('转入账户');
  await pressButton('总部农行户');
  await waitFor(() => expect(field('银行账号')).toHaveProperty('value', '6228480031009902'));

  const mayAudit = () => screen.getByRole('button', { name: '审核' }).getAttribute('aria-disabled') !== 'true';
  for (const [name, text] of [
    ['转账金额', '800'],
    ['经办人', '小林'],
    ['参考单据号', 'HD1'],
  ] as const) {
    expect(mayAudit()).toBe(false);
    await user.clear(field(name));
    await user.type(field(name), text);
  }
  await waitFor(() => expect(mayAudit()).toBe(true));

  const transfers = backOffice.world.documents('cashTransfer');
  const before = transfers.count;
  backOffice.faults.push({ path: 'accountMove/saveOrUpdate', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核现金转账单？');
  await answer(/可能已提交/);
  await press('审核');
  await arriveAt('common/result');
  expect(transfers.count).toBe(before + 1);
  expect(transfers.find({ limit: 1 })[0]).toMatchObject({ outAccountBankNum: 2, accountMoveMoney: 800, orderState: 2 });
  await press(/^现金转账\d+ 已审核$/);
  await arriveAt('vio/transfer-money/detail');
});

test('head office moves no money from an account to itself', async () => {
  const record = {
    ...{ ...cashTransferSlice.initialState.record, branchNum: 99, outAccountBankNum: 901, inAccountBankNum: 901 },
    ...{ accountMoveMoney: 800, accountMoveOperator: '小林', accountMoveBillNo: 'HD1' },
  };
  const { backOffice } = await renderApp('vio/transfer-money/edit', {
    user: { branchNum: 99, privileges: both },
    state: { cashTransfer: { record } },
  });
  await press('审核');
  await answer('转出账户和转入账户不能相同');
  expect(backOffice.requests.some(({ path }) => path.endsWith('saveOrUpdate'))).toBe(false);
});

test.each([
  [both, 'vio/transfer-money/edit', ['保存', '审核']],
  [['现金转账编辑'], 'vio/transfer-money/edit', ['保存']],
  [['现金转账审核'], 'vio/transfer-money/detail', []],
])('with %j a pending transfer opens %s', async (privileges, route, buttons) => {
  await renderApp('vio/transfer-money/list', { user: shopAt(privileges) });
  const [pending] = await screen.findAllByText('待审核');
  expect(!!screen.queryByRole('button', { name: '新增' })).toBe(privileges.includes('现金转账编辑'));
  await user.click(pending!);
  await arriveAt(route);
  for (const name of ['保存', '审核']) expect(!!screen.queryByRole('button', { name })).toBe(buttons.includes(name));
});

test('an opened transfer whose audit got no reply was audited by its user, and by nobody else', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/transfer-money/list', { below: ['dealer/home'], backOffice, user: shopAt(both) });
  await user.click((await screen.findAllByText('待审核'))[0]!);
  await arriveAt('vio/transfer-money/edit');
  backOffice.faults.push({ path: 'accountMove/saveOrUpdate', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核现金转账单？');
  await answer(/可能已提交/);
  await press('审核');
  await arriveAt('common/result');
  expect(backOffice.requests.filter(({ path }) => path.endsWith('saveOrUpdate'))).toHaveLength(1);
});

test('an account that others have paid from meanwhile is no change of the transfer', async () => {
  await renderApp('vio/transfer-money/list', { below: ['dealer/home'], user: shopAt(both) });
  await user.click((await screen.findAllByText('待审核'))[0]!);
  await arriveAt('vio/transfer-money/edit');
  jest.replaceProperty(branchAccounts[0]!, 'accountBankBalance', 11_900);
  await press('审核');
  await answer('请确认是否审核现金转账单？');
  await arriveAt('common/result');
});

test('whoever has changed the same in a transfer as a colleague reads both values', async () => {
  const { backOffice } = await renderApp('vio/transfer-money/list', { below: ['dealer/home'], user: shopAt(both) });
  await user.click((await screen.findAllByText('待审核'))[0]!);
  await arriveAt('vio/transfer-money/edit');
  const transfers = backOffice.world.documents('cashTransfer');
  const number = String(transfers.find({ branchNum: 11, orderState: 1 })[0]!.orderFid);
  await user.clear(field('转账金额'));
  await user.type(field('转账金额'), '800');
  transfers.note(number, { accountMoveMoney: 900, accountMoveBillNo: 'HD9' });
  await press('保存');
  await answer('请确认是否保存现金转账单？');
  const question = (await screen.findByText(/^单据已在别处修改/)).closest('[role=alertdialog]')!;
  expect(question.textContent).toContain('转账金额：现为900，保留您的修改则为800');
  expect(question.textContent).not.toContain('HD9');
  await answer(/^单据已在别处修改/, '保留我的修改');
  await press('保存');
  await answer('请确认是否保存现金转账单？');
  await arriveAt('common/result');
  expect(transfers.read(number)).toMatchObject({ accountMoveMoney: 800, accountMoveBillNo: 'HD9' });
});
