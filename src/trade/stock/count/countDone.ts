import { showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

const LISTS = { list: 'vio/stock-taking/list', orders: 'vio/stock-taking-orders/orders' } as const;

/** Something was done with a count; the way on leads back to the list that it came from. */
export const showCountDone = (from: keyof typeof LISTS, clear?: () => void): void =>
  showResult({
    title: $t({ defaultMessage: '操作成功' }),
    replaces: true,
    again: { text: $t({ defaultMessage: '继续操作' }), route: LISTS[from] },
    clear,
  });
