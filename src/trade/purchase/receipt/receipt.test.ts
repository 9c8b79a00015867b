import { createDocument } from '#/documents/documentStore';
import { saveDocument } from '#/documents/saveDocument';
import { changeLine } from '#/services/documents/changeLine';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { settingSlice } from '#/services/session/setting';
import type { PurchaseOrder, PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { type FreightBasis, shareFreight } from '#/trade/purchase/receipt/freight';
import {
  purchaseReceiveSlice,
  type ReceiveOrder,
  type ReceiveOrderLine,
  receivedOn,
} from '#/trade/purchase/receipt/receipt';
import { purchasedReceipt, savedReceipt } from '#/trade/purchase/receipt/receiptKind';
import { NO_RECEIPT_LIMIT, receiptLimits } from '#/trade/purchase/receipt/receiptLimits';
import {
  arrivingPurchases,
  createReceiptLine,
  expectedNow,
  hasQuantity,
  openUseQty,
  type ReceivedGoods,
  receiptOf,
  receiptTotals,
  stillExpected,
  withOpenQuantities,
} from '#/trade/purchase/receipt/receiptLines';
import {
  getReceiveOrders,
  getScannedGoodsToReceive,
  saveReceiveOrder,
  searchGoodsToReceive,
} from '#/trade/purchase/receipt/receiveService';
import { supplierScope } from '#/trade/purchase/supplierRange';
import type { BackOffice } from '#backoffice/backOffice';
import { openBackOffice, signInAs } from '#test/tradeOffice';

const goods: ReceivedGoods = {
  itemNum: 7,
  itemCode: '7',
  itemName: '苹果',
  itemUnit: '个',
  itemCostMode: '手工指定',
  itemPurchaseUnit: '箱',
  itemPurchaseRate: 12,
  itemPurchasePrice: 5,
  storeItemSupplierCost: 4,
};
const ordered = (own: Partial<PurchaseOrderLine>): PurchaseOrderLine => ({
  ...createReceiptLine(goods, false),
  orderDetailNum: 1,
  itemUseRate: 12,
  itemUseQty: 2,
  itemQty: 24,
  itemPresentQty: 0,
  itemPresentUnit: '个',
  itemPresentUseRate: 1,
  ...own,
});
const purchase = (...details: PurchaseOrderLine[]) =>
  ({ orderFid: 'PO1', branchNum: 99, storehouseBranchNum: 2, details }) as PurchaseOrder;

let office: BackOffice;
beforeEach(() => {
  office = openBackOffice();
});

test('a purchase order becomes a receipt of what is still to come', () => {
  const lines = [
    ordered({ recievedAmount: 12 }),
    ordered({ orderDetailNum: 2, recievedAmount: 24 }),
    ordered({ orderDetailNum: 3, recievedAmount: 24, itemPresentQty: 2, itemPresentAmount: 1 }),
    // All ordered goods have arrived, but the presents are still open.
    ordered({ orderDetailNum: 4, recievedAmount: 30, itemPresentQty: 2 }),
  ];
  const shown = (beginsEmpty: boolean) =>
    receiptOf(purchase(...lines), '小林', beginsEmpty).details.map((line) => [
      line.orderDetailNum,
      line.orderDetailPurchaseQty,
      line.itemQty,
      line.itemUseQty,
      line.itemPresentQty,
    ]);
  expect(shown(false)).toEqual([
    [1, 12, 12, 1, 0],
    [3, 0, 0, 0, 1],
    [4, 0, 0, 0, 2],
  ]);
  expect(shown(true)).toEqual([
    [1, 12, 0, 0, 0],
    // Nobody scans these.
    [3, 0, 0, 0, 1],
    [4, 0, 0, 0, 2],
  ]);
  expect(receiptOf(purchase(lines[0]!), '小林', false)).toMatchObject({ fromCenter: true, branchNum: 2, orderFid: '' });
});

test('what comes free begins as the goods do, and comes with a tick', () => {
  const free = { itemPresentUnit: '个', itemPresentUseQty: 3, itemPresentQty: 3, itemPresentAmount: 1 };
  const [line] = receiptOf(purchase(ordered(free)), '小林', true).details;
  expect(line).toMatchObject({ itemUseQty: 0, itemPresentUseQty: 0, itemPresentQty: 0, itemMoney: 0 });
  const ticked = arrivingPurchases.tick(line!, true, true);
  expect(ticked).toMatchObject({ itemUseQty: 2, itemPresentUseQty: 2, itemPresentUnit: '个', itemPresentQty: 2 });
  expect(arrivingPurchases.tick(ticked, false, true)).toMatchObject({ itemUseQty: 0, itemPresentQty: 0 });

  // Half a free box is still to come.
  const box = { itemPresentUnit: '箱', itemPresentUseRate: 12, itemPresentUseQty: 1, itemPresentQty: 12 };
  const [half] = receiptOf(purchase(ordered({ ...box, itemPresentAmount: 6 })), '小林', true).details;
  expect(arrivingPurchases.scan(half!).line).toMatchObject({ itemPresentUseQty: 6, itemPresentUnit: '个' });

  // Of goods without free ones these would be typed in boxes, as they are ordered.
  const none = ordered({ itemPresentUnit: undefined, itemPresentUseRate: undefined });
  const units = [true, false].map((byHand) => receiptOf(purchase(none), '小林', byHand).details[0]!.itemPresentUnit);
  expect(units).toEqual(['箱', '箱']);
});

test('free goods that are all that is still to come stay when a typed quantity is taken back', () => {
  const free = { itemPresentUnit: '个', itemPresentUseQty: 3, itemPresentQty: 3, itemPresentAmount: 1 };
  const [line] = receiptOf(purchase(ordered({ ...free, recievedAmount: 24 })), '小林', true).details;
  const { subject } = arrivingPurchases;
  const typed = changeLine(line!, { useQty: 1 }, subject).line;
  expect(changeLine(typed, { useQty: 0 }, subject).line).toMatchObject({ itemUseQty: 0, itemPresentUseQty: 2 });
});

test.each([
  ['5 boxes of 60 kg', 5, 60, 0, true],
  ['5 boxes whose weight was emptied', 5, 0, 0, false],
  ['5 boxes without their weight, and a free one', 5, 0, 1, false],
  ['only a free one', 0, 0, 1, true],
])('whether goods have come: %s', (_, itemUseQty, itemQty, itemPresentUseQty, hasCome) => {
  expect(hasQuantity({ ...createReceiptLine(goods, false), itemUseQty, itemQty, itemPresentUseQty })).toBe(hasCome);
});

test('a saved receipt takes what is open from the ordered line with its number, not from another one of the goods', () => {
  const saved: ReceiveOrderLine[] = [
    { ...createReceiptLine(goods, false), orderDetailNum: 2, orderDetailPurchaseQty: 99 },
  ];
  const lines = [ordered({}), ordered({ orderDetailNum: 2, recievedAmount: 10 })];
  expect(withOpenQuantities(saved, lines)).toMatchObject([{ orderDetailPurchaseQty: 14 }]);
  expect(withOpenQuantities(saved, [ordered({ itemNum: 8 })])).toEqual(saved);
});

test('goods that had all come before, and were added to a saved receipt by hand, are no repetition', () => {
  const complete = [ordered({ recievedAmount: 24 })];
  const saved = withOpenQuantities([createReceiptLine(goods, false)], complete);
  expect(stillExpected(saved, complete)).toMatchObject([{ quantity: 0, booked: 0 }]);
  expect(stillExpected(saved, [ordered({ recievedAmount: 36 })])).toMatchObject([{ booked: 12 }]);
  // Two lines of the same goods expect one delivery.
  expect(stillExpected([...saved, ...saved], [ordered({})])).toMatchObject([{ quantity: 24 }]);
});

test.each([
  ['nothing has come since the receipt was begun', {}, {}, { quantity: 24, booked: 0 }],
  ['a part has come since', {}, { recievedAmount: 10 }, { quantity: 14, booked: 10 }],
  ['a part had come before', { recievedAmount: 10 }, { recievedAmount: 10 }, { quantity: 14, booked: 0 }],
  ['the order was lowered', {}, { itemQty: 12 }, { quantity: 12, booked: 0 }],
  ['free goods were ordered alone', { itemQty: 0, itemPresentQty: 2 }, {}, { quantity: 0, booked: 0 }],
])('what is to be expected by now: %s', (_, before, since, expected) => {
  const begun = [ordered(before)];
  const now = [ordered({ ...before, ...since })];
  const { details } = receiptOf(purchase(...begun), '小林', false);
  expect(stillExpected(details, now)).toMatchObject([expected]);
  // A saved receipt only holds the quantities that were open when it was saved.
  const saved = withOpenQuantities(
    details.map((line) => ({ ...line, recievedAmount: undefined })),
    now,
  );
  expect(stillExpected(saved, now)).toMatchObject([expected]);
});

test('a tick says that what nobody has scanned has come as ordered; taking it back empties the line again', () => {
  const [line] = receiptOf(purchase(ordered({ recievedAmount: 12 })), '小林', true).details;
  const ticked = arrivingPurchases.tick(line!, true, true);
  expect(ticked).toMatchObject({ confirmed: true, itemUseQty: 1, itemQty: 12, itemMoney: 48 });
  expect(arrivingPurchases.tick(ticked, false, true)).toMatchObject({ confirmed: false, itemUseQty: 0, itemQty: 0 });
  for (const counted of [
    { ...line!, itemUseQty: 0.5, itemQty: 6 },
    { ...line!, isCounted: true },
  ])
    for (const isTicked of [true, false])
      expect(arrivingPurchases.tick(counted, isTicked, true)).toEqual({ ...counted, confirmed: isTicked });
});

test('a receipt that is taken up again keeps its counts, and expects what others have left to come', () => {
  const lines = [1, 2, 3, 4].map((orderDetailNum) => ordered({ orderDetailNum }));
  const begun = receiptOf(purchase(...lines), '小林', true);
  const [first, second, third, fourth] = begun.details as [ReceiveOrderLine, ...Required<ReceiveOrderLine>[]];
  const count = { itemUseQty: 1, itemQty: 12, isCounted: true, confirmed: true };
  const ticked = { ...arrivingPurchases.tick(second!, true, true), itemLotNumber: 'LOT-A' };
  const held = { ...begun, details: [{ ...first, ...count }, ticked, { ...third!, ...count }, fourth!] };
  const since = lines.map((line, i) => ({ ...line, recievedAmount: [12, 12, 24, 24][i] }));
  const { details } = expectedNow(held, receiptOf(purchase(...since), '小林', true));
  expect(details).toMatchObject([
    { ...count, orderDetailNum: 1, orderDetailPurchaseQty: 12 },
    {
      orderDetailNum: 2,
      orderDetailPurchaseQty: 12,
      itemUseQty: 1,
      isCounted: false,
      confirmed: true,
      itemLotNumber: 'LOT-A',
    },
    { ...count, orderDetailNum: 3, orderDetailPurchaseQty: 0 },
  ]);
});

test('a receipt that is taken up again keeps the counts of two grades apart, which share a number', () => {
  const begun = receiptOf(purchase(ordered({ itemCode: '7A' }), ordered({ itemCode: '7B' })), '小林', true);
  const [first, second] = begun.details as [ReceiveOrderLine, ReceiveOrderLine];
  const counted = { ...first, itemGradeNum: 1, itemUseQty: 1, itemQty: 12, isCounted: true, confirmed: true };
  expect(expectedNow({ ...begun, details: [counted, second] }, begun).details).toEqual([counted, second]);
});

test('what is still to come follows the unit of the line, and is sent in it', async () => {
  const inPieces = {
    ...createReceiptLine(goods, false),
    itemUseUnit: '个',
    itemUseRate: 1,
    orderDetailPurchaseQty: 24,
  };
  expect(openUseQty(inPieces)).toBe(24);
  await saveReceiveOrder({ ...purchaseReceiveSlice.initialState.order, details: [inPieces] }).catch(() => {});
  expect(office.requests.at(-1)!.body).toMatchObject({
    // The day shown until the user chooses another.
    receiveOrderDate: receivedOn({}),
    details: [{ orderDetailPurchaseQty: 24, orderDetailPurchaseUseQty: 24 }],
  });
});

const { initialState: setting } = settingSlice;
const bought = { purchaseOrderFid: 'PO1' };
test.each<[string, object, Partial<typeof setting>, Partial<ReceivedGoods>, boolean, [number, number]]>([
  ['no rule', bought, {}, {}, false, [NO_RECEIPT_LIMIT, NO_RECEIPT_LIMIT]],
  ['not more than ordered', bought, { purchaseReceiveNotReceiveMore: true }, {}, false, [6, NO_RECEIPT_LIMIT]],
  [
    'the same without an order',
    {},
    { purchaseReceiveNotReceiveMore: true },
    {},
    false,
    [NO_RECEIPT_LIMIT, NO_RECEIPT_LIMIT],
  ],
  [
    'only what the centre orders',
    bought,
    { centerpurchaseNotReceiveMore: true },
    {},
    false,
    [NO_RECEIPT_LIMIT, NO_RECEIPT_LIMIT],
  ],
  [
    'the same, and it did',
    { ...bought, fromCenter: true },
    { centerpurchaseNotReceiveMore: true },
    {},
    false,
    [6, NO_RECEIPT_LIMIT],
  ],
  ['the purchase price', {}, { enableLowReceivePrice: true }, {}, false, [NO_RECEIPT_LIMIT, 5]],
  [
    'the same against an order only',
    {},
    { enableLowReceivePriceByPurchase: true },
    {},
    false,
    [NO_RECEIPT_LIMIT, NO_RECEIPT_LIMIT],
  ],
  ['the same against one', bought, { enableLowReceivePriceByPurchase: true }, {}, false, [NO_RECEIPT_LIMIT, 5]],
  ['an exempt category', {}, { enableLowReceivePrice: true }, {}, true, [NO_RECEIPT_LIMIT, NO_RECEIPT_LIMIT]],
  ['the agreed price', {}, { enableLowPriceThanSupplierPrice: true }, {}, false, [NO_RECEIPT_LIMIT, 4]],
  [
    'none agreed',
    {},
    { enableLowPriceThanSupplierPrice: true },
    { storeItemSupplierCost: undefined },
    false,
    [NO_RECEIPT_LIMIT, NO_RECEIPT_LIMIT],
  ],
  [
    'goods that may cost more',
    {},
    { enableLowPriceThanSupplierPrice: true },
    { enableHighPriceThanSupplierPrice: true },
    false,
    [NO_RECEIPT_LIMIT, NO_RECEIPT_LIMIT],
  ],
])('limits: %s', (_, order, rules, own, isExempt, [quantity, price]) => {
  const line = { orderDetailPurchaseQty: 6 };
  expect(receiptLimits(order, line, { ...goods, ...own }, isExempt, { ...setting, ...rules })).toEqual({
    quantity,
    price,
  });
});

test('where not more may come than was ordered, nothing comes of a line that is complete', () => {
  const rules = { ...setting, purchaseReceiveNotReceiveMore: true };
  expect(receiptLimits(bought, { orderDetailPurchaseQty: 0 }, goods, false, rules).quantity).toBe(0);
  expect(receiptLimits(bought, {}, goods, false, rules).quantity).toBe(NO_RECEIPT_LIMIT);
});

test('totals are those of the exact base quantities', () => {
  const line = {
    ...createReceiptLine(goods, false),
    itemPrice: 0.333,
    itemQty: 24,
    itemUseQty: 2,
    itemPresentUseQty: 0.1,
  };
  expect(receiptTotals([line, { ...line, itemPresentUseQty: 0.2 }])).toEqual({
    count: 2,
    amount: 4,
    money: 15.98,
    present: 0.3,
  });
});

test.each<[string, [qty: number, price: number, useQty: number][], number, FreightBasis, number[] | undefined]>([
  [
    'by money',
    [
      [2, 1.5, 1],
      [1, 3, 1],
      [10, 0.6, 1],
    ],
    10,
    'money',
    [2.5, 2.5, 5],
  ],
  [
    'a third each, without the rest',
    [
      [1, 1, 1],
      [1, 1, 1],
      [1, 1, 1],
    ],
    10,
    'money',
    [3.33, 3.33, 3.33],
  ],
  ['rounded up', Array.from({ length: 8 }, () => [1, 1, 1]), 1, 'useQty', Array(8).fill(0.13)],
  [
    'by quantity, also without a price',
    [
      [24, 0, 5],
      [1, 1, 5],
    ],
    4,
    'useQty',
    [2, 2],
  ],
  [
    'by money nothing without a price',
    [
      [24, 0, 5],
      [1, 1, 5],
    ],
    4,
    'money',
    [0, 4],
  ],
  [
    'by base quantity',
    [
      [24, 1, 2],
      [8, 1, 2],
    ],
    4,
    'qty',
    [3, 1],
  ],
  ['nothing to share by', [[0, 1, 0]], 4, 'qty', [0]],
  ['no price at all', [[1, 0, 1]], 4, 'useQty', undefined],
])('freight: %s', (_, lines, amount, basis, shares) => {
  const details = lines.map(([itemQty, itemPrice, itemUseQty]) => ({
    ...createReceiptLine(goods, false),
    itemQty,
    itemPrice,
    itemUseQty,
    freightMoney: 99,
  }));
  expect(shareFreight(details, amount, basis)?.map(({ freightMoney }) => freightMoney)).toEqual(shares);
});

test('lines of one product in two lots or grades stay apart, whatever their numbers', () => {
  const { reducer, actions } = purchaseReceiveSlice;
  const line = (own: Partial<ReceiveOrderLine>) => ({ ...createReceiptLine(goods, false), ...own });
  const first = line({ orderDetailNum: 0, itemLotNumber: 'A' });
  const second = line({ orderDetailNum: 1, itemLotNumber: 'B' });
  const other = line({ orderDetailNum: 0, itemNum: 8 });
  let state = [first, second, other].reduce((now, each) => reducer(now, actions.setOrderItem(each)), {
    order: purchaseReceiveSlice.initialState.order,
  });
  expect(state.order.details).toHaveLength(3);
  state = reducer(state, actions.setOrderItem({ ...other, itemUseQty: 5 }));
  expect(state.order.details.map(({ itemUseQty }) => itemUseQty)).toEqual([0, 0, 5]);
  state = reducer(state, actions.removeOrderItem(other));
  expect(state.order.details.map(({ itemLotNumber }) => itemLotNumber)).toEqual(['A', 'B']);
});

const talk = {
  say: jest.fn(),
  saveAgain: async () => false,
  dropChanges: async () => true,
  replace: async () => false,
};
const sentLines = () =>
  (office.requests.at(-1)!.body as { details: { itemNum: number }[] }).details.map(({ itemNum }) => itemNum);

test('against a purchase order confirmed lines are sent, from a saved receipt all of them', async () => {
  const [one, two] = office.world.goods.filter(({ itemType }) => itemType === 1);
  const details = [one!, two!].map((each, i) => ({
    ...createReceiptLine(each, false),
    itemUseQty: 1,
    itemQty: 1,
    confirmed: !i,
  }));
  const order = {
    ...purchaseReceiveSlice.initialState.order,
    branchNum: 2,
    storehouseNum: 21,
    supplierNum: 101,
    details,
  };
  const press = (kind: typeof savedReceipt, own: Partial<ReceiveOrder>) =>
    saveDocument(
      kind,
      createDocument(purchaseReceiveSlice, 'one', { order: { ...order, ...own } }),
      { audit: false, isAsked: true },
      talk,
    );
  await press(purchasedReceipt, {});
  expect(talk.say).toHaveBeenLastCalledWith('请选择业务员');
  const saved = await press(purchasedReceipt, { operator: '小林' });
  expect(sentLines()).toEqual([one!.itemNum]);
  await press(savedReceipt, { orderFid: saved!.number });
  expect(sentLines()).toEqual([one!.itemNum, two!.itemNum]);
  expect(office.requests.at(-1)!.body).toMatchObject({ splitGoods: true, isAudit: false, orderAuditor: '' });
});

test('goods are asked for as purchased ones, and a caller can replace any of it', async () => {
  await searchGoodsToReceive('苹果', 2, 20, { filterType: undefined, itemDepartment: '生鲜部' }, 'itemBars');
  expect(office.requests.at(-1)!.body).toMatchObject({ offset: 20, orderType: '采购订单', itemDepartment: '生鲜部' });
  expect(office.requests.at(-1)!.body).not.toHaveProperty('filterType');
  signInAs(office, '陈晨', { branchNum: 2, branchProduct: LICENSE_SUPERMARKET });
  await getScannedGoodsToReceive('1', { queryFindItemGrade: false });
  expect(office.requests.at(-1)!.body).toMatchObject({ queryFindItemGrade: true, ignoreItemTypes: '4' });
  await getReceiveOrders(1, 20, { branchNums: '2,11' });
  expect(office.requests.at(-1)).toMatchObject({
    headers: { 'x-branch-nums': '2,11' },
    body: { branchNumStr: '2,11' },
  });
  expect(office.requests.at(-1)!.body).not.toHaveProperty('branchNums');
});

test('account sets with the rule of the centre bind goods to their supplier there only', () => {
  const bound = (bookCode: string, branchRdc: boolean, enablePurchaseHasRelate: boolean) => {
    signInAs(office, '陈晨', { bookCode, branchRdc });
    Object.assign(getSession().setting, { enablePurchaseHasRelate });
    return (['goods', 'usualSearch', 'scanMode', 'usualGoods'] as const).map(
      (range) => !!supplierScope({ supplierNum: 5 }, range).querySupplierNum,
    );
  };
  expect(bound('2054', false, true)).toEqual([false, false, true, true]);
  expect(bound('2054', true, true)).toEqual([true, true, true, true]);
  expect(bound('10001', false, true)).toEqual([true, true, true, true]);
  expect(bound('10001', false, false)).toEqual([false, true, false, true]);
});
