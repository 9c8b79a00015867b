import { linesOfGoods } from '#/documents/matchingLine';
import { changeLine } from '#/services/documents/changeLine';
import type { Setting } from '#/services/session/setting';
import { deliveryScope } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { orderedDelivery } from '#/trade/purchase/supplierDelivery/deliveryKind';
import {
  arrivingDeliveries,
  atTransferPrice,
  deliveryLimits,
  lacksProductDate,
  openedLine,
  orderedInUnitOf,
  orderProblem,
  receiptProblem,
  withDeliveryNow,
  withDeliveryProductDate,
  withLots,
} from '#/trade/purchase/supplierDelivery/deliveryLines';
import { type RoleName, roleOf } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import { type DeliveryLine, supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

const line = (own: Partial<DeliveryLine> = {}): DeliveryLine => ({
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '公斤',
  itemUseUnit: '箱',
  itemUseRate: 12,
  itemUseQty: 10,
  itemQty: 120,
  itemPrice: 5,
  itemUsePrice: 60,
  itemTransferPrice: 6,
  ...own,
});

beforeEach(() => bindPlainSession());

test('each side has its own price', () => {
  expect(roleOf({ branchRdc: true }).priceOf(line())).toBe(60);
  expect(roleOf({ branchRdc: false }).priceOf(line())).toBe(72);
  expect(roleOf({ branchRdc: false }).priceOf(line({ itemTransferPrice: undefined }))).toBe(0);
});

test('an opened line begins as its side needs it', () => {
  const received = line({ itemBranchReceivedUseQty: 5, itemBranchReceivedQty: 60, checkFlag: true });
  expect(openedLine(received, 'order')).toMatchObject({ purchaseAmount: 10, itemUseQty: 10, checkFlag: true });
  expect(openedLine(received, 'scan')).toMatchObject({
    purchaseAmount: 10,
    itemUseQty: 0,
    itemQty: 0,
    checkFlag: false,
  });
  expect(openedLine(received, 'tick')).toMatchObject({ purchaseAmount: 10, itemUseQty: 5, itemQty: 60 });
  expect(openedLine(line({ itemBranchReceivedUseQty: 0 }), 'tick')).toMatchObject({ itemUseQty: 10 });
});

test('pieces with a fixed transfer price keep it, whatever they weigh', () => {
  const piece = line({ itemUseUnit: '块', itemAssistUnit: '块', itemUseRate: 2.5, itemTransferPrice: 8 });
  const priced = (own: Partial<DeliveryLine>, itemFixAssistTransferPrice = true) =>
    atTransferPrice({ ...piece, ...own }, piece, { itemFixAssistTransferPrice }, { enableAssistUnit: true });
  expect(priced({ itemUseRate: 2 }).itemTransferPrice).toBe(10);
  expect(priced({ itemUseRate: 2 }, false).itemTransferPrice).toBe(8);
  expect(priced({ itemUseUnit: '公斤', itemUseRate: 1 }).itemTransferPrice).toBe(8);
});

test('a line that is kept in base units still knows how much was ordered', () => {
  const counted = line({ purchaseAmount: 10, itemQty: 115, itemUseQty: 9.583 });
  const kept = { ...counted, itemUseUnit: '公斤', itemUseRate: 1, itemUseQty: 115 };
  expect(orderedInUnitOf(kept, counted).purchaseAmount).toBe(120);
  expect(orderedInUnitOf(counted, counted)).toBe(counted);
});

test('where scans count, a tick means that what nobody has scanned has come as ordered', () => {
  bindPlainSession();
  const free = { itemPresentUnit: '袋', itemPresentUseRate: 3, itemPresentUseQty: 2, itemPresentQty: 6 };
  const [empty, counted] = [0, 3].map((itemUseQty) => ({ ...openedLine(line(free), 'scan'), itemUseQty }));
  expect(counted).toMatchObject({ itemPresentUseQty: 0, itemPresentQty: 0 });
  const ticked = arrivingDeliveries.tick(empty!, true, true);
  expect(ticked).toMatchObject({ checkFlag: true, itemUseQty: 10, itemQty: 120, itemMoney: 600, ...free });
  expect(arrivingDeliveries.tick(ticked, false, true)).toMatchObject({ itemUseQty: 0, itemQty: 0, itemPresentQty: 0 });
  // Scanned quantities stay, and so does a typed 0.
  for (const stays of [counted!, { ...empty!, isCounted: true }])
    expect(arrivingDeliveries.tick(stays, true, true)).toEqual({ ...stays, checkFlag: true });
  expect(arrivingDeliveries.tick(line(), false, false)).toEqual(line({ checkFlag: false }));
});

test('goods that were weighed, but not ticked, have not arrived', async () => {
  const { requests } = openBackOffice();
  bindPlainSession({ setting: { enableAssistUnit: true }, user: { privileges: ['供应商直送单审核'] } });
  const pieces = line({ itemUseUnit: '块', itemAssistUnit: '块' });
  const weighed = changeLine(openedLine(pieces, 'scan'), { qty: 5.2 }, { kind: 'deliveryReceipt' }).line;
  expect(weighed).toMatchObject({ itemUseQty: 0, itemQty: 5.2 });
  const { order } = supplierDeliverySlice.initialState;
  const details = [true, false].map((checkFlag) => ({ ...weighed, checkFlag }));
  const progress = { arrived: 0, report: () => {} };
  await Promise.allSettled([orderedDelivery.send({ order: { ...order, details } }, { audit: true }, progress)]);
  expect(requests.at(-1)?.body).toMatchObject({
    details: [{ itemBranchReceivedQty: 5.2 }, { itemBranchReceivedQty: 0 }],
  });
});

test('whoever goes on with a delivery keeps what they have counted and typed, however much is ordered by now', () => {
  const { order, ...rest } = supplierDeliverySlice.initialState;
  const read = (...ordered: Partial<DeliveryLine>[]) => {
    const details = ordered.map((own, i) => openedLine(line({ orderDetailNum: i + 1, ...own }), 'scan'));
    const begun = { ...order, orderMemo: '早上送', details };
    return { ...rest, order: begun, begun, beginsEmpty: true };
  };
  const begun = read({}, {}, {}, {}, {});
  const counted = { itemUseQty: 4, itemQty: 48, isCounted: true, checkFlag: true };
  const inKilos = { ...counted, itemUseUnit: '公斤', itemUseRate: 1, itemUseQty: 48, purchaseAmount: 120 };
  const typed = [counted, inKilos, {}, { itemProductDate: '2026-12-20 00:00:00' }, counted];
  const details = begun.order.details.map((each, i) => ({ ...each, ...typed[i] }));
  const held = { ...begun, order: { ...begun.order, orderMemo: '少一箱', details } };

  const less = { itemUseQty: 5, itemQty: 60 };
  const { receipt, lost } = withDeliveryNow(held, read(less, less, less, less));
  expect(lost.map(({ orderDetailNum }) => orderDetailNum)).toEqual([5]);
  expect(receipt.order).toMatchObject({
    orderMemo: '少一箱',
    details: [
      { ...counted, purchaseAmount: 5 },
      { ...inKilos, purchaseAmount: 60 },
      { itemUseQty: 0, isCounted: false, purchaseAmount: 5 },
      { itemUseQty: 0, purchaseAmount: 5, itemProductDate: '2026-12-20 00:00:00' },
    ],
  });
});

test('an order that names goods twice keeps both lines; a scan goes to the one that still expects some, lots or not', () => {
  const { reducer, actions, initialState } = supplierDeliverySlice;
  const lot = { itemLotNumber: 'L1', purchaseAmount: 10 };
  const lines = [line({ ...lot, orderDetailNum: 1 }), line({ ...lot, orderDetailNum: 2, itemUseQty: 4, itemQty: 48 })];
  const order = { ...initialState.order, details: lines };
  expect(arrivingDeliveries.toScan(linesOfGoods(order.details, { itemNum: 1 }))).toBe(lines[1]);
  const changed = { ...lines[1]!, itemUseQty: 5 };
  expect(reducer({ order }, actions.setOrderItem(changed)).order.details).toEqual([lines[0], changed]);
});

test.each<[RoleName, Partial<DeliveryLine>, boolean, string | undefined]>([
  ['centre', { itemUseQty: 0 }, false, '数量不可以为0'],
  // Pieces whose weight was emptied.
  ['store', { itemQty: 0 }, false, '数量不可以为0'],
  ['centre', { itemUseQty: 5 }, false, '订购数量必须是订购基数2的倍数'],
  ['store', { itemUseQty: 5 }, false, undefined],
  ['store', { itemUseQty: -5, itemPresentUseQty: -1 }, true, '赠品数量不能小于0'],
  ['store', { itemUseQty: -5 }, true, '数量不能小于0'],
  ['store', { itemUseQty: -5 }, false, undefined],
])('a %s orders %j', (role, own, orderForbidNegative, problem) => {
  expect(orderProblem(line(own), { orderBase: 2 }, role, { orderForbidNegative })).toBe(problem);
});

test.each<[RoleName, Partial<DeliveryLine>, string | undefined]>([
  ['store', { itemQty: 121 }, '不可超量收货'],
  ['store', { itemQty: 120 }, undefined],
  ['centre', { itemQty: 121 }, undefined],
  ['centre', { itemPrice: 5.01 }, undefined],
  ['centre', { itemPrice: 5.02 }, '基本单价不可以超过5'],
  ['store', { itemPrice: 5.02 }, undefined],
  ['store', { itemUseQty: -1 }, '收货数量不能小于0'],
  ['store', { itemUseQty: 0, itemQty: 0 }, undefined],
])('a %s receives %j', (role, own, problem) => {
  const setting = { orderForbidNegative: true } as Setting;
  expect(receiptProblem(line(own), { quantity: 120, price: 5 }, role, setting)).toBe(problem);
});

test('5 kilograms that were sent can be received, and not more', () => {
  const opened = openedLine(line({ itemUseQty: 0.417, itemQty: 5 }), 'tick');
  const setting = { purchaseReceiveNotReceiveMore: true } as Setting;
  const limits = deliveryLimits({ orderFid: 'P1' }, opened, { itemNum: 1 } as never, setting);
  const problem = (itemQty: number) => receiptProblem({ ...opened, itemQty }, limits, 'store', setting);
  // Pieces may weigh a trace more by their rounded rate.
  expect([5, 5.0001, 5.001].map(problem)).toEqual([undefined, undefined, '不可超量收货']);
});

test('lots are named where the ordering branch keeps goods by lot', () => {
  const lots = line({ itemCostMode: '手工指定' });
  const now = new Date(2026, 11, 23, 8, 5, 9);
  const made = withDeliveryProductDate(lots, '2026-12-20 00:00:00', { branchNum: 2 }, now);
  expect(made.itemLotNumber).toBe('20261220080509');
  expect(withDeliveryProductDate(made, '2026-12-21 00:00:00', { branchNum: 2 }, now).itemLotNumber).toBe(
    '20261220080509',
  );
  expect(withDeliveryProductDate(line(), '2026-12-20 00:00:00', { branchNum: 2 }, now).itemLotNumber).toBeUndefined();

  const lot = { itemLotNumber: 'NEW', itemProductDate: '2026-12-22 00:00:00' };
  const half = { ...lots, itemLotNumber: 'OLD' };
  expect(withLots([half, made, line()], lot, { branchNum: 2 }).map((each) => each.itemLotNumber)).toEqual([
    'NEW',
    '20261220080509',
    undefined,
  ]);
});

test('only goods that have arrived need their production date', () => {
  const needs = { itemNeedProductDate: true };
  const details = [line(needs), line({ ...needs, checkFlag: true, itemUseQty: 0, itemQty: 0 })];
  expect(lacksProductDate({ details })).toBeUndefined();
  const weighed = { itemUseQty: 0, itemQty: 5.2 };
  for (const late of [line({ ...needs, checkFlag: true }), line({ ...needs, checkFlag: true, ...weighed })])
    expect(lacksProductDate({ details: [...details, late] })).toBe(late);
});

test.each([
  ['found', '4173', true, true],
  ['found', '10001', true, false],
  ['found', '4173', false, false],
  ['list', '4173', true, false],
  // Goods received by scan are limited at distribution centres only.
  ['received', '2095', true, false],
] as const)('goods that are %s in account set %s keep to their supplier', (lookup, bookCode, isBound, expected) => {
  bindPlainSession({ user: { bookCode }, setting: { enablePurchaseHasRelate: isBound } });
  const { order } = supplierDeliverySlice.initialState;
  const { querySupplierNum } = deliveryScope({ ...order, supplierNum: 101 }, lookup);
  expect(querySupplierNum).toBe(expected ? 101 : undefined);
});
