import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import type { GoodsRecord } from '#/services/goods/records';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { emptyPurchase, type PurchaseOrder } from '#/trade/purchase/order/purchaseOrder';
import { createPurchaseLine } from '#/trade/purchase/purchaseLines';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const buyer = { branchNum: 2, branchProduct: '' };
const head = {
  ...emptyPurchase,
  branchNum: 2,
  branchName: '城南配送中心',
  storehouseBranchNum: 2,
  storehouseNum: 21,
  storehouseName: '主仓库',
  supplierNum: 101,
  supplierName: '山东果品合作社',
  supplierMinOrderMoney: 100_000,
  supplierMinMoneyType: 1,
};
const begun = (order: Partial<PurchaseOrder> = {}) => ({ purchaseOrder: { order: { ...head, ...order }, images: [] } });
const lineOf = (goods: GoodsRecord) => {
  const line = createPurchaseLine(goods, false);
  return { ...line, itemUseQty: 3, itemQty: 3 * line.itemUseRate };
};
const stored = ({ world }: BackOffice, orderState: number) => {
  const purchases = world.documents('purchase');
  const { orderFid } = purchases.find({ orderState, branchNum: 2 })[0]!;
  return purchases.read(orderFid);
};

test('goods are ordered by the terms of the supplier; an audit below its minimum asks once', async () => {
  const backOffice = createBackOffice();
  const [goods] = backOffice.world.goods;
  Object.assign(goods!, { minimumOrderQuantity: 9, orderBase: 4 });
  const { store } = await renderApp('vio/purchase-order/goods', { backOffice, user: buyer, state: begun() });
  await screen.findByText(goods!.itemName);
  await user.click(screen.getAllByRole('button', { name: '添加' })[0]!);
  expect(store.getState().purchaseOrder.order.details).toMatchObject([{ itemUseQty: 12 }]);
  // The quantity is rounded up to the next multiple, which exceeds the limit of a line.
  await press('12');
  const field = await screen.findByRole('textbox', { name: '数量' });
  fireEvent.change(field, { target: { value: '9999999' } });
  fireEvent.blur(field);
  await screen.findByText('数量输入过大');
  expect(store.getState().purchaseOrder.order.details).toMatchObject([{ itemUseQty: 12 }]);

  await press('清单');
  await arriveAt('vio/purchase-order/order');
  backOffice.faults.push({ path: 'purchaseOrder/saveOrAudit', drop: 'request', times: 1 });
  for (const isFirst of [true, false]) {
    await pressButton('审核');
    await answer('采购订单金额小于最小订货金额[100000]元。是否继续订货？');
    if (isFirst) await user.click(within(await screen.findByRole('alertdialog')).getByText('确定'));
  }
  await arriveAt('common/result');
  // The order is listed among those whose goods haven't all arrived.
  const [saved] = backOffice.world.documents('purchase').find({ orderState: 2, filterState: '1,2' });
  expect(saved).toMatchObject({ supplierNum: 101, orderAuditor: '陈晨' });
  await waitFor(() => expect(store.getState().purchaseOrder.order.details).toEqual([]));
});

test("the list of goods shows today's price, and beside it what is ordered in another unit", async () => {
  const backOffice = createBackOffice();
  const [goods] = backOffice.world.goods;
  const single = { itemUseUnit: goods!.itemUnit, itemUseRate: 1, itemUseQty: 15, itemQty: 15, itemUsePrice: 4.57 };
  // Saved lines say 0 for no grade.
  const details = [{ ...lineOf(goods!), ...single, itemGradeNum: 0 }];
  await renderApp('vio/purchase-order/goods', { backOffice, user: buyer, state: begun({ details }) });
  await screen.findByText(`15${goods!.itemUnit}`);
  screen.getAllByText(`/${goods!.itemPurchaseUnit}`);
  expect(screen.queryByText('4.57')).toBeNull();
});

test('two grades of one product are two lines, and removing one leaves the other', async () => {
  const backOffice = createBackOffice();
  const apple = backOffice.world.goods.find(({ posItemGrades }) => posItemGrades)!;
  const grades = apple.posItemGrades!.map(({ itemGradeNum, itemGradeName, itemGradeCode }) => ({
    ...lineOf({ ...apple, itemGradeNum }),
    itemName: itemGradeName,
    itemCode: itemGradeCode,
  }));
  const { store } = await renderApp('vio/purchase-order/order', {
    backOffice,
    user: { ...buyer, branchProduct: LICENSE_SUPERMARKET },
    state: begun({ details: grades }),
  });
  await press(grades[1]!.itemName);
  await arriveAt('vio/purchase-order/edit');
  const quantity = await screen.findByLabelText('订货数量');
  await user.clear(quantity);
  await pressButton('确定');
  await answer('数量不可以为0');
  await user.type(quantity, '7');
  await pressButton('确定');
  await arriveAt('vio/purchase-order/order');
  const quantities = () => store.getState().purchaseOrder.order.details.map(({ itemUseQty }) => itemUseQty);
  expect(quantities()).toEqual([3, 7]);
  await user.click(screen.getAllByRole('button', { name: '删除' })[0]!);
  expect(quantities()).toEqual([7]);
});

test('pieces whose weight was emptied are not ordered, also beside free ones', async () => {
  const backOffice = createBackOffice();
  const [goods] = backOffice.world.goods;
  Object.assign(goods!, { itemAssistUnit: '只', itemAssistRate: 2 });
  const weighed = { itemAssistUnit: '只', itemUseUnit: '只', itemUseRate: 2, itemUseQty: 3, itemQty: 6 };
  const free = { itemPresentUnit: '只', itemPresentUseRate: 2, itemPresentUseQty: 1, itemPresentQty: 2 };
  const state = {
    ...begun({ details: [{ ...lineOf(goods!), ...weighed, ...free }] }),
    setting: { enableAssistUnit: true },
  };
  await renderApp('vio/purchase-order/order', { backOffice, user: buyer, state });
  await press(goods!.itemName);
  await user.clear(await screen.findByLabelText('基本数量'));
  await pressButton('确定');
  await answer('数量不可以为0');
});

test('a copy of a saved order is a new one of which nothing has come; it replaces no unfinished one unasked', async () => {
  const backOffice = createBackOffice();
  const purchases = backOffice.world.documents('purchase');
  const { orderFid } = purchases.find({ orderState: 2, branchNum: 2, receiveState: '收货完成' })[0]!;
  const { details, supplierNum } = purchases.read(orderFid);
  const unfinished = [lineOf(backOffice.world.goods[5]!)];
  const { store } = await renderApp('vio/purchase-order/order', {
    backOffice,
    user: buyer,
    state: begun({ details: unfinished }),
    params: { id: orderFid },
    below: ['dealer/home', 'vio/purchase-order/orders'],
  });
  await press('功能');
  await press('复制');
  await answer(/^新建单据会清除未完成单据/);
  await waitFor(() => expect(store.getState().purchaseOrder.order.supplierNum).toBe(supplierNum));
  await arriveAt('vio/purchase-order/order');
  const { order } = store.getState().purchaseOrder;
  expect(order).toMatchObject({ orderFid: '', orderState: 1, orderAuditor: '' });
  expect(order.details.map(({ itemNum, recievedAmount }) => [itemNum, recievedAmount])).toEqual(
    details.map(({ itemNum }: GoodsRecord) => [itemNum, 0]),
  );
  await user.click(screen.getAllByRole('button', { name: /返回/ }).at(-1)!);
  await arriveAt('vio/purchase-order/goods');
});

test('who may not make orders looks at them, without prices', async () => {
  const backOffice = createBackOffice();
  const { orderFid, details } = stored(backOffice, 1);
  await renderApp('vio/purchase-order/order', {
    backOffice,
    user: { ...buyer, privileges: [] },
    params: { id: orderFid },
  });
  await screen.findByText(orderFid);
  for (const action of ['保存', '审核', '增加', '删除'])
    expect(screen.queryByRole('button', { name: action })).toBeNull();
  await press('功能');
  for (const action of ['添加商品', '复制', '下载分享', '作废']) expect(screen.queryByText(action)).toBeNull();
  await press('在线客服');
  await arriveAt('homepage/contact-info');
  await pressButton(/返回/);
  await press(details[0].itemName);
  await arriveAt('vio/purchase-order/detail');
  await screen.findByText('订购数量：');
  // The retail price is no secret.
  expect(screen.queryByText(/^(?!门店零售价).*¥\d/)).toBeNull();
});

test('the to-dos of the home page open the list with their filter; an order that a colleague holds stays closed', async () => {
  const backOffice = createBackOffice();
  const { orderFid } = stored(backOffice, 1);
  backOffice.world.locks.set(`采购订单/${orderFid}`, '小王');
  const { requests } = await renderApp('vio/purchase-order/orders', {
    backOffice,
    user: { ...buyer, branchRdc: true },
    params: { state: 1, date: 3, branch: { label: '城南配送中心', value: 2 } },
  });
  await screen.findAllByText(/^PO/);
  const asked = requests.find(({ path }) => path.endsWith('purchaseOrder/find/branchNum'));
  expect(asked).toMatchObject({
    headers: { 'x-branch-nums': '2' },
    body: { orderState: 1, branchNums: '2', itemNums: [], branchNumStr: 0 },
  });
  await press(orderFid);
  await answer(`用户小王正在操作单据'${orderFid}'`);
  expect(shownRoute()).toBe('vio/purchase-order/orders');
});
