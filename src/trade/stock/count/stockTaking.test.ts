import type { GoodsRecord } from '#/services/goods/records';
import { checkOrderSlice, nextLineNumber } from '#/trade/stock/count/checkOrder';
import { readLabel, recounted, withCount, withMore } from '#/trade/stock/count/countedQuantity';
import { mergeCounts, withLastPrice } from '#/trade/stock/count/openCount';
import { type StockTakingLine, type StockTakingOrder, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { createCountLine, createShelfLine } from '#/trade/stock/count/stockTakingLines';
import { saveStockCount } from '#/trade/stock/count/stockTakingService';
import { answerWith, bindPlainSession } from '#test/wire';

const { reducer, actions, initialState } = stockTakingSlice;
const line = (more: Partial<StockTakingLine> = {}): StockTakingLine => ({
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemUseUnit: '箱',
  itemUseRate: 6,
  itemUseQty: 2,
  ...more,
});
const cheese = line({ itemUnit: '斤', itemAssistUnit: '箱' });
const saved = { originalItemUseQty: 2, originalItemUseUnit: '箱', originalItemUseRate: 6 };
const start = (...details: StockTakingLine[]) =>
  reducer(initialState, actions.setState({ order: { ...initialState.order, orderFid: 'S1', details } }));
const drafted = ({ drafts }: { drafts: StockTakingOrder[] }) =>
  drafts.map(({ orderFid, details }) => [orderFid, details.map(({ itemUseQty }) => itemUseQty)]);

test('the draft holds what would be lost, and nothing else', () => {
  let state = start(line(saved), line({ ...saved, itemNum: 2 }));
  state = reducer(state, actions.setItem(line({ ...saved, itemUseQty: 3 })));
  expect(drafted(state)).toEqual([['S1', [3]]]);
  expect(drafted(reducer(state, actions.setItem(line(saved))))).toEqual([]);
  // 0 is a count. A line without a count isn't kept as a draft.
  expect(drafted(reducer(state, actions.setItem(line({ ...saved, itemUseQty: 0 }))))).toEqual([['S1', [0]]]);
  expect(drafted(reducer(start(), actions.setItem(line({ ...saved, itemUseQty: '2' as never }))))).toEqual([
    ['S1', ['2']],
  ]);
  // Goods may be weighed alone, without pieces.
  const weighed = line({ ...saved, originalItemUseQty: 0, itemUseQty: 0, originalItemQty: 8, itemQty: 8 });
  expect(drafted(reducer(start(weighed), actions.setItem({ ...weighed, itemQty: 9 })))).toEqual([['S1', [0]]]);
  const uncounted = reducer(start(), actions.setItem(line({ itemUseQty: undefined })));
  expect([uncounted.order.details.length, uncounted.drafts]).toEqual([1, []]);
  expect(reducer(uncounted, actions.setItem(line({ itemUseQty: undefined }))).order.details).toEqual([]);
  expect(reducer(state, actions.finishOrder('S1')).drafts).toEqual([]);
});

test('a remark and pictures are kept as counts are, until they are taken back', () => {
  const photo = { id: 1, itemNum: 0, url: 'a', deleted: false };
  const taken = { ...photo, id: 'new', local: { name: '', mime: '' } };
  let state = reducer(start(line(saved)), actions.setState({ photos: [photo] }));
  state = reducer(state, actions.setOrder({ savedMemo: '冷库', orderMemo: '冷库' }));
  expect(state.drafts).toEqual([]);
  const noted = reducer(state, actions.setOrder({ orderMemo: '冷库门坏了' }));
  expect(noted.drafts).toMatchObject([{ orderMemo: '冷库门坏了', details: [], photos: [photo] }]);
  state = reducer(noted, actions.setPhotos([{ ...photo, deleted: true }, taken]));
  expect(state.drafts).toMatchObject([{ photos: [{ id: 1, deleted: true }, { id: 'new' }] }]);
  state = reducer(state, actions.resetOrder());
  expect([state.drafts, state.photos, state.order.orderMemo]).toEqual([[], [photo], '冷库']);
});

test('a line goes with its lot, and a reset takes every line back to what was saved', () => {
  let state = start(line({ itemLotNumber: 'L1' }), line({ itemLotNumber: 'L2', ...saved, itemUseQty: 9, itemQty: 54 }));
  expect(reducer(state, actions.removeItem(line({ itemLotNumber: 'L2' }))).order.details).toMatchObject([
    { itemLotNumber: 'L1' },
  ]);
  expect(reducer(state, actions.removeItem(line()))).toBe(state);
  state = reducer(state, actions.resetOrder());
  expect(state.order.details).toMatchObject([{ itemLotNumber: 'L2', itemUseQty: 2, itemQty: 12 }]);
});

test('a saved line that nobody has counted keeps its remark, and stays when counts are taken back', () => {
  const [open] = mergeCounts([line({ itemUseQty: undefined })]);
  const noted = reducer(start(open!), actions.replaceItem({ from: open!, to: { ...open!, itemMemo: '破损' } }));
  expect(noted.drafts).toMatchObject([{ details: [{ itemMemo: '破损' }] }]);
  // A colleague counts the line meanwhile.
  expect(mergeCounts([line()], noted.drafts[0]!.details)).toMatchObject([{ itemUseQty: 2, itemMemo: '破损' }]);
  const counted = reducer(noted, actions.setItem({ ...open!, itemUseQty: 3 }));
  const state = reducer(counted, actions.resetOrder());
  expect([state.order.details.map(({ itemUseQty }) => itemUseQty), state.drafts]).toEqual([[undefined], []]);
});

test('a new order’s draft gets its number, and a line its lot, without becoming two', () => {
  let state = reducer(initialState, actions.setItem(line()));
  state = reducer(state, actions.setCount({ order: { ...state.order, orderFid: 'S1' }, photos: [] }));
  expect(drafted(state)).toEqual([['S1', [2]]]);
  // The line that its editor hands over holds the whole record of the product.
  const counted = line({ itemLotNumber: 'L1', itemUseQty: 3 });
  state = reducer(state, actions.replaceItem({ from: line(), to: { ...counted, ...{ posItemKits: [] } } }));
  expect(drafted(state)).toEqual([['S1', [3]]]);
  expect(state.order.details).toEqual([counted]);
});

test('counts of the device go over those of the back office whole, and what it has added comes last', () => {
  const stored = [
    line({ itemQty: 12, itemPrice: 2, itemUsePrice: 12, itemPhaseQty: -1 }),
    line({ itemNum: 2, itemLotNumber: 'L1', itemProductDate: '2026-12-01' }),
    line({ itemNum: 3 }),
  ];
  const counted = [
    line({ ...saved, itemUseUnit: '个', itemUseRate: 1, itemUseQty: 7, itemQty: 7 }),
    line({
      itemNum: 2,
      itemLotNumber: 'L2',
      itemProductDate: '2026-12-02',
      originalItemLotNumber: 'L1',
      itemUseQty: 5,
    }),
    // A colleague has removed the line from the order since.
    line({ ...saved, itemNum: 4, itemUseQty: 1 }),
  ];
  const merged = mergeCounts(stored, counted);
  expect(merged).toMatchObject([
    { itemUseUnit: '个', itemUseQty: 7, itemQty: 7, itemUsePrice: 2, itemPhaseQty: -6, originalItemUseQty: 2 },
    { itemNum: 2, itemLotNumber: 'L2', itemProductDate: '2026-12-02', itemUseQty: 5, originalItemLotNumber: 'L1' },
    { itemNum: 3, itemUseQty: 2 },
    { itemNum: 4, itemUseQty: 1 },
  ]);
  const state = reducer(start(...merged), actions.resetOrder());
  expect(state.order.details).toMatchObject([
    { itemUseUnit: '箱', itemUseQty: 2, itemQty: 12, itemUsePrice: 12, itemPhaseQty: -1 },
    { itemLotNumber: 'L1', itemProductDate: '2026-12-01', itemUseQty: 2 },
    { itemNum: 3 },
  ]);
  expect(state.drafts).toEqual([]);
});

test.each([
  [5, { itemPrice: 5, itemUsePrice: 30, itemMoney: 60 }],
  [0, { itemPrice: 2, itemUsePrice: 12, itemMoney: 24 }],
])('a line at a last price of %d is worth what it comes to', (lastPrice, expected) => {
  const before = line({ itemQty: 12, itemPrice: 2, itemUsePrice: 12, itemMoney: 24 });
  expect(withLastPrice(before, new Map([[1, lastPrice]]))).toMatchObject(expected);
});

const weighing = { preBarcode: '20', lengthOfMoney: 5, precisionOfMoney: 2, lengthOfWeight: 5, precisionOfWeight: 3 };
test.each([
  [1, '2000001012345', { money: 12.34 }],
  [2, '2000001012345', { weight: 1.234 }],
  [3, '200000101234005678', { weight: 0.567 }],
  [2, '200000101234005678', undefined],
  [undefined, '2000001012345', undefined],
])('a label of kind %p, %s, says %j', (chooseBarType, code, expected) => {
  expect(readLabel(code, { ...weighing, chooseBarType })).toEqual(expected);
});

test.each([
  ['in place of the old count', line({ itemQty: 12 }), { itemUseQty: 3, itemQty: 18 }, false, [3, 18, 6]],
  ['on top of it', line({ itemQty: 12 }), { itemUseQty: 3, itemQty: 18 }, true, [5, 30, 6]],
  ['in pieces that are weighed', cheese, { itemUseQty: 4, itemQty: 10 }, false, [4, 10, 2.5]],
  ['as none of them', cheese, { itemUseQty: 0, itemQty: 0 }, false, [0, 0, 6]],
])('what was counted stands %s', (_, before, counted, adds, expected) => {
  const { itemUseQty, itemQty, itemUseRate } = withCount(before, counted, { adds });
  expect([itemUseQty, itemQty, itemUseRate]).toEqual(expected);
});

test.each([
  ['boxes hold what those of the lot do', line({ itemQty: 12 }), false, [2, 20, 10]],
  ['weighed pieces keep their weight', line({ itemQty: 13 }), true, [2, 13, 6.5]],
  ['goods without a number of pieces do, too', line({ itemUseQty: 0, itemQty: 13 }), true, [0, 13, 10]],
])('in a lot with a rate of its own, %s', (_, before, isWeighed, expected) => {
  const { itemUseQty, itemQty, itemUseRate } = recounted(before, { ...before, itemUseRate: 10 }, isWeighed);
  expect([itemUseQty, itemQty, itemUseRate]).toEqual(expected);
});

test.each([
  ['nothing of pieces whose rate was rounded', 20, 21.333, 1.0667, 0],
  ['nothing of a few of them', 3, 10, 3.3333, 0],
  ['the weight of goods that nobody has counted', 1, 5.5, 3.5, 2],
  ['nothing of a box and two thirds', 1.667, 20, 12, 0],
])('when all pieces are taken away one by one, there is left %s', (_, itemUseQty, itemQty, itemUseRate, left) => {
  let counted = line({ itemUseQty, itemQty, itemUseRate });
  while (counted.itemUseQty) counted = withMore(counted, -Math.min(counted.itemUseQty, 1));
  expect(counted).toMatchObject({ itemUseQty: 0, itemQty: left });
});

test('a shelf’s lines are known by their numbers, which never come twice', () => {
  bindPlainSession();
  const shelf = checkOrderSlice;
  const counted = { ...createShelfLine(1, line() as GoodsRecord, '', 1), firstUseQty: 3 };
  let state = shelf.reducer(undefined, shelf.actions.setItem(counted));
  const { uuid } = state.order;
  state = shelf.reducer(state, shelf.actions.setItem({ ...counted, checkOrderDetailNum: 2 }));
  state = shelf.reducer(state, shelf.actions.removeItem({ checkOrderDetailNum: 1 }));
  expect(state.order.preCheckOrderDetails.map(({ checkOrderDetailNum }) => checkOrderDetailNum)).toEqual([2]);
  expect([state.order.uuid === uuid, state.storage, nextLineNumber(state.order.preCheckOrderDetails)]).toEqual([
    true,
    true,
    3,
  ]);
  expect(shelf.reducer(state, shelf.actions.removeItem({ checkOrderDetailNum: 9 }))).toBe(state);
});

const goods: GoodsRecord = {
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemAssistUnit: '袋',
  itemInventoryUnit: '箱',
  itemInventoryRate: 6,
};
test.each([
  [true, true, '袋', '袋'],
  [true, false, '个', '个'],
  [false, true, '个', '箱'],
])('assist units %p, centre %p: counted in %s, on a shelf in %s', (enableAssistUnit, branchRdc, unit, shelfUnit) => {
  bindPlainSession({
    setting: { enableAssistUnit },
    user: { branchRdc, branchs: [{ branchNum: 1, branchRdc }] as never },
  });
  expect(createCountLine(goods, '辅助单位').itemUseUnit).toBe(unit);
  expect(createShelfLine(1, goods, '辅助单位', 1).itemInventoryUnit).toBe(shelfUnit);
});

test('goods without the unit of the count are counted in base units', () => {
  bindPlainSession();
  const loose = { ...goods, itemAssistUnit: undefined, itemTransferUnit: '', itemTransferRate: 12 };
  expect(createCountLine(loose, '配送单位')).toMatchObject({ itemUseUnit: '个', itemUseRate: 1 });
});

test('an order travels in pages of 200 lines; the last one finishes it', async () => {
  bindPlainSession({ user: { userName: '陈晨', privileges: ['库存差异处理'] } });
  const requests = answerWith(() => ({ body: { code: 0, content: [{ orderFid: 'S1' }] } }));
  const details = Array.from({ length: 401 }, (_, i) => line({ itemNum: i, itemAssistUnit: i ? undefined : '箱' }));
  const order = {
    ...initialState.order,
    details,
    checkOrderScope: '类别盘点',
    category: [{ categoryCode: 'A' }, { categoryCode: 'B' }],
  } as StockTakingOrder;
  await expect(saveStockCount(order, true)).resolves.toBe('S1');
  const pages = requests.map(({ body }) => JSON.parse(String(body)));
  expect(pages.map(({ pc, zpc, finish, details: lines, isAudit }) => [pc, zpc, finish, lines.length, isAudit])).toEqual(
    [
      [1, 3, false, 200, true],
      [2, 3, false, 200, true],
      [3, 3, true, 1, true],
    ],
  );
  expect(pages[0]).toMatchObject({ checkOrderCategories: 'A,B', orderAuditor: '陈晨' });
  expect(pages[0].details.slice(0, 2).map(({ itemAssistQty }: { itemAssistQty?: number }) => itemAssistQty)).toEqual([
    2,
    undefined,
  ]);
});
