import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createApplicationLine, internalApplySlice } from '#/trade/transfer/application/internalApply';
import { type ReturnApplyParams, returnedLines } from '#/trade/transfer/application/returnedGoods';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/services/http/filePart', () => ({ filePart: async () => new Blob(['x'], { type: 'image/jpeg' }) }));

test('what was applied for once can be again, with its photos, and doesn’t cost an unfinished application', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const [order] = world.documents('innerApply').find({ limit: 100 }, ({ orderState }) => orderState === 3);
  const { orderFid, branchNum, details } = world.documents('innerApply').read(order!.orderFid);
  const photo = { systemImageId: 7, systemImageUrl: 'https://pictures.example/7.jpg', kind: 'inner_order_image' };
  world.pictures.push({ ...photo, refBill: orderFid, itemNum: details[0].itemNum });
  const begun = { ...createApplicationLine(world.goods[0]!), innerOrderDetailUseQty: 5 };
  const { store } = await renderApp('vio/internal-apply/order-info', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum, branchRdc: false, privileges: ['内部申请单-退货申请', '内部申请单-直调申请'] },
    params: { id: orderFid },
    state: { internalApply: { order: { ...internalApplySlice.initialState.order, innerOrderDetails: [begun] } } },
  });
  const applyAgain = async (choice: string) => {
    await press('功能');
    await press('再次申请');
    await answer(/会清除未完成单据.* 内部申请单（1种商品）/, choice);
  };
  const lines = () => store.getState().internalApply.order.innerOrderDetails;
  await applyAgain('取消');
  expect(lines()).toEqual([begun]);
  await applyAgain('确定');
  await arriveAt('vio/internal-apply/order');
  expect(lines().map(({ itemNum }) => itemNum)).toEqual(details.map(({ itemNum }: Fields) => itemNum));
  await pressButton(/^返回/);
  await arriveAt('vio/internal-apply/goods');
  await screen.findByText('清空');
  await press('清单');
  await press('保存');
  await answer(/请确认是否保存申请单/);
  await arriveAt('common/result');
  expect(world.pictures.map(({ refBill, itemNum }) => [refBill === orderFid, itemNum])).toEqual([
    [true, details[0].itemNum],
    [false, details[0].itemNum],
  ]);
  await press(/^内部申请单.+ 待审核$/);
  await arriveAt('vio/internal-apply/order-info');
});

test.each(['pressed', 'scanned'])('no shop locks a %s application that waits for the centre', async (way) => {
  const backOffice = createBackOffice();
  const applications = backOffice.world.documents('innerApply');
  const [order] = applications.find({ limit: 100 }, ({ orderState }) => orderState === 3);
  const { orderFid, branchNum } = applications.read(order!.orderFid);
  await renderApp('vio/internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum, branchRdc: false, privileges: ['内部申请单-退货申请', '内部申请单-直调申请'] },
    params: { state: 1, date: 3 },
  });
  await screen.findByText(orderFid);
  if (way === 'pressed') await press(orderFid);
  else await act(async () => deviceEvents.emit('onScanSuccess', orderFid));
  await arriveAt('vio/internal-apply/order');
  await screen.findAllByText(/^申请：.+ 待批复$/);
  // A lock would keep the centre out.
  expect(backOffice.requests.filter(({ path }) => path.endsWith('lock.hold'))).toEqual([]);
});

test('a shop finds what the centre has sent back, and applies for it once more', async () => {
  const backOffice = createBackOffice();
  const applications = backOffice.world.documents('innerApply');
  const [order] = applications.find({ limit: 100 }, ({ orderState }) => orderState === 3);
  const { orderFid, branchNum } = applications.move(order!.orderFid, 'audited', 'making');
  await renderApp('vio/internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum, branchRdc: false, privileges: ['内部申请单-退货申请', '内部申请单-直调申请'] },
  });
  await press(orderFid);
  await arriveAt('vio/internal-apply/order');
  await press('审核');
  await answer(/请确认是否审核申请单/);
  await arriveAt('common/result');
  expect(applications.read(orderFid).orderState).toBe(3);
});

test('a shop asks to send goods back to its centre', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemCostMode, itemType }) => !itemCostMode?.includes('手工') && itemType === 1,
  )!;
  const { store } = await renderApp('vio/internal-apply/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11, branchName: '人民路店', centerBranchNum: 2, privileges: ['内部申请单-退货申请'] },
    state: { setting: { branchEnableRequestBatch: true } },
  });
  await press('调往门店');
  await answer('退货申请调往门店只可为上一级配送中心');
  await screen.findByText('人民路店主仓库');
  for (const [row, choice] of [
    ['要货周期', '日配生鲜'],
    ['退货原因', '滞销'],
  ] as const) {
    await press(row);
    await press(choice);
    await press('确定');
    await waitFor(() => expect(screen.getAllByText('确定')).toHaveLength(1));
  }
  await press('确定');
  await arriveAt('vio/internal-apply/goods');
  // The fields of the user's layout.
  await screen.findAllByText(/^商品代码：/);
  const scan = () => act(async () => deviceEvents.emit('onScanSuccess', goods.itemBarcode!));
  await scan();
  const lines = () => store.getState().internalApply.order.innerOrderDetails;
  await waitFor(() => expect(lines()).toMatchObject([{ itemNum: goods.itemNum, innerOrderDetailUseQty: 1 }]));
  await screen.findByText(`1${lines()[0]!.innerOrderDetailUseUnit}`);
  await press('清单');
  // An application whose audit was refused is saved. After a correction the next save changes the same one.
  const all = () => backOffice.world.documents('innerApply').find({ limit: 1000 }).length;
  const before = all();
  const refusal = { code: 500, msg: '库存不足' };
  backOffice.faults.push({ path: 'innerOrder/audit', reply: refusal, times: 1 });
  backOffice.world.stock.set(`111/${goods.itemNum}`, 0);
  await press('审核');
  await screen.findByText(new RegExp(`^超过库存：${goods.itemName}`));
  await answer(/请确认是否审核申请单/);
  await answer('库存不足');
  await pressButton('增加');
  await press('审核');
  await answer(/请确认是否审核申请单/);
  await arriveAt('common/result');
  expect(all() - before).toBe(1);
  const saved = backOffice.world.documents('innerApply').find({ limit: 100 }, ({ branchNum }) => branchNum === 11);
  expect(saved.at(0)).toMatchObject({
    orderType: '退货申请',
    outBranchNum: 2,
    orderState: 3,
    orderReason: '2',
    orderReasonName: '滞销',
    requestBatchId: 1,
    orderDeadline: expect.stringMatching(/ 23:59:59$/),
  });
  await waitFor(() => expect(lines()).toEqual([]));
});

test('goods that are kept by lot get one as soon as their line is opened, and a line of 0 goes', async () => {
  const backOffice = createBackOffice();
  const { itemNum, itemName, itemTransferPrice } = backOffice.world.goods.find(
    ({ itemCostMode }) => itemCostMode === '手工指定',
  )!;
  // Without a price of the lot, the goods keep their own.
  for (const lot of backOffice.world.lots) if (lot.itemNum === itemNum) Object.assign(lot, { lotCostPrice: null });
  backOffice.faults.push({ path: 'findLotPrice', reply: { code: 0, content: [{ itemTransferPrice: null }] } });
  const order = { ...internalApplySlice.initialState.order, branchNum: 11, outBranchNum: 2, storehouseNum: 111 };
  const { store } = await renderApp('vio/internal-apply/search', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
    state: { internalApply: { order } },
  });
  const lines = () => store.getState().internalApply.order.innerOrderDetails;
  const open = async () => {
    await press(itemName);
    await arriveAt('vio/internal-apply/detail');
  };
  await user.type(await screen.findByRole('textbox'), itemName);
  await open();
  await press('确定');
  await waitFor(() => expect(lines()).toMatchObject([{ innerOrderDetailUseQty: 1 }]));
  expect(lines()[0]!.innerOrderDetailLotNumber).not.toBe('');
  expect(lines()[0]!.innerOrderDetailUsePrice).toBe(itemTransferPrice);
  await open();
  await user.clear(await screen.findByRole('textbox', { name: '申请数量' }));
  await press('确定');
  await waitFor(() => expect(lines()).toEqual([]));
});

test('goods go back from the storehouse that has received them, also where the user may not choose it', async () => {
  const backOffice = createBackOffice();
  const { storehouseNum, storehouseName } = backOffice.world.storehouses.find(
    ({ branchNum, storehouseActived }) => branchNum === 11 && !storehouseActived,
  )!;
  const place = { branchNum: 11, branchName: '人民路店', outBranchNum: 2, outBranchName: '中心' };
  const { store } = await renderApp('vio/internal-apply/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11, privileges: ['内部申请单-退货申请'] },
    params: { order: { ...place, storehouseNum, storehouseName, details: [] } },
  });
  await screen.findByText(storehouseName);
  await press('退货原因');
  await press('滞销');
  await press('确定');
  await waitFor(() => expect(screen.getAllByText('确定')).toHaveLength(1));
  await press('确定');
  await arriveAt('vio/internal-apply/goods');
  expect(store.getState().internalApply.order).toMatchObject({ storehouseNum, storehouseName });
});

test('the pieces of goods that go back by weight follow a quantity that was deleted before', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(({ itemCostMode }) => !itemCostMode?.includes('手工'))!;
  const ducks = {
    ...goods,
    itemUseUnit: goods.itemUnit,
    itemUseRate: 1,
    itemUseQty: 10,
    itemQty: 10,
    itemAssistQty: 4,
  };
  const innerOrderDetails = returnedLines({ details: [ducks] } as unknown as ReturnApplyParams);
  const order = { ...internalApplySlice.initialState.order, branchNum: 11, outBranchNum: 2, innerOrderDetails };
  const { store } = await renderApp('vio/internal-apply/detail', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
    params: { item: goods, orderItem: innerOrderDetails[0] },
    state: { internalApply: { order } },
  });
  const field = await screen.findByRole('textbox', { name: '申请数量' });
  await user.clear(field);
  await user.type(field, '5');
  await press('确定');
  await waitFor(() =>
    expect(store.getState().internalApply.order.innerOrderDetails).toMatchObject([
      { innerOrderDetailQty: 5, innerOrderDetailAssistQty: 2 },
    ]),
  );
});
