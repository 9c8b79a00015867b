import { cleanup, screen, waitFor } from '@testing-library/react';
import { newSupplier } from '#/trade/purchase/supplier/supplier';
import { answer, arriveAt, press, pressButton, shownRoute, user, visitOtherApp } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'vio/supplier-manage/list';
const NO_RIGHT = '当前用户无权限，请联系管理员';

test('a new supplier gets a code with its type, and stands in the list after it was saved', async () => {
  const { backOffice } = await renderApp(LIST);
  await screen.findByText('海丰水产');
  await pressButton('新增');
  await arriveAt('vio/supplier-manage/detail');
  await user.type(screen.getByLabelText('名称'), '南山茶业');
  await press('类型');
  await arriveAt('vio/supplier-manage/supplier-types');
  await press('食品');
  await waitFor(() => expect(screen.getByLabelText<HTMLInputElement>('代码').value).toMatch(/^04/));

  await user.type(screen.getByLabelText('结算日期'), ',32');
  expect(screen.getByLabelText<HTMLInputElement>('结算日期').value).toBe('1,3');
  await pressButton('保存');
  await answer('请确认是否保存供应商?');
  await arriveAt('vio/supplier-manage/result');
  expect(backOffice.world.suppliers[0]).toMatchObject({
    supplierName: '南山茶业',
    supplierKind: '食品',
    supplierSettleDays: '1,3',
    branchNum: 99,
  });
  await pressButton('继续操作');
  await screen.findByText('南山茶业');
});

test('a new supplier that was begun is still there after the system has ended the app in the background', async () => {
  const beginning = { below: ['dealer/home'], params: { supplier: newSupplier } };
  const { store } = await renderApp('vio/supplier-manage/detail', beginning);
  await user.type(await screen.findByLabelText('名称'), '南山茶业');
  visitOtherApp();
  const { unsavedChanges } = store.getState();
  cleanup();

  await renderApp('vio/supplier-manage/detail', { ...beginning, state: { unsavedChanges } });
  await screen.findByText('已恢复上次未保存的修改');
  expect(screen.getByLabelText<HTMLInputElement>('名称').value).toBe('南山茶业');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
});

test('only the branch that looks after a supplier edits it; a deleted one leaves the list without a reload', async () => {
  const { requests, backOffice } = await renderApp(LIST);
  await screen.findByText('海丰水产');
  const { suppliers } = backOffice.world;
  const own = suppliers.filter(({ branchNum }) => branchNum === 99);
  expect(screen.getAllByRole('button', { name: '编辑' })).toHaveLength(own.length);
  expect(screen.getAllByRole('button', { name: '删除' })).toHaveLength(suppliers.length);

  const { supplierName } = suppliers[0]!;
  await user.click(screen.getAllByRole('button', { name: '删除' })[0]!);
  await answer(`请确认是否删除${supplierName}?`);
  await waitFor(() => expect(screen.queryByText(supplierName)).toBeNull());
  expect(requests.filter(({ path }) => path.endsWith('supplier/find'))).toHaveLength(1);
});

test('a supplier that a colleague has deleted meanwhile does not open', async () => {
  const { backOffice } = await renderApp(LIST);
  await screen.findByText('海丰水产');
  backOffice.faults.push({ path: 'supplier/read', reply: { code: 0, content: null } });
  await user.click(screen.getAllByRole('button', { name: '编辑' })[0]!);
  await answer('供应商已被删除');
  expect(shownRoute()).toBe(LIST);
});

test('without the rights nothing is added, edited or deleted', async () => {
  const { requests } = await renderApp(LIST, { user: { privileges: [] } });
  await screen.findByText('海丰水产');
  expect(screen.queryByRole('button', { name: '新增' })).toBeNull();
  for (const action of ['编辑', '删除']) {
    await user.click(screen.getAllByRole('button', { name: action })[0]!);
    await answer(NO_RIGHT);
  }
  expect(requests.map(({ path }) => path).filter((path) => !path.endsWith('supplier/find'))).toEqual([]);
});

test('deleting the type that the supplier has clears it; another one leaves it', async () => {
  const onChange = jest.fn();
  const type = { supplierCategoryCode: '02', supplierCategoryName: '粮油', supplierCategoryEnabled: true };
  await renderApp('vio/supplier-manage/supplier-types', { params: { type, onChange }, below: [LIST] });
  await screen.findByText('粮油');
  const remove = async (name: string) => {
    const rows = screen.getAllByText(/^(生鲜|粮油|乳品|食品|日化)$/).map(({ textContent }) => textContent);
    await user.click(screen.getAllByRole('button', { name: '删除' }).slice(-rows.length)[rows.indexOf(name)]!);
    await answer(`请确认是否删除${name}?`);
    await waitFor(() => expect(screen.queryByText(name)).toBeNull());
  };
  await remove('乳品');
  expect(onChange).not.toHaveBeenCalled();
  await remove('粮油');
  expect(onChange.mock.calls).toEqual([[]]);
});

test('a new supplier whose reply was lost is found by its code, and saved once', async () => {
  const { backOffice } = await renderApp('vio/supplier-manage/detail', {
    params: { supplier: { ...newSupplier, supplierName: '南山茶业', supplierCode: 'NS1' } },
    below: [LIST],
  });
  backOffice.faults.push({ path: 'saveOrUpdateSupplier', drop: 'reply', times: 1 });
  await pressButton('保存');
  await answer('请确认是否保存供应商?');
  await press('确定');
  await pressButton('保存');
  await arriveAt('vio/supplier-manage/result');
  expect(backOffice.world.suppliers.filter(({ supplierName }) => supplierName === '南山茶业')).toHaveLength(1);
});
