import { showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/**
 * New returns are saved; the list of receipts offers the next one. Where there is no draft to clear, the page takes the
 * place of the screen.
 */
export const showReturned = (clear?: () => void): void =>
  showResult({
    title: $t({ defaultMessage: '提交成功' }),
    again: { text: $t({ defaultMessage: '继续退货' }), route: 'vio/return-order/orders' },
    clear,
    replaces: !clear,
  });

/** A saved return is changed or deleted. The page takes the place of its screen. */
export const showPurchaseReturnDone = (title = $t({ defaultMessage: '操作成功' })): void =>
  showResult({
    title,
    replaces: true,
    again: { text: $t({ defaultMessage: '继续操作' }), route: 'vio/return-order/list' },
  });
