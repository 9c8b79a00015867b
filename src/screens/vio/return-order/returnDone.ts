import { type SavedLink, savedAs, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/saveDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { ReturnState } from '#/trade/purchase/return/purchaseReturn';
import type { PurchaseReturn } from '#/trade/purchase/return/returnDocument';

/**
 * New returns are saved; the list of receipts offers the next one. Where there is no draft to clear, the page takes the
 * place of the screen.
 */
export const showReturned = (clear?: () => void, document?: SavedLink): void =>
  showResult({
    title: $t({ defaultMessage: '提交成功' }),
    document,
    again: { text: $t({ defaultMessage: '继续退货' }), route: 'vio/return-order/orders' },
    clear,
    replaces: !clear,
  });

/** A saved return is changed or deleted. The page takes the place of its screen. */
export const showPurchaseReturnDone = (title = $t({ defaultMessage: '操作成功' }), document?: SavedLink): void =>
  showResult({
    title,
    document,
    replaces: true,
    again: { text: $t({ defaultMessage: '继续操作' }), route: 'vio/return-order/list' },
  });

/** A return is saved, a new one or one that was opened: the page names it. */
export function showReturnSaved(document: PurchaseReturn, saved: Saved<ReturnState, unknown>): void {
  const link = savedAs(document, saved, (id) => navigate('vio/return-order/order', { id }));
  if (document.key) showPurchaseReturnDone(undefined, link);
  else showReturned(saved.clear, link);
}
