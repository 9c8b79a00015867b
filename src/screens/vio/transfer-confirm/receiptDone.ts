import { savedAs, showDone, type showResult } from '#/documents/resultPage';
import type { Press } from '#/documents/savedKind';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { mayOpen } from '#/trade/tiles/screenRights';
import { isTransferIn } from '#/trade/transfer/in/chainTransferService';
import { splitReceipt } from '#/trade/transfer/in/splitReceipt';
import type { TransferReceiving } from '#/trade/transfer/in/transferConfirm';
import { transferInSlice } from '#/trade/transfer/in/transferIn';

const SAVED = 'vio/transfer-in-orders/order';

/**
 * Returns the received documents: a transfer-in order by its name, several by their numbers. Documents without received
 * goods are left out.
 */
export function receivedDocuments(receipt: TransferReceiving, how: Press): Done {
  const orderFids = splitReceipt(receipt).map(({ orderFid }) => orderFid);
  const [number = ''] = orderFids;
  if (orderFids.length > 1 || !isTransferIn(number)) return { message: orderFids.join($t({ defaultMessage: '、' })) };
  const { initialState: doc } = transferInSlice;
  const open = mayOpen(SAVED) && ((id: string) => navigate(SAVED, { id }));
  return { document: savedAs({ slice: transferInSlice }, { doc, number, how }, open) };
}

type Done = Pick<Parameters<typeof showResult>[0], 'document' | 'message' | 'clear'>;

/** Shows that goods were received, and leads back to the waiting orders. */
export const showTransferReceiptDone = (title: string, done: Done = {}): void =>
  showDone(
    {
      text: $t({ defaultMessage: '继续收货' }),
      route: 'vio/transfer-confirm/orders',
    },
    { title, ...done },
  );
