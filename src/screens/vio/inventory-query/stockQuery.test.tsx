import { act, screen, waitFor, within } from '@testing-library/react';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const branchs = [11, 12].map((branchNum) => ({ branchNum, branchName: `${branchNum}号店` }));

test('the lots of a product are those of all the branches that its stock is counted in', async () => {
  const backOffice = createBackOffice();
  const { itemName } = backOffice.world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  const { requests } = await renderApp('vio/inventory-query/list', {
    backOffice,
    user: { branchNum: 11, branchs: branchs as never, privileges: ['库存查询', '库存单价查看'] },
  });
  await user.type(await screen.findByPlaceholderText(/^输入商品名称/), itemName);
  await press(itemName);
  await arriveAt('vio/inventory-query/details');
  const asked = requests.filter(({ path }) => path.endsWith('findItemLotsAll'));
  expect(asked.map(({ body }) => (body as { branchNum: number }).branchNum)).toEqual([11, 12]);
  await screen.findAllByText(/^批次号：/);
  expect(screen.queryByText(/\.\d{5,}/)).toBeNull();
});

test.each([
  ['of several shops has to be chosen first', branchs, /^请先选择一个门店/],
  ['of the only shop are offered at once', branchs.slice(0, 1), '选择仓库'],
])('the storehouses %s', async (_, own, shown) => {
  await renderApp('vio/inventory-query/list', {
    user: { branchNum: 11, branchs: own as never, privileges: ['库存查询'] },
  });
  await pressButton('筛选');
  await user.click(within(await screen.findByRole('group', { name: '仓库' })).getByRole('button'));
  await screen.findByText(shown);
});

test('scanned goods are found whatever was typed before, and are still listed after a look at their lots', async () => {
  const backOffice = createBackOffice();
  const { itemNum, itemName, itemBarcode } = backOffice.world.goods.find(
    ({ itemCostMode }) => itemCostMode === '手工指定',
  )!;
  const { requests } = await renderApp('vio/inventory-query/list', {
    backOffice,
    user: { branchNum: 11, branchs: branchs as never, privileges: ['库存查询'] },
  });
  const asked = () => requests.filter(({ path }) => path.endsWith('findInventory')).map(({ body }) => body);
  await user.type(await screen.findByPlaceholderText(/^输入商品名称/), '没有的');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ var: '没有的' }));
  await scanCode(itemBarcode!);
  await press(itemName);
  await arriveAt('vio/inventory-query/details');
  const before = asked().length;
  act(() => navigationRef.goBack());
  await waitFor(() => expect(asked().length).toBeGreaterThan(before));
  expect(asked().at(-1)).toMatchObject({ var: '', itemNums: [itemNum] });
});

test('goods that are sorted by their valid stock say that it is unknown without a storehouse', async () => {
  await renderApp('vio/inventory-query/list', { user: { branchNum: 11, branchs: branchs as never } });
  await press('有效库存');
  await screen.findAllByText('--');
});
