import { act, screen, waitFor } from '@testing-library/react';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

let weigh: (weight: number) => void = () => {};
jest.mock('#/devices/scale/ScaleReader', () => ({
  ScaleReader: ({ onData }: { onData: typeof weigh }) => {
    weigh = onData;
    return null;
  },
}));

const RIGHTS = ['供应商直送单编辑', '供应商直送单审核', '直送单收货单价查询', '调入价查看', '配送价查看'];
const store = { branchNum: 11, branchName: '人民路店', branchRdc: false, centerBranchNum: 2, privileges: RIGHTS };

/** Opens a delivery that a store is receiving, with one ticked line. */
async function tickOne() {
  const backOffice = createBackOffice();
  const deliveries = backOffice.world.documents('delivery');
  const isOurs = ({ receiveBranchNum, orderState }: Fields) => receiveBranchNum === 11 && orderState === 2;
  const { orderFid } = deliveries.find({ limit: 1000 }).find(isOurs) as { orderFid: string };
  const LIST = 'vio/supplier-delivery/orders';
  const { store: app } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: store });
  await press(orderFid);
  await arriveAt('vio/supplier-delivery/order-received');
  await user.click((await screen.findAllByRole('checkbox'))[0]!);
  const leave = async () => {
    act(() => navigationRef.goBack());
    await arriveAt(LIST);
  };
  return { backOffice, deliveries, orderFid, app, leave };
}

test('a store counts a delivery by scan and receives it once; what it has not ticked has not arrived', async () => {
  const backOffice = createBackOffice();
  const deliveries = backOffice.world.documents('delivery');
  const isOurs = ({ receiveBranchNum, orderState }: Fields) => receiveBranchNum === 11 && orderState === 2;
  const [first] = deliveries.find({ limit: 1000 }).filter(isOurs);
  const { details } = deliveries.read(first!.orderFid);
  const { itemUseUnit: itemPresentUnit, itemUseRate: itemPresentUseRate } = details[0];
  Object.assign(details[0], { itemPresentUnit, itemPresentUseQty: 2, itemPresentQty: 2 * itemPresentUseRate });
  deliveries.note(first!.orderFid, { details });
  const { store: app } = await renderApp('vio/supplier-delivery/orders', {
    below: ['dealer/home'],
    backOffice,
    user: store,
    state: {
      preferences: { enableScanMode: true },
      supplierDelivery: { order: { details: [{ itemNum: 1 }] } as never },
    },
  });
  await user.click(await screen.findByText(first!.orderFid));
  await arriveAt('vio/supplier-delivery/scan-result');
  const code = String(details[0].itemBarcodes).split(',')[0]!;
  await act(async () => deviceEvents.emit('onScanSuccess', code));
  await screen.findByText(details[0].itemName);
  await press('清单');
  await arriveAt('vio/supplier-delivery/order-received');
  // The receipt arrives, but its reply is lost.
  backOffice.faults.push({ path: 'branchReceived', drop: 'reply', times: 1 });
  await press('确认收货');
  await screen.findByText(/^未勾选，将按未收到处理：/);
  await answer(`品项数${details.length}，确认品项1，确认收货吗？`);
  await answer(/可能已提交/);
  await press('确认收货');
  await arriveAt('common/result');
  await screen.findByText(`供应商直送单${first!.orderFid} 已收货`);
  const received = deliveries.read(first!.orderFid);
  expect(received.orderState).toBe(3);
  const [counted, ...others] = received.details.map((line: Fields) => line.itemBranchReceivedUseQty);
  expect([counted, ...new Set(others)]).toEqual([1, 0]);
  // The free goods have come with the first unit.
  expect(received.details[0]).toMatchObject({ itemPresentUseQty: 2 });
  // The store's own unfinished delivery is still there.
  await waitFor(() => expect(app.getState().supplierDelivery.order.details).toHaveLength(1));
});

test('goods whose quantity a store has entered have arrived, without a tick of their own', async () => {
  const backOffice = createBackOffice();
  const deliveries = backOffice.world.documents('delivery');
  const isOurs = ({ receiveBranchNum, orderState }: Fields) => receiveBranchNum === 11 && orderState === 2;
  const { orderFid } = deliveries.find({ limit: 1000 }).find(isOurs)!;
  const [line] = deliveries.read(orderFid).details;
  await renderApp('vio/supplier-delivery/orders', { below: ['dealer/home'], backOffice, user: store });
  await press(orderFid);
  await arriveAt('vio/supplier-delivery/order-received');
  await press(line.itemName);
  const quantity = await screen.findByLabelText(/^收货数量/);
  await user.clear(quantity);
  await user.type(quantity, '2');
  await press('确定');
  await arriveAt('vio/supplier-delivery/order-received');
  await press('确认收货');
  await answer(/确认品项1，确认收货吗？$/);
  await arriveAt('common/result');
  const { details, supplierNum, receiveOrderFids } = deliveries.read(orderFid);
  expect(details[0]).toMatchObject({ itemBranchReceivedUseQty: 2 });
  const receipt = backOffice.world.documents('receive').read(receiveOrderFids[0]);
  expect(receipt).toMatchObject({ branchNum: 11, supplierNum, orderStateName: '审核' });
  expect(receipt.details).toEqual([expect.objectContaining({ itemNum: line.itemNum, itemUseQty: 2 })]);
});

test('a centre corrects a delivery that waits; who may only look can do nothing', async () => {
  const backOffice = createBackOffice();
  const deliveries = backOffice.world.documents('delivery');
  const { orderFid, receiveBranchName } = deliveries.find({ orderState: 1, limit: 1 })[0]!;
  await renderApp('vio/supplier-delivery/orders', {
    below: ['dealer/home'],
    backOffice,
    // The receiving branch isn't among the user's.
    user: { branchNum: 2, branchRdc: true, branchs: [], privileges: ['供应商直送单审核'] },
  });
  await user.click(await screen.findByText(orderFid));
  await arriveAt('vio/supplier-delivery/order');
  await screen.findByText(receiveBranchName);
  expect(screen.queryByText('保存')).toBeNull();
  expect(screen.queryByText('添加商品')).toBeNull();
  await press('审核');
  await answer('请确认是否审核供应商直送单?');
  await arriveAt('common/result');
  expect(deliveries.read(orderFid)).toMatchObject({ orderState: 2, orderType: '供应商直送单' });
  await press(`供应商直送单${orderFid} 已审核`);
  await arriveAt('vio/supplier-delivery/order');
});

test('a delivery that was made before is looked for in the list', async () => {
  const backOffice = createBackOffice();
  const [goods] = backOffice.world.goods;
  const line = { ...goods, itemUseUnit: goods!.itemUnit, itemUseRate: 1, itemUseQty: 1, itemQty: 1, itemPrice: 1 };
  const order = { branchNum: 2, receiveBranchNum: 11, storehouseNum: 111, supplierNum: 101, details: [line] };
  const { store: app } = await renderApp('vio/supplier-delivery/order', {
    below: ['dealer/home'],
    backOffice,
    user: store,
    state: { supplierDelivery: { order: { ...order, orderState: 1, orderFid: '' } as never } },
  });
  const msg = '已生成供应商直送单ZS1';
  backOffice.faults.push({ path: 'branchSaveAndReceived', reply: { code: '20005', msg }, times: 1 });
  await press('确认收货');
  await answer('确认收货吗？');
  await answer(msg);
  await arriveAt('vio/supplier-delivery/orders');
  expect(app.getState().supplierDelivery.order.details).toEqual([]);
});

test('grades of one product stay one line each when other goods are removed', async () => {
  const unit = { itemUnit: '公斤', itemUseUnit: '公斤', itemUseRate: 1, itemUseQty: 1, itemQty: 1, itemPrice: 1 };
  const apple = { ...unit, itemNum: 1001, orderDetailNum: 1001 };
  const details = [
    { ...unit, itemNum: 1002, orderDetailNum: 1002, itemName: '香蕉' },
    { ...apple, itemGradeNum: 1, itemName: '特级苹果' },
    { ...apple, itemGradeNum: 2, itemName: '一级苹果' },
  ];
  const order = { branchNum: 2, receiveBranchNum: 11, orderState: 1, orderFid: '', details };
  await renderApp('vio/supplier-delivery/order', {
    user: store,
    state: { supplierDelivery: { order: order as never } },
  });
  await screen.findByText('香蕉');
  await user.click(screen.getAllByRole('button', { name: '删除' })[0]!);
  expect(screen.getAllByText(/苹果$/).map(({ textContent }) => textContent)).toEqual(['特级苹果', '一级苹果']);
});

test.each(['vio/supplier-delivery/order', 'vio/supplier-delivery/goods'])(
  'a step changes goods that are given back, and only 0 removes them: %s',
  async (route) => {
    const backOffice = createBackOffice();
    const [goods] = backOffice.world.goods;
    const details = [{ ...goods, itemUseUnit: goods!.itemUnit, itemUseRate: 1, itemUseQty: -2, itemQty: -2 }];
    const order = { branchNum: 2, receiveBranchNum: 11, supplierNum: 101, orderState: 1, orderFid: '', details };
    const { store: app } = await renderApp(route, {
      backOffice,
      user: store,
      state: { supplierDelivery: { order: order as never } },
    });
    const lines = () => app.getState().supplierDelivery.order.details;
    await screen.findByRole('button', { name: '-2' });
    await pressButton('增加');
    expect(lines()).toMatchObject([{ itemUseQty: -1, itemQty: -1 }]);
    await pressButton('增加');
    expect(lines()).toEqual([]);
  },
);

test('nobody is asked about changes of a delivery that was received before', async () => {
  const backOffice = createBackOffice();
  const isOurs = ({ receiveBranchNum, orderState }: Fields) => receiveBranchNum === 11 && orderState === 2;
  const [ordered] = backOffice.world.documents('delivery').find({ limit: 1000 }).filter(isOurs);
  await renderApp('vio/supplier-delivery/orders', { below: ['dealer/home'], backOffice, user: store });
  await user.click(await screen.findByText(ordered!.orderFid));
  await arriveAt('vio/supplier-delivery/order-received');
  await press('全选');
  await press('确定');
  const msg = '已生成供应商直送单ZS1';
  backOffice.faults.push({ path: 'branchReceived', reply: { code: '20005', msg }, times: 1 });
  await press('确认收货');
  await answer(/确认收货吗？/);
  await answer(msg);
  await arriveAt('vio/supplier-delivery/orders');
});

test('what a store has ticked and counted is still there after a restart, and is received then', async () => {
  const backOffice = createBackOffice();
  const deliveries = backOffice.world.documents('delivery');
  const isOurs = ({ receiveBranchNum, orderState }: Fields) => receiveBranchNum === 11 && orderState === 2;
  const [ordered] = deliveries.find({ limit: 1000 }).filter(isOurs);
  const [line] = deliveries.read(ordered!.orderFid).details;
  const LIST = 'vio/supplier-delivery/orders';
  const { store: app, unmount } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: store });
  await user.click(await screen.findByText(ordered!.orderFid));
  await arriveAt('vio/supplier-delivery/order-received');
  await user.click((await screen.findAllByRole('checkbox', { name: line.itemName }))[0]!);
  const kept = JSON.parse(JSON.stringify(app.getState().deliveryReceipt));
  unmount();

  await renderApp(LIST, { below: ['dealer/home'], backOffice, user: store, state: { deliveryReceipt: kept } });
  await press('未完成单据');
  await arriveAt('vio/supplier-delivery/order-received');
  await press('确认收货');
  await answer(/确认品项1，确认收货吗？/);
  await arriveAt('common/result');
  const [first, ...others] = deliveries.read(ordered!.orderFid).details as Fields[];
  expect(first!.itemBranchReceivedUseQty).toBe(line.itemUseQty);
  expect(others.every(({ itemBranchReceivedUseQty }) => !itemBranchReceivedUseQty)).toBe(true);
});

test('a delivery that a colleague has received meanwhile is only looked at', async () => {
  const { orderFid, deliveries, leave } = await tickOne();
  await leave();
  deliveries.move(orderFid, 'audited', 'received');
  await press('未完成单据');
  await answer(`单据${orderFid}已收货或作废，不能再收货。`, '查看最新单据');
  await arriveAt('vio/supplier-delivery/order-received');
  expect(screen.queryByText('确认收货')).toBeNull();
  await leave();
  expect(screen.queryByText('未完成单据')).toBeNull();
});

test('a delivery whose receipt got no reply is taken up as it was sent: what has come of it may be its own work', async () => {
  const { backOffice, deliveries, orderFid, app, leave } = await tickOne();
  backOffice.faults.push({ path: 'branchReceived', drop: 'reply', times: 1 });
  await press('确认收货');
  await answer(/确认品项1，确认收货吗？/);
  await answer(/可能已提交/);
  expect(deliveries.read(orderFid).orderState).toBe(3);
  const sent = app.getState().deliveryReceipt;
  await leave();
  await press('未完成单据');
  await arriveAt('vio/supplier-delivery/order-received');
  await screen.findByText('确认收货');
  expect(app.getState().deliveryReceipt).toEqual(sent);
});

test('a scan of goods that are only delivered free receives these alone', async () => {
  const backOffice = createBackOffice();
  const { itemNum, itemName, itemBarcode } = backOffice.world.goods.find(({ itemType }) => itemType === 1)!;
  const unit = { itemUnit: '盒', itemUseUnit: '盒', itemUseRate: 1, itemPrice: 3, itemUsePrice: 3 };
  const free = { itemPresentUnit: '盒', itemPresentUseRate: 1, itemPresentUseQty: 2, itemPresentQty: 2 };
  const open = { itemUseQty: 0, itemQty: 0, purchaseAmount: 0, orderDetailPresentQty: 2, isCounted: false };
  const details = [{ orderDetailNum: 1, itemNum, itemName, itemBarcodes: itemBarcode, ...unit, ...free, ...open }];
  const order = { branchNum: 2, receiveBranchNum: 11, supplierNum: 101, orderState: 2, orderFid: 'ZS1', details };
  const { store: app } = await renderApp('vio/supplier-delivery/scan-result', {
    below: ['dealer/home'],
    backOffice,
    user: store,
    state: { preferences: { enableScanMode: true }, deliveryReceipt: { order: order as never, beginsEmpty: true } },
  });
  await scanCode(itemBarcode!.split(',')[0]!);
  await waitFor(() =>
    expect(app.getState().deliveryReceipt.order.details).toMatchObject([
      { itemUseQty: 0, itemPresentQty: 2, checkFlag: true },
    ]),
  );
});

/** A delivery that its store hasn't received. */
const waiting = (line: object) => ({
  ...{ branchNum: 2, receiveBranchNum: 11, supplierNum: 101, orderState: 2, orderFid: 'ZS1' },
  details: [line],
});

test('a loose rest is weighed on top of the boxes that were scanned', async () => {
  const backOffice = createBackOffice();
  const { itemNum, itemName, itemBarcode } = backOffice.world.goods.find((goods) =>
    goods.itemBarcode?.startsWith('69'),
  )!;
  const boxes = { itemUnit: '公斤', itemUseUnit: '箱', itemUseRate: 20, itemPrice: 5, itemUsePrice: 100 };
  // The tick means that the whole quantity has arrived.
  const ticked = { itemUseQty: 7, itemQty: 140, purchaseAmount: 7, checkFlag: true, isCounted: false };
  const line = { orderDetailNum: 1, itemNum, itemName, itemBarcodes: itemBarcode, ...boxes, ...ticked };
  const order = waiting(line);
  const { store: app } = await renderApp('vio/supplier-delivery/scan-result', {
    below: ['dealer/home'],
    backOffice,
    user: store,
    state: {
      preferences: { enableScanMode: true, enableScale: true },
      deliveryReceipt: { order: order as never, beginsEmpty: true },
    },
  });
  const held = () => app.getState().deliveryReceipt.order.details[0]!.itemQty;
  for (const weight of [20, 40]) {
    await scanCode(itemBarcode!.split(',')[0]!);
    await waitFor(() => expect(held()).toBe(weight));
  }
  await press('清单');
  await arriveAt('vio/supplier-delivery/order-received');
  await press(itemName);
  await screen.findByText('累加');
  // The weight on the scale was already used for the line before.
  for (const weight of [0, 3.5]) await act(async () => weigh(weight));
  await press('累加');
  await press('确定');
  await waitFor(() => expect(held()).toBe(43.5));
});

test('a date that is entered between a typed quantity and a weight leaves the price', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods[0]!;
  Object.assign(goods, { itemAssistUnit: '箱', itemFixAssistTransferPrice: 1 });
  const boxes = { itemUnit: '公斤', itemUseUnit: '箱', itemAssistUnit: '箱', itemUseRate: 12, itemPrice: 5 };
  const { itemNum, itemName } = goods;
  const line = { orderDetailNum: 1, itemNum, itemName, ...boxes, itemUseQty: 10, itemQty: 120, itemTransferPrice: 6 };
  const order = waiting(line);
  const { store: app } = await renderApp('vio/supplier-delivery/order-received', {
    backOffice,
    user: store,
    state: {
      preferences: { enableScale: true },
      setting: { enableAssistUnit: true },
      deliveryReceipt: { order: order as never },
    },
  });
  await press(itemName);
  const quantity = await screen.findByLabelText(/^收货基本数量/);
  await user.clear(quantity);
  await user.type(quantity, '126');
  await press('生产日期');
  await press('确定');
  for (const weight of [0, 120]) await act(async () => weigh(weight));
  await press('确定');
  await waitFor(() =>
    expect(app.getState().deliveryReceipt.order.details).toMatchObject([{ itemQty: 120, itemTransferPrice: 6 }]),
  );
});

test('a remark that is typed between a weight and another unit leaves the transfer price of an order', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods[0]!;
  const units = { itemUnit: '公斤', itemAssistUnit: '箱' };
  Object.assign(goods, { ...units, itemFixAssistTransferPrice: 1 });
  const { itemNum, itemName } = goods;
  const boxes = { itemUseUnit: '箱', itemUseRate: 12, itemUseQty: 10, itemQty: 120, itemTransferPrice: 6 };
  const item = { orderDetailNum: 1, itemNum, itemName, ...units, ...boxes } as never;
  const { store: app } = await renderApp('vio/supplier-delivery/edit', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2, branchRdc: true, privileges: RIGHTS },
    params: { item, doc: undefined },
    state: { setting: { enableAssistUnit: true } },
  });
  const weight = await screen.findByLabelText('基本数量');
  await user.clear(weight);
  await user.type(weight, '100');
  await user.type(screen.getByLabelText('备注'), '轻放');
  await user.click(screen.getAllByRole('button', { name: '箱' })[0]!);
  await press('公斤');
  await press('确定');
  await waitFor(() => expect(screen.getAllByRole('button', { name: '确定' })).toHaveLength(1));
  await press('确定');
  await waitFor(() =>
    expect(app.getState().supplierDelivery.order.details).toMatchObject([{ itemQty: 100, itemTransferPrice: 6 }]),
  );
});
