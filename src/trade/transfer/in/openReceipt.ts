import { Stopped } from '#/components/overlay/ask';
import { mayBeStored } from '#/documents/attempt';
import { draftOf } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock } from '#/documents/openDocument';
import { takenUp } from '#/documents/takenUpAgain';
import { askAboutWork } from '#/documents/unfinished';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getTransferResults, isTransferIn } from '#/trade/transfer/in/chainTransferService';
import { readReceipt, readReceiptNow, type WaitingOrder } from '#/trade/transfer/in/readReceipt';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

const SCREENS = ['vio/transfer-confirm/order', 'vio/transfer-confirm/scan-result'] as const;

/** Where the account set receives transfer-in orders, several people may be at work on them. */
const lockOf = (numbers: string[]) =>
  getSession().setting.branchReceiveUseInOrder ? centerLock('调拨收货', numbers.join(',')) : undefined;

/** The transfer-in order that somebody has made of a transfer and not audited yet. Whoever can't be told goes on. */
async function savedReceiptOf(orderFid: string): Promise<string | undefined> {
  if (isTransferIn(orderFid) || !may('调入单查看')) return undefined;
  const made = await getTransferResults(orderFid, paging(1, 100)).catch(() => []);
  return made.find(({ orderType, orderAuditor }) => orderType === '调入单' && !orderAuditor)?.orderFid;
}

/** What was counted and saved of a transfer can be opened, instead of counting it once more. */
async function asksAboutSaved(id: string): Promise<void> {
  const answer = await askAboutWork({
    text: $t({ defaultMessage: '收货已保存为调入单{number}，尚未审核。' }, { number: id }),
    anew: $t({ defaultMessage: '重新收货' }),
    goOn: $t({ defaultMessage: '打开调入单' }),
  });
  if (answer === 'anew') return;
  if (answer === 'goOn') navigate('vio/transfer-in-orders/order', { id });
  throw new Stopped();
}

/** Makes documents of one sending branch the receipt, in the order of their numbers. */
export async function beginReceipt(orders: readonly WaitingOrder[]): Promise<void> {
  const sorted = [...orders].sort((one, other) => (one.orderFid < other.orderFid ? -1 : 1));
  await loadDraft({
    slice: transferConfirmSlice,
    lock: lockOf(sorted.map(({ orderFid }) => orderFid)),
    async read() {
      const [first, ...others] = sorted;
      const finding = first && !others.length ? savedReceiptOf(first.orderFid) : undefined;
      const [receipt, saved] = await Promise.all([readReceipt(sorted), finding]);
      if (saved) await asksAboutSaved(saved);
      return receipt;
    },
    screens: SCREENS,
  });
}

/**
 * Goes on with the receipt that the device holds. Others may have received or changed its orders meanwhile. One that may be
 * stored stays as it was sent: what has come of its orders is its own work then.
 */
export async function continueTransferReceipt(): Promise<void> {
  const held = draftOf(transferConfirmSlice).get();
  await loadDraft({
    slice: transferConfirmSlice,
    lock: lockOf(held.orderFids),
    read: mayBeStored(held) ? undefined : async () => takenUp(await readReceiptNow(held)),
    screens: SCREENS,
  });
}

export const showReceipt = (): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/transfer-confirm/scan-result' : 'vio/transfer-confirm/order');
