import { act, screen, waitFor, within } from '@testing-library/react';
import { draftOf } from '#/documents/documentStore';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, onDay, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

let weigh: (weight: number) => void = () => {};
jest.mock('#/devices/scale/ScaleReader', () => ({
  ScaleReader: ({ onData }: { onData: typeof weigh }) => {
    weigh = onData;
    return null;
  },
}));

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

const LIST = 'vio/purchase-receive/list';
const ORDER = 'vio/purchase-receive/order';

/** Returns the newest purchase order whose goods haven't all arrived. */
const waiting = ({ world }: BackOffice) =>
  world.documents('purchase').find({ orderState: 2, branchNum: 2, filterState: '1,2' })[0]!.orderFid as string;
const saves = ({ requests }: BackOffice) =>
  requests.filter(({ path }) => path.endsWith('receiveOrder/saveOrUpdate')).map(({ body }) => body as Fields);

test('what has come of a purchase order is ticked off and saved once, however the connection is', async () => {
  const backOffice = createBackOffice();
  const orderFid = waiting(backOffice);
  const { store } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: { ...receiver, branchs: [{ branchNum: 2, branchName: '配送中心' }] as never },
    params: {},
  });
  await press(orderFid);
  await arriveAt(ORDER);
  await press('保存');
  await answer('请先确认商品');

  await user.click((await screen.findAllByRole('checkbox'))[0]!);
  const arrived = store.getState().purchaseReceive.order.details.find(({ confirmed }) => confirmed)!;
  backOffice.faults.push({ path: 'receiveOrder/saveOrUpdate', drop: 'reply', times: 1 });
  await press('保存');
  await answer('请确认是否保存收货单?');
  await answer(/可能已提交/);
  await press('保存');
  await answer('请确认是否保存收货单?');
  await arriveAt('common/result');
  const [first, second] = saves(backOffice);
  expect(first).toMatchObject({ purchaseOrderFid: orderFid, details: [{ itemNum: arrived.itemNum }] });
  expect(second!.orderUuid).toBe(first!.orderUuid);
  expect(store.getState().purchaseReceive.order.details).toEqual([]);
});

test('who audits goods that a colleague has received meanwhile is told so', async () => {
  const backOffice = createBackOffice();
  const orderFid = waiting(backOffice);
  await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: { ...receiver, branchs: [{ branchNum: 2, branchName: '配送中心' }] as never },
    params: {},
  });
  await press(orderFid);
  await arriveAt(ORDER);
  await user.click((await screen.findAllByRole('checkbox'))[0]!);
  const purchases = backOffice.world.documents('purchase');
  const received = purchases.read(orderFid).details.map((line: Fields) => ({ ...line, recievedAmount: line.itemQty }));
  purchases.note(orderFid, { details: received });
  await press('审核');
  await answer(/可能重复出入库/, '返回核对');
  expect(saves(backOffice)).toEqual([]);
  await press('审核');
  await screen.findByText('请确认是否审核收货单?');
  await answer(/可能重复出入库/, '不是重复，继续');
  await arriveAt('common/result');
});

const milk = {
  orderDetailNum: 1,
  itemNum: 1001,
  itemCode: '1001',
  itemName: '纯牛奶',
  itemUnit: '盒',
  itemUseUnit: '盒',
  itemUseRate: 1,
  itemQty: 2,
  itemUseQty: 2,
  itemPrice: 3,
  itemUsePrice: 3,
  confirmed: true,
};
const begun = { ...head, operator: '小林', details: [{ ...milk, itemNeedProductDate: true }] };
const odd = (backOffice: BackOffice, path: string, content: object) =>
  backOffice.faults.push({ path, reply: { code: 0, content }, times: 1 });

test('another purchase order takes the place of a counted receipt only when the user says so', async () => {
  const backOffice = createBackOffice();
  const orderFid = waiting(backOffice);
  // The goods were scanned, but not ticked yet.
  const counted = { ...begun, purchaseOrderFid: 'PO1', beginsEmpty: true, details: [{ ...milk, confirmed: false }] };
  const { store } = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: { ...receiver, branchs: [{ branchNum: 2, branchName: '配送中心' }] as never },
    state: { purchaseReceive: { order: counted as never } },
  });
  const question = '新建单据会清除未完成单据，请确认是否继续?';
  const shown = () => store.getState().purchaseReceive.order.purchaseOrderFid;
  await answer('有未完成单据，是否前往', '取消');
  await press(orderFid);
  await answer(question, '取消');
  await press('未完成单据');
  await arriveAt(ORDER);
  expect(shown()).toBe('PO1');
  act(() => navigationRef.goBack());
  await arriveAt(LIST);
  await press(orderFid);
  await answer(question);
  await arriveAt(ORDER);
  expect(shown()).toBe(orderFid);
  // A press on the same purchase order opens the unfinished receipt.
  await user.click((await screen.findAllByRole('checkbox'))[0]!);
  act(() => navigationRef.goBack());
  await arriveAt(LIST);
  await press(orderFid);
  await arriveAt(ORDER);
});

test('a counted receipt stays when the purchase order for its place is refused, and goes on from its own order', async () => {
  const backOffice = createBackOffice();
  const [partly] = backOffice.world.documents('purchase').find({ orderState: 2, branchNum: 2, filterState: '2' });
  const { store } = await renderApp(LIST, {
    backOffice,
    user: { ...receiver, branchs: [{ branchNum: 2, branchName: '配送中心' }] as never },
    state: {
      setting: { partReceivePurchaseNoAddReceive: true },
      purchaseReceive: { order: { ...begun, purchaseOrderFid: 'PO1' } as never },
    },
  });
  const counted = () => store.getState().purchaseReceive.order;
  await answer('有未完成单据，是否前往', '取消');
  await press(partly!.orderFid as string);
  await answer('部分收货采购订单不允许再次收货');
  expect(counted().purchaseOrderFid).toBe('PO1');

  const own = { ...counted(), purchaseOrderFid: partly!.orderFid as string };
  act(() => draftOf(purchaseReceiveSlice).set({ order: own }));
  await press(own.purchaseOrderFid);
  await arriveAt(ORDER);
  expect(counted().details).toContainEqual(expect.objectContaining({ itemNum: milk.itemNum, itemUseQty: 2 }));
});

test('ordered goods are scanned, corrected to nothing and scanned again; what nobody scanned may count as ordered', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.filter(({ itemType }) => itemType === 1).slice(0, 2);
  const details = goods.map((each, i) => ({
    ...{ orderDetailNum: i, itemNum: each.itemNum, itemName: each.itemName, itemBarcodes: each.itemBarcode },
    ...{ itemUnit: each.itemUnit, itemUseUnit: each.itemUnit, itemUseRate: 1, itemPrice: 3, itemUsePrice: 3 },
    ...{ itemUseQty: 0, itemQty: 0, orderDetailPurchaseQty: 5, confirmed: false },
    ...{ itemPresentUnit: each.itemUnit, itemPresentUseRate: 1, orderDetailPresentQty: 2 },
  }));
  const { store } = await renderApp('vio/purchase-receive/scan-result', {
    below: ['dealer/home'],
    backOffice,
    user: receiver,
    state: {
      preferences: { enableScanMode: true, enableScanAddMode: true },
      purchaseReceive: {
        order: { ...head, operator: '小林', purchaseOrderFid: 'PO1', beginsEmpty: true, details } as never,
      },
    },
  });
  const lines = () =>
    store
      .getState()
      .purchaseReceive.order.details.map(({ itemUseQty, itemPresentQty = 0, confirmed }) => [
        itemUseQty,
        itemPresentQty,
        confirmed,
      ]);
  // Free goods come with the first unit, and go with the last.
  const scan = async () => {
    await scanCode(goods[0]!.itemBarcode!.split(',')[0]!);
    await waitFor(() =>
      expect(lines()).toEqual([
        [1, 2, true],
        [0, 0, false],
      ]),
    );
  };
  await scan();
  await pressButton(/^收货数量/);
  const typed = await screen.findByRole('textbox', { name: '输入数量' });
  await user.clear(typed);
  await user.type(typed, '0');
  await press('确定');
  await waitFor(() =>
    expect(lines()).toEqual([
      [0, 0, false],
      [0, 0, false],
    ]),
  );
  await scan();

  await press('清单');
  await arriveAt(ORDER);
  await press('全选');
  await answer(/未清点的1个商品将按单据数量收货/);
  await waitFor(() =>
    expect(lines()).toEqual([
      [1, 2, true],
      [5, 2, true],
    ]),
  );

  // The question names goods that were scanned and are no longer ticked.
  await user.click(screen.getByRole('checkbox', { name: goods[0]!.itemName }));
  await press('审核');
  await screen.findByText(`未勾选，将按未收到处理：${goods[0]!.itemName}`);
  await answer('请确认是否审核收货单?', '取消');
});

test.each([true, false])(
  'a scan of goods of which only free ones are to come receives these alone (%s)',
  async (enableScanAddMode) => {
    const backOffice = createBackOffice();
    const { itemNum, itemName, itemBarcode } = backOffice.world.goods.find(({ itemType }) => itemType === 1)!;
    const unit = { itemUnit: '盒', itemUseUnit: '盒', itemUseRate: 1, itemPrice: 3, itemUsePrice: 3 };
    const free = { itemPresentUnit: '盒', itemPresentUseRate: 1, itemPresentUseQty: 2, itemPresentQty: 2 };
    const open = { itemUseQty: 0, itemQty: 0, orderDetailPurchaseQty: 0, orderDetailPresentQty: 2, isCounted: false };
    const details = [{ orderDetailNum: 1, itemNum, itemName, itemBarcodes: itemBarcode, ...unit, ...free, ...open }];
    const { store } = await renderApp('vio/purchase-receive/scan-result', {
      below: ['dealer/home'],
      backOffice,
      user: receiver,
      state: {
        preferences: { enableScanMode: true, enableScanAddMode },
        purchaseReceive: { order: { ...head, purchaseOrderFid: 'PO1', beginsEmpty: true, details } as never },
      },
    });
    const received = (confirmed: boolean) =>
      waitFor(() =>
        expect(store.getState().purchaseReceive.order.details).toMatchObject([
          { itemUseQty: 0, itemPresentQty: 2, confirmed },
        ]),
      );
    await scanCode(itemBarcode!.split(',')[0]!);
    await received(true);
    await pressButton(/^收货数量/);
    await press('确定');
    await received(false);
    await scanCode(itemBarcode!.split(',')[0]!);
    await received(true);
  },
);

test('the first scan takes the place of what a tick has said, and goes on with what was counted', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.filter(({ itemType }) => itemType === 1).slice(0, 3);
  const unit = { itemUnit: '盒', itemUseUnit: '盒', itemUseRate: 1, itemPrice: 3, itemUsePrice: 3 };
  // Drafts of earlier versions have no mark for counted lines.
  const marks = [{ isCounted: false }, { isCounted: true }, {}];
  const details = goods.map(({ itemNum, itemName, itemBarcode }, i) => ({
    ...{ orderDetailNum: i, itemNum, itemName, itemBarcodes: itemBarcode, ...unit, ...marks[i] },
    ...{ itemUseQty: 5, itemQty: 5, orderDetailPurchaseQty: 5, confirmed: true },
  }));
  const { store } = await renderApp('vio/purchase-receive/scan-result', {
    below: ['dealer/home'],
    backOffice,
    user: receiver,
    state: {
      preferences: { enableScanMode: true, enableScanAddMode: true },
      purchaseReceive: { order: { ...head, purchaseOrderFid: 'PO1', beginsEmpty: true, details } as never },
    },
  });
  const quantities = () => store.getState().purchaseReceive.order.details.map(({ itemUseQty }) => itemUseQty);
  for (const [i, expected] of [
    [1, 5, 5],
    [1, 6, 5],
    [1, 6, 6],
    [2, 6, 6],
  ].entries()) {
    await scanCode(goods[i % 3]!.itemBarcode!.split(',')[0]!);
    await waitFor(() => expect(quantities()).toEqual(expected));
    if (!i) await screen.findByText('勾选的5盒不再计入，已重新清点');
  }
});

test.each([
  ['takes the place of what a tick has said', false, 5],
  ['leaves what was counted, until the scale is loaded anew', true, 24],
])('what lies on the scale when a line is opened %s', async (_, isCounted, expected) => {
  const backOffice = createBackOffice();
  const { itemNum, itemName } = backOffice.world.goods.find(({ itemUnit }) => itemUnit === '公斤')!;
  const unit = { itemUnit: '公斤', itemUseUnit: '公斤', itemUseRate: 1, itemPrice: 3, itemUsePrice: 3 };
  const all = { itemUseQty: 24, itemQty: 24, orderDetailPurchaseQty: 24, confirmed: true, isCounted };
  const details = [{ orderDetailNum: 1, itemNum, itemName, ...unit, ...all }];
  const { store } = await renderApp(ORDER, {
    below: ['dealer/home'],
    backOffice,
    user: receiver,
    params: {},
    state: {
      preferences: { enableScale: true },
      purchaseReceive: { order: { ...head, purchaseOrderFid: 'PO1', beginsEmpty: true, details } as never },
    },
  });
  await press(itemName!);
  await screen.findByLabelText('收货数量');
  await act(async () => weigh(5));
  await press('确定');
  await arriveAt(ORDER);
  expect(store.getState().purchaseReceive.order.details).toMatchObject([{ itemQty: expected, isCounted: true }]);
});

test('a scanned line that is taken out again counts nothing', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(({ itemType }) => itemType === 1)!;
  const { store } = await renderApp('vio/purchase-receive/scan-result', {
    below: ['dealer/home'],
    backOffice,
    user: receiver,
    state: { preferences: { enableScanMode: true }, purchaseReceive: { order: { ...head, details: [] } as never } },
  });
  const quantities = () => store.getState().purchaseReceive.order.details.map(({ itemUseQty }) => itemUseQty);
  for (const [typed, kept] of [
    ['5', [5]],
    ['0', []],
  ] as const) {
    await scanCode(goods.itemBarcode!.split(',')[0]!);
    const quantity = await screen.findByRole('textbox', { name: '输入数量' });
    await user.clear(quantity);
    await user.type(quantity, typed);
    await press('确定');
    await waitFor(() => expect(quantities()).toEqual(kept));
  }
  await screen.findByRole('button', { name: /^收货数量.*0$/ });
});

test('an audit asks about odd prices, then about the supplier, and needs its production dates', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/purchase-receive/without-order', {
    backOffice,
    user: { ...receiver, bookCode: '22562' },
    state: { purchaseReceive: { order: begun as never } },
  });
  const goods = { itemNum: 1001, itemName: '纯牛奶', itemBarcode: '690 ' };
  odd(backOffice, 'receiveOrder/checkOrder', { receiveOrderCheckItems: [goods] });
  await press('审核');
  await screen.findByText('收货价格异常，请确认是否继续');
  await press('确定');
  await answer('明细商品中存在未输入生产日期的商品，共计：1个，无法审核');
  expect(store.getState().purchaseReceive.order.details).toMatchObject([{ noDate: true }]);
  expect(backOffice.requests.some(({ path }) => path.endsWith('checkItemSupplier'))).toBe(false);

  odd(backOffice, 'receiveOrder/checkItemSupplier', { details: [goods] });
  await press('审核');
  await screen.findByText('以下商品不存在供货关系');
  await screen.findByText('纯牛奶|690');
  await press('确定');
  await waitFor(() => expect(store.getState().purchaseReceive.order.details).toEqual([]));
  expect(saves(backOffice)).toEqual([]);
});

test('who may neither see prices nor audit does neither, and is told at once that saving needs a right', async () => {
  await renderApp('vio/purchase-receive/without-order', {
    user: { ...receiver, privileges: [] },
    state: { purchaseReceive: { order: begun as never } },
  });
  await screen.findByText('纯牛奶');
  expect(screen.queryByText('审核')).toBeNull();
  expect(screen.queryByText('功能')).toBeNull();
  expect(screen.getAllByText(/\*\*\*/).length).toBeGreaterThan(1);
  await press('保存');
  await answer('当前用户无权限，请联系管理员');
});

test('who may neither save nor audit a receipt begins none', async () => {
  const backOffice = createBackOffice();
  const branchs = [{ branchNum: 2, branchName: '配送中心' }] as never;
  const { store } = await renderApp(LIST, { backOffice, user: { ...receiver, branchs, privileges: [] }, params: {} });
  for (const way of ['新增', new RegExp(waiting(backOffice))]) {
    await pressButton(way);
    await answer('当前用户无权限，请联系管理员');
  }
  expect(shownRoute()).toBe(LIST);
  expect(store.getState().purchaseReceive.order.purchaseOrderFid).toBeFalsy();
});

test.each([
  ['部分收货', { partReceivePurchaseNoAddReceive: true }, '部分收货采购订单不允许再次收货'],
  ['未收货', { overDeadlinePurchaseOrderNotReceiveOrder: true }, '超过交货期限的采购订单不允许收货'],
])('a purchase order that is %s may be refused', async (stateName, setting, refusal) => {
  const order = { ...begun, purchaseOrderFid: 'PO1', purchaseOrderDeadline: '2020-01-01 18:00:00' };
  await renderApp(ORDER, {
    below: ['dealer/home'],
    user: receiver,
    params: { stateName },
    state: { setting, purchaseReceive: { order: order as never } },
  });
  await answer(refusal);
  await arriveAt('dealer/home');
});

test('no expiry can be chosen that goods made today would not reach', async () => {
  onDay('2026-12-24');
  const backOffice = createBackOffice();
  const { itemNum } = Object.assign(backOffice.world.goods[0]!, { itemValidPeriod: 30 });
  await renderApp('vio/purchase-receive/detail', {
    backOffice,
    user: receiver,
    params: { item: { ...milk, itemNum } },
    state: { purchaseReceive: { order: begun as never } },
  });
  await press('到期日期');
  await press('2027年');
  await press('确定');
  await screen.findByText('2027-01-23');
  await screen.findByText('2026-12-24');
});

test('a line that names its grade by its code alone stays one line when it is changed', async () => {
  const backOffice = createBackOffice();
  const { itemNum, posItemGrades } = backOffice.world.goods.find(({ posItemGrades: grades }) => grades?.length)!;
  const { itemGradeCode: itemCode, itemGradeNum } = posItemGrades![1]!;
  const { store } = await renderApp('vio/purchase-receive/without-order', {
    backOffice,
    user: { ...receiver, branchProduct: LICENSE_SUPERMARKET },
    state: { purchaseReceive: { order: { ...begun, details: [{ ...milk, itemNum, itemCode }] } as never } },
  });
  await press(milk.itemName);
  const quantity = await screen.findByLabelText('收货数量');
  await user.clear(quantity);
  await user.type(quantity, '5');
  await press('确定');
  await arriveAt('vio/purchase-receive/without-order');
  const { details } = store.getState().purchaseReceive.order;
  expect(details.map((line) => [line.itemGradeNum, line.itemUseQty])).toEqual([[itemGradeNum, 5]]);
});

test('a delivery note that was corrected is not left without a question, until its goods are taken over', async () => {
  const backOffice = createBackOffice();
  const { itemName, itemBarcode } = backOffice.world.goods[0]!;
  const row = { itemBarcode, itemName, itemPrice: 3, itemUnit: '', itemQty: 2, itemMoney: 6, checked: true };
  const { store } = await renderApp('vio/purchase-receive/ocr-edit', {
    below: ['dealer/home', 'vio/purchase-receive/without-order'],
    backOffice,
    user: receiver,
    params: { goodsList: [row] },
    state: { purchaseReceive: { order: { ...head, details: [] } as never } },
  });
  await pressButton('2');
  await user.type(within(await screen.findByRole('alertdialog')).getByRole('textbox'), '4');
  await press('确定');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '取消');
  await press('条码');
  await press('选取所有字段');
  await press('下一步');
  await arriveAt('vio/purchase-receive/without-order');
  expect(store.getState().purchaseReceive.order.details).toMatchObject([{ itemName, itemUseQty: 24 }]);
});
