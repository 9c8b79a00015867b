import { showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** Goods were received; the way on leads back to those that wait. */
export const showTransferReceiptDone = (title: string, clear?: () => void): void =>
  showResult({
    title,
    replaces: true,
    again: {
      text: $t({ defaultMessage: '继续收货' }),
      route: 'vio/transfer-confirm/orders',
    },
    clear,
  });
