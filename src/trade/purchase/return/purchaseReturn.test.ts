import { workIn } from '#/documents/unfinished';
import type { LotRecord, OrderLine } from '#/services/goods/records';
import type { ReceiveOrder } from '#/trade/purchase/receipt/receipt';
import {
  emptyReturn,
  purchaseBackSlice,
  type ReturnOrder,
  type ReturnOrderLine,
} from '#/trade/purchase/return/purchaseReturn';
import { returnedFromLot } from '#/trade/purchase/return/returnDocument';
import {
  appliedLine,
  createReturnLine,
  returnOf,
  returnTotals,
  withPresents,
} from '#/trade/purchase/return/returnLines';
import { saveBackOrder, savedPurchaseReturnLine, splitInternalOrder } from '#/trade/purchase/return/returnService';
import { milkOf, openBackOffice } from '#test/tradeOffice';

const line = (own: Partial<ReturnOrderLine> = {}): ReturnOrderLine => ({
  orderDetailNum: 0,
  itemNum: 1,
  itemCode: '1',
  itemName: '牛奶',
  itemUnit: '盒',
  itemUseUnit: '箱',
  itemUseRate: 12,
  itemUseQty: 2,
  itemQty: 24,
  itemPrice: 3,
  itemUsePrice: 36,
  ...own,
});

test('lines of one product are told apart by their numbers, and never by the number alone', () => {
  const { reducer, actions } = purchaseBackSlice;
  const [first, second, graded] = [line(), line({ orderDetailNum: 1 }), line({ itemGradeNum: 7 })];
  const state = { order: { ...emptyReturn, details: [first, second, graded] } };
  const after = (action: Parameters<typeof reducer>[1]) => reducer(state, action).order.details;

  const ticked = { ...second, confirmed: true };
  expect(after(actions.setOrderItem(ticked))).toEqual([first, ticked, graded]);
  expect(after(actions.removeOrderItem(graded))).toEqual([first, second]);
  // A new line of the product replaces the first one; other goods with a known number are added.
  const scanned = line({ orderDetailNum: 99, itemUseQty: 5 });
  expect(after(actions.setOrderItem(scanned))).toEqual([scanned, second, graded]);
  const other = line({ itemNum: 2 });
  expect(after(actions.setOrderItem(other))).toEqual([first, second, graded, other]);
});

test.each<[string, Partial<ReturnOrderLine>, object]>([
  ['a plain line', {}, { itemMoney: 72, itemUsePrice: 36, itemAssistQty: undefined, itemPresentUnit: undefined }],
  ['a line in the assist unit', { itemAssistUnit: '箱' }, { itemAssistQty: 2 }],
  ['a line without a quantity', { itemUseQty: 0, itemQty: 0 }, { itemMoney: 0, itemUsePrice: 36 }],
  [
    'free goods in a unit of their own',
    { itemPresentUseQty: 3, itemPresentUnit: '盒', itemPresentUseRate: 1, itemPresentQty: 3 },
    { itemPresentUseQty: 3, itemPresentUnit: '盒', itemPresentUseRate: 1, itemPresentQty: undefined },
  ],
])('%s is sent with what it needs', (_, own, sent) => {
  const none = { itemAssistQty: undefined, itemPresentUnit: undefined, itemPresentQty: undefined };
  expect({ ...none, ...savedPurchaseReturnLine(line(own)) }).toMatchObject(sent);
});

test('a return is sent with exact money, and shows it rounded once', async () => {
  const { requests } = openBackOffice();
  const cheap = { itemUseUnit: '盒', itemUseRate: 1, itemUseQty: 1, itemQty: 1, itemPrice: 0.335, itemUsePrice: 0.335 };
  const details = [1, 2, 3].map((itemNum) => line({ ...cheap, itemNum }));
  await saveBackOrder({ ...emptyReturn, branchNum: 2, storehouseNum: 21, supplierNum: 101, details });
  expect(returnTotals(details).money).toBe(1.01);
  expect(requests.at(-1)!.body).toMatchObject({
    orderTotalMoney: 1.005,
    details: details.map(() => ({ itemMoney: 0.335, itemUsePrice: 0.335 })),
  });
});

test('a receipt becomes a return of all its lines, without lots and ticks', () => {
  const received = line({ orderDetailNum: 8, itemLotNumber: 'L1', itemPresentUseQty: 1, itemPresentUnit: '箱' });
  const receipt = { orderFid: 'PI1', branchNum: 2, details: [received, received as OrderLine] } as ReceiveOrder;
  const order = returnOf(receipt, '小林');
  expect(order).toMatchObject({
    orderFid: '',
    receiveOrderFid: 'PI1',
    details: [
      { orderDetailNum: 0, returnOrderDetailStdPrice: 3, itemPresentQty: 12 },
      { orderDetailNum: 1, itemMoney: 72 },
    ],
  });
  expect(order.details[0]).not.toHaveProperty('itemLotNumber');
  const isBegun = (begun: ReturnOrder) => !!workIn(purchaseBackSlice, { order: begun });
  expect(isBegun(order)).toBe(false);
  expect(isBegun({ ...order, details: [{ ...order.details[0]!, confirmed: true }] })).toBe(true);
});

test('goods of a receipt go back at the price at which they came, other goods at that of their lot', () => {
  openBackOffice();
  const lot = { lotNumber: 'L1', lotAmount: 5, lotUseUnit: '箱', lotRate: 12, lotCostPrice: 32 } as LotRecord;
  const after = (receiveOrderFid?: string) =>
    returnedFromLot({ receiveOrderFid }, line(), lot) satisfies ReturnOrderLine;
  expect(after('PI1')).toMatchObject({ itemLotNumber: 'L1', itemPrice: 3, itemUsePrice: 36 });
  expect(after()).toMatchObject({ itemPrice: 32, itemUsePrice: 384 });
  // The unit of the lot doesn't matter: the whole received quantity is returned at its purchase price.
  const came = line({ itemUseQty: 4, itemQty: 48, itemMoney: 144 });
  const single = { ...lot, lotUseUnit: '盒', lotRate: 1 };
  expect(returnedFromLot({ receiveOrderFid: 'PI1' }, came, single)).toMatchObject({
    itemUseUnit: '盒',
    itemUseQty: 48,
    itemQty: 48,
    itemMoney: 144,
  });
});

test('free goods keep their own rate when they are counted anew', () => {
  const inBoxes = withPresents(line(), { itemPresentUnit: '盒', itemPresentUseRate: 1 });
  expect(withPresents(inBoxes, { itemPresentUseQty: 5 })).toMatchObject({ itemPresentQty: 5, itemPresentUseRate: 1 });
});

test('an application becomes a return for each supplier, in base units', async () => {
  const office = openBackOffice();
  const milk = milkOf(office);
  expect(createReturnLine(milk, false).itemUseRate).toBeGreaterThan(1);
  expect(appliedLine(milk, 7)).toMatchObject({ itemUseUnit: milk.itemUnit, itemUseRate: 1, itemUseQty: 7, itemQty: 7 });

  const applications = office.world.documents('innerApply');
  const applied = applications.find({ limit: 1000 }).filter(({ orderType }) => orderType === '退货申请');
  const { orderFid, details } = applications.read(applied[0]!.orderFid);
  const orders = await splitInternalOrder(orderFid);
  expect(orders.flatMap((order) => order.details)).toHaveLength(details.length);
  expect(new Set(orders.map(({ supplierNum }) => supplierNum)).size).toBe(orders.length);

  const groups = [{ supplierNum: 1, supplierName: '无商品', innerOrderDetails: null }];
  office.faults.push({ path: 'innerOrder/splitRead', reply: { code: 0, content: groups } });
  expect(await splitInternalOrder(orderFid)).toEqual([]);
});
