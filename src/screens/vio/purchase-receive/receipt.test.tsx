import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const receiver = { branchNum: 2, privileges: ['收货单制单', '收货单审核', '收货单价查看'] };
const head = { orderFid: '', orderMemo: '', branchNum: 2, storehouseNum: 21, supplierNum: 101, images: [] };

test('goods are taken from the list, and changed in full', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/purchase-receive/goods', {
    backOffice,
    user: receiver,
    state: { purchaseReceive: { order: { ...head, details: [] } as never } },
  });
  const lines = () => store.getState().purchaseReceive.order.details;
  await pressButton('添加');
  await waitFor(() => expect(lines()).toMatchObject([{ itemUseQty: 1, confirmed: true }]));
  await press(lines()[0]!.itemName);
  await arriveAt('vio/purchase-receive/detail');
  const quantity = await screen.findByLabelText('收货数量');
  await user.clear(quantity);
  await press('确定');
  await answer('数量不可以为0');
  await user.type(quantity, '5');
  await press('确定');
  await arriveAt('vio/purchase-receive/goods');
  expect(lines()).toMatchObject([{ itemUseQty: 5, confirmed: true }]);
});
