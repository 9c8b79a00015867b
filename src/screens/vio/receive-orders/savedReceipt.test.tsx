import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const receiver = { branchNum: 2, privileges: ['收货单制单', '收货单审核', '收货单价查看'] };
const unfinished = {
  orderFid: '',
  orderMemo: '',
  images: [],
  details: [{ itemNum: 7, itemName: '半张单', confirmed: true }],
};

/** Enters another quantity in the editor of a line. */
async function enter(itemName: string, count: string): Promise<void> {
  await press(itemName);
  await arriveAt('vio/purchase-receive/detail');
  const quantity = await screen.findByLabelText('收货数量');
  await user.clear(quantity);
  await user.type(quantity, count);
  await press('确定');
  await arriveAt('vio/receive-orders/order');
}

test('a saved receipt is corrected and audited whole, and leaves the unfinished one alone', async () => {
  const backOffice = createBackOffice();
  const receipts = backOffice.world.documents('receive');
  const { orderFid } = receipts.find({ orderState: 1, branchNum: 2 })[0]!;
  const { details } = receipts.read(orderFid);
  const { store } = await renderApp('vio/receive-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: receiver,
    state: { purchaseReceive: { order: unfinished as never } },
    params: { state: 1 },
  });
  await press(orderFid);
  await arriveAt('vio/receive-orders/order');
  await enter(details[0].itemName, '9');
  await press('审核');
  await answer('请确认是否审核收货单?');
  await arriveAt('common/result');

  const audited: Fields = receipts.read(orderFid);
  expect(audited).toMatchObject({ orderState: 2, details: [{ itemUseQty: 9 }, ...details.slice(1).map(() => ({}))] });
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().purchaseReceive.order.details).toMatchObject([{ itemName: '半张单' }]);
});

test('whoever corrects a receipt once more after a save without a reply is asked nothing about others', async () => {
  const backOffice = createBackOffice();
  const receipts = backOffice.world.documents('receive');
  const { orderFid } = receipts.find({ orderState: 1, branchNum: 2 })[0]!;
  const [{ itemName }] = receipts.read(orderFid).details;
  await renderApp('vio/receive-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: receiver,
    params: { state: 1 },
  });
  await press(orderFid);
  await arriveAt('vio/receive-orders/order');
  await enter(itemName, '9');
  backOffice.faults.push({ path: 'receiveOrder/saveOrUpdate', drop: 'reply', times: 1 });
  await press('保存');
  await answer('请确认是否保存收货单?');
  await answer(/可能已提交/);
  await enter(itemName, '8');
  await press('保存');
  await answer('请确认是否保存收货单?');
  await arriveAt('common/result');
  expect(receipts.read(orderFid).details[0]).toMatchObject({ itemUseQty: 8 });
});

test('who may not make receipts looks at them', async () => {
  const backOffice = createBackOffice();
  const { orderFid } = backOffice.world.documents('receive').find({ orderState: 1, branchNum: 2 })[0]!;
  await renderApp('vio/receive-orders/order', {
    backOffice,
    user: { ...receiver, privileges: [] },
    params: { id: orderFid },
  });
  await screen.findByText(orderFid);
  expect(screen.queryByText('保存')).toBeNull();
  expect(screen.queryByText('审核')).toBeNull();
  await press('功能');
  expect(screen.queryByText('删除')).toBeNull();
});
