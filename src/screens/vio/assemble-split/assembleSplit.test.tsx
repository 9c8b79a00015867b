import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const RIGHTS = ['组合拆分编辑', '组合拆分审核', '组合拆分删除', '库存查询'];

test('a kit is chosen, gets its parts, is reckoned, audited, and its draft is cleared', async () => {
  const backOffice = createBackOffice();
  // The parts cost less than when it was last made.
  const whole = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('水果礼盒'))!;
  whole.itemInventoryCostPrice = 60;
  const { store } = await renderApp('vio/assemble-split/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: RIGHTS },
  });
  await press('选择商品');
  await arriveAt('vio/assemble-split/goods');
  await user.type(await screen.findByPlaceholderText(/输入商品名称/), '水果礼盒');
  await user.click(await screen.findByText(/^水果礼盒/));
  await arriveAt('vio/assemble-split/preselect');
  await press('确定');
  await arriveAt('vio/assemble-split/create');
  const orders = () => store.getState().assembleSplit.orders;
  expect(orders()).toMatchObject([{ assembleSplitType: '组合', assembleSplitAmount: 1 }]);
  const { itemNum, details, posItemKits } = orders()[0]!;
  expect(details.map(({ itemQty }) => itemQty)).toEqual([1, 1, 1, 1]);
  expect(posItemKits![0]).toMatchObject({ itemNum, posItemKitAmount: 1 });

  const step = async (name: string | RegExp) => user.click((await screen.findAllByRole('button', { name }))[0]!);
  await step('减少');
  await press('审核');
  await answer('请填写正确数量');
  await step(/^(增加|添加)$/);

  const audited = () => backOffice.world.documents('assembleSplit').find({ limit: 100 }, () => true).length;
  const before = audited();
  await press('审核');
  await answer(/金额与明细金额不一致/);
  await press('审核');
  await screen.findByText(/^品项：1，数量：1/);
  await answer(/请确认是否审核单据/);
  await arriveAt('common/result');
  await screen.findByText(/^组合拆分单\S+ 已审核$/);
  expect(audited()).toBe(before + 1);
  await waitFor(() => expect(orders()).toEqual([]));
});

test('five gift boxes that are taken apart put five of each part into stock', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/assemble-split/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: RIGHTS },
  });
  await press('操作方式');
  await user.click(await screen.findByRole('option', { name: '拆分' }));
  await press('确定');
  await press('选择商品');
  await arriveAt('vio/assemble-split/goods');
  await user.type(await screen.findByPlaceholderText(/输入商品名称/), '水果礼盒');
  await user.click(await screen.findByText(/^水果礼盒/));
  await arriveAt('vio/assemble-split/preselect');
  await press('确定');
  await arriveAt('vio/assemble-split/create');
  for (let kits = 2; kits <= 5; kits++) {
    await user.click((await screen.findAllByRole('button', { name: '增加' }))[0]!);
    await waitFor(() => expect(store.getState().assembleSplit.orders[0]!.assembleSplitAmount).toBe(kits));
  }
  const parts = () => store.getState().assembleSplit.orders[0]!.details;
  expect(parts().map(({ itemQty }) => itemQty)).toEqual([5, 5, 5, 5]);

  // Counted in boxes they are as many.
  const { itemName, itemUnit } = parts()[0]!;
  await press(itemName);
  await arriveAt('vio/assemble-split/edit');
  await press(itemUnit);
  await user.click(await screen.findByRole('option', { name: '箱' }));
  await press('确定');
  await waitFor(() => expect(screen.queryByRole('option')).toBeNull());
  await pressButton('确定');
  await arriveAt('vio/assemble-split/create');
  expect(parts()[0]).toMatchObject({ itemUseUnit: '箱', itemQty: 5 });
});

test('a saved order is changed under its own name, and new ones stay in the draft', async () => {
  const waiting = { itemNum: 1, itemName: '新的', orderState: 1, details: [] };
  const { store } = await renderApp('vio/assemble-split/orders', {
    below: ['dealer/home'],
    user: { branchNum: 11, privileges: RIGHTS },
    state: { assembleSplit: { orders: [waiting as never] } },
  });
  await answer('有未完成单据，是否前往', '取消');
  await user.click((await screen.findAllByText(/^ZC/))[0]!);
  await arriveAt('vio/assemble-split/order');
  expect(screen.queryByText('新的')).toBeNull();
  // A reverted change needs no question.
  for (const name of ['增加', '减少']) await user.click((await screen.findAllByRole('button', { name })).at(-1)!);
  await pressButton('返回');
  await arriveAt('vio/assemble-split/orders');
  await user.click((await screen.findAllByText(/^ZC/))[0]!);
  await arriveAt('vio/assemble-split/order');
  await press('保存');
  await answer(/请确认是否保存单据/);
  await arriveAt('common/result');
  expect(store.getState().assembleSplit.orders).toHaveLength(1);
  await press(/^组合拆分单.+ 待审核$/);
  await arriveAt('vio/assemble-split/order');
});

test('a kit that had no cost when its order was made gets that of its parts', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('assembleSplit');
  const { orderFid, assembleSplitPrice } = orders.find(
    { orderState: 1 },
    ({ assembleSplitType, branchNum }) => assembleSplitType === '组合' && branchNum === 99,
  )[0]!;
  orders.note(orderFid, { assembleSplitPrice: null });
  await renderApp('vio/assemble-split/orders', { below: ['dealer/home'], backOffice, user: { privileges: RIGHTS } });
  await press(orderFid);
  await arriveAt('vio/assemble-split/order');
  await press('保存');
  await answer(/金额与明细金额不一致/);
  await press('保存');
  await answer(/请确认是否保存单据/);
  await arriveAt('common/result');
  expect(orders.read(orderFid).assembleSplitPrice).toBe(assembleSplitPrice);
});

test('who may neither edit nor audit is offered no new order', async () => {
  await renderApp('vio/assemble-split/orders', {
    below: ['dealer/home'],
    user: { branchNum: 11, privileges: ['库存查询'] },
  });
  await screen.findAllByText(/^ZC/);
  expect(screen.queryByText('新增')).toBeNull();
});
