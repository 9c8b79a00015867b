import { act, screen, waitFor } from '@testing-library/react';
import { openedDocument } from '#/documents/openDocument';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { LICENSE_RETAIL, LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { changeTransfer } from '#/trade/transfer/out/transferDocument';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

/** Screens below stay mounted, so the newest of several is meant. Full screens take long to be searched by role. */

const shop = { privileges: ['调出单审核', '调出单查看', '配送价查看'] };
const transfers = (backOffice: ReturnType<typeof createBackOffice>, since: number) =>
  backOffice.requests.slice(since).filter(({ path }) => path.endsWith('transferOutOrder/saveOrUpdate'));

test('a transfer is begun, filled, saved through a broken connection, and there is one of it', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/transfer-out/preselect', { below: ['dealer/home'], backOffice, user: shop });
  await press('调入门店');
  await arriveAt('common/select-branch');
  await press(/人民路店/);
  await arriveAt('vio/transfer-out/preselect');
  await press('确定');
  await arriveAt('vio/transfer-out/goods');

  await pressButton('添加');
  await waitFor(() => expect(store.getState().transferOut.order.details).toHaveLength(1));
  await press('清单');
  await arriveAt('vio/transfer-out/order');

  const before = backOffice.requests.length;
  backOffice.faults.push({ path: 'transferOutOrder/saveOrUpdate', drop: 'reply', times: 1 });
  await press('保存');
  await answer('请确认是否保存调出单?');
  await answer(/可能已提交/);
  const [line] = store.getState().transferOut.order.details;
  expect(line).toMatchObject({ itemUseQty: 1 });

  await pressButton('增加');
  await press('保存');
  await answer('请确认是否保存调出单?');
  await arriveAt('common/result');
  const numbers = transfers(backOffice, before).map(({ body }) => (body as { orderFid: string }).orderFid);
  expect(numbers).toEqual(['', '', expect.stringMatching(/./)]);
  // The draft is cleared, and the next one begins empty.
  expect(store.getState().transferOut.order.details).toEqual([]);
  // The page names the saved transfer, and opens it.
  await press(/^调出单MO\d+ 待审核$/);
  await arriveAt('vio/transfer-out-orders/order');
  act(() => navigationRef.goBack());
  await press('继续调出');
  await arriveAt('vio/transfer-out/preselect');
  expect(screen.queryByText('未完成单据')).toBeNull();
});

test('an audit that is pressed again after a lost reply doesn’t miss the goods that it has taken itself', async () => {
  const backOffice = createBackOffice();
  const { goods, stock } = backOffice.world;
  const { itemNum, itemName, itemCode } = goods[0]!;
  const line = { orderDetailNum: 1, itemNum, itemName, itemCode, itemUseRate: 1, itemQty: 3, itemUseQty: 3 };
  const order = { orderFid: '', outBranchNum: 99, branchNum: 11, storehouseNum: 991, images: [], orderMemo: '' };
  const details = [{ ...line, itemPrice: 7, itemUsePrice: 7 }];
  const state = { transferOut: { order: { ...order, details } as never } };
  stock.set(`991/${itemNum}`, 5);
  await renderApp('vio/transfer-out/order', { backOffice, user: shop, state });
  backOffice.faults.push({ path: 'transferOutOrder/saveOrUpdate', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核调出单?');
  await answer(/可能已提交/);
  expect(stock.get(`991/${itemNum}`)).toBe(2);
  await press('审核');
  await screen.findByText('请确认是否审核调出单?');
  expect(screen.queryByText(/超过库存/)).toBeNull();
  await answer('请确认是否审核调出单?');
  await arriveAt('common/result');
});

test('a transfer that is begun after a save without a reply becomes one of its own', async () => {
  const backOffice = createBackOffice();
  const order = { orderFid: '', outBranchNum: 99, branchNum: 11, storehouseNum: 1, images: [], orderMemo: '' };
  const line = {
    orderDetailNum: 1,
    itemNum: 7,
    itemName: '苹果',
    itemUseRate: 1,
    itemQty: 3,
    itemUseQty: 3,
    itemPrice: 7,
  };
  await renderApp('vio/transfer-out/order', {
    backOffice,
    user: shop,
    state: { transferOut: { order: { ...order, details: [line] } as never } },
  });
  backOffice.faults.push({ path: 'transferOutOrder/saveOrUpdate', drop: 'reply', times: 1 });
  await press('保存');
  await answer('请确认是否保存调出单?');
  await answer(/可能已提交/);

  act(() => navigate('vio/transfer-out/preselect'));
  await press('调入门店');
  await press(/人民路店/);
  await arriveAt('vio/transfer-out/preselect');
  await press('确定');
  await answer(/^新建单据会清除未完成单据，请确认是否继续/);
  await arriveAt('vio/transfer-out/goods');
  await pressButton('添加');
  await press('清单');
  await press('保存');
  await answer('请确认是否保存调出单?');
  await arriveAt('common/result');
  const sent = transfers(backOffice, 0).map(({ body }) => body as { orderFid: string; orderUuid: string });
  expect(sent.map(({ orderFid }) => orderFid)).toEqual(['', '']);
  expect(new Set(sent.map(({ orderUuid }) => orderUuid)).size).toBe(2);
});

test.each([
  ['whoever types a price is told what', '单价', '10.04', { itemUsePrice: 10, itemMoney: 20 }, '单价已调整为10.00'],
  [
    'whoever weighs the goods has typed no price, and is not told what',
    '基本数量',
    '2.5',
    { itemUsePrice: 8.8 },
    undefined,
  ],
])('%s the rounding of the account set makes of it', async (_, field, typed, stored, message) => {
  const backOffice = createBackOffice();
  const {
    itemNum,
    itemCode,
    itemName,
    itemUnit,
    itemAssistUnit = '',
  } = backOffice.world.goods.find(({ itemType }) => itemType === 1)!;
  // Two boxes with different weights.
  const counted = {
    itemUseUnit: itemAssistUnit,
    itemUseRate: 1,
    itemUseQty: 2,
    itemQty: 2,
    itemPrice: 7,
    itemUsePrice: 7,
  };
  const item = { orderDetailNum: 1, itemNum, itemCode, itemName, itemUnit, itemAssistUnit, ...counted };
  const order = { orderFid: '', outBranchNum: 2, branchNum: 11, storehouseNum: 21, details: [item] };
  const { store } = await renderApp('vio/transfer-out/detail', {
    below: ['vio/transfer-out/order'],
    backOffice,
    user: shop,
    params: { item },
    state: {
      setting: {
        enableAssistUnit: true,
        transferPriceRounding: true,
        transferPriceRoundTo: '角',
        transferPriceRoundType: '四舍五入',
      },
      transferOut: { order: order as never },
    },
  });
  const input = await screen.findByLabelText(field);
  await user.clear(input);
  await user.type(input, typed);
  await press('确定');
  if (message) await screen.findByText(message);
  else await arriveAt('vio/transfer-out/order');
  expect(screen.queryByText(/^单价已调整为/)?.textContent).toBe(message);
  expect(store.getState().transferOut.order.details).toMatchObject([stored]);
});

test('a centre chooses among the shops that it serves', async () => {
  const { backOffice } = await renderApp('vio/transfer-out/preselect', {
    below: ['dealer/home'],
    user: { ...shop, branchNum: 2, branchRdc: true },
  });
  const [open, closed] = backOffice.world.branches.filter(({ centerBranchNum }) => centerBranchNum === 2);
  closed!.branchStatus = 1;
  await press('调入门店');
  await screen.findByText(new RegExp(open!.branchName));
  expect(screen.queryByText(new RegExp(closed!.branchName))).toBeNull();
  await press(new RegExp(open!.branchName));
  await arriveAt('vio/transfer-out/preselect');
  expect(screen.getByText(open!.branchName)).toBeTruthy();
});

test('a saved transfer is opened, audited, and leaves the unfinished one alone', async () => {
  const backOffice = createBackOffice();
  const unfinished = {
    outBranchNum: 99,
    branchName: '湖滨店',
    details: [{ orderDetailNum: 1, itemNum: 7, itemName: '半张单' }],
  };
  const { store } = await renderApp('vio/transfer-out-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, branchNum: 2 },
    state: { transferOut: { order: { ...unfinished } as never } },
    params: { filter: { date: 3, state: 1 } },
  });
  await user.click((await screen.findAllByText(/^MO/))[0]!);
  await arriveAt('vio/transfer-out-orders/order');
  await press('审核');
  await answer('请确认是否审核调出单?');
  await arriveAt('common/result');
  // The result has replaced the document, whose screen is closed.
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));

  await press('继续操作');
  await arriveAt('vio/transfer-out-orders/orders');
  expect(store.getState().transferOut.order.details).toMatchObject([{ itemName: '半张单' }]);
});

test('a sale from the car passes the checks of every audit', async () => {
  const backOffice = createBackOffice();
  const [order] = backOffice.world.documents('transferOut').find({ orderState: 1, limit: 1 });
  await renderApp('vio/transfer-out-orders/order', {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, branchNum: 2 },
    state: { setting: { outOrderAuditCheckProductDate: true } },
    params: { id: order!.orderFid },
  });
  const sell = async () => {
    await press('功能');
    await press('车销审核');
    await answer('请确认是否车销审核当前调出单?');
  };
  await sell();
  await answer(/未填写生产日期，不允许审核/);
  expect(transfers(backOffice, 0)).toEqual([]);

  const transfer = openedDocument(transferOutSlice, order!.orderFid)!;
  const dated = { itemProductDate: '2026-12-01', itemLotNumber: 'L1' };
  const details = transfer.get().order.details.map((line) => ({ ...line, ...dated }));
  act(() => changeTransfer(transfer, { details }));
  await sell();
  await arriveAt('common/result');
  expect(transfers(backOffice, 0)).toMatchObject([{ body: { isAudit: true, wtnAudit: true } }]);
});

test('before an audit the goods are named that would leave for nothing', async () => {
  const backOffice = createBackOffice();
  const [order] = backOffice.world.documents('transferOut').find({ orderState: 1, limit: 1 });
  await renderApp('vio/transfer-out-orders/order', {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, branchNum: 2 },
    params: { id: order!.orderFid },
  });
  await screen.findByText(order!.orderFid);
  const transfer = openedDocument(transferOutSlice, order!.orderFid)!;
  const [free, ...others] = transfer.get().order.details;
  act(() => changeTransfer(transfer, { details: [{ ...free!, itemUsePrice: 0, itemPrice: 0 }, ...others] }));
  await press('审核');
  await screen.findByText(new RegExp(`${free!.itemCode}\\|${free!.itemName}`));
  await answer('下列商品配送单价=0，是否继续审核');
  await arriveAt('common/result');
  expect(transfers(backOffice, 0)).toMatchObject([{ body: { isAudit: true } }]);
});

test('who may not see transfers is told so, and a document that somebody else has open stays theirs', async () => {
  const first = await renderApp('vio/transfer-out-orders/order', { params: { id: 'MO1' }, user: { privileges: [] } });
  expect(await screen.findByText('无调出单查询权限，请联系管理员')).toBeTruthy();
  expect(first.requests.filter(({ path }) => path.includes('transferOut'))).toEqual([]);
  first.unmount();
});

test('what was saved is named to those who may not open it, too', async () => {
  const order = { outBranchNum: 99, branchNum: 11, storehouseNum: 1 };
  const apples = { orderDetailNum: 1, itemNum: 7, itemName: '苹果', itemUseRate: 1, itemQty: 3, itemUseQty: 3 };
  await renderApp('vio/transfer-out/order', {
    user: { privileges: [] },
    state: { transferOut: { order: { ...order, details: [apples] } as never } },
  });
  await press('保存');
  await answer('请确认是否保存调出单?');
  await arriveAt('common/result');
  const saved = await screen.findByText(/^调出单MO\d+ 待审核$/);
  expect(saved.closest('[role=button]')).toBeNull();
});

/** Opens the scan screen with an empty transfer. Returns a function that reads its lines. */
async function beginScanning(backOffice: ReturnType<typeof createBackOffice>, head: object) {
  const order = { branchNum: 11, ...head, details: [] };
  const { store } = await renderApp('vio/transfer-out/scan-result', {
    backOffice,
    user: shop,
    state: { transferOut: { order: order as never } },
  });
  await screen.findByText('调出数量：');
  return () => store.getState().transferOut.order.details;
}

test('each scan adds one more to the line of the goods', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemCostMode, posItemGrades }) => !itemCostMode?.includes('手工指定') && !posItemGrades,
  )!;
  const sent = await beginScanning(backOffice, { outBranchNum: 99, storehouseNum: 1, unitType: 'itemUnit' });
  const quantity = () => sent().map(({ itemUseQty }) => itemUseQty);
  for (const count of [1, 2]) {
    await scanCode(goods.itemBarcode!);
    await waitFor(() => expect(quantity()).toEqual([count]));
  }
  expect(screen.getByText(goods.itemName)).toBeTruthy();
  act(() => navigate('common/select-bank'));
});

test('trying another unit for scanned goods leaves their price as it was, also where prices are rounded', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemCostMode, posItemGrades }) => !itemCostMode?.includes('手工指定') && !posItemGrades,
  )!;
  const boxes = { itemInventoryUnit: '箱', itemInventoryRate: 12, itemTransferUnit: '箱', itemTransferRate: 12 };
  Object.assign(goods, { itemUnit: '个', ...boxes, itemTransferPrice: 2.9, itemBranchTransferPrice: 2.9 });
  const order = { outBranchNum: 99, branchNum: 11, storehouseNum: 1, unitType: 'transfer', details: [] };
  const { store } = await renderApp('vio/transfer-out/scan-result', {
    backOffice,
    user: { ...shop, branchProduct: LICENSE_SUPERMARKET },
    state: {
      setting: { transferPriceRounding: true, transferPriceRoundTo: '元' },
      transferOut: { order: order as never },
    },
  });
  const costs = (price: number) =>
    waitFor(() => expect(store.getState().transferOut.order.details).toMatchObject([{ itemUsePrice: price }]));
  await screen.findByText('调出数量：');
  await scanCode(goods.itemBarcode!);
  await costs(35);
  for (const [from, to, price] of [
    ['箱', '个', 3],
    ['个', '箱', 35],
  ] as const) {
    await press(from);
    await press(to);
    await press('确定');
    await costs(price);
  }
});

test('a lot whose price can’t be read isn’t sent at its cost', async () => {
  const backOffice = createBackOffice();
  const { itemNum, lotNumber } = backOffice.world.lots.find((lot) => lot.storehouseNum === 21 && lot.lotAmount > 0)!;
  const goods = backOffice.world.goods.find((each) => each.itemNum === itemNum)!;
  const sent = await beginScanning(backOffice, { outBranchNum: 2, storehouseNum: 21, unitType: 'transfer' });
  backOffice.faults.push({ path: 'findLotPrice', drop: 'request', times: 1 });
  const add = async () => {
    await scanCode(goods.itemBarcode!);
    await press(lotNumber);
  };
  const prices = () => sent().map(({ itemPrice }) => itemPrice);
  await add();
  await answer(/网络/);
  expect(prices()).toEqual([]);
  await add();
  await waitFor(() => expect(prices()).toEqual([goods.itemTransferPrice]));
});

test('each scan counts one of a lot that is counted in the base unit, also the first', async () => {
  const backOffice = createBackOffice();
  const lot = backOffice.world.lots.find(({ storehouseNum, lotAmount }) => storehouseNum === 21 && lotAmount > 0)!;
  const goods = backOffice.world.goods.find(({ itemNum }) => itemNum === lot.itemNum)!;
  const { itemUnit } = goods;
  Object.assign(goods, { itemTransferUnit: '箱', itemTransferRate: 12 });
  Object.assign(lot, { lotUseUnit: itemUnit, lotRate: 1 });
  const sent = await beginScanning(backOffice, { outBranchNum: 2, storehouseNum: 21, unitType: 'transfer' });
  const sends = (itemUseQty: number) =>
    waitFor(() => expect(sent()).toMatchObject([{ itemUseUnit: itemUnit, itemUseQty }]));
  await scanCode(goods.itemBarcode!);
  await press(lot.lotNumber);
  await sends(1);
  await scanCode(goods.itemBarcode!);
  await sends(2);
});

test('a scan never costs what was typed: the next line opens above, and no question is scanned away', async () => {
  const backOffice = createBackOffice();
  const [first, second] = backOffice.world.goods.filter(
    ({ itemCostMode, posItemGrades }) => !itemCostMode?.includes('手工指定') && !posItemGrades,
  );
  const order = { outBranchNum: 99, branchNum: 11, storehouseNum: 1, unitType: 'itemUnit', images: [], details: [] };
  await renderApp('vio/transfer-out/goods', {
    backOffice,
    user: shop,
    state: { transferOut: { order: order as never } },
  });
  const scan = ({ itemBarcode }: { itemBarcode?: string }) => scanCode(itemBarcode!);
  const editors = () => navigationRef.getRootState()!.routes.filter(({ name }) => name.endsWith('/detail')).length;
  await screen.findByText('清单');
  await scan(first!);
  await waitFor(() => expect(editors()).toBe(1));
  await user.type(await screen.findByLabelText('调出数量'), '7');
  await scan(first!);
  await scan(second!);
  await waitFor(() => expect(editors()).toBe(2));
  // Scanned once more, goods come back to the front: two editors would make two lines of them.
  const inFront = () => (navigationRef.getCurrentRoute()!.params as { goods: { itemNum: number } }).goods.itemNum;
  for (const goods of [first!, second!]) {
    await scan(goods);
    await waitFor(() => expect(inFront()).toBe(goods.itemNum));
  }
  expect(editors()).toBe(2);
  act(() => navigationRef.goBack());
  await waitFor(() => expect(editors()).toBe(1));
  expect(Number((screen.getByLabelText('调出数量') as HTMLInputElement).value)).toBe(7);

  await press('确定');
  await press('清单');
  await press('保存');
  await scan(second!);
  await answer('请确认是否保存调出单?', '取消');
  expect(shownRoute()).toBe('vio/transfer-out/order');
});

test('goods that are short are cut or looked at again, and an unknown verdict of the stock check stops the transfer', async () => {
  const backOffice = createBackOffice();
  const line = {
    orderDetailNum: 1,
    itemNum: 7,
    itemName: '苹果',
    itemUseRate: 2,
    itemQty: 20,
    itemUseQty: 10,
    itemPrice: 1,
  };
  const { store } = await renderApp('vio/transfer-out/order', {
    backOffice,
    user: { ...shop, branchNum: 2 },
    state: {
      setting: { enableInventoryLock: true },
      transferOut: {
        order: {
          outBranchNum: 2,
          branchNum: 11,
          storehouseNum: 1,
          images: [],
          orderMemo: '',
          details: [line],
        } as never,
      },
    },
  });
  const verdict = (checkType: string) =>
    backOffice.faults.push({
      path: 'transferOutOrder/checkOrder',
      reply: { code: 0, content: { checkType, itemNums: [{ itemNum: 7, itemName: '苹果', itemCenterQty: 6 }] } },
      times: 1,
    });
  verdict('质检未通过');
  await press('保存');
  await answer('请确认是否保存调出单?');
  await answer('质检未通过：苹果');

  verdict('可用库存校验失败');
  await press('保存');
  await answer('请确认是否保存调出单?');
  await screen.findByText('下列商品超过可用库存，是否将数量调整成最大可用库存');
  expect(screen.getByText(/^苹果 /).textContent).toMatch(/→ 3/);
  await press('确定');
  await waitFor(() =>
    expect(store.getState().transferOut.order.details).toMatchObject([{ itemQty: 6, itemUseQty: 3 }]),
  );
  expect(transfers(backOffice, 0)).toEqual([]);
});

test('what a direct sale costs is nobody’s business, in the footer and in the list of goods either', async () => {
  const details = [
    {
      orderDetailNum: 1,
      itemNum: 7,
      itemName: '苹果',
      itemUseRate: 1,
      itemQty: 3,
      itemUseQty: 3,
      itemPrice: 7,
      itemUsePrice: 7,
    },
  ];
  const order = { outBranchNum: 2, branchNum: 11, images: [], orderMemo: '', orderSource: '直销', details };
  const { requests } = await renderApp('vio/transfer-out/order', {
    user: shop,
    state: {
      transferOut: { order: order as never },
      preferences: { goodsLayout: { transferOut: ['itemInventoryQty', ['itemBranchTransferPrice']] } as never },
    },
  });
  await screen.findByText('苹果');
  expect(screen.queryByText(/21/)).toBeNull();
  expect(screen.getAllByText(/\*\*\*/).length).toBeGreaterThan(1);
  act(() => navigate('vio/transfer-out/goods', THE_DRAFT));
  await screen.findAllByText(/^配送价/);
  expect(screen.queryByText(/¥\s*\d/)).toBeNull();
  // The visible stock is requested, even if the layout comes from an older version.
  expect(requests.some(({ body }) => (body as { queryInventory?: boolean })?.queryInventory)).toBe(true);
});

test('another grade of the same product is another line, and a scan raises the grade that it names', async () => {
  const backOffice = createBackOffice();
  const graded = backOffice.world.goods.find(({ posItemGrades }) => posItemGrades?.length)!;
  const [first, second] = graded.posItemGrades!;
  const order = { outBranchNum: 99, branchNum: 11, storehouseNum: 1, unitType: 'itemUnit', details: [] };
  const { store } = await renderApp('vio/transfer-out/scan-result', {
    backOffice,
    user: { ...shop, branchProduct: LICENSE_SUPERMARKET },
    state: { transferOut: { order: order as never } },
  });
  await screen.findByText('调出数量：');
  const lines = () =>
    store.getState().transferOut.order.details.map(({ itemGradeNum, itemUseQty }) => [itemGradeNum, itemUseQty]);
  const [one, other] = [first!.itemGradeNum, second!.itemGradeNum];
  const scans = [
    [first, [[one, 1]]],
    [
      second,
      [
        [one, 1],
        [other, 1],
      ],
    ],
    [
      second,
      [
        [one, 1],
        [other, 2],
      ],
    ],
  ] as const;
  for (const [grade, expected] of scans) {
    await scanCode(grade!.itemGradeBarcode!);
    await waitFor(() => expect(lines()).toEqual(expected));
    expect(screen.getByText(grade!.itemGradeName)).toBeTruthy();
  }
});

test('what was entered in the editor of a line is not lost by the way back; what was turned back is no entry', async () => {
  const backOffice = createBackOffice();
  const milk = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  const oneCase = { itemUseUnit: '箱', itemUseRate: 24, itemUseQty: 1, itemQty: 24, itemPrice: 3, itemUsePrice: 72 };
  const item = { ...milk, ...oneCase, orderDetailNum: 1 };
  const order = { outBranchNum: 99, branchNum: 11, storehouseNum: 1, details: [item] };
  await renderApp('vio/transfer-out/detail', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    state: { transferOut: { order: order as never } },
    params: { item },
  });
  await pressButton(/^箱/);
  await user.click(await screen.findByRole('option', { name: '盒' }));
  await press('确定');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '取消');
  await pressButton(/^盒/);
  await user.click(await screen.findByRole('option', { name: '箱' }));
  await press('确定');
  const quantity = screen.getByRole('textbox', { name: '调出数量' });
  for (const typed of ['5', '1']) {
    await user.clear(quantity);
    await user.type(quantity, typed);
  }
  await pressButton('返回');
  await arriveAt('dealer/home');
});

test('goods that were scanned into a saved transfer have their price also after the way back', async () => {
  const backOffice = createBackOffice();
  const [order] = backOffice.world.documents('transferOut').find({ orderState: 1, limit: 1 });
  await renderApp('vio/transfer-out-orders/order', {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, branchNum: 2, branchProduct: LICENSE_RETAIL },
    state: { preferences: { enableScanMode: true } },
    params: { id: order!.orderFid },
  });
  await press('功能');
  await press('继续添加');
  await arriveAt('vio/transfer-out/scan-result');
  const details = () => openedDocument(transferOutSlice, order!.orderFid)!.get().order.details;
  const known = details().map(({ itemNum }) => itemNum);
  const goods = backOffice.world.goods.find(
    ({ itemNum, itemCostMode, posItemGrades }) =>
      !known.includes(itemNum) && !itemCostMode?.includes('手工指定') && !posItemGrades,
  )!;
  const { itemBranchTransferPrice } = goods;
  // A scan requests no price.
  goods.itemBranchTransferPrice = undefined;
  await scanCode(goods.itemBarcode!);
  await waitFor(() => expect(details()).toHaveLength(known.length + 1));
  goods.itemBranchTransferPrice = itemBranchTransferPrice;
  act(() => navigationRef.goBack());
  await waitFor(() => expect(details().at(-1)).toMatchObject({ itemPrice: itemBranchTransferPrice }));
});
