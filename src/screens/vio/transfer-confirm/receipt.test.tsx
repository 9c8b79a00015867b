import { act, createEvent, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { Scanner } from '#/devices/scanner/Scanner';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { sum } from '#/services/numbers/round';
import { noStorehouses } from '#/services/session/preferences';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

const shop = { branchNum: 11, centerBranchNum: 2, branchRdc: false, privileges: ['调入单审核', '调入价查看'] };
const LIST = 'vio/transfer-confirm/orders';
const ORDER = 'vio/transfer-confirm/order';
/** The filter of the home page's to-do: goods that haven't completely arrived. */
const TO_DO = { type: 1, outInState: 4, date: 2 };

const office = () => {
  const backOffice = createBackOffice();
  const transfers = backOffice.world.documents('transferOut');
  /** The transfers that wait for the shop, the newest first. */
  const waiting = transfers
    .find({ branchNum: 11, orderState: 2, outInState: 0, limit: 50 })
    .map(({ orderFid }) => transfers.read(orderFid));
  const stock = ({ itemNum }: Fields) => backOffice.world.stock.get(`111/${itemNum}`) ?? 0;
  const arrived = (orderFid: string) => backOffice.world.documents('transferIn').find({ refOrderFid: orderFid });
  return { backOffice, transfers, waiting, stock, arrived };
};

test('a short delivery is received in part, and the stock holds what has arrived', async () => {
  const { backOffice, transfers, waiting, stock, arrived } = office();
  const [order] = waiting;
  const [line] = order!.details as Fields[];
  const before = { stock: stock(line!), arrived: arrived(order!.orderFid).length };
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, params: TO_DO });
  await press(order!.orderFid);
  await arriveAt(ORDER);
  await press('审核');
  // No line is ticked yet.
  await answer('请填写收货数量并确认');

  // A second scan finds the ticked goods again.
  const tick = () => screen.findByRole('checkbox', { name: line!.itemName });
  await scanCode(line!.itemBarcode);
  await user.click(await tick());
  await waitFor(() => expect(screen.queryByRole('checkbox', { name: line!.itemName })).toBeNull());
  await scanCode(line!.itemBarcode);
  await user.click(await tick());
  await scanCode('404');
  await screen.findByText('条码404无匹配商品');
  await scanCode(line!.itemBarcode);
  await tick();

  await user.click(screen.getByRole('button', { name: `修改${line!.itemName}` }));
  const quantity = await screen.findByLabelText('实收数量');
  await user.clear(quantity);
  await user.type(quantity, String(line!.itemUseQty + 1));
  await press('确定');
  await answer(/不可以超过配送数量/);
  await user.clear(quantity);
  await user.type(quantity, '0.5');
  await press('确定');
  await arriveAt(ORDER);

  await press('审核');
  await answer('存在未收货商品，是否继续');
  await arriveAt('common/result');
  expect(stock(line!) - before.stock).toBeCloseTo(line!.itemUseRate / 2);
  expect(arrived(order!.orderFid)).toHaveLength(before.arrived + 1);
  expect(transfers.read(order!.orderFid)).toMatchObject({ outOrderInState: '部分调入' });
  expect(store.getState().transferConfirm.orders.size).toBe(0);

  // The list keeps the filter that it was opened with.
  await press('继续收货');
  await arriveAt(LIST);
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject(TO_DO);
  await press(order!.orderFid);
  await arriveAt(ORDER);
  await press('已收货');
  await screen.findByText('之前收到的商品在调入单中');
});

test.each([
  ['审核', '请确认是否审核调入单?'],
  ['保存', '存在未收货商品，是否继续'],
])('a receipt whose %s got no reply is taken up as it was sent, and gets through', async (action, question) => {
  const { backOffice, waiting, arrived } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, privileges: [...shop.privileges, '调入单制单'] },
    params: TO_DO,
    state: { setting: { centerOutOrderGenerateBranchInOrderState: 1 } },
  });
  await press(orderFid);
  await arriveAt(ORDER);
  if (action === '审核') {
    await press('全选');
    await answer('确认全选收货吗?');
  } else await user.click(await screen.findByRole('checkbox', { name: details[0].itemName }));
  backOffice.faults.push({ path: 'transferOutOrder/receive', drop: 'reply', times: 1 });
  await press(action);
  await answer(question);
  await answer(/可能已提交/);
  act(() => navigationRef.goBack());
  await press('未完成单据');
  await arriveAt(ORDER);
  await press(action);
  await arriveAt('common/result');
  expect(arrived(orderFid)).toHaveLength(1);
});

test('several documents are one list, counts are only given up on request, and the goods go where the user wants them', async () => {
  const { backOffice, transfers, waiting, arrived } = office();
  const [first, second] = waiting;
  transfers.note(first!.orderFid, { orderSource: '直销' });
  // Both hold the same goods, one of them with a deposit for baskets.
  const [shared] = first!.details as Fields[];
  const details = [{ ...shared, orderDetailNum: 99, otherFee: 50 }, ...second!.details];
  transfers.note(second!.orderFid, { details });
  const { store } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { date: 2 },
    state: {
      setting: { branchReceiveUseInOrder: false },
      preferences: { storehouse: { ...noStorehouses, transferIn: 112 } },
    },
  });
  await screen.findByText(first!.orderFid);
  await press('批量选择');
  // Each is searched for by its number.
  for (const { orderFid } of [first!, second!]) {
    const search = screen.getByPlaceholderText('输入单号或调出门店查询');
    await user.clear(search);
    await user.type(search, orderFid);
    await waitFor(() => expect(screen.getAllByText(/^MO\d/)).toHaveLength(1));
    await user.click((await screen.findByText(orderFid)).closest('[role=checkbox]')!);
  }
  await press('确定');
  await arriveAt(ORDER);
  expect([...store.getState().transferConfirm.orders.keys()]).toEqual([second!.orderFid, first!.orderFid]);
  // Nobody may see the prices of a direct sale.
  expect(screen.queryAllByText(/¥/)).toEqual([]);
  await user.click(screen.getByRole('button', { name: `修改${shared!.itemName}` }));
  await press('确定');
  await arriveAt(ORDER);
  await press('全选');
  await answer('确认全选收货吗?');
  const counted = store.getState().transferConfirm;
  act(() => navigationRef.goBack());

  await press(second!.orderFid);
  await answer('新建单据会清除未完成单据，请确认是否继续?', '取消');
  // An order that can't be read isn't taken for a deleted one, whose counts would be lost.
  backOffice.faults.push({ path: 'transferOutOrder/findDetails', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await press('未完成单据');
  await answer('系统繁忙');
  await press('未完成单据');
  await arriveAt(ORDER);
  expect(store.getState().transferConfirm).toEqual(counted);
  await press('审核');
  // The same goods of both transfers are one line.
  await screen.findByText(new RegExp(`^品项：${counted.items.length}，`));
  await answer('请确认是否审核调入单?');
  await arriveAt('common/result');
  expect([first, second].map((order) => arrived(order!.orderFid))).toMatchObject([
    [{ storehouseNum: 112 }],
    [{ storehouseNum: 112 }],
  ]);
  const deposits = [first, second].map((order) => {
    const [{ orderFid }] = arrived(order!.orderFid) as [Fields];
    return backOffice.world
      .documents('transferIn')
      .read(orderFid)
      .details.map(({ otherFee }: Fields) => otherFee || 0);
  });
  expect(deposits.map(sum)).toEqual([0, 50]);
});

test('what staff have counted and remarked is what the manager opens, and what the centre finds', async () => {
  const { backOffice, waiting, arrived } = office();
  const [order] = waiting;
  const [line] = order!.details as Fields[];
  const reads = {
    user: { ...shop, privileges: [...shop.privileges, '调入单制单', '调入单查看'] },
    below: ['dealer/home'],
  };
  const { unmount } = await renderApp(LIST, { ...reads, backOffice, params: TO_DO });
  await press(order!.orderFid);
  await user.click(await screen.findByRole('button', { name: `修改${line!.itemName}` }));
  const quantity = await screen.findByLabelText('实收数量');
  await user.clear(quantity);
  await user.type(quantity, String(line!.itemUseQty - 1));
  await user.type(screen.getByLabelText('备注'), '少一箱');
  await press('确定');
  await press('保存');
  await answer('存在未收货商品，是否继续');
  await arriveAt('common/result');
  unmount();

  const second = await renderApp(LIST, { ...reads, backOffice, params: TO_DO });
  await press(order!.orderFid);
  await arriveAt(ORDER);
  await press('功能');
  await press('关联单据');
  await press(arrived(order!.orderFid)[0]!.orderFid);
  await arriveAt('vio/transfer-in-orders/order');
  await screen.findByText(/少一箱/);
  await press('审核');
  await answer('请确认是否审核调入单?');
  await arriveAt('common/result');
  second.unmount();
  const [receipt] = arrived(order!.orderFid);

  await renderApp('vio/transfer-out-orders/order', {
    backOffice,
    user: { branchNum: 2, branchRdc: true, privileges: ['调出单查看', '调入单查看'] },
    params: { id: order!.orderFid },
  });
  await screen.findByText(new RegExp(`未调入1${line!.itemUseUnit}$`));
  await press('关联单据');
  await press(receipt!.orderFid);
  await screen.findByText(/少一箱/);
});

test.each([
  ['leads to them', ['调入单查看'], 'vio/transfer-in-orders/order'],
  ['names them to those who may not open them', [], LIST],
])('a delivery that was saved in parts goes on with its rest, and %s at the end', async (_, rights, route) => {
  const { backOffice, transfers, waiting, arrived } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const [line, other] = details as Fields[];
  // The same goods on two lines, and without a box.
  const [again, loose] = [
    { ...line, orderDetailNum: 98 },
    { ...line, orderDetailNum: 99, itemUseUnit: '散', itemUseRate: 1, itemUseQty: 5, itemQty: 5 },
  ];
  transfers.note(orderFid, { details: [line, again, loose, other] });
  const { store } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, privileges: [...shop.privileges, '调入单制单', ...rights] },
    params: TO_DO,
  });
  const left = () =>
    store.getState().transferConfirm.items.map(({ itemUseUnit, itemUseQty }) => [itemUseUnit, itemUseQty]);
  const save = async (question: string) => {
    await press('保存');
    await answer(question);
    await arriveAt('common/result');
    await press('继续收货');
    await arriveAt(LIST);
    // A delivery doesn't open while nobody knows what was saved of it.
    backOffice.faults.push({ path: 'transferInOrder/findV2', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
    await press(orderFid);
    await answer('系统繁忙');
    await press(orderFid);
  };

  await press(orderFid);
  await user.click((await screen.findAllByRole('button', { name: `修改${line!.itemName}` }))[0]!);
  const quantity = await screen.findByLabelText('实收数量');
  await user.clear(quantity);
  await user.type(quantity, String(line!.itemUseQty + 1));
  await press('确定');
  await save('存在未收货商品，是否继续');
  await arriveAt(ORDER);
  expect(left()).toEqual([
    [line!.itemUseUnit, line!.itemUseQty - 1],
    ['散', 5],
    [other!.itemUseUnit, other!.itemUseQty],
  ]);
  await press('全选');
  await answer('确认全选收货吗?');
  await save('请确认是否保存调入单?');
  const saved = arrived(orderFid).map((receipt) => receipt.orderFid);
  expect(saved).toHaveLength(2);
  await screen.findByText(`收货已保存为调入单${saved.join('、')}，尚未审核。`);
  await arriveAt(route);
});

test('pieces that weigh differently are not offered again after all of them were saved', async () => {
  const { backOffice, transfers, waiting } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const units = { itemUnit: '公斤', itemUseUnit: '只', itemAssistUnit: '只', itemUseQty: 4 };
  const cheeses = [2.5, 2.7].map((itemUseRate, orderDetailNum) => ({
    ...{ ...(details as Fields[])[0], ...units },
    ...{ orderDetailNum, itemUseRate, itemQty: 4 * itemUseRate },
  }));
  transfers.note(orderFid, { details: cheeses });
  const staff = { ...shop, privileges: [...shop.privileges, '调入单制单'] };
  await renderApp(LIST, { below: ['dealer/home'], backOffice, user: staff, params: TO_DO });
  await press(orderFid);
  await press('全选');
  await answer('确认全选收货吗?');
  await press('保存');
  await answer('请确认是否保存调入单?');
  await press('继续收货');
  await press(orderFid);
  await answer(/^收货已保存为调入单.+，尚未审核。$/);
  await arriveAt(LIST);
});

test('the list opens on the tab where a delivery waits, and stays on the one that is pressed then', async () => {
  const { backOffice } = office();
  const { requests } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    state: { setting: { branchReceiveUseInOrder: true } },
  });
  const opened = (name: string) => screen.findByRole('tab', { name, selected: true });
  await opened('调入单');
  await screen.findAllByText('待处理');
  const before = requests.length;
  await press('调出单');
  await opened('调出单');
  await screen.findByText('暂无数据~');
  expect(requests.length).toBe(before + 1);
});

test('the list stays on the tab that is pressed while it still looks where a delivery waits', async () => {
  const { backOffice } = office();
  let arrive = () => {};
  const until = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  backOffice.faults.push({ path: 'transferOutOrder/find', until, times: 1 });
  const state = { setting: { branchReceiveUseInOrder: true } };
  const { requests } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, state });
  await press('调入单');
  await screen.findAllByText('待处理');
  await press('调出单');
  await screen.findByText('暂无数据~');
  const before = requests.length;
  arrive();
  await waitFor(() => expect(requests.length).toBe(before + 2));
  await turnsPass();
  screen.getByRole('tab', { name: '调出单', selected: true });
});

test('what a colleague has received since the list was loaded is only looked at', async () => {
  const { backOffice } = office();
  const orders = backOffice.world.documents('transferIn');
  await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { type: 0, date: 2 },
    state: { setting: { branchReceiveUseInOrder: true } },
  });
  await screen.findAllByText('待处理');
  const { orderFid } = orders
    .find({ branchNum: 11, orderState: 1, limit: 50 })
    .find((each) => screen.queryByText(each.orderFid))!;
  const [line] = orders.read(orderFid).details as Fields[];
  orders.audit(orderFid, '王芳');
  await press(orderFid);
  await arriveAt(ORDER);
  await screen.findByText(line!.itemName);
  expect(screen.queryByRole('button', { name: '审核' })).toBeNull();
});

test('who audits a saved receipt whose goods have arrived with another one is told so', async () => {
  const { backOffice, transfers, waiting } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const head = { outOrderFid: orderFid, branchNum: 11, outBranchNum: 2, storehouseNum: 111 };
  const saved = backOffice.world.documents('transferIn').save({ ...head, details }, { creator: '小王' });
  transfers.note(orderFid, {
    details: details.map((line: Fields) => ({ ...line, outOrderDetailInQty: line.itemQty })),
  });
  await renderApp('vio/transfer-in-orders/order', {
    backOffice,
    user: { ...shop, privileges: [...shop.privileges, '调入单查看'] },
    params: { id: saved.orderFid },
  });
  await press('审核');
  await answer(/可能重复出入库/, '返回核对');
});

test('an order that the back office has made of a delivery says nothing about what has arrived', async () => {
  const { backOffice, waiting } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const head = { outOrderFid: orderFid, branchNum: 11, outBranchNum: 2, storehouseNum: 111 };
  const orderMemo = '自动根据调出单生成';
  backOffice.world.documents('transferIn').save({ ...head, details, orderMemo }, { creator: '系统' });
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, params: TO_DO });
  await press(orderFid);
  await arriveAt(ORDER);
  expect(store.getState().transferConfirm.items[0]).toMatchObject({ itemQty: details[0].itemQty });
});

test('what another phone has counted since the order was opened is seen before it is received, and outlasts a tick', async () => {
  const { backOffice } = office();
  const orders = backOffice.world.documents('transferIn');
  await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { type: 0, date: 2 },
    state: { setting: { branchReceiveUseInOrder: true, centerOutOrderGenerateBranchInOrderState: 1 } },
  });
  await screen.findAllByText('待处理');
  const { orderFid } = orders
    .find({ branchNum: 11, orderState: 1, limit: 50 })
    .find((each) => screen.queryByText(each.orderFid))!;
  const [line, ...others] = orders.read(orderFid).details as Fields[];
  await press(orderFid);
  await arriveAt(ORDER);
  await press('全选');
  await answer(/确认全选收货吗/);
  const counted = { itemUseQty: 1, itemUseStdQty: 1, itemQty: line!.itemUseRate, itemMemo: '破损' };
  orders.save({ details: [{ ...line, ...counted }, ...others] }, { id: orderFid });
  await press('审核');
  await answer('单据已在别处修改，请核对后再提交');
  await press('审核');
  await answer('存在未收货商品，是否继续');
  await arriveAt('common/result');
  expect(orders.read(orderFid)).toMatchObject({ orderState: 2, details: [counted, ...others.map(() => ({}))] });
});

test('lines that are ticked at one spot as fast as a finger can are all received; a trembling one receives one', async () => {
  const { backOffice, waiting } = office();
  const order = waiting.find(({ details }) => details.length > 2)!;
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, params: TO_DO });
  await press(order.orderFid);
  await arriveAt(ORDER);
  await screen.findAllByRole('checkbox');
  // Sets the clock itself, so that the taps keep their distance on a slow machine.
  let clock = performance.now();
  jest.spyOn(performance, 'now').mockImplementation(() => (clock += 0.001));
  for (const [pause, pageY, ticked] of [
    [0, 300, 1],
    [100, 300, 1],
    // Aimed at the next lines, which have moved up meanwhile.
    [200, 480, 1],
    [250, 660, 1],
    // The taps go on at this spot.
    [140, 660, 2],
    [140, 670, 3],
  ] as const) {
    clock += pause;
    const [next] = screen.getAllByRole('checkbox');
    fireEvent(next!, Object.assign(createEvent.click(next!), { pageY }));
    expect(store.getState().transferConfirm.items.filter(({ confirmed }) => confirmed)).toHaveLength(ticked);
  }
  jest.restoreAllMocks();
});

test('who receives what a colleague has just received reads so once, and sees it as it is', async () => {
  const { backOffice } = office();
  const orders = backOffice.world.documents('transferIn');
  await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { type: 0, date: 2 },
    state: { setting: { branchReceiveUseInOrder: true, centerOutOrderGenerateBranchInOrderState: 1 } },
  });
  await screen.findAllByText('待处理');
  const { orderFid } = orders
    .find({ branchNum: 11, orderState: 1, limit: 50 })
    .find((each) => screen.queryByText(each.orderFid))!;
  await press(orderFid);
  await arriveAt(ORDER);
  await press('全选');
  await answer(/确认全选收货吗/);
  orders.audit(orderFid, '王芳');
  await press('审核');
  await answer(`单据${orderFid}已收货或作废，不能再收货。`, '查看最新单据');
  await waitFor(() => expect(screen.queryByText('审核')).toBeNull());
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test.each([
  ['gives way to', false],
  ['where nothing can be changed outlasts', true],
])('a tick %s the first scan', async (_, inOrderFromOutNotAllowEdit) => {
  const { backOffice, transfers, waiting } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const [line, ...others] = details as Fields[];
  const free = { itemPresentUnit: line!.itemUnit, itemPresentUseRate: 1, itemPresentUseQty: 2, itemPresentQty: 2 };
  transfers.note(orderFid, { details: [{ ...line, ...free }, ...others] });
  const { store } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: TO_DO,
    state: { preferences: { enableScanMode: true }, setting: { inOrderFromOutNotAllowEdit } },
  });
  const received = () => {
    const { items } = store.getState().transferConfirm;
    const { itemUseQty, itemPresentQty } = items.find(({ itemNum }) => itemNum === line!.itemNum)!;
    return [itemUseQty, itemPresentQty];
  };
  await press(orderFid);
  await arriveAt('vio/transfer-confirm/scan-result');
  await press('清单');
  await arriveAt(ORDER);
  await user.click(await screen.findByRole('checkbox', { name: line!.itemName }));
  expect(received()).toEqual([line!.itemUseQty, 2]);
  act(() => navigationRef.goBack());
  await scanCode(line!.itemBarcode);
  await screen.findByText(inOrderFromOutNotAllowEdit ? /收货数量不可超过配送数量/ : /不再计入，已重新清点/);
  // The free goods come with the first unit.
  expect(received()).toEqual([inOrderFromOutNotAllowEdit ? line!.itemUseQty : 1, 2]);
  // Goods that are missing don't hold up the others.
  await press('清单');
  await press('审核');
  await answer('存在未收货商品，是否继续');
  await arriveAt('common/result');
});

test('the scan of free goods that come alone ticks them', async () => {
  const { backOffice, transfers, waiting } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const [line] = details as Fields[];
  const free = { itemPresentUnit: line!.itemUnit, itemPresentUseRate: 1, itemPresentUseQty: 2, itemPresentQty: 2 };
  transfers.note(orderFid, { details: [{ ...line, itemQty: 0, itemUseQty: 0, ...free }] });
  const state = { preferences: { enableScanMode: true } };
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, params: TO_DO, state });
  await press(orderFid);
  await arriveAt('vio/transfer-confirm/scan-result');
  await scanCode(line!.itemBarcode);
  await waitFor(() =>
    expect(store.getState().transferConfirm.items).toMatchObject([{ confirmed: true, itemQty: 0, itemPresentQty: 2 }]),
  );
});

test('of scanned goods in several lots the user chooses one, also where some have none', async () => {
  const { backOffice, transfers, waiting } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const [line] = details as Fields[];
  const lots = [{}, { itemLotNumber: 'L1' }, { itemLotNumber: 'L2', itemGradeNum: 7, itemBarcodes: 'grade' }];
  const lines = lots.map((lot, i) => ({ ...line, itemLotNumber: '', ...lot, orderDetailNum: i + 1 }));
  transfers.note(orderFid, { details: lines });
  const state = { preferences: { enableScanMode: true } };
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, params: TO_DO, state });
  await press(orderFid);
  await arriveAt('vio/transfer-confirm/scan-result');
  await scanCode(line!.itemBarcode);
  const sheet = within(await screen.findByRole('dialog', { name: '选择批次' }));
  // The page still shows the goods that were scanned before.
  sheet.getByText(line!.itemName);
  // Another grade is other goods.
  expect(sheet.queryByText('L2')).toBeNull();
  await user.click(sheet.getByText('L1'));
  await waitFor(() =>
    expect(store.getState().transferConfirm.items.map(({ itemUseQty }) => itemUseQty)).toEqual([0, 1, 0]),
  );
});

test('on a handheld each scan receives one more, up to what was sent', async () => {
  const { backOffice } = office();
  const orders = backOffice.world.documents('transferIn');
  const order = orders.read(orders.find({ branchNum: 11, orderState: 1 })[0]!.orderFid);
  const [line] = order.details as Fields[];
  const { store } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    state: { preferences: { enableScanMode: true }, setting: { branchReceiveUseInOrder: true } },
  });
  await screen.findByText('批量选择');
  await scanCode(order.orderFid);
  await arriveAt('vio/transfer-confirm/scan-result');
  // The scan has locked the opened order.
  expect([...store.getState().lockOrder.locks.keys()]).toEqual(['调拨收货']);
  const received = () =>
    store.getState().transferConfirm.items.find(({ itemNum }) => itemNum === line!.itemNum)!.itemUseQty;
  for (const count of [1, 2]) {
    await scanCode(line!.itemBarcode);
    await waitFor(() => expect(received()).toBe(Math.min(count, line!.itemUseQty)));
  }
  await scanCode('404');
  await screen.findByText('条码404无匹配商品');

  const leave = () => user.click(screen.getAllByLabelText('返回').at(-1)!);
  await leave();
  await answer('是否暂存收货数据', '取消');
  expect(received()).toBe(Math.min(2, line!.itemUseQty));
  await leave();
  await answer('是否暂存收货数据', '暂存');
  await arriveAt(LIST);
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(received()).toBe(Math.min(2, line!.itemUseQty));

  // Another user finishes the order.
  orders.audit(order.orderFid, '王芳');
  const goOn = () => press('未完成单据');
  await goOn();
  await answer(new RegExp(`单据${order.orderFid}已收货或作废`), '取消');
  expect(received()).toBe(Math.min(2, line!.itemUseQty));
  expect(store.getState().lockOrder.locks.size).toBe(0);
  await goOn();
  await answer(new RegExp(`单据${order.orderFid}已收货或作废`), '查看最新单据');
  await arriveAt('vio/transfer-confirm/scan-result');
  expect(store.getState().transferConfirm.orders.get(order.orderFid)).toMatchObject({ orderStateType: 3 });
});

test('a scanned delivery that a colleague holds sounds like a refusal only', async () => {
  const success = jest.spyOn(Scanner, 'success');
  const refusal = jest.spyOn(Scanner, 'error');
  const { backOffice } = office();
  const [waiting] = backOffice.world.documents('transferIn').find({ branchNum: 11, orderState: 1 });
  backOffice.world.locks.set(`调拨收货/${waiting!.orderFid}`, '小王');
  await renderApp(LIST, { backOffice, user: shop, state: { setting: { branchReceiveUseInOrder: true } } });
  await scanCode(waiting!.orderFid);
  await answer(`用户小王正在操作单据'${waiting!.orderFid}'`);
  expect(refusal).toHaveBeenCalled();
  expect(success).not.toHaveBeenCalled();
});

test('free goods of a weighed delivery come with the first quantity, and stay as they are typed', async () => {
  const { backOffice, transfers, waiting } = office();
  const [{ orderFid, details }] = waiting as [Fields];
  const [line] = details as Fields[];
  const free = { itemPresentUnit: line!.itemUnit, itemPresentUseRate: 1, itemPresentUseQty: 2, itemPresentQty: 2 };
  transfers.note(orderFid, { details: [{ ...line, ...free }] });
  const state = { preferences: { enableScale: true } };
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, params: TO_DO, state });
  await press(orderFid);
  await user.click(await screen.findByRole('button', { name: `修改${line!.itemName}` }));
  const quantity = await screen.findByLabelText('实收数量');
  const presents = screen.getByLabelText('赠品数量');
  const type = async (field: HTMLElement, text: string) => {
    await user.clear(field);
    await user.type(field, text);
  };
  await type(quantity, '2');
  expect(presents).toHaveProperty('value', '2');
  await type(presents, '1');
  await type(quantity, '1');
  await press('确定');
  await arriveAt(ORDER);
  expect(store.getState().transferConfirm.items).toMatchObject([{ itemUseQty: 1, itemPresentQty: 1 }]);
});
