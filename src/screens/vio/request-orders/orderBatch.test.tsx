import { screen } from '@testing-library/react';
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
  await press('确定');
  await arriveAt('vio/request-orders/orders');
  const counts = made.map((number) => orders.read(number).details.length);
  expect(counts).toEqual([1, 2]);
  expect(made.map((number) => orders.read(number).orderState)).toEqual([2, 2]);
});
