import { type SavedLink, showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** A saved receipt is changed or deleted. The page takes the place of its screen. */
export const showPurchaseReceiptDone = (title = $t({ defaultMessage: '操作成功' }), document?: SavedLink): void =>
  showResult({
    title,
    document,
    replaces: true,
    again: { text: $t({ defaultMessage: '继续操作' }), route: 'vio/receive-orders/orders' },
  });
