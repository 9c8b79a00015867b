import { type SavedLink, savedAs, showDone, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { ReturnState } from '#/trade/purchase/return/purchaseReturn';
import type { PurchaseReturn } from '#/trade/purchase/return/returnDocument';

/**
 * Shows that returns were saved, and leads to the list of receipts. Without a draft to clear, the page replaces the
 * screen.
 */
export const showReturned = (clear?: () => void, document?: SavedLink): void =>
  showResult({
    title: $t({ defaultMessage: '提交成功' }),
    document,
    again: { text: $t({ defaultMessage: '继续退货' }), route: 'vio/return-order/orders' },
    clear,
    replaces: !clear,
  });

/** Shows the saved return with its number. */
export function showReturnSaved(document: PurchaseReturn, saved: Saved<ReturnState, unknown>): void {
  const link = savedAs(document, saved, (id) => navigate('vio/return-order/order', { id }));
  if (document.key) showDone('vio/return-order/list', { document: link });
  else showReturned(saved.clear, link);
}
