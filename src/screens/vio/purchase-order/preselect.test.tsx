import { screen, waitFor, within } from '@testing-library/react';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { initialState } from '#/services/session/preferences';
import { emptyPurchase, type PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, letTimePass, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ROUTE = 'vio/purchase-order/preselect';
const isHere = () => waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe(ROUTE));
const choose = async (row: string, choice: string | RegExp) => {
  await press(row);
  await press(choice);
  await isHere();
};
const confirmButton = () => screen.getByRole('button', { name: '确定' });
const isReady = () => confirmButton().getAttribute('aria-disabled') !== 'true';

test('a supermarket chooses branch, supplier and contract, and a change above takes back what hangs on it', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp(ROUTE, {
    backOffice,
    user: { branchNum: 2, branchRdc: true, branchProduct: LICENSE_SUPERMARKET },
    state: {
      setting: { noAgreementNoItemNoOrderUpdate: true },
      preferences: { storehouse: { ...initialState.storehouse, purchaseRecieve: 22 } },
    },
  });
  await screen.findByText('城南配送中心冷库');
  await press('合同');
  const dialog = await screen.findByRole('alertdialog');
  expect(within(dialog).getByText('请先选择门店和供应商')).toBeTruthy();
  await user.click(within(dialog).getByRole('button', { name: '确定' }));

  await choose('供应商', '海丰水产');
  expect(isReady()).toBe(false);
  await press('合同');
  await press('直供合同');
  await press('确定');
  await isHere();
  await waitFor(() => expect(isReady()).toBe(true));

  await choose('门店', /人民路店/);
  expect(screen.queryByText('海丰水产')).toBeNull();
  expect(screen.queryByText('HT1021')).toBeNull();
  expect(isReady()).toBe(false);
  expect(store.getState().purchaseOrder.order.supplierNum).toBe(0);
});

test('a new order has the terms of its supplier; one that could not be begun leaves the choices', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp(ROUTE, { backOffice, user: { branchNum: 11, branchProduct: '' } });
  expect(screen.queryByText('门店')).toBeNull();
  await choose('供应商', '海丰水产');
  backOffice.faults.push({ path: 'purchaseOrderDeadline/find', drop: 'reply', times: 1 });
  await waitFor(() => expect(isReady()).toBe(true));
  await user.click(confirmButton());
  const dialog = await screen.findByRole('alertdialog');
  await user.click(within(dialog).getByRole('button', { name: '确定' }));
  expect(store.getState().purchaseOrder.order.supplierNum).toBe(0);

  letTimePass();
  await user.click(confirmButton());
  await waitFor(() => expect(store.getState().purchaseOrder.order.supplierNum).toBe(102));
  expect(store.getState().purchaseOrder.order).toMatchObject({
    branchNum: 11,
    storehouseBranchNum: 11,
    storehouseNum: 111,
    supplierAgreementNo: '',
    supplierMethod: '购销',
    supplierMinOrderMoney: 0,
    purchaseOrderDeadline: expect.stringMatching(/ 23:59:59$/),
    details: [],
  });
});

test('an order whose pictures are still missing is offered, and no new one takes its place unasked', async () => {
  const order = {
    ...emptyPurchase,
    orderFid: 'PO1',
    details: [{ itemNum: 7, itemName: '纯牛奶' } as PurchaseOrderLine],
  };
  const { store } = await renderApp(ROUTE, {
    user: { branchNum: 11, branchProduct: '' },
    state: { purchaseOrder: { order, images: [] } },
  });
  await answer('有未完成单据，是否前往', '取消');
  await choose('供应商', '海丰水产');
  await waitFor(() => expect(isReady()).toBe(true));
  await user.click(confirmButton());
  await answer('新建单据会清除未完成单据，请确认是否继续?', '取消');
  expect(store.getState().purchaseOrder.order.orderFid).toBe('PO1');
});
