import { workIn } from '#/documents/unfinished';
import { product, sum } from '#/services/numbers/round';
import type { TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import { withOrdersNow } from '#/trade/transfer/in/readReceipt';
import {
  arrivingTransfers,
  packsOf,
  type ReceivingRules,
  receiveIn,
  receiveOut,
  withReceived,
} from '#/trade/transfer/in/receiptLines';
import { type ReceivedLine, type ReceivedOrder, withDeposit } from '#/trade/transfer/in/receivedLine';
import { receivedProblem } from '#/trade/transfer/in/receivedProblem';
import { dividedAmong, receivedTogether } from '#/trade/transfer/in/severalOrders';
import { hasOpenLines, splitReceipt, stageReceipt } from '#/trade/transfer/in/splitReceipt';
import { type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { transferInSlice } from '#/trade/transfer/in/transferIn';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';
import { bindPlainSession } from '#test/wire';

const { tick } = arrivingTransfers;

// Jest builds tables of cases before `beforeEach` runs.
bindPlainSession({});
beforeEach(() => bindPlainSession({}));

const head = (orderFid: string, orderStateType: 1 | 2 | 3 = 1): Omit<ReceivedOrder, 'details'> => {
  const { details, images, unitType, ...fields } = emptyTransferOut;
  return { ...fields, orderFid, orderStateType };
};
const line = (itemQty: number, more: Partial<TransferReceiveLine> = {}): TransferReceiveLine => ({
  orderDetailNum: 1,
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemUseUnit: '箱',
  itemUseRate: 6,
  itemPrice: 2,
  itemUsePrice: 12,
  itemQty,
  itemUseQty: itemQty / (more.itemUseRate ?? 6),
  ...more,
});
const gifts = (itemPresentUseQty: number) => ({
  itemPresentUnit: '箱',
  itemPresentUseRate: 6,
  itemPresentUseQty,
  itemPresentQty: itemPresentUseQty * 6,
});
const rules = (more: Partial<ReceivingRules> = {}): ReceivingRules => ({
  byHand: false,
  keepsStaged: false,
  isFixed: false,
  ...more,
});

test('of a transfer-out order only the rest is received, and nothing counts until it is scanned or weighed', () => {
  const lines = [
    line(10, { outOrderDetailInQty: 4, itemUseRate: 2 }),
    line(6, { outOrderDetailInQty: 6 }),
    line(6, {
      outOrderDetailInQty: 6,
      itemPresentQty: 3,
      itemPresentUseQty: 3,
      itemPresentUnit: '个',
      itemInPresentQty: 1,
    }),
  ];
  const proposed = receiveOut(head('MO1'), lines, rules()).details;
  expect(proposed).toMatchObject([
    { maxItemQty: 6, maxItemUseQty: 3, itemQty: 6, itemUseQty: 3, outOrderDetailInQty: 0, confirmed: false },
    { maxItemQty: 0, itemPresentQty: 2, itemPresentUseQty: 2 },
  ]);
  const byHand = receiveOut(head('MO1'), lines, rules({ byHand: true }));
  // Nobody scans the second line, of which only free goods are to come.
  const begun = [{ itemQty: 0, itemUseQty: 0 }, { itemPresentQty: 2 }];
  expect(byHand.details).toMatchObject(begun);
  const unticked = byHand.details.map((each) => tick(tick(each, true, true), false, true));
  expect(unticked).toMatchObject(begun);
  // Fully received orders are shown unchanged.
  expect(receiveOut(head('MO1', 3), lines, rules()).details).toHaveLength(3);
});

test.each<[Partial<ReceivingRules>, number | undefined, [use: number, base: number, confirmed: boolean]]>([
  [{}, 3, [4, 24, false]],
  [{ keepsStaged: true }, 3, [3, 18, true]],
  [{ keepsStaged: true }, undefined, [0, 0, false]],
  [{ keepsStaged: true, isFixed: true }, 3, [4, 24, false]],
  [{ byHand: true }, 3, [0, 0, false]],
  [{ byHand: true, keepsStaged: true }, 3, [3, 18, true]],
  [{ byHand: true, keepsStaged: true, isFixed: true }, 3, [3, 18, true]],
  [{ byHand: true, keepsStaged: true }, 0, [0, 0, false]],
])('a pending transfer-in line begins, under %j with %p staged, as %j', (given, itemUseStdQty, expected) => {
  const [received] = receiveIn(head('MI1'), [line(24, { itemUseStdQty })], [], rules(given)).details;
  expect([received!.itemUseQty, received!.itemQty, received!.confirmed]).toEqual(expected);
});

test.each([
  [3, 1, 2],
  [3, 4, 0],
  [-3, -1, -2],
  [-3, -4, 0],
])('of %p free goods sent, %p arrived before: %p are left', (itemPresentQty, itemInPresentQty, left) => {
  const free = { itemPresentUnit: '个', itemPresentUseQty: itemPresentQty, itemPresentQty, itemInPresentQty };
  expect(receiveOut(head('MO1'), [line(12, free)], rules()).details).toMatchObject([{ itemPresentQty: left }]);
});

test('a transfer-in line takes what its shipped line still holds, line by line', () => {
  const shipped = [line(12, { outOrderDetailInQty: 6 }), line(18)];
  const lines = [line(12), line(18, { orderDetailNum: 2 }), line(6, { itemNum: 2 })];
  const limits = (state: 1 | 3) =>
    receiveIn(head('MI1', state), lines, shipped, rules()).details.map(({ maxItemQty, maxItemUseQty }) => [
      maxItemQty,
      maxItemUseQty,
    ]);
  expect(limits(1)).toEqual([
    [6, 1],
    [18, 3],
    [6, 1],
  ]);
  expect(limits(3)).toEqual([
    [12, 2],
    [18, 3],
    [6, 1],
  ]);
});

const receiptOf = (...orders: ReceivedOrder[]): TransferReceiving =>
  transferConfirmSlice.reducer(undefined, transferConfirmSlice.actions.setState(orders));
/** Ticks every line and sets these base quantities. */
const count = (receipt: TransferReceiving, ...quantities: number[]): TransferReceiving => ({
  ...receipt,
  items: receipt.items.map((item, i) => ({
    ...item,
    confirmed: true,
    isCounted: true,
    itemQty: quantities[i] ?? item.itemQty,
    itemUseQty: (quantities[i] ?? item.itemQty) / item.itemUseRate,
  })),
});
const sent = (orderFid: string, ...lines: TransferReceiveLine[]) => receiveOut(head(orderFid), lines, rules());

describe('a receipt of several documents', () => {
  const lots = (quantity: number, from: number) =>
    ['L1', 'L2'].map((itemLotNumber, i) => line(quantity + i, { itemLotNumber, orderDetailNum: from + i }));
  const grades = [1, 2].map((itemGradeNum) => line(6, { itemGradeNum, orderDetailNum: 10 + itemGradeNum }));

  test.each<[string, ReceivedOrder[], number[]]>([
    ['goods of two documents', [sent('A', line(6)), sent('B', line(4, { orderDetailNum: 7 }))], [8]],
    ['a red order', [sent('A', line(-6)), sent('B', line(-4))], [-8]],
    ['lots', [sent('A', ...lots(5, 1)), sent('B', ...lots(3, 4))], [7, 2]],
    ['grades', [sent('A', ...grades), sent('B', ...grades)], [9, 12]],
    ['units', [sent('A', line(12), line(5, { itemUseUnit: '个', itemUseRate: 1, orderDetailNum: 2 }))], [6, 3]],
  ])('gives back all that was received: %s', (_, orders, quantities) => {
    const receipt = count(receiptOf(...orders), ...quantities);
    const parts = splitReceipt(receipt).flatMap(({ orderFid, details }) =>
      details.map((part) => ({ ...part, orderFid })),
    );
    expect(sum(parts.map(({ itemQty }) => itemQty))).toBe(sum(quantities));
    for (const part of parts) {
      const own = orders
        .find(({ orderFid }) => orderFid === part.orderFid)!
        .details.find(({ orderDetailNum }) => orderDetailNum === part.orderDetailNum)!;
      expect([part.itemLotNumber, part.itemGradeNum, part.itemUseUnit]).toEqual([
        own.itemLotNumber,
        own.itemGradeNum,
        own.itemUseUnit,
      ]);
      expect(Math.abs(part.itemQty)).toBeLessThanOrEqual(Math.abs(own.itemQty));
      expect(part.itemMoney).toBe(product(part.itemPrice, part.itemQty));
    }
  });

  test('each keeps its own price and unit, unless somebody types a price for all', () => {
    const receipt = count(
      receiptOf(
        sent('A', line(6, { containerQty: 1 })),
        sent('B', line(4, { itemUseRate: 12, itemPrice: 3, otherFee: 5, containerQty: 2 })),
      ),
      8,
    );
    const money = (given: TransferReceiving) =>
      splitReceipt(given).map(({ details: [part] }) => [part!.itemUsePrice, part!.itemMoney, part!.otherFee]);
    // Two of its four have come, with half of its deposit.
    expect(money(receipt)).toEqual([
      [12, 12, undefined],
      [36, 6, 2.5],
    ]);
    expect(splitReceipt(receipt).map(({ details: [part] }) => part!.containerQty)).toEqual([1, 2]);
    const typed = { ...receipt, items: receipt.items.map((item) => ({ ...item, itemPrice: 1 })) };
    expect(money(typed)).toEqual([
      [6, 6, undefined],
      [12, 2, 2.5],
    ]);
  });

  test('what arrives whole costs what was sent, though the price of a typed amount was rounded', () => {
    const typed = line(7000, { itemPrice: 0.1429, itemMoney: 1000 });
    const money = (...received: number[]) =>
      splitReceipt(count(receiptOf(sent('A', typed), sent('B', typed)), ...received)).map(
        ({ details: [part] }) => part!.itemMoney,
      );
    expect([money(), money(10_000)]).toEqual([
      [1000, 1000],
      [1000, 428.7],
    ]);

    // Where users scan, the line begins without a quantity.
    const empty = receiptOf(receiveOut(head('A'), [typed], rules({ byHand: true })));
    const ticked = { ...empty, items: empty.items.map((item) => tick(item, true, true)) };
    expect(splitReceipt(ticked)).toMatchObject([{ details: [{ itemQty: 7000, itemMoney: 1000 }] }]);
  });

  test('goods whose line in the order is closed by now are left out', () => {
    const saved = receivedTogether([{ orderFid: 'A', details: [line(6), line(6, { itemNum: 2 })] }]);
    expect(dividedAmong([sent('A', line(6))], [...saved.values()]).get('A')).toMatchObject([{ itemNum: 1 }]);
  });

  test('the deposit for baskets is booked once, in whatever parts the goods arrive and whoever typed it', () => {
    const deposits = (receipt: TransferReceiving) => splitReceipt(receipt).map(({ details: [part] }) => part!.otherFee);
    const send = (more?: Partial<TransferReceiveLine>) => sent('A', line(60, { otherFee: 50, ...more }));
    expect(deposits(count(receiptOf(send()), 24))).toEqual([20]);
    expect(deposits(count(receiptOf(send({ outOrderDetailInQty: 24 })), 36))).toEqual([30]);
    expect(deposits(count(receiptOf(sent('A', line(-60, { otherFee: -50 }))), -24))).toEqual([-20]);
    // Ten pieces are shown as 0.417 boxes of 24.
    const pieces = line(10, { itemUseRate: 24, itemUseQty: 0.417, otherFee: 50 });
    expect(deposits(count(receiptOf(sent('A', pieces))))).toEqual([50]);
    // Goods that haven't come when it is saved for later bring theirs when they do.
    const pending = (...lines: TransferReceiveLine[]) =>
      receiptOf(receiveIn(head('MI1'), lines, [line(60, { otherFee: 50 })], rules({ keepsStaged: true })));
    const [{ details }] = stageReceipt(pending(line(60, { otherFee: 50 })), false) as [ReceivedOrder];
    expect([details[0]!.otherFee, ...deposits(count(pending(...details), 24))]).toEqual([0, 20]);
    // The first of two orders was saved halfway without the goods.
    const [saved] = pending(...details).orders.values();
    const typed = (otherFee: number) => {
      const both = count(receiptOf(saved!, { ...send(), orderFid: 'B' }), 120);
      return deposits({ ...both, items: both.items.map((item) => withDeposit(item, otherFee)) });
    };
    expect([typed(80), typed(0)]).toEqual([
      [40, 40],
      [0, 0],
    ]);
  });

  test('a corrected weight leaves the number of boxes, in each of them', () => {
    const receipt = receiptOf(sent('A', line(60)), sent('B', line(24, { orderDetailNum: 7 })));
    const split = (itemQty: number, itemUseQty: number) => {
      const weighed = { confirmed: true, itemQty, itemUseQty, itemUseRate: itemQty / itemUseQty };
      const parts = splitReceipt({ ...receipt, items: receipt.items.map((item) => ({ ...item, ...weighed })) });
      return parts.map(({ details: [part] }) => part!);
    };
    expect(split(77, 14)).toMatchObject([
      { itemUseQty: 10, itemQty: 55, itemUseRate: 5.5, itemMoney: 110 },
      { itemUseQty: 4, itemQty: 22, itemUseRate: 5.5, itemMoney: 44 },
    ]);
    // The whole weight is booked, also where the weight of a box is a periodic decimal.
    expect(sum(split(80, 14).map(({ itemQty }) => itemQty))).toBe(80);
  });

  test('is saved for later with every document, and each line says what has arrived of it', () => {
    const orders = [
      sent('A', line(12, gifts(1)), line(6, { itemNum: 2, orderDetailNum: 2, ...gifts(1) })),
      sent('B', line(6, { itemNum: 3, itemUseStdQty: 1, ...gifts(1) })),
    ];
    const receipt = receiptOf(...orders);
    const [first, ...others] = receipt.items;
    const staged = stageReceipt(
      { ...receipt, items: [{ ...first!, confirmed: true, itemQty: 6, itemUseQty: 1 }, ...others] },
      true,
    );
    const kept = staged.map(({ details }) =>
      details.map(({ itemQty, itemPresentQty, itemUseStdQty }) => [itemQty, itemPresentQty, itemUseStdQty]),
    );
    expect(kept).toEqual([
      [
        [6, 6, 1],
        [0, 0, 0],
      ],
      // What was counted before has been taken back.
      [[0, 0, 0]],
    ]);
    expect(hasOpenLines(receipt)).toBe(true);
    expect(hasOpenLines(count(receipt))).toBe(false);
  });

  test('what is saved halfway keeps the remark on goods of which nothing has arrived', () => {
    const receipt = receiptOf({ ...head('MI1'), details: [line(12, { itemMemo: '轻放' }), line(6, { itemNum: 2 })] });
    const [first, second] = receipt.items;
    const staged = stageReceipt({ ...receipt, items: [first!, { ...second!, itemMemo: '未到货' }] }, false);
    expect(staged).toMatchObject([
      {
        details: [
          { itemQty: 0, itemMemo: '轻放' },
          { itemQty: 0, itemMemo: '未到货' },
        ],
      },
    ]);
  });

  test.each([0, 1, 2])(
    'of two free boxes on a line of their own %d have come, also after it was saved halfway',
    (free) => {
      const lines = [line(12), line(0, { orderDetailNum: 2, ...gifts(2) })];
      const read = (saved: TransferReceiveLine[]) =>
        receiptOf(receiveIn(head('MI1'), saved, lines, rules({ byHand: true, keepsStaged: true })));
      const begun = read(lines);
      const items = begun.items.map((item) => {
        const all = arrivingTransfers.count(item, { useQty: 2 }).line;
        return arrivingTransfers.count(all, { presentUseQty: free }).line;
      });
      const [{ details }] = stageReceipt({ ...begun, items }, true) as [ReceivedOrder];
      expect(read(details).items).toMatchObject([{ itemQty: 12, itemPresentQty: free * 6, confirmed: true }]);
    },
  );
});

test('a pending order that nobody has received begins without ticks, and a tick brings all of it', () => {
  const lines = [line(12, gifts(1)), line(0, { itemNum: 2, orderDetailNum: 2, ...gifts(1) })];
  const untouched = lines.map((each) => ({ ...each, itemUseStdQty: 0 }));
  const given = rules({ byHand: true, keepsStaged: true });
  const { items } = receiptOf(receiveIn(head('MI1'), untouched, lines, given));
  expect(items.map(({ confirmed }) => confirmed)).toEqual([false, false]);
  expect(items.map((item) => tick(item, true, true))).toMatchObject([
    { itemQty: 12, itemPresentQty: 6 },
    { itemQty: 0, itemPresentQty: 6 },
  ]);

  // Somebody has corrected another line in the order itself.
  const corrected = line(6, { itemNum: 3, orderDetailNum: 3, itemUseStdQty: 1 });
  const others = receiptOf(receiveIn(head('MI1'), [...untouched, corrected], lines, given)).items.slice(0, 2);
  expect(others.map(({ confirmed }) => confirmed)).toEqual([false, false]);
  expect(others[0]).toMatchObject({ itemQty: 0, itemPresentQty: 0 });
  expect(tick(others[0]!, true, true)).toMatchObject({ itemQty: 12, itemPresentQty: 6 });
});

test('whoever goes on with a receipt keeps their counts, and those of colleagues, as long as the same is to come', () => {
  const goods = (itemNum: number, itemQty: number, more: Partial<TransferReceiveLine> = {}) =>
    line(itemQty, { itemNum, orderDetailNum: itemNum, ...more });
  const pending = (orderFid: string, ...lines: TransferReceiveLine[]) =>
    receiveIn(head(orderFid), lines, [], rules({ byHand: true, keepsStaged: true }));
  const first = [goods(1, 12), goods(2, 12), goods(3, 12)];
  const begun = receiptOf(pending('A', ...first), pending('B', goods(3, 6), goods(4, 6)));
  // The second line was only ticked.
  const counted = count(begun, 12, 0, 18, 6).items.map((item) =>
    item.itemNum === 2 ? tick(begun.items[1]!, true, true) : item,
  );

  const staged = first.map((each) => ({ ...each, itemUseStdQty: 1, itemMemo: '少' }));
  const gone = receiveIn(head('B', 3), [goods(3, 6), goods(4, 6)], [], rules());
  const { receipt, lost } = withOrdersNow({ ...begun, items: counted }, [pending('A', ...staged), gone]);
  expect(receipt.items).toMatchObject([
    { itemNum: 1, itemUseQty: 2, itemQty: 12, confirmed: true, itemMemo: '少' },
    { itemNum: 2, itemUseQty: 1, itemQty: 6, confirmed: true },
    { itemNum: 3, itemUseQty: 1, itemQty: 6, maxItemQty: 12 },
  ]);
  expect(receipt.orderFids).toEqual(['A']);
  expect(lost.map(({ itemNum }) => itemNum)).toEqual([3, 4]);
  expect(splitReceipt(receipt)).toMatchObject([{ orderFid: 'A', details: [{ itemQty: 12 }, {}, {}] }]);
});

test.each<Partial<ReceivingRules>>([{}, { byHand: true }, { keepsStaged: true }])(
  'a tick brings what was sent, and leaves what was counted, be it nothing: %j',
  (given) => {
    const free = { itemPresentUnit: '个', itemPresentUseQty: 2, itemPresentQty: 2 };
    const sentLines = [1, 2, 3].map((itemNum) => line(24, { itemNum, ...free }));
    const order = receiveIn(head('MI1'), [...sentLines, line(0, { itemNum: 4, ...free })], [], rules(given));
    const [untouched, ...others] = receiptOf(order).items;
    const onlyFree = others.pop()!;
    const counted = others.map((item, i) => ({
      ...item,
      ...line(i * 6),
      itemPresentUseQty: 0,
      itemPresentQty: 0,
      isCounted: true,
    }));
    const ticked = [untouched!, ...counted, onlyFree].map((item) => tick(item, true, order.beginsEmpty));
    expect(ticked).toMatchObject([
      { confirmed: true, itemUseQty: 4, itemQty: 24, itemPresentQty: 2 },
      { confirmed: true, itemUseQty: 0, itemQty: 0, itemPresentQty: 0 },
      { confirmed: true, itemUseQty: 1, itemQty: 6, itemPresentQty: 0 },
      { confirmed: true, itemQty: 0, itemPresentQty: 2 },
    ]);
  },
);

test.each<Partial<ReceivingRules>>([{}, { byHand: true }])(
  'goods are ticked together with free ones that stand on a line of their own: %j',
  (given) => {
    const lines = [line(0, gifts(1)), line(24, { orderDetailNum: 2 })];
    const [out, into] = [
      receiveOut(head('MO1'), lines, rules(given)),
      receiveIn(head('MI1'), lines, lines, rules(given)),
    ];
    const ticked = [out, into].flatMap((order) =>
      receiptOf(order).items.map((item) => tick(item, true, order.beginsEmpty)),
    );
    const all = { itemQty: 24, itemPresentQty: 6 };
    expect(ticked).toMatchObject([all, all]);
  },
);

test('goods of a red order can be scanned and typed, too, and count down', () => {
  const [begun] = receiveOut(head('MO1'), [line(-18)], rules({ byHand: true })).details;
  const scanned = arrivingTransfers.scan(begun!);
  expect(scanned).toMatchObject({ line: { itemUseQty: -1, itemQty: -6, confirmed: true } });
  const typed = (useQty: number) => arrivingTransfers.count(scanned.line, { useQty });
  expect([scanned.problem, typed(-3).problem, receivedProblem(typed(-3).line)]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  expect(receivedProblem(typed(1).line)).toBe('配送数量不可以大于0');
});

test('a tick that was taken back leaves what was scanned, and nothing where nothing was', () => {
  const untouched = { ...line(0), maxItemUseQty: 5 };
  const backAndForth = (start: typeof untouched) =>
    [true, false].reduce<ReceivedLine>((now, confirmed) => tick(now, confirmed, true), start);
  expect(backAndForth(untouched)).toMatchObject({ itemUseQty: 0, itemQty: 0, confirmed: false });
  expect(backAndForth({ ...untouched, ...line(12) })).toMatchObject({ itemUseQty: 2, itemQty: 12 });
});

test('a remark or a 0 that was typed is missed as well, and what was only opened is not', () => {
  const receipt = receiptOf(sent('A', line(12)));
  const missed = (change: Partial<ReceivedLine>) =>
    !!workIn(transferConfirmSlice, { ...receipt, items: receipt.items.map((item) => ({ ...item, ...change })) });
  expect([{}, { itemMemo: '没有到货' }, { itemQty: 0, itemUseQty: 0 }, { isCounted: true }].map(missed)).toEqual([
    false,
    true,
    true,
    true,
  ]);
});

test('goods that were ticked off without any of them are still asked about', () => {
  const receipt = receiptOf(sent('A', line(12)));
  const items = receipt.items.map((item) => ({ ...item, confirmed: true, itemQty: 0, itemUseQty: 0 }));
  expect(hasOpenLines({ ...receipt, items })).toBe(true);
});

test('what was left of a receipt that was saved halfway can be received later', () => {
  const [left] = receiveIn(
    head('MI1'),
    [line(0, gifts(0))],
    [line(24, { outOrderDetailInQty: 6, ...gifts(1) })],
    rules({ isFixed: true }),
  ).details;
  expect(left).toMatchObject({ itemUseQty: 3, itemQty: 18, maxItemUseQty: 3, itemPresentQty: 6 });
});

describe('of weighed goods that were saved halfway with a wrong number of pieces', () => {
  const weighed = (itemUseQty: number, itemQty: number, more: Partial<TransferReceiveLine> = {}) =>
    line(itemQty, { itemUseQty, itemUseRate: itemQty / itemUseQty, ...more });
  const sentPieces = weighed(4, 10);
  const opened = (orderFid: string, saved: TransferReceiveLine, given: Partial<ReceivingRules>, arrived = 0) =>
    receiveIn(head(orderFid), [saved], [{ ...sentPieces, outOrderDetailInQty: arrived }], rules(given));

  test.each([
    ['as many as were sent', 0, weighed(2, 9), [4, 9]],
    ['the rest that is lighter than the first part', 6, weighed(2, 4), [2, 3.9]],
  ])('%s can be received', (_, arrived, saved, [itemUseQty, itemQty]) => {
    const receipt = receiptOf(opened('A', { ...saved, itemUseStdQty: 2 }, { keepsStaged: true }, arrived));
    expect(receipt.items).toMatchObject([{ itemUseQty: 2, itemQty: saved.itemQty, confirmed: true }]);
    const corrected = { ...receipt.items[0]!, ...weighed(itemUseQty!, itemQty!) };
    expect(receivedProblem(corrected)).toBeUndefined();
    expect(splitReceipt({ ...receipt, items: [corrected] })).toMatchObject([{ details: [{ itemUseQty, itemQty }] }]);
  });

  test('two of four can be received after two heavy ones', () => {
    const pieces = { ...sentPieces, itemAssistUnit: sentPieces.itemUseUnit, outOrderDetailInQty: 6 };
    bindPlainSession({ setting: { enableAssistUnit: true } });
    const orders = ['A', 'B'].map((orderFid) => receiveOut(head(orderFid), [pieces], rules({})));
    const [one, both] = [orders.slice(1), orders].map((opened) => receiptOf(...opened).items[0]!);
    const typed = (item: ReceivedLine, useQty: number) => arrivingTransfers.count(item, { useQty }).line;
    expect([typed(one!, 1), typed(one!, 2), typed(both!, 4)]).toMatchObject([
      { itemUseQty: 1, itemQty: 2.5 },
      { itemUseQty: 2, itemQty: 4 },
      { itemUseQty: 4, itemQty: 8 },
    ]);
    const problems = [typed(one!, 2), typed(both!, 4), typed(one!, 3)].map(receivedProblem);
    expect(problems).toEqual([undefined, undefined, '不可以超过配送数量1.6箱']);
  });

  test.each([
    ['weight', weighed(4, 9), { itemUseQty: 4, itemQty: 9 }],
    ['number of free ones', { ...sentPieces, ...gifts(1) }, { itemQty: 10, itemPresentUseQty: 1 }],
    ['remark, which is no count', { ...sentPieces, itemMemo: '破损' }, { itemQty: 0, confirmed: false }],
  ])('a receipt that nobody has begun takes over their corrected %s', (_, corrected, expected) => {
    const saved = withReceived(corrected, sentPieces, { keepsStaged: true });
    expect(opened('A', saved, { keepsStaged: true }).details).toMatchObject([expected]);
  });

  test('a corrected weight is shared among the documents by pieces, and all of it is booked', () => {
    const orders = [weighed(4, 8), weighed(4, 9.5)].map((saved, i) =>
      opened(`${i}`, { ...saved, itemUseStdQty: 4 }, { keepsStaged: true }),
    );
    const receipt = receiptOf(...orders);
    expect(receipt.items).toMatchObject([{ maxItemUseQty: 8, maxItemQty: 20 }]);
    const parts = (item: ReceivedLine) =>
      splitReceipt({ ...receipt, items: [item] }).map(({ details: [part] }) => part!.itemQty);
    expect(sum(parts(receipt.items[0]!))).toBe(17.5);
    expect(parts({ ...receipt.items[0]!, ...weighed(8, 18) })).toEqual([9, 9]);
  });

  test('a tick brings the pieces with the weight that was sent', () => {
    const order = opened('A', { ...weighed(2, 9), itemUseStdQty: 0 }, { keepsStaged: true });
    const ticked = tick(receiptOf(order).items[0]!, true, order.beginsEmpty);
    expect(ticked).toMatchObject({ itemUseQty: 4, itemQty: 10, itemUseRate: 2.5, itemUsePrice: 5 });
  });
});

test.each([{}, { byHand: true }])(
  'pieces that weigh differently keep their number and weight together: %j',
  (given) => {
    const lines = [line(12.5, { itemUseRate: 2.5 }), line(15.5, { itemUseRate: 3.1 })];
    const orders = lines.map((each, i) => receiveOut(head(`${i}`), [each], rules(given)));
    const receipt = receiptOf(...orders);
    const items = receipt.items.map((item) => tick(item, true, orders[0]!.beginsEmpty));
    expect(items).toMatchObject([{ itemUseQty: 10, itemQty: 28 }]);
    expect(splitReceipt({ ...receipt, items })).toMatchObject([
      { details: [{ itemUseQty: 5, itemQty: 12.5 }] },
      { details: [{ itemUseQty: 5, itemQty: 15.5 }] },
    ]);
  },
);

test.each([
  ['as many as were sent', 2, [6, 6]],
  ['more than were sent', 3, [6, 12]],
])('free goods are received %s', (_, received, shares) => {
  const receipt = receiptOf(...['A', 'B'].map((orderFid) => sent(orderFid, line(12, gifts(1)))));
  const item = { ...receipt.items[0]!, ...gifts(received), confirmed: true };
  expect(receivedProblem(item)).toBeUndefined();
  const split = splitReceipt({ ...receipt, items: [item] });
  expect(split.map(({ details }) => details[0]!.itemPresentQty)).toEqual(shares);
});

test.each([
  [2.5, 2.5, undefined],
  [2.5, 2.6, '不可以超过配送数量2.5箱'],
  // A third of a box, left unchanged.
  [1 / 3, 1 / 3, undefined],
  [-3, 1, '配送数量不可以大于0'],
  [3, -1, '配送数量不可以小于0'],
  [-3, -2, undefined],
  [undefined, 99, undefined],
])('of %p sent, %p received: %p', (maxItemUseQty, itemUseQty, problem) => {
  expect(receivedProblem({ ...line(0), maxItemUseQty, itemUseQty })).toBe(problem);
});

test.each([
  ['is corrected to nothing leaves it', line(6), line(0), []],
  ['is still to come stays with its remark', line(0), line(0, { itemMemo: '未到货' }), [{ itemMemo: '未到货' }]],
  ['brought only free ones stays', line(6), line(0, gifts(2)), [{ itemPresentUseQty: 2 }]],
  ['was only weighed stays', line(6), line(6, { itemUseQty: 0 }), [{ itemQty: 6 }]],
])('of a transfer-in order, goods whose line %s', (_, before, changed, left) => {
  const { reducer, actions } = transferInSlice;
  const opened = reducer(undefined, actions.setItems([before]));
  expect(reducer(opened, actions.setItem(changed)).order.details).toMatchObject(left);
});

test('packs and single units are told apart by the rates of both, and a kilogram is no unit', () => {
  const packed = { itemPurchaseRate: 12, itemTransferRate: 1 };
  expect(packsOf([line(30, { ...packed, itemUseQty: 30 }), line(5, { itemUseQty: 5, itemTransferRate: 1 })])).toEqual({
    wholeNumber: 2,
    zeroNumber: 11,
  });
  const inBaskets = { itemUseRate: 10, itemPurchaseRate: 10, itemTransferRate: 10 };
  expect(packsOf([line(7.3, inBaskets), line(20, inBaskets)])).toEqual({ wholeNumber: 2, zeroNumber: 1 });
});

test('free pieces keep the weight that was sent, whatever the others weigh', () => {
  bindPlainSession({ setting: { enableAssistUnit: true } });
  const free = { itemPresentUnit: '只', itemPresentUseRate: 2.5, itemPresentUseQty: 2, itemPresentQty: 5 };
  const cheese = line(10, { itemUnit: '公斤', itemUseUnit: '只', itemAssistUnit: '只', itemUseRate: 2.5, ...free });
  const receipt = receiptOf(sent('MO1', cheese));
  const items = receipt.items.map((item) => arrivingTransfers.count(item, { qty: 9.6 }).line);
  const weighed = { itemUseQty: 4, itemQty: 9.6, itemPresentUseQty: 2, itemPresentUseRate: 2.5, itemPresentQty: 5 };
  expect([items, splitReceipt({ ...receipt, items })]).toMatchObject([[weighed], [{ details: [weighed] }]]);
});
