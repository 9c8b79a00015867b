import { type SavedLink, showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** Something was done with a transfer-in order; the way on leads back to the list. */
export const showTransferInDone = (title = $t({ defaultMessage: '操作成功' }), document?: SavedLink): void =>
  showResult({
    title,
    document,
    replaces: true,
    again: {
      text: $t({ defaultMessage: '继续操作' }),
      route: 'vio/transfer-in-orders/orders',
    },
  });
