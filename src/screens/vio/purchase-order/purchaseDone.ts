import { type SavedLink, showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** Something was done with a saved order. The page takes the place of its screen, and leads on to the list. */
export const showPurchaseDone = (title = $t({ defaultMessage: '提交成功' }), document?: SavedLink): void =>
  showResult({
    title,
    document,
    replaces: true,
    again: { text: $t({ defaultMessage: '继续操作' }), route: 'vio/purchase-order/orders' },
  });
