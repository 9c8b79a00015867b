import { screen, waitFor, within } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('waiting orders of one shop are audited together, each product once', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const item = backOffice.world.goods[0]!;
  const line = (itemUseQty: number) => ({
    itemNum: item.itemNum,
    itemName: item.itemName,
    itemUseQty,
    itemQty: itemUseQty,
  });
  const made = [3, 5].map(
    (quantity) =>
      orders.add({
        branchNum: 11,
        branchName: '人民路店',
        outBranchNum: 2,
        details: [line(quantity), { itemNum: 9 + quantity, itemUseQty: 1 }],
      }).orderFid as string,
  );
  await renderApp('vio/request-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: ['要货单审核', '要货单制单'] },
  });
  await pressButton('多单合并');
  for (const number of made) await user.click(await screen.findByRole('checkbox', { name: new RegExp(number) }));
  await press('确认');
  await answer('是否确认下列要货单，已选择：2');
  await arriveAt('vio/request-orders/check-orders');
  expect(await screen.findAllByText(item.itemName)).toHaveLength(2);
  await press('确定');
  await arriveAt('vio/request-orders/orders');
  await screen.findByText('已审核2张要货单');
  // The list shows the current orders, and none is ticked.
  await waitFor(() =>
    expect(within(screen.getByText(made[0]!).parentElement!.parentElement!).queryByText('待审核')).toBeNull(),
  );
  await pressButton('多单合并');
  expect(screen.queryByRole('checkbox', { name: new RegExp(made[0]!) })).toBeNull();
  const counts = made.map((number) => orders.read(number).details.length);
  expect(counts).toEqual([1, 2]);
  expect(made.map((number) => orders.read(number).orderState)).toEqual([2, 2]);
});

test('orders of two shops are not merged', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const { itemNum } = backOffice.world.goods[0]!;
  const made = [11, 12].map(
    (branchNum) => orders.add({ branchNum, outBranchNum: 2, details: [{ itemNum, itemUseQty: 1 }] }).orderFid as string,
  );
  const branchs = [11, 12].map((branchNum) => ({ branchNum, branchName: `${branchNum}` }));
  await renderApp('vio/request-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: ['要货单制单'], branchs: branchs as never },
  });
  await pressButton('多单合并');
  for (const number of made) await user.click(await screen.findByRole('checkbox', { name: new RegExp(number) }));
  await press('合并');
  await answer('不同门店要货单不允许合并确认');
  expect(backOffice.requests.some(({ path }) => path.endsWith('merge'))).toBe(false);
});

test('an order that a colleague has deleted leaves the list when it is confirmed', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const { itemNum } = backOffice.world.goods[0]!;
  const details = [{ itemNum, itemUseQty: 1 }];
  const made = [1, 2].map(() => orders.add({ branchNum: 11, outBranchNum: 2, details }).orderFid as string);
  await renderApp('vio/request-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: ['要货单审核'] },
  });
  await pressButton('多单合并');
  for (const number of made) await user.click(await screen.findByRole('checkbox', { name: new RegExp(number) }));
  orders.remove(made[0]!);
  await press('确认');
  await answer('是否确认下列要货单，已选择：2');
  await answer(/不存在/);
  await waitFor(() => expect(screen.queryByText(made[0]!)).toBeNull());
  await press('确认');
  await answer('是否确认下列要货单，已选择：1');
  await screen.findByText('已审核1张要货单');
});
