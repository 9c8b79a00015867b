import { createDocument } from '#/documents/documentStore';
import { saveDocument } from '#/documents/saveDocument';
import { timesSince } from '#/services/dates/daysAround';
import { getCataloguePage, getItemsCount } from '#/trade/stock/count/catalogueService';
import type { CheckOrder } from '#/trade/stock/count/checkOrder';
import { savedCountSlice } from '#/trade/stock/count/countDocument';
import * as tasks from '#/trade/stock/count/countingTaskService';
import { countKind } from '#/trade/stock/count/countKind';
import type { StockTakingOrder } from '#/trade/stock/count/stockTaking';
import * as counts from '#/trade/stock/count/stockTakingService';
import type { BackOffice } from '#backoffice/backOffice';
import { milkOf, openBackOffice } from '#test/tradeOffice';

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = openBackOffice();
});
const milk = () => milkOf(backOffice);

const order = (lines: number): StockTakingOrder =>
  ({
    orderUuid: `count-of-${lines}`,
    orderFid: '',
    branchNum: 11,
    storehouseNum: 111,
    checkOrderScope: '自定义盘点',
    checkOrderUnit: '库存单位',
    details: Array.from({ length: lines }, (_, i) => ({
      itemNum: 1001 + (i % 200),
      itemLotNumber: `L${i}`,
      itemQty: 7,
      itemUseQty: 7,
    })),
  }) as unknown as StockTakingOrder;
const newest = async () => (await counts.getStockTakingOrders(1, 1, { ...timesSince(), branchNums: '11' }))[0]!;

test('an order arrives whole in three pages, also when an answer gets lost', async () => {
  const there = backOffice.world.documents('stockTaking').count;
  backOffice.faults.push({ path: 'saveList', times: 3, delay: 0 }, { path: 'saveList', drop: 'reply', times: 1 });
  await counts.saveStockCount(order(401));
  await expect(counts.saveStockCount(order(401))).rejects.toThrow('网络连接异常');
  await counts.saveStockCount(order(401));
  expect(backOffice.world.documents('stockTaking').count).toBe(there + 1);
  const { orderFid, storehouseNum } = await newest();
  expect(await counts.getOrderDetails(orderFid, storehouseNum)).toHaveLength(401);
});

test.each([
  ['goes on at the page that failed', '', [1, 2, 2]],
  // The first two pages with the old request id return the number. Then the changed order is saved under this number.
  ['sends all pages of an order that was changed since', '改', [1, 2, 1, 2, 1, 2]],
])('a save after a lost answer %s', async (_, orderMemo, expected) => {
  const talk = { say: jest.fn(), saveAgain: jest.fn(), dropChanges: jest.fn(), replace: jest.fn() };
  const document = createDocument(savedCountSlice, 'new', { order: order(201), photos: [] });
  const press = () => saveDocument({ ...countKind, checks: [] }, document, { audit: false }, talk);
  const there = backOffice.world.documents('stockTaking').count;
  backOffice.faults.push({ path: 'saveList', times: 1, delay: 0 }, { path: 'saveList', drop: 'reply', times: 1 });
  await expect(press()).rejects.toThrow('网络连接异常');
  if (orderMemo) document.set({ ...document.get(), order: { ...document.get().order, orderMemo } });
  await press();
  const pages = backOffice.requests.filter(({ path }) => path.endsWith('saveList'));
  expect(pages.map(({ body }) => (body as { pc: number }).pc)).toEqual(expected);
  expect(backOffice.world.documents('stockTaking').count).toBe(there + 1);
  expect(await newest()).toMatchObject(orderMemo ? { orderMemo } : {});
});

test('what was counted is the stock from the audit on', async () => {
  const details = order(3).details.map((line) => ({ ...line, itemLotNumber: '' }));
  await counts.saveStockCount({ ...order(3), details }, true);
  expect(backOffice.world.stock.get('111/1002')).toBe(7);
  await expect(counts.deleteStockTakingOrder(await newest())).rejects.toThrow('单据已审核');
});

test('a count that is sent again, as its reply was lost, changes the stock of its lots once', async () => {
  const lot = backOffice.world.lots.find(({ storehouseNum, lotAmount }) => storehouseNum === 111 && lotAmount > 0)!;
  const { itemNum, lotNumber: itemLotNumber } = lot;
  const details = [{ itemNum, itemLotNumber, itemQty: 700, itemUseQty: 700 }] as never;
  const audit = () => counts.saveStockCount({ ...order(1), details }, true);
  backOffice.faults.push({ path: 'saveList', drop: 'reply', times: 1 });
  await expect(audit()).rejects.toThrow('网络连接异常');
  await audit();
  expect(lot.lotAmount).toBe(700);
});

test('a task is counted shelf by shelf', async () => {
  const task = { branchNum: 11, storehouseNum: 111, checkOrderScope: '类别盘点', checkOrderUnit: '库存单位' } as const;
  await tasks.addInventoryTask({ ...task, itemCategorys: ['05'] });
  const [mission] = await tasks.getMissions({ branchNum: 11, offset: 0, limit: 1 });
  const orderFid = mission!.checkOrderMissionFid;
  expect((await tasks.getMission({ orderFid })).itemNums).toContain(milk().itemNum);

  const line = { checkOrderDetailNum: 1, itemNum: milk().itemNum, firstUseQty: 4 };
  for (const checkOrderShelveNum of ['A1', 'A2'])
    await tasks.saveCheckOrder({
      ...task,
      checkOrderMissionFid: orderFid,
      checkOrderType: '预盘单',
      checkOrderShelveNum,
      finish: true,
      preCheckOrderDetails: [line],
    } as Partial<CheckOrder>);
  const shelves = await tasks.getCheckOrders({ orderFid, orderType: '预盘单', keywords: 'A2', limit: 10 });
  expect(shelves).toMatchObject([{ checkOrderStatus: '预盘完成', preCheckOrderDetails: [line] }]);
  expect(await tasks.getCheckOrderPreQty({ orderFid, itemNums: milk().itemNum })).toMatchObject([{ firstUseQty: 8 }]);
  await tasks.returnCheckOrder(shelves[0]!.preCheckOrderFid!);
  const [returned] = await tasks.getCheckOrders({ orderFid, keywords: 'A2', limit: 10 });
  expect(returned).toMatchObject({ checkOrderStatus: '预盘中', finish: false });
});

test('the catalogue tells what has changed since, deleted goods included', async () => {
  const all = await getItemsCount({ queryCount: true });
  const [first, second] = backOffice.world.goods;
  Object.assign(first!, { itemLastEditTime: '2026-06-02 10:00:00' });
  Object.assign(second!, { itemLastEditTime: '2026-06-02 10:00:00', itemDelTag: true });
  expect(await getItemsCount({ queryCount: true })).toBe(all - 1);
  const changed = await getCataloguePage(0, 200, '2026-06-01 00:00:00', { queryAll: true });
  expect(changed.map(({ itemNum, itemDelTag }) => [itemNum, itemDelTag])).toEqual([
    [first!.itemNum, false],
    [second!.itemNum, true],
  ]);
  expect(await getCataloguePage(200, 200, '')).toHaveLength(all - 1 - 200);
});
