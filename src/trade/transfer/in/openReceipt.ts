import { confirm, Stopped } from '#/components/overlay/ask';
import { draftOf } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock } from '#/documents/openDocument';
import { isMissing } from '#/documents/takeOnce';
import { askAboutWork } from '#/documents/unfinished';
import { goodsNamed } from '#/documents/unusual';
import { changesIn } from '#/services/documents/changes';
import { keyWithUnit } from '#/services/documents/lineKey';
import { pick } from '#/services/http/pick';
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

/** What a line was counted against. Where it has changed, nobody can tell what the count still stands for. */
const EXPECTED = ['maxItemQty', 'maxPresentQty', 'outOrderDetailInQty', 'itemUseRate'] as const;
/** What a count consists of. It stays as a whole, also where a colleague has counted the same line. */
const COUNT = [
  'confirmed',
  'isCounted',
  'itemUseQty',
  'itemQty',
  'itemMoney',
  'itemPresentUnit',
  'itemPresentUseRate',
  'itemPresentUseQty',
  'itemPresentQty',
] as const;

/** The receipt as others have left its orders, with what was counted and typed here. `lost` are counts that no longer hold. */
export function withOrdersNow(
  held: TransferReceiving,
  orders: ReceivedOrder[],
): { receipt: TransferReceiving; lost: ReceivedLine[] } {
  const receipt = receiptOf(orders);
  const begun = linesAsBegun(held.orders);
  const items = linesAsBegun(receipt.orders);
  const lost = held.items.filter((line) => {
    const key = keyWithUnit(line);
    const [was, now] = [begun.get(key), items.get(key)];
    const changes = changesIn<ReceivedLine>(was ?? {}, line);
    if (!Object.keys(changes).length) return false;
    if (!now || EXPECTED.some((field) => now[field] !== was?.[field])) return true;
    const isCounted = COUNT.some((field) => field in changes);
    items.set(key, { ...now, ...changes, ...(isCounted && pick(line, COUNT)) });
    return false;
  });
  return { receipt: { ...receipt, items: [...items.values()], attempt: held.attempt }, lost };
}

/** Asked before counts are dropped because others have received the goods, or have taken the orders back. */
async function agreesToLose(closed: ReceivedOrder[], lost: ReceivedLine[]): Promise<boolean> {
  const numbers = closed.map(({ orderFid }) => orderFid).join($t({ defaultMessage: '、' }));
  const changes = [
    closed.length > 0 && $t({ defaultMessage: '单据{numbers}已收货或作废，不能再收货。' }, { numbers }),
    lost.length > 0 &&
      $t({ defaultMessage: '待收数量有变化，已清点的数量不再有效：{goods}' }, { goods: goodsNamed(lost) }),
  ].filter(Boolean);
  return !changes.length || confirm(changes.join('\n'), { ok: $t({ defaultMessage: '继续操作' }) });
}

/** Goes on with the receipt that the device holds. Others may have received or changed its orders meanwhile. */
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
    read: async () => {
      const orders = await Promise.all(begun.map(readAgain));
      const { receipt, lost } = withOrdersNow(held, orders);
      const closed = orders.filter((order) => !isOpen(order));
      if (!(await agreesToLose(closed, lost))) throw new Stopped();
      return receipt;
    },
    screens: SCREENS,
  });
}

export const showReceipt = (): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/transfer-confirm/scan-result' : 'vio/transfer-confirm/order');
