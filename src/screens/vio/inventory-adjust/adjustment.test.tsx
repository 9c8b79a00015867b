import { act, screen, waitFor } from '@testing-library/react';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { reasonsFor } from '#/trade/stock/adjustment/adjustReasons';
import type { AdjustReason } from '#/trade/stock/adjustment/inventoryAdjustService';
import { inventoryText } from '#/trade/stock/ItemInventory';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, pressRow, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const begun = {
  branchNum: 11,
  branchName: '人民路店',
  storehouseNum: 1101,
  storehouseName: '主仓库',
  adjustmentReasonName: '盘亏',
};

test('an adjustment from its first tap to its result', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/inventory-adjust/preselect', { below: ['dealer/home'], backOffice });
  await pressRow('调整原因');
  await press('确定');
  await press('确定');
  await arriveAt('vio/inventory-adjust/goods');
  await pressButton('添加');
  const [line] = await waitFor(() => {
    const { details } = store.getState().inventoryAdjust.order;
    expect(details).toHaveLength(1);
    return details;
  });
  expect(line).toMatchObject({ itemUseQty: 1 });
  await screen.findByText(`1${line!.itemUseUnit}`);

  await press('清单');
  await arriveAt('vio/inventory-adjust/order');
  await press('审核');
  await answer('请确认是否审核调整单?');
  await arriveAt('common/result');
  expect(store.getState().inventoryAdjust.order.details).toEqual([]);
  await press(/^库存调整单\w+ 已审核$/);
  await arriveAt('vio/inventory-adjust/order');
  await screen.findAllByText(line!.itemName);
  act(() => navigationRef.goBack());
  await press('继续操作');
  await arriveAt('vio/inventory-adjust/preselect');
});

test.each([
  ['from one dialog', '重试', [], 99, '总部主仓库'],
  // The storehouses of another branch aren't remembered.
  ['with a press on its row', '确定', ['调整原因', '仓库'], 12, '湖滨店主仓库'],
])('what the network has kept from the first page is read again %s', async (_, action, rows, branchNum, storehouse) => {
  const backOffice = createBackOffice();
  for (const path of ['storehouse/find', 'eason']) backOffice.faults.push({ path, drop: 'reply', times: 1 });
  await renderApp('vio/inventory-adjust/preselect', { backOffice, user: { branchNum } });
  await answer('网络连接异常，请检查网络', action);
  for (const row of rows) await press(row);
  await screen.findByText(storehouse);
  await pressRow('调整原因');
  await press('确定');
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test.each([
  ['入库', '单价为0：新米'],
  ['出库', undefined],
])('%s of goods without a cost is asked about with %p', async (adjustmentOrderDirection, warning) => {
  const line = { itemNum: 7, itemName: '新米', itemUseQty: 1, itemQty: 1, itemPrice: 0, itemUsePrice: 0 };
  await renderApp('vio/inventory-adjust/order', {
    below: ['dealer/home'],
    state: {
      inventoryAdjust: { order: { ...begun, orderState: 1, adjustmentOrderDirection, details: [line] } as never },
    },
  });
  // A line without a barcode also has a place for one.
  expect((await screen.findByText('规格：--')).parentElement?.textContent).toContain('规格：--条码：--');
  await press('审核');
  await screen.findByText('请确认是否审核调整单?');
  expect(screen.queryByText(/^单价为0/)?.textContent).toBe(warning);
  await answer('请确认是否审核调整单?', '取消');
});

test.each([
  ['出库', 1e6, true],
  ['入库', -1e6, true],
  ['入库', 1e6, false],
])('%s of %d takes more than there is: %p', async (adjustmentOrderDirection, itemQty, isMore) => {
  const backOffice = createBackOffice();
  const { itemNum, itemName } = backOffice.world.goods.find((goods) => goods.itemName === '纯牛奶200ml')!;
  const line = { itemNum, itemName, itemUseQty: itemQty, itemQty, itemPrice: 3, itemUsePrice: 3 };
  await renderApp('vio/inventory-adjust/order', {
    below: ['dealer/home'],
    backOffice,
    state: {
      inventoryAdjust: { order: { ...begun, orderState: 1, adjustmentOrderDirection, details: [line] } as never },
    },
  });
  await press('审核');
  await screen.findByText('请确认是否审核调整单?');
  expect(!!screen.queryByText(/^超过库存：纯牛奶200ml/)).toBe(isMore);
  await answer('请确认是否审核调整单?', '取消');
});

test('a saved adjustment is locked while it is open, and leaves the unfinished one alone', async () => {
  const details = [{ itemNum: 7, itemName: '半张单', itemUseQty: 1 }];
  const { store } = await renderApp('vio/inventory-adjust/orders', {
    below: ['dealer/home'],
    state: { inventoryAdjust: { order: { ...begun, details } as never } },
    params: { filter: { date: 3, state: 1 } },
  });
  await press('待审核');
  await arriveAt('vio/inventory-adjust/order');
  expect(store.getState().lockOrder.locks.size).toBe(1);
  expect(screen.queryByText('半张单')).toBeNull();
  expect(store.getState().inventoryAdjust.order.details).toMatchObject(details);
  act(() => navigationRef.goBack());
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().inventoryAdjust.order.details).toMatchObject(details);
});

test('a photo that is taken away in a line’s editor goes from the server, and the others are still there after the audit', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const adjustments = world.documents('adjustment');
  const { orderFid } = adjustments.find({ orderState: 1, branchNum: 11 })[0]!;
  const [line] = adjustments.read(orderFid).details;
  const picture = { kind: 'adjustment_order_image', refBill: orderFid, itemNum: line.itemNum };
  world.pictures.push(
    ...[1, 2].map((id) => ({ ...picture, systemImageId: id, systemImageUrl: `https://a.example/${id}.jpg` })),
  );
  await renderApp('vio/inventory-adjust/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
    params: { filter: { date: 3 } },
  });
  await press(orderFid);
  await arriveAt('vio/inventory-adjust/order');
  await press(line.itemName);
  await arriveAt('vio/inventory-adjust/detail');
  await pressButton('移除第1张');
  await answer('确认移除图片?');
  await pressButton('确定');
  await arriveAt('vio/inventory-adjust/order');
  await press('审核');
  await answer('请确认是否审核调整单?');
  await arriveAt('common/result');
  expect(world.pictures.filter(({ refBill }) => refBill === orderFid)).toMatchObject([{ systemImageId: 2 }]);
  await press(/已审核$/);
  await arriveAt('vio/inventory-adjust/order');
  await press(line.itemName);
  await arriveAt('common/upload-images');
});

test('pieces that were counted beside a weight follow it, and a remark leaves them alone', async () => {
  const backOffice = createBackOffice();
  const { itemNum } = backOffice.world.goods[0]!;
  const weighed = { itemUnit: '公斤', itemUseUnit: '公斤', itemUseRate: 1, itemUseQty: 10, itemQty: 10 };
  const line = { itemNum, itemName: '鸭', ...weighed, itemAssistUnit: '只', itemAssistQty: 4, itemPrice: 3 };
  const { store } = await renderApp('vio/inventory-adjust/order', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
    state: {
      inventoryAdjust: { order: { ...begun, orderState: 1, details: [line] } as never },
      setting: { enableAssistUnit: true, enableAssistQty: true } as never,
    },
  });
  const type = async (texts: Record<string, string>, itemAssistQty: number) => {
    await press('鸭');
    for (const [name, text] of Object.entries(texts)) {
      const box = await screen.findByRole('textbox', { name });
      await user.clear(box);
      if (text) await user.type(box, text);
    }
    await pressButton('确定');
    await arriveAt('vio/inventory-adjust/order');
    expect(store.getState().inventoryAdjust.order.details).toMatchObject([{ itemAssistQty }]);
  };
  await type({ 备注: '破损' }, 4);
  await type({ 调整数量: '5' }, 2);
  await type({ 调整数量: '', 基本数量: '10' }, 4);
});

test('a scan that comes twice adds to the line that it made', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemCostMode, posItemGrades }) => !itemCostMode?.includes('手工指定') && !posItemGrades,
  )!;
  const { store } = await renderApp('vio/inventory-adjust/scan-result', {
    backOffice,
    state: { inventoryAdjust: { order: { ...begun, details: [] } as never } },
  });
  await screen.findByText('调整数量：');
  const quantities = () => store.getState().inventoryAdjust.order.details.map(({ itemUseQty }) => itemUseQty);
  await scanCode(goods.itemBarcode!);
  await waitFor(() => expect(quantities()).toEqual([1]));
  await scanCode(goods.itemBarcode!);
  await waitFor(() => expect(quantities()).toEqual([2]));
});

test('a supermarket’s scans adjust the stock of each grade', async () => {
  const backOffice = createBackOffice();
  const { posItemGrades } = backOffice.world.goods.find(({ posItemGrades: grades = [] }) => grades.length > 1)!;
  const { store } = await renderApp('vio/inventory-adjust/scan-result', {
    backOffice,
    user: { branchProduct: LICENSE_SUPERMARKET },
    state: { inventoryAdjust: { order: { ...begun, details: [] } as never } },
  });
  await screen.findByText('调整数量：');
  const grades = posItemGrades!.slice(0, 2);
  for (const [i, { itemGradeBarcode }] of grades.entries()) {
    await scanCode(itemGradeBarcode!);
    await waitFor(() =>
      expect(store.getState().inventoryAdjust.order.details.map(({ itemGradeNum }) => itemGradeNum)).toEqual(
        grades.slice(0, i + 1).map(({ itemGradeNum }) => itemGradeNum),
      ),
    );
  }
});

test('a scan adds to the line that counts the lot in its own unit', async () => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const lot = lots.find(({ lotAmount }) => lotAmount > 0)!;
  const item = goods.find(({ itemNum }) => itemNum === lot.itemNum)!;
  Object.assign(lot, { lotUseUnit: item.itemUnit, lotRate: 1 });
  expect(item.itemInventoryUnit).not.toBe(item.itemUnit);
  const counted = { itemUseUnit: item.itemUnit, itemUseRate: 1, itemUseQty: 1, itemQty: 1 };
  const details = [{ ...item, ...counted, orderDetailNum: 1, itemLotNumber: lot.lotNumber }];
  const { store } = await renderApp('vio/inventory-adjust/scan-result', {
    backOffice,
    state: { inventoryAdjust: { order: { ...begun, storehouseNum: lot.storehouseNum, details } as never } },
  });
  await screen.findByText('调整数量：');
  await scanCode(item.itemBarcode!);
  await press(lot.lotNumber);
  await waitFor(() =>
    expect(store.getState().inventoryAdjust.order.details).toMatchObject([{ ...counted, itemUseQty: 2, itemQty: 2 }]),
  );
});

test('goods that get another lot after a scan keep their photos', async () => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const [lot, other] = lots.filter(({ lotAmount }) => lotAmount > 0);
  const { itemNum, storehouseNum } = lot!;
  const photo = { id: 'p1', url: 'https://a.example/1.jpg', itemNum };
  const { store } = await renderApp('vio/inventory-adjust/scan-result', {
    backOffice,
    state: { inventoryAdjust: { order: { ...begun, storehouseNum, details: [] }, photos: [photo] } as never },
  });
  await screen.findByText('调整数量：');
  await scanCode(goods.find((each) => each.itemNum === itemNum)!.itemBarcode!);
  await press(lot!.lotNumber);
  const held = () => store.getState().inventoryAdjust;
  await waitFor(() => expect(held().order.details).toMatchObject([{ itemLotNumber: lot!.lotNumber }]));
  await press(lot!.lotNumber);
  await press(other!.lotNumber);
  await waitFor(() => expect(held().order.details).toMatchObject([{ itemLotNumber: other!.lotNumber }]));
  expect(held().photos).toEqual([photo]);
});

test('what a lot holds stays as it is when its unit is chosen again', async () => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const lot = Object.assign(lots.find(({ lotAmount }) => lotAmount > 0)!, { lotRate: 17 });
  const { itemNum, storehouseNum, lotNumber, lotRate, lotUseUnit } = lot;
  const { itemBarcode, itemUnit } = goods.find((each) => each.itemNum === itemNum)!;
  const { store } = await renderApp('vio/inventory-adjust/scan-result', {
    backOffice,
    state: {
      inventoryAdjust: { order: { ...begun, storehouseNum, details: [] } as never },
      setting: { enableInventoryLnDetailRate: true } as never,
    },
  });
  await screen.findByText('调整数量：');
  await scanCode(itemBarcode!);
  await press(lotNumber);
  const choose = async (from: string, to: string, itemQty: number) => {
    await press(from);
    if (to !== from) await press(to);
    await press('确定');
    await waitFor(() => expect(screen.queryByText('确定')).toBeNull());
    expect(store.getState().inventoryAdjust.order.details).toMatchObject([{ itemUseQty: 1, itemQty }]);
  };
  await choose(lotUseUnit, lotUseUnit, lotRate);
  await choose(lotUseUnit, itemUnit, 1);
  await choose(itemUnit, lotUseUnit, lotRate);
});

test('a scan for the related goods is heard by that list alone', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemCostMode, posItemGrades }) => !itemCostMode?.includes('手工指定') && !posItemGrades,
  )!;
  const { store } = await renderApp('vio/inventory-adjust/order', {
    below: ['vio/inventory-adjust/goods'],
    backOffice,
    state: { inventoryAdjust: { order: { ...begun, orderState: 1, details: [] } as never } },
  });
  await press('关联商品');
  await arriveAt('vio/inventory-adjust/related-goods');
  await screen.findAllByLabelText('添加');
  await scanCode(goods.itemBarcode!);
  await arriveAt('vio/inventory-adjust/order');
  expect(store.getState().inventoryAdjust.order.itemName).toBe(goods.itemName);
  const asked = backOffice.requests.filter(({ body }) => JSON.stringify(body ?? '').includes(goods.itemBarcode!));
  expect(asked).toHaveLength(1);
});

const reason = (adjustmentReasonCode: string, more: Partial<AdjustReason> = {}) =>
  ({ adjustmentReasonCode, adjustmentInoutCategory: '其他', ...more }) as AdjustReason;
const reasons = [
  reason('a'),
  reason('b', { adjustmentInoutCategory: '报损', roleIds: [1] }),
  reason('c', { roleIds: [] }),
];
test.each<[string, string, (string | number)[] | undefined, boolean, string]>([
  ['somebody without roles', 'EMPLOYEE', undefined, false, 'a'],
  ['somebody in the role', 'EMPLOYEE', ['1'], false, 'a b'],
  ['the owner', 'OWNER', undefined, false, 'a b c'],
  ['who only sees losses', 'EMPLOYEE', [1], true, 'b'],
])('%s may give the reasons meant for them', (_, type, roleIds, onlyLoss, expected) => {
  const allowed = reasonsFor(reasons, { type } as never, { roleIds }, onlyLoss);
  expect(allowed.map(({ adjustmentReasonCode }) => adjustmentReasonCode).join(' ')).toBe(expected);
});

test.each([
  ['2100123000456', '21', '2100123'],
  ['21001230004561', '21', '21001230004561'],
  ['210012300045612345', '21', '2100123'],
  ['2100123000456', '', '2100123000456'],
])('the code %s with the prefix %p asks for %s', (code, prefix, expected) => {
  expect(checkBarCode(code, prefix)).toBe(expected);
});

const units = { itemUseRate: 12, itemUseUnit: '箱', itemUnit: '个', showItemAssistAmount: false, branchRdc: false };
test.each<[Parameters<typeof inventoryText>[0], Partial<typeof units>, string]>([
  [{ amount: 30 }, {}, '30个'],
  [{}, {}, '---个'],
  [{ amount: 30 }, { branchRdc: true }, '2.5箱 (30个)'],
  [{ amount: 30, assistAmount: 3 }, { branchRdc: true, showItemAssistAmount: true }, '3箱 (30个)'],
  [{ amount: 0 }, { branchRdc: true }, '0箱'],
])('stock %j reads %j as %s', (stock, more, expected) => {
  expect(inventoryText(stock, { ...units, ...more })).toBe(expected);
});
