import { markOf } from '#/documents/attempt';
import { type LeftWork, withCounts } from '#/documents/takenUpAgain';
import { isMissing } from '#/documents/takeOnce';
import { keyWithUnit } from '#/services/documents/lineKey';
import { pick } from '#/services/http/pick';
import {
  getTransferInDetails,
  getTransferInOrder,
  getTransferOutDetails,
  isTransferIn,
} from '#/trade/transfer/in/chainTransferService';
import { linesAsBegun, type ReceivedLine, type ReceivedOrder } from '#/trade/transfer/in/mergedLines';
import { receiveIn, receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import { type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

export type WaitingOrder = Omit<ReceivedOrder, 'details'>;

async function readLines(order: WaitingOrder, isAlone: boolean): Promise<ReceivedOrder> {
  const rules = receivingRules();
  const { orderFid, outOrderFid } = order;
  if (!isTransferIn(orderFid)) {
    const alone = isAlone ? { filterInPresentQty: true, queryPalletNumber: true } : {};
    const lines = await getTransferOutDetails(orderFid, { queryValidQty: true, queryBoxCode: true, ...alone });
    const received = receiveOut(order, lines, rules);
    // A colleague may have received all of it since the list was loaded.
    return received.details.length ? received : receiveOut({ ...order, orderStateType: 3 }, lines, rules);
  }
  const [{ orderState }, lines, shipped] = await Promise.all([
    getTransferInOrder(orderFid),
    getTransferInDetails(orderFid),
    outOrderFid ? getTransferOutDetails(outOrderFid, { queryPalletNumber: true }) : [],
  ]);
  // A colleague may have received it since the list was loaded.
  return receiveIn({ ...order, orderStateType: orderState === 1 ? 1 : 3 }, lines, shipped, rules);
}

const isOpen = ({ orderStateType }: ReceivedOrder): boolean => orderStateType !== 3;

/** Makes a receipt of those that can still be received. Where there are none, the others are looked at. */
function receiptOf(orders: ReceivedOrder[]): TransferReceiving {
  const { reducer, actions, initialState } = transferConfirmSlice;
  const open = orders.filter(isOpen);
  return reducer(initialState, actions.setState(open.length ? open : orders));
}

/** Reads documents of one sending branch as the receipt that they become. */
export const readReceipt = async (orders: readonly WaitingOrder[]): Promise<TransferReceiving> =>
  receiptOf(await Promise.all(orders.map((order) => readLines(order, orders.length === 1))));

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
  const begun = [...held.orders.values()];
  const isAlone = begun.length === 1;
  const readAgain = (order: ReceivedOrder): Promise<ReceivedOrder> =>
    readLines(order, isAlone).catch((error) => {
      // One that was deleted doesn't keep the others from being received.
      if (isAlone || !isMissing(error)) throw error;
      return { ...order, orderStateType: 3, details: [] };
    });
  const orders = await Promise.all(begun.map(readAgain));
  const { receipt, lost } = withOrdersNow(held, orders);
  const closed = orders.filter((order) => !isOpen(order)).map(({ orderFid }) => orderFid);
  return { doc: receipt, closed, lost: closed.length < orders.length ? lost : [] };
}
