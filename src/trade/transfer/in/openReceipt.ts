import { Stopped } from '#/components/overlay/ask';
import { mayBeStored } from '#/documents/attempt';
import { draftOf } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock } from '#/documents/openDocument';
import { agreesToLose, withCounts } from '#/documents/takenUpAgain';
import { isMissing } from '#/documents/takeOnce';
import { askAboutWork } from '#/documents/unfinished';
import { keyWithUnit } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  getTransferInDetails,
  getTransferInOrder,
  getTransferOutDetails,
} from '#/trade/transfer/in/chainTransferService';
import { linesAsBegun, type ReceivedLine, type ReceivedOrder } from '#/trade/transfer/in/mergedLines';
import { isTransferIn } from '#/trade/transfer/in/receiptKind';
import { receiveIn, receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import { type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

export type WaitingOrder = Omit<ReceivedOrder, 'details'>;

const SCREENS = ['vio/transfer-confirm/order', 'vio/transfer-confirm/scan-result'] as const;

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

/** Where the account set receives transfer-in orders, several people may be at work on them. */
const lockOf = (numbers: string[]) =>
  getSession().setting.branchReceiveUseInOrder ? centerLock('调拨收货', numbers.join(',')) : undefined;

/**
 * Whether a transfer is received from the beginning. What a colleague has counted and saved of it can be opened instead:
 * received twice, the goods would be there twice.
 */
export async function isReceivedAnew(saved: readonly string[]): Promise<boolean> {
  const [id] = saved;
  if (!id || !may('调入单查看')) return true;
  const answer = await askAboutWork({
    text: $t({ defaultMessage: '收货已保存为调入单{number}，尚未审核。' }, { number: id }),
    anew: $t({ defaultMessage: '重新收货' }),
    goOn: $t({ defaultMessage: '打开调入单' }),
  });
  if (answer === 'goOn') navigate('vio/transfer-in-orders/order', { id });
  return answer === 'anew';
}

/** Makes documents of one sending branch the receipt, in the order of their numbers. */
export async function beginReceipt(orders: readonly WaitingOrder[]): Promise<void> {
  const sorted = [...orders].sort((one, other) => (one.orderFid < other.orderFid ? -1 : 1));
  await loadDraft({
    slice: transferConfirmSlice,
    lock: lockOf(sorted.map(({ orderFid }) => orderFid)),
    read: async () => receiptOf(await Promise.all(sorted.map((order) => readLines(order, sorted.length === 1)))),
    screens: SCREENS,
  });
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

/**
 * Goes on with the receipt that the device holds. Others may have received or changed its orders meanwhile. One that may be
 * stored stays as it was sent: what has come of its orders is its own work then.
 */
export async function continueTransferReceipt(): Promise<void> {
  const held = draftOf(transferConfirmSlice).get();
  const begun = [...held.orders.values()];
  const isAlone = begun.length === 1;
  const readAgain = (order: ReceivedOrder): Promise<ReceivedOrder> =>
    readLines(order, isAlone).catch((error) => {
      // One that was deleted doesn't keep the others from being received.
      if (isAlone || !isMissing(error)) throw error;
      return { ...order, orderStateType: 3, details: [] };
    });
  await loadDraft({
    slice: transferConfirmSlice,
    lock: lockOf(begun.map(({ orderFid }) => orderFid)),
    read: mayBeStored(held)
      ? undefined
      : async () => {
          const orders = await Promise.all(begun.map(readAgain));
          const { receipt, lost } = withOrdersNow(held, orders);
          const closed = orders.filter((order) => !isOpen(order)).map(({ orderFid }) => orderFid);
          if (!(await agreesToLose(closed, lost))) throw new Stopped();
          return receipt;
        },
    screens: SCREENS,
  });
}

export const showReceipt = (): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/transfer-confirm/scan-result' : 'vio/transfer-confirm/order');
