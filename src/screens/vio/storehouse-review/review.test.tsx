import { act, screen, waitFor } from '@testing-library/react';
import { Scanner } from '#/devices/scanner/Scanner';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, letTimePass, press, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ORDER = 'vio/storehouse-review/order';
const centre = { branchNum: 2, privileges: ['调出单查看', '调出单审核'] };

test('a transfer is counted by scans, interrupted, gone on with and audited', async () => {
  const backOffice = createBackOffice();
  const transfers = backOffice.world.documents('transferOut');
  const [first, other] = transfers.find({ outBranchNum: 2, orderState: 1 });
  const details: Fields[] = transfers
    .read(first!.orderFid)
    .details.slice(0, 2)
    .map((line: Fields) => ({ ...line, itemUseQty: 1.5 }));
  transfers.save({ details }, { id: first!.orderFid });
  const [line, second] = details;
  const stock = () => backOffice.world.stock.get(`21/${line!.itemNum}`) ?? 0;
  const before = stock();

  const { store } = await renderApp('vio/storehouse-review/orders', {
    below: ['dealer/home'],
    backOffice,
    user: centre,
  });
  const count = (at = 0) => store.getState().storehouseReview.order.details[at]!.checkUseQty;
  await press(first!.orderFid);
  await arriveAt(ORDER);
  // The count can't exceed the transferred quantity.
  for (const expected of [1, 1.5]) {
    await scanCode(line!.itemBarcode);
    await waitFor(() => expect(count()).toBe(expected));
  }
  await scanCode(line!.itemBarcode);
  await answer('商品已全部复核');

  act(() => navigationRef.goBack());
  // Another user reduces a quantity of the order, and counts the rest.
  const itemQty = line!.itemQty / 2;
  transfers.save(
    {
      details: [
        { ...line, itemQty },
        { ...second, checkUseQty: 1.5 },
      ],
    },
    { id: first!.orderFid },
  );
  await press(other!.orderFid);
  await answer(new RegExp(`调出单复核 ${first!.orderFid}`), '取消');
  await press('未完成单据');
  await arriveAt(ORDER);
  expect([count(), count(1)]).toEqual([1.5, 1.5]);
  // The counted order is locked, not the pressed one.
  expect(
    store
      .getState()
      .lockOrder.locks.get('调出单')
      ?.details.map(({ id }) => id),
  ).toEqual([first!.orderFid]);

  await press('审核');
  await answer('确认审核?');
  await arriveAt('common/result');
  expect(transfers.read(first!.orderFid)).toMatchObject({
    orderState: 2,
    details: [{ checkUseQty: 1.5 }, { checkUseQty: 1.5 }],
  });
  expect(before - stock()).toBe(itemQty);
  await waitFor(() =>
    expect(store.getState().storehouseReview).toMatchObject({ storage: false, order: { orderFid: '' } }),
  );
});

test('counts are typed and ticked, never above what leaves, and an audited order is only shown', async () => {
  const backOffice = createBackOffice();
  const transfers = backOffice.world.documents('transferOut');
  const order = transfers.read(transfers.find({ outBranchNum: 2, orderState: 1 })[0]!.orderFid);
  const [line] = order.details;
  const { store } = await renderApp(ORDER, {
    backOffice,
    user: centre,
    state: { storehouseReview: { order: order as never, storage: false } },
  });
  const count = () => store.getState().storehouseReview.order.details[0]!.checkUseQty ?? 0;
  const type = async (text: string) => {
    await press(line.itemName);
    await user.type(await screen.findByRole('textbox', { name: '复核数量' }), text);
    await press('确定');
  };
  await type(String(line.itemUseQty + 1));
  await screen.findByText(`复核数量不允许超过调出数量${line.itemUseQty}`);
  expect(count()).toBe(0);
  await type(String(line.itemUseQty));
  await waitFor(() => expect(count()).toBe(line.itemUseQty));

  act(() => navigationRef.navigate(ORDER, { order: { ...order, orderState: 2 } }));
  await waitFor(() => expect(screen.queryByText('重新复核')).toBeNull());
  expect(screen.queryAllByRole('checkbox')).toEqual([]);
});

test('an audit leaves the lines of the order in their places, in whichever order they were counted', async () => {
  const backOffice = createBackOffice();
  const transfers = backOffice.world.documents('transferOut');
  const order = transfers.read(transfers.find({ outBranchNum: 2, orderState: 1 })[0]!.orderFid);
  const places = () => transfers.read(order.orderFid).details.map(({ itemNum }: Fields) => itemNum);
  const before = places();
  const { store } = await renderApp('vio/storehouse-review/orders', {
    below: ['dealer/home'],
    backOffice,
    user: centre,
  });
  await press(order.orderFid);
  await arriveAt(ORDER);
  for (const { itemName } of order.details) {
    await user.click(await screen.findByRole('checkbox', { name: itemName }));
    letTimePass();
  }
  const counted = store.getState().storehouseReview.order.details.map(({ itemNum }) => itemNum);
  expect(counted).toEqual([...before].reverse());
  // Another user counts as well.
  const [first, ...others] = order.details as Fields[];
  transfers.save({ details: [first, { ...others[0], checkUseQty: 0.5 }, ...others.slice(1)] }, { id: order.orderFid });
  await press('审核');
  await answer('单据已在别处修改，请核对后再提交');
  await press('审核');
  await answer('确认审核?');
  await arriveAt('common/result');
  expect(transfers.read(order.orderFid)).toMatchObject({ orderState: 2 });
  expect(places()).toEqual(before);
});

test('a pressed order is read once; the scan of one that a colleague holds sounds like a refusal', async () => {
  const refusal = jest.spyOn(Scanner, 'error');
  const backOffice = createBackOffice();
  const [order, held] = backOffice.world.documents('transferOut').find({ outBranchNum: 2, orderState: 1 });
  backOffice.world.locks.set(`调出单/${held!.orderFid}`, '小王');
  const { requests } = await renderApp('vio/storehouse-review/orders', { backOffice, user: centre });
  await screen.findByText(held!.orderFid);
  await scanCode(held!.orderFid);
  await answer(`用户小王正在操作单据'${held!.orderFid}'`);
  expect(refusal).toHaveBeenCalledWith(undefined, 'wtn');
  await press(order!.orderFid);
  await arriveAt(ORDER);
  expect(requests.filter(({ path }) => path.endsWith(`read/${order!.orderFid}`))).toHaveLength(1);
});
