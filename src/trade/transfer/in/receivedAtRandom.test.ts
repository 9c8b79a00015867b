import { isUncounted, withFreeGoods } from '#/documents/ticks';
import { changeLine } from '#/services/documents/changeLine';
import { lineKey } from '#/services/documents/lineKey';
import { product, round, sum } from '#/services/numbers/round';
import type { TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/mergedLines';
import { receiveIn, receiveOut, tickLine, transferExpectation } from '#/trade/transfer/in/receiptLines';
import { receivedProblem } from '#/trade/transfer/in/receivedProblem';
import { splitReceipt, stageReceipt } from '#/trade/transfer/in/splitReceipt';
import { type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';
import { atRandom } from '#test/atRandom';
import { bindPlainSession } from '#test/wire';

/** Goods are sent and received at random. Whatever was sent, and however it is counted, each order books its own goods once. */

type Sent = Pick<ReceivedOrder, 'orderFid' | 'details'>;
type Choose = <Value>(...values: Value[]) => Value;

/** Milk in boxes and bottles, or cheese whose pieces have a weight of their own. Some of it is free. */
function sentLine(pick: Choose, orderDetailNum: number): TransferReceiveLine {
  const isCheese = pick(true, false);
  const [itemUnit, itemUseUnit] = isCheese ? ['公斤', '只'] : ['瓶', pick('箱', '箱', '瓶')];
  const itemUseRate = isCheese ? pick(0.26, 2.5, 3.1) : itemUseUnit === '箱' ? 24 : 1;
  const base = (useQty: number) => (isCheese ? product(useQty, itemUseRate) : round(product(useQty, itemUseRate), 0));
  const itemUseQty = pick(0, 1, 2, 7, isCheese ? 3 : 0.417);
  const itemQty = base(itemUseQty);
  const free = pick(0, 2) || (itemQty ? 0 : 1);
  const presentUnit = pick([itemUseUnit, itemUseRate] as const, [itemUnit, 1] as const);
  return {
    orderDetailNum,
    itemNum: isCheese ? 1 : 2,
    itemCode: '',
    itemName: isCheese ? '奶酪' : '牛奶',
    itemUnit: itemUnit!,
    itemUseUnit: itemUseUnit!,
    itemUseRate,
    itemUseQty,
    itemQty,
    itemPrice: 2,
    itemUsePrice: product(2, itemUseRate),
    itemLotNumber: pick('', 'L1'),
    itemPresentUnit: presentUnit[0],
    itemPresentUseRate: presentUnit[1],
    itemPresentUseQty: free,
    itemPresentQty: product(free, presentUnit[1]),
  };
}

/** Types a quantity into the editor of the line. */
function typed(line: ReceivedLine, useQty: number): ReceivedLine {
  const follows = isUncounted(line) && withFreeGoods(transferExpectation(line));
  const changed = changeLine(line, { useQty }, { kind: 'transferReceipt', ...follows });
  expect(changed.problem ?? receivedProblem(changed.line)).toBeUndefined();
  return { ...changed.line, confirmed: true, isCounted: true };
}

type Count = (line: ReceivedLine, order: ReceivedOrder) => ReceivedLine;
const ticks: Count = (line, order) => tickLine(line, true, order);
const types: Count = (line, order) =>
  line.maxItemUseQty ? typed(line, round(line.maxItemUseQty, 3)) : ticks(line, order);
const corrects: Count = (line, order) => (line.maxItemUseQty ? types(typed(line, 0.1), order) : ticks(line, order));

const receiptOf = (orders: ReceivedOrder[]) =>
  transferConfirmSlice.reducer(undefined, transferConfirmSlice.actions.setState(orders));

/** Returns the sent orders, whose lines say how much of them has arrived. */
const withArrived = (sent: readonly Sent[], arrived: readonly Sent[]): Sent[] =>
  sent.map((order) => {
    const received = arrived.find(({ orderFid }) => orderFid === order.orderFid)?.details;
    const details = order.details.map((line) => {
      const own = received?.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
      return { ...line, outOrderDetailInQty: own?.itemQty, itemInPresentQty: own?.itemPresentQty };
    });
    return { ...order, details };
  });

/** What each order holds of each product and lot: the quantity, the free goods, the pieces of cheese and the money. */
function totals(orders: readonly Sent[]) {
  const found: Record<string, number[]> = {};
  for (const { orderFid, details } of orders)
    for (const line of details) {
      const { itemNum, itemQty, itemPresentQty = 0, itemUseQty, itemPrice } = line;
      const pieces = itemNum === 1 ? itemUseQty : 0;
      const more = [itemQty, itemPresentQty, pieces, product(itemPrice, itemQty)];
      const key = `${orderFid}: ${lineKey(line)}`;
      found[key] = more.map((each, i) => sum([each, found[key]?.[i]]));
    }
  return Object.fromEntries(Object.entries(found).map(([key, each]) => [key, each.map((one) => round(one, 2))]));
}

test.each<[string, 'MO' | 'MI', Count]>([
  ['ticked', 'MO', ticks],
  ['typed', 'MO', types],
  ['corrected', 'MO', corrects],
  ['ticked', 'MI', ticks],
  ['typed', 'MI', types],
  ['corrected', 'MI', corrects],
])('what is %s in a receipt of %s orders is booked once, for its order', (_, series, count) => {
  return atRandom(200, (random) => {
    const pick: Choose = (...values) => random.pick(values);
    bindPlainSession({ setting: { enableAssistUnit: pick(true, false) } });
    const rules = { byHand: pick(true, false), keepsStaged: pick(true, false), isFixed: false };
    const sent = [1, 2, 3].slice(0, pick(1, 2, 3)).map((number) => {
      const { details: _, images, unitType, ...head } = emptyTransferOut;
      const details = [1, 2, 3, 4].slice(0, pick(1, 2, 4)).map((each) => sentLine(pick, each));
      return { ...head, orderFid: `${series}${number}`, orderStateType: 1 as const, details };
    });
    const read = (orders: readonly Sent[]) =>
      receiptOf(
        orders.map(({ details, ...head }, i) =>
          series === 'MO'
            ? receiveOut(head as ReceivedOrder, details, rules)
            : receiveIn(head as ReceivedOrder, details, sent[i]!.details, rules),
        ),
      );
    const counted = (receipt: TransferReceiving, isMeant: () => boolean): TransferReceiving => {
      const [first] = receipt.orders.values();
      const items = receipt.items.map((line) => (line.confirmed || !isMeant() ? line : count(line, first!)));
      return { ...receipt, items };
    };
    // Some goods come first: they are only saved in transfer-in orders, and booked of transfer-out orders.
    const part = counted(read(sent), () => pick(true, false));
    const isSaved = series === 'MI' && rules.keepsStaged;
    const before = series === 'MO' ? splitReceipt(part) : [];
    const left = isSaved ? stageReceipt(part, rules.byHand) : withArrived(sent, before);
    const rest = splitReceipt(counted(read(left), () => true));
    expect(totals([...before, ...rest])).toEqual(totals(sent));
  });
});
