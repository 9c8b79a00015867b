import { showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** A new receipt is saved; the list of purchase orders offers the next one. */
export const showReceived = (clear: () => void): void =>
  showResult({
    title: $t({ defaultMessage: '提交成功' }),
    again: { text: $t({ defaultMessage: '继续收货' }), route: 'vio/purchase-receive/list' },
    clear,
  });
