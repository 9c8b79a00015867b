import { Stopped } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { mayBeStored } from '#/documents/attempt';
import { draftOf } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock } from '#/documents/openDocument';
import { takenUp } from '#/documents/takenUpAgain';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { documentLink } from '#/trade/tiles/documentLink';
import type { TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { readReceipt, readReceiptNow, type WaitingOrder } from '#/trade/transfer/in/readReceipt';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

const SCREENS = ['vio/transfer-confirm/order', 'vio/transfer-confirm/scan-result'] as const;

/** Several users may receive the same transfer-in orders, so these are locked. */
const lockOf = (numbers: string[]) =>
  getSession().setting.branchReceiveUseInOrder ? centerLock('调拨收货', numbers.join(',')) : undefined;

/**
 * Tells the user about transfer-in orders that were saved before without an audit. Opens the first one if nothing else
 * is left to receive.
 */
function tellSaved([first, ...others]: readonly TransferInOrder[], isDone: boolean): void {
  if (!first) return;
  const number = [first, ...others].map(({ orderFid }) => orderFid).join($t({ defaultMessage: '、' }));
  const text = $t({ defaultMessage: '收货已保存为调入单{number}，尚未审核。' }, { number });
  const open = documentLink('调入单', first.orderFid);
  if (isDone && !open) throw new Error(text);
  Toast.info(text);
  if (!isDone) return;
  open?.();
  throw new Stopped();
}

/** Begins a receipt of documents from one sending branch, sorted by number. */
export async function beginReceipt(orders: readonly WaitingOrder[]): Promise<void> {
  const sorted = [...orders].sort((one, other) => (one.orderFid < other.orderFid ? -1 : 1));
  await loadDraft({
    slice: transferConfirmSlice,
    lock: lockOf(sorted.map(({ orderFid }) => orderFid)),
    async read() {
      const { receipt, saved, isDone } = await readReceipt(sorted);
      tellSaved(saved, isDone);
      return receipt;
    },
    screens: SCREENS,
  });
}

/**
 * Continues the receipt stored on the device, with changes that others made to its orders. A receipt whose save may
 * have succeeded stays as it was sent, as those changes may be its own.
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
