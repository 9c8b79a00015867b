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
  await press(details[0].itemName);
  await arriveAt('vio/purchase-receive/detail');
  const quantity = await screen.findByLabelText('收货数量');
  await user.clear(quantity);
  await user.type(quantity, '9');
  await press('确定');
  await arriveAt('vio/receive-orders/order');
  await press('审核');
  await answer('请确认是否审核收货单?');
  await arriveAt('common/result');

  const audited: Fields = receipts.read(orderFid);
  expect(audited).toMatchObject({ orderState: 2, details: [{ itemUseQty: 9 }, ...details.slice(1).map(() => ({}))] });
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().purchaseReceive.order.details).toMatchObject([{ itemName: '半张单' }]);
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
