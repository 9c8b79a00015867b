import { draftOf } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock } from '#/documents/openDocument';
import { askAboutWork } from '#/documents/unfinished';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  getTransferInDetails,
  getTransferInOrder,
  getTransferOutDetails,
} from '#/trade/transfer/in/chainTransferService';
import type { ReceivedOrder } from '#/trade/transfer/in/mergedLines';
import { isTransferIn } from '#/trade/transfer/in/receiptKind';
import { receiveIn, receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

export type WaitingOrder = Omit<ReceivedOrder, 'details'>;

const SCREENS = ['vio/transfer-confirm/order', 'vio/transfer-confirm/scan-result'] as const;

async function readLines(order: WaitingOrder, isAlone: boolean): Promise<ReceivedOrder> {
  const rules = receivingRules();
  const { orderFid, outOrderFid } = order;
  if (!isTransferIn(orderFid)) {
    const alone = isAlone ? { filterInPresentQty: true, queryPalletNumber: true } : {};
    const lines = await getTransferOutDetails(orderFid, { queryValidQty: true, queryBoxCode: true, ...alone });
    return receiveOut(order, lines, rules);
  }
  const [{ orderState }, lines, shipped] = await Promise.all([
    getTransferInOrder(orderFid),
    getTransferInDetails(orderFid),
    outOrderFid ? getTransferOutDetails(outOrderFid, { queryPalletNumber: true }) : [],
  ]);
  // A colleague may have received it since the list was loaded.
  return receiveIn({ ...order, orderStateType: orderState === 1 ? 1 : 3 }, lines, shipped, rules);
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
  const { reducer, actions, initialState } = transferConfirmSlice;
  await loadDraft({
    slice: transferConfirmSlice,
    lock: lockOf(sorted.map(({ orderFid }) => orderFid)),
    read: async () => {
      const read = await Promise.all(sorted.map((order) => readLines(order, sorted.length === 1)));
      const open = read.filter(({ orderStateType }) => orderStateType !== 3);
      return reducer(initialState, actions.setState(open.length ? open : read));
    },
    screens: SCREENS,
  });
}

/** Goes on with the receipt that the device holds. */
export const continueTransferReceipt = (): Promise<void> =>
  loadDraft({
    slice: transferConfirmSlice,
    lock: lockOf([...draftOf(transferConfirmSlice).get().orders.keys()]),
    screens: SCREENS,
  });

export const showReceipt = (): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/transfer-confirm/scan-result' : 'vio/transfer-confirm/order');
