import { savedAs, showDone, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { ReceiptState } from '#/trade/purchase/receipt/receipt';
import type { Receipt } from '#/trade/purchase/receipt/receiptDocument';

/** Shows the result of a save. After a new receipt, the list of purchase orders offers the next one. */
export function showReceived(receipt: Receipt, saved: Saved<ReceiptState, unknown>): void {
  const document = savedAs(receipt, saved, (id) => navigate('vio/receive-orders/order', { id }));
  if (receipt.key) showDone('vio/receive-orders/orders', { document });
  else
    showResult({
      title: $t({ defaultMessage: '提交成功' }),
      document,
      again: { text: $t({ defaultMessage: '继续收货' }), route: 'vio/purchase-receive/list' },
      clear: saved.clear,
    });
}
