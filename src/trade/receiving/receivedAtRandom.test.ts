import type { Countable } from '#/documents/takenUpAgain';
import { beginEdit, editsOf } from '#/services/documents/lineEdit';
import { lineKey } from '#/services/documents/lineKey';
import { rateOf } from '#/services/goods/units';
import { product, round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { PurchaseOrder } from '#/trade/purchase/order/purchaseOrder';
import { arrivingPurchases, receiptOf } from '#/trade/purchase/receipt/receiptLines';
import { arrivingDeliveries, openedLine } from '#/trade/purchase/supplierDelivery/deliveryLines';
import type { ArrivingGoods } from '#/trade/receiving/arrivingGoods';
import type { TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import { withSaved } from '#/trade/transfer/in/readReceipt';
import { arrivingTransfers, receiveIn, receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import type { ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { receivedProblem } from '#/trade/transfer/in/receivedProblem';
import { splitReceipt, stageReceipt } from '#/trade/transfer/in/splitReceipt';
import { type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';
import { atRandom, type Random } from '#test/atRandom';
import { bindPlainSession } from '#test/wire';

/** Goods are sent or taken back at random, and received in two parts. Whatever was sent, and however it is counted, it is booked once. */

/** Milk in boxes and bottles, or cheese whose pieces have a weight of their own. Some of it is free. */
function sentLine({ pick }: Random, orderDetailNum: number, sign: number): TransferReceiveLine {
  const isCheese = pick([true, false]);
  const [itemUnit, itemUseUnit] = isCheese ? ['公斤', '只'] : ['瓶', pick(['箱', '箱', '瓶'])];
  const itemUseRate = isCheese ? pick([0.26, 2.5, 3.1]) : itemUseUnit === '箱' ? 24 : 1;
  const base = (useQty: number) => (isCheese ? product(useQty, itemUseRate) : round(product(useQty, itemUseRate), 0));
  const itemUseQty = sign * pick([0, 1, 2, 7, itemUseUnit === '箱' ? 0.417 : 3]);
  const itemQty = base(itemUseQty);
  const free = sign * (pick([0, 2]) || (itemQty ? 0 : 1));
  const [itemPresentUnit, itemPresentUseRate] = pick([[itemUseUnit, itemUseRate] as const, [itemUnit, 1] as const]);
  return {
    orderDetailNum,
    itemNum: isCheese ? 1 : 2,
    itemCode: '',
    itemName: isCheese ? '奶酪' : '牛奶',
    itemUnit: itemUnit!,
    itemUseUnit: itemUseUnit!,
    itemAssistUnit: isCheese ? itemUseUnit : undefined,
    itemUseRate,
    itemUseQty,
    itemQty,
    itemPrice: 2,
    itemUsePrice: product(2, itemUseRate),
    itemLotNumber: pick(['', 'L1']),
    itemPresentUnit,
    itemPresentUseRate,
    itemPresentUseQty: free,
    itemPresentQty: product(free, itemPresentUseRate),
  };
}

type Count = <Line extends Countable>(goods: ArrivingGoods<Line>, line: Line, beginsEmpty?: boolean) => Line;

/** Counts a line in one of the ways of the screens, until `share` of what is still to come is there. */
const counts =
  ({ pick }: Random, share: number): Count =>
  (goods, opened, beginsEmpty) => {
    const { useQty, unit } = goods.expected(opened);
    const sign = useQty < 0 ? -1 : 1;
    const wanted = share < 1 ? Math.trunc(useQty * share) : round(useQty, 3);
    const typed = (line: typeof opened, quantity: number) => {
      const counted = goods.count(line, { useQty: quantity });
      expect(counted.problem).toBeUndefined();
      return counted.line;
    };
    const rate = unit?.value ?? rateOf(opened);
    const weight = round(product(share < 1 ? wanted : useQty, rate), 4);
    const half = round((weight - (opened.isCounted ? opened.itemQty : 0)) / 2, 4);
    const scanned = (line: typeof opened, times: number): typeof opened =>
      times >= 1 ? scanned(goods.scan(line).line, times - 1) : line;
    /** Types and weighs in the editor of the line. */
    const edited = (type: (edits: ReturnType<typeof editsOf<typeof opened>>) => void) => {
      let edit = beginEdit(opened, goods.subject, { isExpected: opened.isCounted === false });
      type(
        editsOf(goods.subject, getSession().setting, (step) => {
          edit = step(edit);
        }),
      );
      return goods.tick({ ...edit.working, isCounted: true }, true, beginsEmpty);
    };
    const ticked = (line: typeof opened) => goods.tick(line, true, beginsEmpty);
    const ways = [
      () => ticked(opened),
      () => ticked(goods.tick(ticked(opened), false, beginsEmpty)),
      () => typed(opened, wanted),
      () => typed(typed(opened, sign * 0.1), wanted),
      () => typed(typed(opened, 0), wanted),
      () => typed(scanned(opened, 1), wanted),
      () => typed(scanned(ticked(opened), sign * wanted), wanted),
      () => edited(({ change }) => [sign, 0, wanted].map(change.useQty)),
    ];
    const weighs = [
      () => edited(({ change }) => [change.useQty(wanted), change.qty(weight)]),
      () => edited(({ change }) => [change.qty(weight), change.useQty(wanted)]),
      () => edited(({ change, weigh, addUp }) => [weigh(half), addUp(), weigh(half), addUp(), change.useQty(wanted)]),
    ];
    if (!useQty) return pick([ticked, (line: typeof opened) => scanned(line, 1)])(opened);
    if (share < 1 && !wanted) return opened;
    const possible = [...ways, ...weighs];
    return pick(share < 1 || opened.isCounted ? possible.slice(2) : possible)();
  };

type Booked = Pick<ReceivedOrder, 'orderFid' | 'details'>;

/** What each order holds of each product and lot: quantity, free goods, pieces of cheese, money, deposit for baskets. */
function totals(orders: readonly Booked[]) {
  const found: Record<string, number[]> = {};
  for (const { orderFid, details } of orders)
    for (const line of details) {
      const { itemNum, itemQty, itemPresentQty = 0, itemUseQty, itemPrice, otherFee = 0 } = line;
      const pieces = itemNum === 1 ? itemUseQty : 0;
      // The deposit of each part is rounded to a cent, so only whole yuan are compared.
      const more = [itemQty, itemPresentQty, pieces, product(itemPrice, itemQty), otherFee / 100];
      const key = `${orderFid}: ${lineKey(line)}`;
      found[key] = more.map((each, i) => sum([each, found[key]?.[i]]));
    }
  return Object.fromEntries(Object.entries(found).map(([key, each]) => [key, each.map((one) => round(one, 2) + 0)]));
}

/** Receives what was sent: first a part of it as `first` counts it, then the rest. Returns what is booked. */
type Receive = (sent: readonly Booked[], random: Random, first: Count, rest: Count) => Booked[];

const { details: _, images, unitType, ...head } = emptyTransferOut;

const transfers =
  (isIn: boolean): Receive =>
  (sent, { pick }, first, rest) => {
    const rules = { byHand: pick([true, false]), keepsStaged: pick([true, false]), isFixed: false };
    const read = (orders: readonly Booked[]): TransferReceiving => {
      const read = orders.map(({ orderFid, details }, i) => {
        const order = { ...head, orderFid, orderStateType: 1 as const };
        return isIn ? receiveIn(order, details, sent[i]!.details, rules) : receiveOut(order, details, rules);
      });
      return transferConfirmSlice.reducer(undefined, transferConfirmSlice.actions.setState(read));
    };
    const counted = (receipt: TransferReceiving, isMeant: () => boolean, count: Count): TransferReceiving => {
      const [order] = receipt.orders.values();
      const items = receipt.items.map((line) =>
        isMeant() ? count(arrivingTransfers, line, order?.beginsEmpty) : line,
      );
      expect(items.map(receivedProblem).filter(Boolean)).toEqual([]);
      return { ...receipt, items };
    };
    // Transfer-in orders are only saved at first, and transfer-out orders are booked.
    const part = counted(read(sent), () => pick([true, false]), first);
    const before = isIn ? [] : splitReceipt(part);
    const staged = isIn && rules.keepsStaged && stageReceipt(part, rules.byHand);
    const left = staged || (!isIn && pick([true, false]) ? withSavedFor : withArrived)(sent, before);
    return [...before, ...splitReceipt(counted(read(left), () => true, rest))];
  };

/** Returns the sent orders, whose lines say how much of them has arrived. */
const withArrived = (sent: readonly Booked[], arrived: readonly Booked[]): Booked[] =>
  sent.map((order) => {
    const received = arrived.find(({ orderFid }) => orderFid === order.orderFid)?.details;
    const details = order.details.map((line) => {
      const own = received?.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
      return { ...line, outOrderDetailInQty: own?.itemQty, itemInPresentQty: own?.itemPresentQty };
    });
    return { ...order, details };
  });

/** Returns the sent orders, of which some goods were saved without an audit. */
const withSavedFor = (sent: readonly Booked[], saved: readonly Booked[]): Booked[] =>
  sent.map((order) => {
    const own = saved.find(({ orderFid }) => orderFid === order.orderFid)?.details ?? [];
    const held = own.map(({ maxItemUseQty, maxPresentQty, sentRate, isCounted, ...line }) => line);
    const open = receiveOut({ ...head, orderFid: order.orderFid }, order.details, receivingRules());
    return { ...order, details: held.length ? withSaved(order.details, open, held) : order.details };
  });

const purchases: Receive = ([order], { pick }, first, rest) => {
  const { orderFid, details } = order!;
  const beginsEmpty = pick([true, false]);
  const receive = (ordered: typeof details, isMeant: () => boolean, count: Count) =>
    receiptOf({ orderFid, details: ordered } as unknown as PurchaseOrder, '', beginsEmpty).details.flatMap((line) => {
      const counted = isMeant() ? count(arrivingPurchases, line, beginsEmpty) : line;
      return counted.confirmed ? counted : [];
    });
  const before = receive(details, () => pick([true, false]), first);
  const left = details.map((line) => {
    const own = before.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
    return { ...line, recievedAmount: own?.itemQty, itemPresentAmount: own?.itemPresentQty };
  });
  const booked = [...before, ...receive(left, () => true, rest)];
  // A purchase names its lots when the goods arrive.
  return [{ orderFid, details: booked.map((line) => ({ ...line, itemLotNumber: lotOf(details, line) })) }];
};
const lotOf = (lines: readonly TransferReceiveLine[], { orderDetailNum }: TransferReceiveLine) =>
  lines.find((line) => line.orderDetailNum === orderDetailNum)?.itemLotNumber;

/** A direct delivery is received at once. */
const deliveries: Receive = ([order], { pick }, _, all) => {
  const scans = pick([true, false]);
  const lines = order!.details.map((line) => openedLine(line, scans ? 'scan' : 'tick'));
  return [{ ...order!, details: lines.map((line) => all(arrivingDeliveries, line, scans)) }];
};

test.each<[string, number, Receive]>([
  ['transfer-out orders', 3, transfers(false)],
  ['transfer-in orders', 3, transfers(true)],
  ['a purchase order', 1, purchases],
  ['a direct delivery', 1, deliveries],
])('goods of %s are booked once, however they are counted', (_, most, receive) =>
  atRandom(300, (random) => {
    const { pick, between } = random;
    bindPlainSession({ setting: { enableAssistUnit: pick([true, false]) } });
    // A purchase takes nothing back, and has no baskets.
    const [sign, deposit] = receive === purchases ? [1, 0] : [pick([1, 1, -1]), 4];
    const send = (number: number): TransferReceiveLine => {
      const line = sentLine(random, number, sign);
      return { ...line, otherFee: round(product(line.itemUseQty, deposit), 2) };
    };
    const sent = Array.from({ length: between(1, most) }, (__, i) => ({
      orderFid: `${i + 1}`,
      details: Array.from({ length: pick([1, 2, 4]) }, (___, number) => send(number + 1)),
    }));
    const booked = receive(sent, random, counts(random, pick([0.5, 1])), counts(random, 1));
    expect(totals(booked)).toEqual(totals(sent));
  }),
);

const FIGURES = ['itemUseQty', 'itemQty', 'itemMoney', 'itemPresentUseQty', 'itemPresentQty'] as const;

/** Begins to receive a line, with or without its quantity, and counts it. */
type Begin = (line: TransferReceiveLine, byHand: boolean, count: Count) => Countable;

test.each<[string, Begin]>([
  [
    'a transfer',
    (line, byHand, count) => {
      const rules = { byHand, keepsStaged: false, isFixed: false };
      return count(arrivingTransfers, receiveOut({ ...head, orderFid: '1' }, [line], rules).details[0]!, byHand);
    },
  ],
  [
    'a purchase order',
    (line, byHand, count) => {
      const order = { details: [line] } as unknown as PurchaseOrder;
      return count(arrivingPurchases, receiptOf(order, '', byHand).details[0]!, byHand);
    },
  ],
  [
    'a direct delivery',
    (line, byHand, count) => count(arrivingDeliveries, openedLine(line, byHand ? 'scan' : 'tick'), byHand),
  ],
])('half of the goods of %s are the same in a list as by scan, however they are counted', (_, begin) =>
  atRandom(300, (random) => {
    const { pick } = random;
    bindPlainSession({ setting: { enableAssistUnit: pick([true, false]) } });
    const sent = sentLine(random, 1, 1);
    if (sent.itemUseQty < 2) return;
    // Half a box of the free goods may have come before.
    const arrived = pick([0, 0.25]) * sent.itemPresentQty!;
    const line = { ...sent, itemInPresentQty: arrived, itemPresentAmount: arrived };
    const counted = [true, false].map((byHand) => {
      const half = begin(line, byHand, counts(random, 0.5));
      return [half.itemPresentUnit, ...FIGURES.map((figure) => round(half[figure] ?? 0, 4))];
    });
    expect(counted[0]).toEqual(counted[1]);
  }),
);
