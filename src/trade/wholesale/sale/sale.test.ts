import { workIn } from '#/documents/unfinished';
import type { Attempt } from '#/services/documents/orderFields';
import { unbroken } from '#/services/documents/quantityText';
import type { LotRecord } from '#/services/goods/records';
import { type Setting, settingSlice } from '#/services/session/setting';
import { isOverpaid } from '#/trade/wholesale/overpaid';
import { leftFor } from '#/trade/wholesale/quantityByGoods';
import { leftToSell, otherPrices, readBookedPay } from '#/trade/wholesale/sale/bookingOfSale';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { goodsToSell, linesProblem, saleKind, saleMoney, saleOpening } from '#/trade/wholesale/sale/saleKind';
import {
  changeSold,
  promotionProblem,
  promotionProblemOf,
  soldFromLot,
  soldLines,
  typedQuantity,
} from '#/trade/wholesale/sale/saleLines';
import { saleOfBooking, withOrderedSince } from '#/trade/wholesale/sale/saleOfBooking';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { savedLine } from '#/trade/wholesale/wholesaleService';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

beforeAll(() => void bindPlainSession());

const lineOf = (line: Partial<WholesaleLine>) =>
  ({
    orderDetailNum: 1,
    itemNum: 7,
    itemName: '苹果',
    itemUnit: '公斤',
    itemUseUnit: '箱',
    itemUseRate: 4,
    itemUseQty: 2.5,
    itemQty: 10,
    itemPrice: 3,
    itemUsePrice: 12,
    ...line,
  }) as WholesaleLine;

const booked = (order: Partial<WholesaleOrder>) =>
  ({
    orderFid: 'WB1',
    branchNum: 2,
    clientFid: 'C1',
    clientName: '李记',
    storehouseNum: 21,
    storehouseName: '主仓',
    orderSaleState: '未收货',
    orderSeller: '',
    details: [],
    ...order,
  }) as unknown as WholesaleOrder;

const apples = { itemNum: 7, itemWholesalePrice: 5, itemBarcode: '690', itemBars: [{ itemBarCode: '690' }] };
const making = { goods: [apples as WholesaleGoods], userName: '陈晨', scans: false };
const preferred = { storehouseNum: 22, storehouseName: '副仓' };

describe('a sale of a wholesale order', () => {
  test('holds what is still to be sold, at its own money, and gives each gift once', () => {
    const details = [
      lineOf({ itemSaleQty: 4, itemPresentUseQty: 1, itemPresentQty: 4, itemMoney: 30, itemMemo: '熟' }),
      lineOf({ orderDetailNum: 2, itemSaleQty: 10 }),
      lineOf({ orderDetailNum: 3, itemNum: 8, itemPresentUseQty: 2, itemMoney: 30 }),
      lineOf({ orderDetailNum: 4, itemQty: 2, itemUseQty: 0.5 }),
      lineOf({ orderDetailNum: 5, itemQty: 0, itemUseQty: 0, itemPresentUseQty: 1 }),
    ];
    const { order, wholesaleQty } = saleOfBooking(booked({ details }), { ...making, storehouse: preferred });
    expect(order).toMatchObject({ wholesaleBookFid: 'WB1', orderFid: '', orderSeller: '陈晨', ...preferred });
    expect(order.details).toMatchObject([
      { itemQty: 6, itemUseQty: 1.5, itemPrice: 5, itemMoney: 30, itemPresentUseQty: 0, itemMemo: '' },
      // The goods are no longer sold.
      { itemQty: 10, itemPrice: 3, itemMoney: 30, itemPresentUseQty: 2 },
      { itemQty: 2, itemMoney: 10 },
    ]);
    // Quantities of the same goods are added up.
    expect(wholesaleQty).toEqual({ 7: 8, 8: 10 });
    const onlyFree = saleOfBooking(booked({ details: details.slice(4) }), making);
    expect(onlyFree.order.details).toMatchObject([{ itemPresentUseQty: 1 }]);
  });

  test('leaves the gift of goods that are set to 0 to the next sale, as that gives it', () => {
    const free = lineOf({ orderDetailNum: 2, itemUseQty: 0, itemQty: 0, itemPresentUseQty: 2 });
    const sale = saleOfBooking(booked({ details: [lineOf({ itemPresentUseQty: 1 }), free] }), making);
    const after = sale.order.details
      .map((line) => changeSold(line, { useQty: 0 }).line)
      .reduce((state, line) => wholesaleOutSlice.reducer(state, wholesaleOutSlice.actions.setItem(line)), sale);
    expect(after.order.details).toMatchObject([{ orderDetailNum: 2, itemPresentUseQty: 2 }]);
  });

  test('weighed goods have used as much of a payment as the client was charged for them', () => {
    const pears = lineOf({ itemPrice: 2.69, itemQty: 0.5 });
    const details = [{ ...pears, itemSaleQty: 0.5 }, { ...pears, itemSaleQty: 0.5 }, pears];
    const { order } = saleOfBooking(booked({ details, wholesaleBookPayMoney: 4.05 }), making);
    expect(order.bookedPayMoney).toBe(1.35);
  });

  test('keeps the quantity and the prices that a client has agreed on, also in a lot', () => {
    const details = [lineOf({ itemSaleQty: 2, itemMoney: 30, bookDetailPolicyPrice: 2.5 })];
    const { order } = saleOfBooking(booked({ clientGradePriceType: 1, details, wholesaleBookPayMoney: 30 }), making);
    // The payment for the order isn't paid again. Goods that were sold before have used 6 of it.
    expect([order.bookedPayMoney, order.payMoney]).toEqual([24, undefined]);
    const [line] = order.details as [WholesaleLine];
    expect(line).toMatchObject({ itemPrice: 3, itemMoney: 24, orderDetailPolicyPrice: 2.5 });
    const lot = { lotNumber: 'A', lotAmount: 9, lotUseUnit: '箱', lotRate: 5, lotCostPrice: 8 } as LotRecord;
    expect(soldFromLot(line, lot)).toMatchObject({
      itemLotNumber: 'A',
      itemPrice: 3,
      itemQty: 8,
      itemMoney: 24,
      preItemUseRate: 5,
    });
    expect(soldFromLot(lineOf({}), lot)).toMatchObject({ itemPrice: 8, itemStdPrice: 8, itemQty: 12.5 });
    expect(soldFromLot(lineOf({}), { ...lot, lotAmount: 0 })).toMatchObject({ itemLotNumber: 'A', itemPrice: 3 });
  });

  test('takes price and barcode of a graded line from its grade', async () => {
    const graded = openBackOffice().world.goods.find(({ posItemGrades }) => posItemGrades)!;
    const { itemGradeNum, itemWholesalePrice: itemPrice, itemGradeBarcode: itemBarcodes } = graded.posItemGrades![0]!;
    const line = lineOf({ itemNum: graded.itemNum, itemGradeNum });
    const booking = booked({ details: [line, { ...line, orderDetailNum: 2, itemGradeNum: 3 }] });
    const goods = await goodsToSell(booking, {});
    const { order } = saleOfBooking(booking, { ...making, goods });
    expect(order.details).toMatchObject([{ itemPrice, itemBarcodes }, { itemPrice: 3 }]);
  });

  test('waits for its scans with all goods at 0, which are no part of it until then, and holds what is only free', () => {
    const free = lineOf({ orderDetailNum: 2, itemNum: 8, itemUseQty: 0, itemQty: 0, itemPresentUseQty: 2 });
    const sale = saleOfBooking(booked({ details: [lineOf({ itemPresentUseQty: 1 }), free] }), {
      ...making,
      scans: true,
    });
    expect(sale.order.details[0]).toMatchObject({ itemUseQty: 0, itemQty: 0, itemMoney: 0, isUnscanned: true });
    expect(sale.wholesaleQty).toEqual({ 7: 10, 8: 0 });
    expect(soldLines(sale.order.details)).toMatchObject([{ itemNum: 8, itemUseQty: 0, itemPresentUseQty: 2 }]);
  });

  test('that is delivered is shown as it was', () => {
    const details = [lineOf({ itemSaleQty: 10, itemMoney: 30 })];
    const delivered = booked({ orderSaleState: '发货完成', details });
    const { order } = saleOfBooking(delivered, { ...making, scans: true, storehouse: preferred });
    expect(order).toMatchObject({ state: { stateCode: 3 }, storehouseNum: 21 });
    expect(order.details).toMatchObject([{ itemQty: 10, itemPrice: 3, itemMoney: 30, itemBarcode: '690' }]);
  });

  test('that was begun gets what is ordered since, and keeps what was typed', () => {
    const line = (orderDetailNum: number, itemQty: number, own: Partial<WholesaleLine> = {}) =>
      lineOf({ orderDetailNum, itemNum: orderDetailNum, itemQty, itemUseQty: itemQty / 4, ...own });
    const made = (details: WholesaleLine[], scans = false) => saleOfBooking(booked({ details }), { ...making, scans });
    const ordered = [line(1, 12), line(2, 12), line(3, 12), line(4, 12), line(5, 12)];
    const since = [line(1, 20), line(2, 20), line(3, 20), line(4, 12), line(5, 8), line(6, 4), line(8, 4)];
    const begun = made(ordered);
    const [first, fewer, more, , untouched] = begun.order.details;
    const typed = (of: WholesaleLine, qty: number) => changeSold(of, { qty }).line;
    // The fourth line was removed. Product 8 was added by hand before the client ordered it.
    const details = [
      { ...first!, itemMemo: '熟' },
      typed(fewer!, 8),
      typed(more!, 20),
      untouched!,
      line(99, 8, { itemNum: 8 }),
    ];
    const now = withOrderedSince({ ...begun, order: { ...begun.order, orderMemo: '早点送', details } }, made(since));
    expect(now.order.orderMemo).toBe('早点送');
    expect(now.order.details.map(({ itemNum, itemQty }) => [itemNum, itemQty])).toEqual([
      [1, 20],
      [2, 16],
      [3, 20],
      [5, 12],
      [8, 8],
      [6, 4],
    ]);
    expect(now.order.details[0]).toMatchObject({ itemUseQty: 5, itemMemo: '熟' });
    expect(withOrderedSince(now, made(since))).toEqual(now);

    const scanned = made(ordered.slice(0, 1), true);
    const { order, wholesaleQty } = withOrderedSince(scanned, made(since.slice(0, 2), true));
    expect(order.details).toMatchObject([
      { itemQty: 0, isUnscanned: true },
      { itemNum: 2, isUnscanned: true },
    ]);
    expect(wholesaleQty).toEqual({ 1: 20, 2: 20 });
  });

  test('that was begun gets more boxes, not larger ones, and no less than was typed', () => {
    const made = (itemUseQty: number) => {
      const boxes = lineOf({ itemAssistUnit: '箱', itemUseQty, itemQty: 4 * itemUseQty });
      const free = { itemPresentUnit: '箱', itemPresentUseRate: 4, itemPresentUseQty: 1, itemPresentQty: 4 };
      return saleOfBooking(booked({ details: [{ ...boxes, ...free }] }), making);
    };
    bindPlainSession({ setting: { enableAssistUnit: true } });
    const begun = made(2);
    const typed = begun.order.details.map((line) => changeSold(line, { useQty: 5 }).line);
    const sold = [begun, { ...begun, order: { ...begun.order, details: typed } }].map(
      (sale) => withOrderedSince(sale, made(3)).order.details[0],
    );
    bindPlainSession();
    expect(sold).toMatchObject([
      { itemUseQty: 3, itemUseRate: 4, itemQty: 12, itemPresentQty: 4 },
      { itemUseQty: 5, itemUseRate: 4, itemQty: 20 },
    ]);
  });

  test('is missed only once somebody has worked on it, also after a restart', () => {
    const sale = saleOfBooking(booked({ details: [lineOf({})] }), making);
    const isMissed = (state: SaleState) => !!workIn(wholesaleOutSlice, state);
    expect(isMissed(JSON.parse(JSON.stringify(sale)))).toBe(false);
    expect(isMissed({ ...sale, order: { ...sale.order, orderMemo: '放后门' } })).toBe(true);
    expect(isMissed({ ...sale, made: undefined })).toBe(true);
    expect(isMissed({ ...sale, made: undefined, order: { ...sale.order, details: [] } })).toBe(false);
  });
});

test.each<[string, Partial<WholesaleLine>, Partial<WholesaleLine>[], string | undefined]>([
  ['the same price', {}, [{}], undefined],
  ['a price that differs behind its decimals', { itemPrice: 3.00001 }, [{}], undefined],
  ['one of several prices', { itemPrice: 2 }, [{}, { itemPrice: 2, itemUseUnit: '公斤' }], undefined],
  ['goods that weren’t ordered', { itemNum: 8, itemPrice: 9 }, [{}], undefined],
  ['another price', { itemPrice: 3.5 }, [{}], `与订单价格不同：苹果${unbroken('(¥12.00→¥14.00/箱)')}`],
  ['nothing', { itemPrice: 0 }, [{}], `与订单价格不同：苹果${unbroken('(¥12.00→¥0.00/箱)')}`],
])('a sale at %s beside its order', (_, sold, ordered, expected) => {
  expect(otherPrices([lineOf(sold)], ordered.map(lineOf))).toBe(expected);
});

const usualSetting = settingSlice.initialState;
const bounded = { wholesaleOrderAmountLower: 5, wholesaleOrderAmountUpper: 50 };

test.each<[string, number, Partial<WholesaleLine>, number | undefined, Partial<Setting>, object]>([
  ['no bound', 900, {}, undefined, {}, { quantity: 900 }],
  ['the order', 2, { itemUseRate: 8 }, 10, bounded, { quantity: 1.25, message: '不可以超过批发数量1.25箱' }],
  ['all of an order for two thirds of a box', 0.667, { itemUseRate: 24 }, 16, {}, { quantity: 0.666666666666667 }],
  ['the order, which alone counts', 1, {}, 40, bounded, { quantity: 1 }],
  ['an order that other lines have filled', 3, {}, 0, {}, { quantity: 2.5, message: '不可以超过批发数量0箱' }],
  ['the upper bound', 60, {}, undefined, bounded, { quantity: 50, message: '不可以超过50箱' }],
  ['no stock that counts', 60, {}, undefined, { ...bounded, centerInvenoryIgnore: true }, { quantity: 60 }],
  ['the lower bound from below', 3, { itemUseQty: 2 }, undefined, bounded, { quantity: 5 }],
  ['the lower bound from above', 3, { itemUseQty: 7 }, undefined, bounded, { quantity: 0 }],
  ['the lower bound, which 0 is not held to', 0, { itemUseQty: 2 }, undefined, bounded, { quantity: 0 }],
])('a typed quantity and %s', (_, wanted, line, left, setting, expected) => {
  expect(typedQuantity(wanted, lineOf(line), left, { ...usualSetting, ...setting })).toEqual(expected);
});

test('an order is sold whole by its quantity as it is shown', () => {
  const ordered = lineOf({ itemUseRate: 15, itemUseQty: 0.473, itemQty: 7.1, orderedQty: 7.1 });
  const part = changeSold(ordered, { useQty: 0.2 }).line;
  expect([part.itemQty, changeSold(part, { useQty: 0.473 }).line.itemQty]).toEqual([3, 7.1]);
});

test('a line may take what the other lines of its goods leave of the order', () => {
  const lines = [lineOf({}), lineOf({ orderDetailNum: 2, itemLotNumber: 'B', itemQty: 6 }), lineOf({ itemNum: 8 })];
  expect(leftFor(lines[0]!, lines, { 7: 20 })).toBe(14);
  expect(leftFor(lines[0]!, lines, { 8: 20 })).toBeUndefined();
});

test('promotions cover so much, in one line and in all lots together', () => {
  const promoted = lineOf({ itemWholesalePolicyLimit: 10, orderDetailPolicyPrice: 2 });
  const more = { ...promoted, itemUseQty: 3, itemQty: 12 };
  expect(promotionProblem(promoted, { itemQty: 0 })).toBeUndefined();
  expect(promotionProblem(more, promoted)).toBe('促销商品限量2.5箱');
  expect(promotionProblem(more, more)).toBeUndefined();
  expect(promotionProblem({ ...promoted, itemUseRate: 24, itemUseQty: 0.417 }, { itemQty: 0 })).toBeUndefined();
  // Another lot or another price doesn't use the promotion.
  const outside = [{ itemPolicyPromotionLotNum: 'A', itemLotNumber: 'B' }, { orderDetailPolicyPrice: undefined }];
  for (const each of outside) expect(promotionProblem({ ...more, ...each }, promoted)).toBeUndefined();
  expect(promotionProblemOf([promoted])).toBeUndefined();
  const another = { ...promoted, orderDetailNum: 2, itemUseQty: 0.25, itemQty: 1 };
  expect(promotionProblemOf([promoted, another])).toBe('促销商品限量10公斤');
  // The ordered quantity is always allowed, also from several lots.
  expect(promotionProblem({ ...more, orderedQty: 12 }, promoted)).toBeUndefined();
  expect(promotionProblemOf([{ ...promoted, orderedQty: 11 }, another])).toBeUndefined();
});

test('a promotion prices each quantity, unless somebody has typed the price', () => {
  const line = lineOf({ itemStdPrice: 3, itemWholesaleSpecialPrice: 2, itemWholesaleBillLimit: 8 });
  const sold = (from: WholesaleLine, useQty: number) => changeSold(from, { useQty }).line;
  expect(sold(line, 2)).toMatchObject({ itemQty: 8, itemPrice: 2, itemUsePrice: 8, itemMoney: 16 });
  expect(sold(sold(line, 2), 1)).toMatchObject({ itemPrice: 3, itemMoney: 12 });
  expect(sold({ ...line, hasOwnPrice: true }, 2)).toMatchObject({ itemPrice: 3, itemMoney: 24 });
});

test('a typed price of a saved sale stays when another lot is chosen, as does one that was agreed on with its order', async () => {
  const { world } = openBackOffice();
  const [sales, books] = [world.documents('sale'), world.documents('wholesale')];
  const [orderFid, wholesaleBookFid] = [sales, books].map((documents) => documents.find({ limit: 1 })[0]!.orderFid);
  const [line] = sales.read(orderFid).details;
  const saved = { ...line, itemStdPrice: 5, orderDetailPolicyPrice: undefined };
  sales.note(orderFid, { details: [4, 5].map((itemPrice) => ({ ...saved, itemPrice })) });
  const lot = { lotNumber: 'B', lotAmount: 9, lotUseUnit: '箱', lotRate: 5, lotCostPrice: 8 } as LotRecord;
  const pricesInLot = async () => {
    const { order } = await saleOpening({ orderFid }).read();
    return order.details.map((each) => soldFromLot(each, lot).itemPrice);
  };
  expect(await pricesInLot()).toEqual([4, 8]);
  sales.note(orderFid, { wholesaleBookFid });
  books.note(wholesaleBookFid, { clientGradePriceType: 1, details: [{ ...saved, itemPrice: 5 }] });
  expect(await pricesInLot()).toEqual([4, 5]);
});

test('goods can stand in a sale once for each lot, grade and unit', () => {
  const byLot = { itemCostMode: '手工指定' };
  const problem = (...details: WholesaleLine[]) => linesProblem({ branchNum: 2, details });
  const inA = lineOf({ ...byLot, itemLotNumber: 'A' });
  expect(problem(inA, { ...inA, itemLotNumber: 'B' }, lineOf({ itemGradeNum: 2 }), lineOf({}))).toBeUndefined();
  expect(problem(lineOf({}), lineOf({ itemUseUnit: '公斤', itemUseRate: 1 }))).toBeUndefined();
  expect(problem(lineOf(byLot))).toBe('商品苹果批次号为空');
  expect(problem(inA, inA)).toBe('苹果商品重复，不允许提交');
  expect(problem(lineOf({}), lineOf({ isUnscanned: true }), lineOf({ ...byLot, isUnscanned: true }))).toBeUndefined();
  const loose = { itemUseRate: 1, itemUseQty: 3, itemQty: 3, itemUsePrice: 0.333, itemPrice: 0.333 };
  expect(saleMoney([lineOf(loose), lineOf({})])).toBe(31);

  const { order: noSale } = wholesaleOutSlice.initialState;
  const [mayBeSold] = saleKind.checks;
  const letOff = (payDiscount: number) =>
    mayBeSold!({ wholesaleQty: {}, order: { ...noSale, details: [lineOf({})], payDiscount } }, { audit: true });
  expect([letOff(30), letOff(150)]).toEqual([undefined, '折扣金额不能超过单据金额']);
});

test.each([
  ['another part was sold before', { itemSaleQty: 10 }, 10, { quantity: 14, booked: 0 }],
  ['somebody has sold of it since the sale was begun', { itemSaleQty: 0 }, 24, { quantity: 0, booked: 24 }],
  ['all was sold before, and the client wants more', {}, 24, { quantity: 0, booked: 0 }],
])('what an order leaves to a sale: %s', (_, before, now, expected) => {
  const details = [lineOf(before)];
  const ordered = [lineOf({ itemQty: 24, itemSaleQty: now })];
  expect(leftToSell({ details }, ordered)).toMatchObject([expected]);
  // After an audit without a reply the sold goods may be those of this sale.
  const attempt = { state: 'sent' } as Attempt;
  expect(leftToSell({ details, attempt }, ordered)).toEqual([]);
});

test('a sale knows what is left of the money that was paid with its order, where that can be read', async () => {
  const orders = openBackOffice().world.documents('wholesale');
  const [{ orderFid: wholesaleBookFid }] = orders.find({ limit: 1 }) as [{ orderFid: string }];
  const [line] = orders.read(wholesaleBookFid).details;
  orders.note(wholesaleBookFid, { orderPayMoney: 30, details: [{ ...line, itemSaleQty: 2, itemPrice: 5 }] });
  const readPaid = (stateCode: number, of = wholesaleBookFid) =>
    readBookedPay({ wholesaleBookFid: of, state: { stateCode, stateName: '' } });
  expect([await readPaid(1), await readPaid(3), await readPaid(1, 'WB0')]).toEqual([20, 30, undefined]);
});

test.each<[string, number, Parameters<typeof isOverpaid>[1], boolean, number?]>([
  ['all of it', 360.6, { now: 360.6 }, false],
  ['all of it, after a part was paid with the order', 360.6, { now: 360.6, before: 100 }, true],
  ['the rest', 360.6, { now: 260.6, before: 100 }, false],
  ['nothing, as the order was paid with more', 120, { now: 0, before: 300 }, false],
  ['something, although the order was paid with more', 120, { now: 5, before: 300 }, true],
  ['something for nothing', 0, { now: 5 }, false],
  ['all of it and the freight', 100, { now: 15, before: 90 }, false, 5],
  ['more than that', 100, { now: 16, before: 90 }, true, 5],
])('a client who pays %s', (_, money, paid, expected, freight = 0) => {
  const cost = { money, freight };
  expect([isOverpaid(cost, paid, true), isOverpaid(cost, paid, false)]).toEqual([expected, false]);
});

test('pieces are no longer sent when the goods are sold in another unit, unless the warehouse has counted them beside it', () => {
  const pieces = lineOf({ itemAssistUnit: '块', itemUseUnit: '块', itemAssistQty: 3 });
  const weighed = { ...pieces, itemUseUnit: '公斤', itemUseRate: 1 };
  const sent = [pieces, weighed]
    .map((line) => changeSold(line, { unit: { label: '箱', value: 4 } }).line)
    .map(savedLine);
  expect(sent.map(({ itemAssistQty }) => itemAssistQty)).toEqual([undefined, 3]);
});
