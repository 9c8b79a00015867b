import { type SavedLink, showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

const LIST = 'whs/wholesale-orders/orders';

/** Something was done with a saved order; the way on leads back to the list. */
export const showBookingDone = (title = $t({ defaultMessage: '操作成功' }), document?: SavedLink): void =>
  showResult({ title, document, replaces: true, again: { text: $t({ defaultMessage: '继续操作' }), route: LIST } });
