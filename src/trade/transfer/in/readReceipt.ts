import { markOf } from '#/documents/attempt';
import { undefinedIfHidden } from '#/documents/madeBy';
import { type LeftWork, withCounts } from '#/documents/takenUpAgain';
import { isMissing } from '#/documents/takeOnce';
import { timesSince } from '#/services/dates/daysAround';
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
import { receiveIn, receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { dividedAmong, receivedTogether } from '#/trade/transfer/in/severalOrders';
import { type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

export type WaitingOrder = Omit<ReceivedOrder, 'details'>;

const isOpen = ({ orderStateType }: WaitingOrder): boolean => orderStateType !== 3;

/**
 * Finds transfer-in orders of these transfer-out orders that were saved without an audit. Orders created by the back
 * office are left out, as they hold no counts.
 */
async function findSaved(orders: readonly WaitingOrder[]): Promise<TransferInOrder[]> {
  const open = orders.filter(isOpen);
  const [first] = open;
  if (!first || isTransferIn(first.orderFid)) return [];
  const { branchNum, outBranchNum } = first;
  const [earliest] = open.map(({ orderCreateTime }) => orderCreateTime).sort();
  const filter = {
    ...timesSince(earliest),
    branchNum,
    outBranchNums: String(outBranchNum),
    orderState: 1,
    filterRedOrder: true,
  };
  // Without them goods that were counted before would be received again, so a failed request stops the receipt.
  const pending = (await getTransferInOrders(1, 100, filter).catch(undefinedIfHidden)) ?? [];
  return pending.filter((saved) => !isGenerated(saved) && open.some(({ orderFid }) => orderFid === saved.outOrderFid));
}

/** Returns the lines of a transfer-out order, with the quantities of saved transfer-in orders marked as received. */
export function withSaved(lines: TransferReceiveLine[], order: ReceivedOrder, saved: TransferReceiveLine[]) {
  // All of these goods have come, so pieces that weigh differently aren't taken for pieces with a corrected weight.
  const details = saved.map((line) => ({ ...line, maxItemQty: line.itemQty }));
  const received = receivedTogether([{ ...order, details }]);
  const shares = dividedAmong([order], [...received.values()]).get(order.orderFid);
  return lines.map((line) => {
    const share = shares?.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
    return {
      ...line,
      outOrderDetailInQty: sum([line.outOrderDetailInQty, share?.itemQty]),
      itemInPresentQty: sum([line.itemInPresentQty, share?.itemPresentQty]),
    };
  });
}

/** Reads a transfer-out order with the quantities that can still be received. */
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
  // The order may have been fully received since the list was loaded.
  return received.details.length ? received : receiveOut({ ...order, orderStateType: 3 }, lines, rules);
}

/** Reads a transfer-in order with the quantities that can still be received. */
async function readIn(order: WaitingOrder): Promise<ReceivedOrder> {
  const { orderFid, outOrderFid } = order;
  const [{ orderState }, lines, shipped] = await Promise.all([
    getTransferInOrder(orderFid),
    getTransferInDetails(orderFid),
    outOrderFid ? getTransferOutDetails(outOrderFid, { queryPalletNumber: true }) : [],
  ]);
  // The order may have been received since the list was loaded.
  return receiveIn({ ...order, orderStateType: orderState === 1 ? 1 : 3 }, lines, shipped, receivingRules());
}

/**
 * Reads orders of one sending branch with the quantities that can still be received, and their saved transfer-in
 * orders.
 */
async function readOrders(waiting: readonly WaitingOrder[]) {
  const isAlone = waiting.length === 1;
  const finding = findSaved(waiting);
  const read = (order: WaitingOrder): Promise<ReceivedOrder> =>
    (isTransferIn(order.orderFid) ? readIn(order) : readOut(order, isAlone, finding)).catch((error) => {
      // A deleted order doesn't block the receipt of the others.
      if (isAlone || !isMissing(error)) throw error;
      return { ...order, orderStateType: 3, details: [] };
    });
  return { orders: await Promise.all(waiting.map(read)), saved: await finding };
}

/** Returns a receipt of the orders that can still be received, or of all orders, to look at, if there are none. */
function receiptOf(orders: ReceivedOrder[]): TransferReceiving {
  const { reducer, actions, initialState } = transferConfirmSlice;
  const open = orders.filter(isOpen);
  return reducer(initialState, actions.setState(open.length ? open : orders));
}

/** Reads documents of one sending branch and returns them as a receipt. */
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

/**
 * Returns the receipt with the current state of its orders and the counts and texts of this device. `lost` names counts
 * that no longer apply.
 */
export function withOrdersNow(held: TransferReceiving, orders: ReceivedOrder[]) {
  const receipt = receiptOf(orders);
  const { lines: items, lost } = withCounts<ReceivedLine>(
    {
      begun: receivedTogether(held.orders.values()),
      held: new Map(held.items.map((line) => [keyWithUnit(line), line])),
      now: receivedTogether(receipt.orders.values()),
    },
    MEANING,
  );
  return { receipt: { ...receipt, items, attempt: held.attempt }, lost };
}

/** Returns a mark for each line of the current orders, made of its open quantity, count and remark. */
export const leftByOthers = ({ orders }: TransferReceiving): string[] =>
  [...receivedTogether(orders.values()).values()].map((line) =>
    markOf([keyWithUnit(line), pick(line, [...MEANING.expected, ...MEANING.count, 'itemMemo'])]),
  );

/** Reads the orders of a receipt again and returns the updated receipt. */
export async function readReceiptNow(held: TransferReceiving): Promise<LeftWork<TransferReceiving>> {
  const { orders } = await readOrders([...held.orders.values()]);
  const { receipt, lost } = withOrdersNow(held, orders);
  const closed = orders.filter((order) => !isOpen(order)).map(({ orderFid }) => orderFid);
  return { doc: receipt, closed, lost: closed.length < orders.length ? lost : [] };
}
