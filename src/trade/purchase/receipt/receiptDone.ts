import { savedAs, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { ReceiptState } from '#/trade/purchase/receipt/receipt';
import type { Receipt } from '#/trade/purchase/receipt/receiptDocument';

/** A new receipt is saved; the list of purchase orders offers the next one. */
export const showReceived = (receipt: Receipt, saved: Saved<ReceiptState, unknown>): void =>
  showResult({
    title: $t({ defaultMessage: '提交成功' }),
    document: savedAs(receipt, saved, (id) => navigate('vio/receive-orders/order', { id })),
    again: { text: $t({ defaultMessage: '继续收货' }), route: 'vio/purchase-receive/list' },
    clear: saved.clear,
  });
