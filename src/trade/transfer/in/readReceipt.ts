import { markOf } from '#/documents/attempt';
import { type LeftWork, withCounts } from '#/documents/takenUpAgain';
import { isMissing } from '#/documents/takeOnce';
import { keyWithUnit } from '#/services/documents/lineKey';
import { pick } from '#/services/http/pick';
import { sum } from '#/services/numbers/round';
import {
  getTransferInDetails,
  getTransferInOrder,
  getTransferInOrders,
  getTransferOutDetails,
  isGenerated,
  isTransferIn,
  type TransferInOrder,
  type TransferReceiveLine,
} from '#/trade/transfer/in/chainTransferService';
import {
  linesAsBegun,
  mergeForReceiving,
  type ReceivedLine,
  type ReceivedOrder,
  shareOut,
} from '#/trade/transfer/in/mergedLines';
import { receiveIn, receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import { type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

export type WaitingOrder = Omit<ReceivedOrder, 'details'>;

const isOpen = ({ orderStateType }: WaitingOrder): boolean => orderStateType !== 3;

/**
 * Finds transfer-in orders that were received for these transfer-out orders, and saved without an audit. Those that the
 * back office has made by itself don't count: they say nothing about what has arrived. Empty when the list can't be
 * read.
 */
async function findSaved(orders: readonly WaitingOrder[]): Promise<TransferInOrder[]> {
  const open = orders.filter(isOpen);
  const [first] = open;
  if (!first || isTransferIn(first.orderFid)) return [];
  const { branchNum, outBranchNum } = first;
  const filter = { branchNum, outBranchNums: String(outBranchNum), orderState: 1, filterRedOrder: true };
  const pending = await getTransferInOrders(1, 100, filter).catch(() => []);
  return pending.filter((saved) => !isGenerated(saved) && open.some(({ orderFid }) => orderFid === saved.outOrderFid));
}

/** The lines of a transfer-out order, with what was saved of them as received. */
function withSaved(lines: TransferReceiveLine[], order: ReceivedOrder, saved: TransferReceiveLine[]) {
  const { itemOrderMap } = mergeForReceiving([order]);
  const { items } = mergeForReceiving([{ ...order, details: saved }]);
  const shares = items.flatMap((line) => shareOut(line, itemOrderMap.get(keyWithUnit(line)) ?? []));
  return lines.map((line) => {
    const share = shares.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
    return {
      ...line,
      outOrderDetailInQty: sum([line.outOrderDetailInQty, share?.itemQty]),
      itemInPresentQty: sum([line.itemInPresentQty, share?.itemPresentQty]),
    };
  });
}

/** A transfer-out order with what can still be received of it. */
async function readOut(
  order: WaitingOrder,
  isAlone: boolean,
  finding: Promise<TransferInOrder[]>,
): Promise<ReceivedOrder> {
  const rules = receivingRules();
  const { orderFid } = order;
  const readSaved = async () => {
    const numbers = (await finding).filter((saved) => saved.outOrderFid === orderFid).map((saved) => saved.orderFid);
    return numbers.length ? getTransferInDetails(numbers.join(',')) : [];
  };
  const alone = isAlone ? { filterInPresentQty: true, queryPalletNumber: true } : {};
  const [lines, saved] = await Promise.all([
    getTransferOutDetails(orderFid, { queryValidQty: true, queryBoxCode: true, ...alone }),
    readSaved(),
  ]);
  let received = receiveOut(order, lines, rules);
  if (saved.length) received = receiveOut({ ...order, orderStateType: 2 }, withSaved(lines, received, saved), rules);
  // All of it may have been received since the list was loaded.
  return received.details.length ? received : receiveOut({ ...order, orderStateType: 3 }, lines, rules);
}

/** A transfer-in order with what can still be received of it. */
async function readIn(order: WaitingOrder): Promise<ReceivedOrder> {
  const { orderFid, outOrderFid } = order;
  const [{ orderState }, lines, shipped] = await Promise.all([
    getTransferInOrder(orderFid),
    getTransferInDetails(orderFid),
    outOrderFid ? getTransferOutDetails(outOrderFid, { queryPalletNumber: true }) : [],
  ]);
  // A colleague may have received it since the list was loaded.
  return receiveIn({ ...order, orderStateType: orderState === 1 ? 1 : 3 }, lines, shipped, receivingRules());
}

/** Orders of one sending branch with what can still be received of them, and what was saved of them before. */
async function readOrders(waiting: readonly WaitingOrder[]) {
  const isAlone = waiting.length === 1;
  const finding = findSaved(waiting);
  const read = (order: WaitingOrder): Promise<ReceivedOrder> =>
    (isTransferIn(order.orderFid) ? readIn(order) : readOut(order, isAlone, finding)).catch((error) => {
      // One that was deleted doesn't keep the others from being received.
      if (isAlone || !isMissing(error)) throw error;
      return { ...order, orderStateType: 3, details: [] };
    });
  return { orders: await Promise.all(waiting.map(read)), saved: await finding };
}

/** Makes a receipt of those that can still be received. Where there are none, the others are looked at. */
function receiptOf(orders: ReceivedOrder[]): TransferReceiving {
  const { reducer, actions, initialState } = transferConfirmSlice;
  const open = orders.filter(isOpen);
  return reducer(initialState, actions.setState(open.length ? open : orders));
}

/** Reads documents of one sending branch as the receipt that they become. */
export async function readReceipt(waiting: readonly WaitingOrder[]) {
  const { orders, saved } = await readOrders(waiting);
  return { receipt: receiptOf(orders), saved, isDone: !orders.some(isOpen) };
}

const MEANING = {
  expected: ['maxItemQty', 'maxPresentQty', 'outOrderDetailInQty', 'itemUseRate'],
  count: [
    'confirmed',
    'isCounted',
    'itemUseQty',
    'itemQty',
    'itemMoney',
    'itemPresentUnit',
    'itemPresentUseRate',
    'itemPresentUseQty',
    'itemPresentQty',
  ],
} as const;

/** The receipt as others have left its orders, with what was counted and typed here. `lost` are counts that no longer hold. */
export function withOrdersNow(held: TransferReceiving, orders: ReceivedOrder[]) {
  const receipt = receiptOf(orders);
  const { lines: items, lost } = withCounts<ReceivedLine>(
    {
      begun: linesAsBegun(held.orders),
      held: new Map(held.items.map((line) => [keyWithUnit(line), line])),
      now: linesAsBegun(receipt.orders),
    },
    MEANING,
  );
  return { receipt: { ...receipt, items, attempt: held.attempt }, lost };
}

/** What others have left to receive of the orders, and have counted of them. */
export const leftByOthers = ({ orders }: TransferReceiving): string[] =>
  [...linesAsBegun(orders).values()].map((line) =>
    markOf([keyWithUnit(line), pick(line, [...MEANING.expected, ...MEANING.count, 'itemMemo'])]),
  );

/** The receipt as others have left its orders. */
export async function readReceiptNow(held: TransferReceiving): Promise<LeftWork<TransferReceiving>> {
  const { orders } = await readOrders([...held.orders.values()]);
  const { receipt, lost } = withOrdersNow(held, orders);
  const closed = orders.filter((order) => !isOpen(order)).map(({ orderFid }) => orderFid);
  return { doc: receipt, closed, lost: closed.length < orders.length ? lost : [] };
}
